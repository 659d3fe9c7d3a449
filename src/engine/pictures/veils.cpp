#include "engine/pictures/veils.h"

#include "base/random.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

#include <cmath>
#include <numbers>

namespace pelagor {

constexpr float fullTurn = 2 * std::numbers::pi_v<float>;

const Fields ParticleSystem::fields{FIELDS(ParticleSystem, count, rate, lasts, speed, fall, size, area, stretch, spikes, ring, tint, loop, playsAtStart)};
const Fields LineRenderer::fields{FIELDS(LineRenderer, points, startWidth, endWidth, startColor, endColor)};
const Fields TrailRenderer::fields{FIELDS(TrailRenderer, time, startWidth, endWidth, startColor, endColor)};

void Veil::draw(Painter& painter, const Element& element) const {
    std::vector<Vertex> vertices;
    weave(vertices, {}, {1, 0, 0}, {0, 1, 0});
    std::vector<pelagor::Vertex> flat;
    for (auto& vertex : vertices) flat.push_back({element.toPixels(vertex.at.xy()), Tint(vertex.color.with(vertex.color.a * element.alpha)), {}});
    if (!flat.empty()) painter.triangles(flat);
}

// ---- particles ----

void ParticleSystem::play() {
    playing_ = true;
    time_ = due_ = 0;
    for (int i = 0; i < count; ++i) add();
}

void ParticleSystem::add() {
    auto some = [](float from, float to) { return chance().between(from, to); };
    Vec3 way = normal({some(-1, 1), some(-1, 1), some(-1, 1)});
    all_.push_back({way * (area * some(0, 1)), way * (speed * some(0.5f, 1)), 0, lasts * some(0.6f, 1), size * some(0.6f, 1)});
}

void ParticleSystem::animate() {
    if (!isPlaying()) return;
    float dt = stage().frameTime();
    for (auto& p : all_) {
        p.age += dt;
        p.way.y -= fall * dt;
        p.at += p.way * dt;
    }
    std::erase_if(all_, [](auto& p) { return p.age >= p.lasts; });
    if (!playing_) return;
    time_ += dt;
    for (due_ += rate * dt; due_ >= 1; --due_) add();
    if (time_ < lasts) return;
    if (loop) play();
    else playing_ = false;
}

// Each is a soft round light, long if it is stretched, or a star with sharp edges.
void ParticleSystem::weave(std::vector<Vertex>& vertices, const Frame& frame, Vec3 right, Vec3 up) const {
    int sides = spikes ? 2 * spikes : 8;
    for (auto& p : all_) {
        if (ring) {
            weaveRing(vertices, frame, p);
            continue;
        }
        float left = 1 - p.age / p.lasts, half = p.size / 2 * (0.4f + 0.6f * left) * frame.scale.x;
        Vec3 middle = frame.at(p.at), along = right * half, aside = up * half;
        Vec3 way = frame.rotation * p.way, seen = right * dot(way, right) + up * dot(way, up), ahead = normal(seen);
        if (stretch > 0 && ahead != Vec3()) {
            along = ahead * half + seen * (stretch / 2);
            aside = cross(cross(right, up), ahead) * half;
        }
        Color core = tint.with(tint.a * std::min(1.0f, left * 2)), rim = spikes ? core : tint.with(0);
        Vec3 last = middle + along;
        for (int i = 1; i <= sides; ++i) {
            float angle = fullTurn * float(i) / float(sides), far = spikes && i % 2 ? 0.45f : 1;
            Vec3 next = middle + along * (far * std::cos(angle)) + aside * (far * std::sin(angle));
            vertices.insert(vertices.end(), {{middle, core}, {last, rim}, {next, rim}});
            last = next;
        }
    }
}

void ParticleSystem::weaveRing(std::vector<Vertex>& vertices, const Frame& frame, const Particle& p) const {
    constexpr int sides = 32;
    float past = p.age / p.lasts, far = p.size / 2 * std::sqrt(past), wide = 0.16f * p.size * (1 - past);
    Color core = tint.with(tint.a * (1 - past)), rim = tint.with(0);
    auto at = [&](int i, float radius) {
        float angle = fullTurn * float(i) / sides;
        return frame.at(p.at + Vec3(std::cos(angle), 0, std::sin(angle)) * std::max(radius, 0.0f));
    };
    for (int i = 0; i < sides; ++i)
        for (float edge : {far - wide, far + wide / 2}) {
            Vec3 a = at(i, far), b = at(i + 1, far), c = at(i, edge), d = at(i + 1, edge);
            vertices.insert(vertices.end(), {{a, core}, {b, core}, {c, rim}, {b, core}, {d, rim}, {c, rim}});
        }
}

// ---- lines ----

void LineRenderer::weave(std::vector<Vertex>& vertices, const Frame&, Vec3 right, Vec3 up) const {
    Vec3 look = cross(right, up);
    Vec3 left, other;
    for (size_t i = 0; i < points.size() && points.size() > 1; ++i) {
        float part = float(i) / float(points.size() - 1);
        Vec3 along = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
        Vec3 aside = normal(cross(along, look)) * (blend(startWidth, endWidth, part) / 2), a = points[i] - aside, b = points[i] + aside;
        Color color = blend(startColor, endColor, part), before = blend(startColor, endColor, part - 1 / float(points.size() - 1));
        if (i) vertices.insert(vertices.end(), {{left, before}, {a, color}, {b, color}, {left, before}, {b, color}, {other, before}});
        left = a;
        other = b;
    }
}

void TrailRenderer::lateUpdate() {
    points.insert(points.begin(), worldPosition(*object()));
    times_.insert(times_.begin(), stage().gameTime());
    while (!times_.empty() && times_.back() < stage().gameTime() - time) {
        times_.pop_back();
        points.pop_back();
    }
}

}  // namespace pelagor
