/*
 * Keeps, for each pixel of a square picture taken from the sun, how far its light gets before a
 * solid thing stops it. The picture has to be begun first, which fits it to the area and sets all
 * distances to infinity; then each triangle lowers the distances that it covers.
 */
#include "engine/pictures/shadows.h"

namespace pelagor {

void Shadows::begin(Vec3 sun, const Bounds& area) {
    Vec3 across = normal(cross({0, 1, 0}, sun)), upward = cross(sun, across);
    Bounds seen;
    for (int i = 0; i < 8; ++i) {
        Vec3 p{i & 1 ? area.low.x : area.high.x, i & 2 ? area.low.y : area.high.y, i & 4 ? area.low.z : area.high.z};
        seen.add({dot(p, across), dot(p, upward), 0});
    }
    // In steps, and at whole pixels: otherwise all edges would tremble when one thing moves.
    float zoom = std::exp2(std::floor(std::log2(float(side - 2) / std::max({seen.size().x, seen.size().y, 1e-3f})) * 4) / 4);
    // Example: 1022 pixels for 100 units would be 10.22 a unit, which goes down to 2^3.25, about
    // 9.5.
    sun_ = sun, right_ = across * zoom, up_ = upward * zoom;
    left_ = std::floor(seen.low.x * zoom), bottom_ = std::floor(seen.low.y * zoom), slack_ = 0.6f / zoom;
    reach_.assign(size_t(side * side), INFINITY);
}

Vec3 Shadows::from(Vec3 world) const { return along(world) - Vec3(left_, bottom_, 0); }

void Shadows::triangle(Vec3 a, Vec3 b, Vec3 c) {
    Vec3 p = from(a), q = from(b), r = from(c);
    for (auto* corner : {&p, &q, &r}) corner->z += slack_;
    float abx = q.x - p.x, aby = q.y - p.y, acx = r.x - p.x, acy = r.y - p.y, area = abx * acy - aby * acx;
    // The sign tells which way the triangle faces. Those seen edge-on go too, as the slopes are
    // divided by the area.
    if (area >= -1e-6f) return;
    // A pixel counts by its centre: 2.3 gives ceil(1.8) = 2, whose centre is at 2.5.
    auto first = [](float v) { return std::max(0, int(std::ceil(std::max(v, 0.0f) - 0.5f))); };
    auto last = [](float v) { return std::min(side - 1, int(std::min(v, float(side)) - 0.5f)); };
    int top = first(std::min({p.y, q.y, r.y})), bottom = last(std::max({p.y, q.y, r.y}));
    float slopeX = ((q.z - p.z) * acy - (r.z - p.z) * aby) / area, slopeY = ((r.z - p.z) * abx - (q.z - p.z) * acx) / area;
    const Vec3* corners[] = {&p, &q, &r, &p};
    for (int y = top; y <= bottom; ++y) {
        float at = float(y) + 0.5f, left = INFINITY, right = -INFINITY;
        for (int i = 0; i < 3; ++i) {
            const Vec3 &from = *corners[i], &to = *corners[i + 1];
            // An edge counts if it crosses the row's centre line; level ones never do, so the
            // division below can't be by zero.
            if ((from.y <= at) == (to.y <= at)) continue;
            float x = from.x + (to.x - from.x) * (at - from.y) / (to.y - from.y);
            left = std::min(left, x), right = std::max(right, x);
        }
        auto* row = &reach_[size_t(y * side)];
        for (int x = first(left), end = last(right); x <= end; ++x)
            row[x] = std::min(row[x], p.z + slopeX * (float(x) + 0.5f - p.x) + slopeY * (at - p.y));
    }
}

}  // namespace pelagor
