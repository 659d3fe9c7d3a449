#include "engine/motion/path_curve.h"

#include <algorithm>

namespace pelagor {

const Fields PathCurve::fields{{"points", &PathCurve::points}, {"closed", &PathCurve::closed}};

void PathCurve::changed() {
    stones_.clear();
    OnChange();
}

const std::vector<PathCurve::Stone>& PathCurve::stones() const {
    Frame frame = frameOf(*object());
    bool same = frame.position == frame_.position && frame.rotation == frame_.rotation && frame.scale == frame_.scale;
    if ((same && !stones_.empty()) || points.empty()) return stones_;
    frame_ = frame;
    stones_ = {{frame.at(points[0]), 0}};
    int n = int(points.size()), spans = closed ? n : n - 1;
    auto point = [&](int i) { return points[size_t(closed ? (i + n) % n : std::clamp(i, 0, n - 1))]; };
    constexpr int steps = 12;
    for (int i = 1; i <= spans * steps; ++i) {
        int span = (i - 1) / steps;
        Vec3 at = frame.at(between(point(span - 1), point(span), point(span + 1), point(span + 2), float(i - span * steps) / steps));
        stones_.push_back({at, stones_.back().distance + pelagor::length(at - stones_.back().at)});
    }
    return stones_;
}

float PathCurve::length() const { return stones().empty() ? 0 : stones_.back().distance; }

float PathCurve::within(float distance, PathEnd end) const {
    float length = this->length();
    if (end == PathEnd::Stop || length <= 0) return std::clamp(distance, 0.0f, length);
    if (end == PathEnd::Reverse) return pingPong(distance, length);
    float rest = std::fmod(distance, length);
    return rest < 0 ? rest + length : rest;
}

size_t PathCurve::before(float distance) const {
    auto next = std::ranges::upper_bound(stones_, distance, {}, &Stone::distance) - stones_.begin();
    return size_t(std::clamp<std::ptrdiff_t>(next - 1, 0, std::max<std::ptrdiff_t>(0, std::ssize(stones_) - 2)));
}

Vec3 PathCurve::pointAt(float distance, PathEnd end) const {
    distance = within(distance, end);
    if (stones_.size() < 2) return stones_.empty() ? worldPosition(*object()) : stones_[0].at;
    auto &a = stones_[before(distance)], &b = (&a)[1];
    return b.distance > a.distance ? blend(a.at, b.at, (distance - a.distance) / (b.distance - a.distance)) : a.at;
}

Quat PathCurve::rotationAt(float distance, PathEnd end) const {
    distance = within(distance, end);
    if (stones_.size() < 2) return worldRotation(*object());
    auto& a = stones_[before(distance)];
    return Quat::look((&a)[1].at - a.at);
}

float PathCurve::closestDistance(Vec3 point) const {
    stones();
    float best = 0, least = INFINITY;
    for (size_t i = 1; i < stones_.size(); ++i) {
        auto &a = stones_[i - 1], &b = stones_[i];
        Vec3 way = b.at - a.at;
        float part = std::clamp(dot(point - a.at, way) / std::max(dot(way, way), 1e-12f), 0.0f, 1.0f);
        float far = pelagor::length(a.at + way * part - point);
        if (far < least) least = far, best = a.distance + (b.distance - a.distance) * part;
    }
    return best;
}

}  // namespace pelagor
