#include "engine/motion/path_curve.h"

namespace pelagor {

const Fields PathCurve::fields{{"points", &PathCurve::points}, {"closed", &PathCurve::closed}};

void PathCurve::changed() {
    way_.reset();
    OnChange();
}

const Way& PathCurve::way() const {
    Frame frame = frameOf(*object());
    bool same = frame.position == frame_.position && frame.rotation == frame_.rotation && frame.scale == frame_.scale;
    if (same && way_) return *way_;
    frame_ = frame;
    std::vector<Vec3> placed;
    for (Vec3 point : points) placed.push_back(frame.at(point));
    if (placed.empty()) placed.push_back(frame.position);
    return way_.emplace(placed, closed);
}

}  // namespace pelagor
