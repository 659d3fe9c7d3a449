#include "engine/motion/way.h"

namespace pelagor {

Way::Way(const std::vector<Vec3>& points, bool closed) {
    stones_ = {{points.at(0), 0}};
    int n = int(points.size()), spans = closed ? n : n - 1;
    auto point = [&](int i) { return points[size_t(closed ? (i + n) % n : std::clamp(i, 0, n - 1))]; };
    constexpr int steps = 12;
    for (int i = 1; i <= spans * steps; ++i) {
        int span = (i - 1) / steps;
        Vec3 at = between(point(span - 1), point(span), point(span + 1), point(span + 2), float(i - span * steps) / steps);
        stones_.push_back({at, length() + pelagor::length(at - stones_.back().at)});
    }
}

float Way::within(float distance, PathEnd end) const {
    float length = this->length();
    if (end == PathEnd::Stop || length <= 0) return std::clamp(distance, 0.0f, length);
    if (end == PathEnd::Reverse) return pingPong(distance, length);
    float rest = std::fmod(distance, length);
    return rest < 0 ? rest + length : rest;
}

const Way::Stone& Way::before(float distance) const {
    auto next = std::ranges::upper_bound(stones_, distance, {}, &Stone::distance) - stones_.begin();
    return stones_[size_t(std::clamp<std::ptrdiff_t>(next - 1, 0, std::ssize(stones_) - 2))];
}

Vec3 Way::pointAt(float distance, PathEnd end) const {
    if (stones_.size() < 2) return stones_[0].at;
    distance = within(distance, end);
    auto &a = before(distance), &b = (&a)[1];
    return b.distance > a.distance ? blend(a.at, b.at, (distance - a.distance) / (b.distance - a.distance)) : a.at;
}

Quat Way::rotationAt(float distance, PathEnd end) const {
    if (stones_.size() < 2) return {};
    auto& a = before(within(distance, end));
    return Quat::look((&a)[1].at - a.at);
}

float Way::closestDistance(Vec3 point) const {
    float best = 0, least = INFINITY;
    for (size_t i = 1; i < stones_.size(); ++i) {
        auto &a = stones_[i - 1], &b = stones_[i];
        Vec3 step = b.at - a.at;
        float part = std::clamp(dot(point - a.at, step) / std::max(dot(step, step), 1e-12f), 0.0f, 1.0f);
        Vec3 aside = a.at + step * part - point;
        float far = dot(aside, aside);
        if (far < least) {
            least = far;
            best = a.distance + (b.distance - a.distance) * part;
        }
    }
    return best;
}

}  // namespace pelagor
