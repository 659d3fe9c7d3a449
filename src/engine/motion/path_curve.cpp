/*
 * Places the points in the world and lays a smooth way through them, kept until the object's
 * position, rotation or scale differs or changed() drops it.
 */
#include "engine/motion/path_curve.h"

namespace pelagor {

const Fields PathCurve::fields{{"points", &PathCurve::points}, {"closed", &PathCurve::closed}};

void PathCurve::changed() {
    way_.reset();
    OnChange();
}

const Way& PathCurve::way() const {
    Transform now = transformOf(*object());
    auto& last = transform_;
    bool stands = now.position == last.position && now.rotation == last.rotation && now.scale == last.scale;
    // New points alone go unnoticed here until changed() is called.
    if (stands && way_) return *way_;

    transform_ = now;
    std::vector<Vec3> placed;
    for (Vec3 point : points) placed.push_back(now.at(point));
    if (placed.empty()) placed.push_back(now.position);
    return way_.emplace(placed, closed);
}

}  // namespace pelagor
