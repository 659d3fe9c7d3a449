/*
 * Turns the points into a chain of stones, 12 to a span, each with its distance from the start;
 * everything else is answered from that chain. Questions by distance pass through within(), which
 * brings the distance into the length, and before(), which finds the stone it follows. Questions
 * by place measure the straight pieces with nearestAfter().
 */
#include "engine/motion/way.h"

namespace pelagor {

Way::Way(const std::vector<Vec3>& points, bool closed) {
    int n = int(points.size());
    // A span needs a point on either side: closed, -1 is the last point; open, the end points
    // stand in for their missing neighbours.
    auto point = [&](int i) { return points[size_t(closed ? (i + n) % n : std::clamp(i, 0, n - 1))]; };
    stones_ = {{points.at(0), 0}};

    constexpr int steps = 12;
    int spans = closed ? n : n - 1;
    for (int span = 0; span < spans; ++span)
        for (int step = 1; step <= steps; ++step) {
            float part = float(step) / steps;
            Vec3 at = between(point(span - 1), point(span), point(span + 1), point(span + 2), part);
            float distance = pelagor::length(at - stones_.back().at);
            stones_.push_back({at, length() + distance});
        }
}

float Way::within(float distance, PathEnd end) const {
    float length = this->length();
    if (end == PathEnd::Stop || length <= 0) return std::clamp(distance, 0.0f, length);
    if (end == PathEnd::Reverse) return pingPong(distance, length);
    // fmod keeps the sign: with a length of 10, -3 stays -3 and becomes 7, while 10 becomes 0, the
    // start.
    float rest = std::fmod(distance, length);
    return rest < 0 ? rest + length : rest;
}

const Way::Stone& Way::before(float distance) const {
    auto next = std::ranges::upper_bound(stones_, distance, {}, &Stone::distance) - stones_.begin();
    // The last stone is never returned, so that (&a)[1] exists: of 13 stones, the end gives index
    // 11. Fewer than two would break the clamp, so callers check first.
    return stones_[size_t(std::clamp<std::ptrdiff_t>(next - 1, 0, std::ssize(stones_) - 2))];
}

Vec3 Way::pointAt(float distance, PathEnd end) const {
    if (stones_.size() < 2) return stones_[0].at;
    distance = within(distance, end);
    auto &a = before(distance), &b = (&a)[1];
    float step = b.distance - a.distance;
    return step > 0 ? blend(a.at, b.at, (distance - a.distance) / step) : a.at;
}

Quat Way::rotationAt(float distance, PathEnd end) const {
    if (stones_.size() < 2) return {};
    auto& a = before(within(distance, end));
    return Quat::look((&a)[1].at - a.at);
}

Way::Nearest Way::nearestAfter(size_t stone, Vec3 point) const {
    auto &a = stones_[stone], &b = stones_[stone + 1];
    Vec3 step = b.at - a.at;
    float part = dot(point - a.at, step) / std::max(dot(step, step), 1e-12f);
    part = std::clamp(part, 0.0f, 1.0f);

    Vec3 aside = a.at + step * part - point;
    return {a.distance + (b.distance - a.distance) * part, dot(aside, aside)};
}

float Way::closestDistance(Vec3 point) const {
    Nearest best;
    for (size_t i = 0; i + 1 < stones_.size(); ++i) {
        auto found = nearestAfter(i, point);
        if (found.far < best.far) best = found;
    }
    return best.distance;
}

float Way::closestDistance(Vec3 point, float near) const {
    if (stones_.size() < 2) return 0;

    auto start = &before(near) - stones_.data();
    Nearest best = nearestAfter(size_t(start), point);
    for (int direction : {-1, 1})
        for (auto i = start + direction; i >= 0 && i + 1 < std::ssize(stones_); i += direction) {
            auto found = nearestAfter(size_t(i), point);
            // Each direction ends at the first piece that is no nearer; a closer place beyond it
            // isn't looked for.
            if (found.far >= best.far) break;
            best = found;
        }
    return best.distance;
}

}  // namespace pelagor
