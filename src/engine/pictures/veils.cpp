/*
 * Moves particles and trails along and turns them, like lines, into triangles and sparks for
 * whoever looks at them. Each frame animate or lateUpdate changes the state, and weave only reads
 * it, so it can be called for several eyes. In a scene the sparks go on as they are; on a screen
 * draw weaves with fixed directions, cuts the sparks into triangles here and flattens everything
 * to pixels.
 */
#include "engine/pictures/veils.h"

#include "base/random.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

#include <cmath>
#include <numbers>

namespace pelagor {

constexpr float fullTurn = 2 * std::numbers::pi_v<float>;

const Fields ParticleSystem::fields{FIELDS(ParticleSystem, count, rate, lasts, speed, fall, size, area, stretch, spikes,
                                           ring, tint, loop, playsAtStart, inPauses)};
const Fields LineRenderer::fields{FIELDS(LineRenderer, points, startWidth, endWidth, startColor, endColor)};
const Fields TrailRenderer::fields{FIELDS(TrailRenderer, time, startWidth, endWidth, startColor, endColor)};

// The triangles that the card makes of a spark in a scene, see sparkVertex in solid_tools.cpp.
static void cut(const Veil::Spark& spark, std::vector<Veil::Vertex>& vertices) {
    // A star of 5 spikes has 10 sides: odd corners lie at 0.45 of the reach, even ones at the full
    // reach. The walk starts at angle 0 and its last corner, an even one, is back there, which
    // closes the outline. A light has 8 sides and a clear rim, so it fades outwards.
    bool isStar = spark.spikes > 0;
    int sides = isStar ? int(2 * spark.spikes) : 8;
    Color rim = isStar ? spark.color : spark.color.with(0);

    Vec3 last = spark.at + spark.along;
    for (int i = 1; i <= sides; ++i) {
        float angle = fullTurn * float(i) / float(sides);
        float far = isStar && i % 2 ? 0.45f : 1;
        Vec3 next = spark.at + (spark.along * std::cos(angle) + spark.aside * std::sin(angle)) * far;
        vertices.insert(vertices.end(), {{spark.at, spark.color}, {last, rim}, {next, rim}});
        last = next;
    }
}

void Veil::draw(Painter& painter, const Element& element) const {
    Cloth cloth;
    // The empty transform leaves the points in the element's own units; toPixels then places them,
    // and their depth is dropped.
    weave(cloth, {}, {1, 0, 0}, {0, 1, 0});
    for (auto& spark : cloth.sparks) cut(spark, cloth.vertices);

    std::vector<pelagor::Vertex> flat;
    for (auto& vertex : cloth.vertices) {
        Tint tint(vertex.color.with(vertex.color.a * element.alpha));
        flat.push_back({element.toPixels(vertex.at.xy()), tint, {}});
    }
    if (!flat.empty()) painter.triangles(flat);
}

// ---- particles ----

void ParticleSystem::play() {
    // Particles that are still flying stay; only the clock and the fraction in due_ start anew.
    playing_ = true;
    time_ = due_ = 0;
    for (int i = 0; i < count; ++i) add();
}

void ParticleSystem::add() {
    auto some = [](float from, float to) { return chance().between(from, to); };
    Vec3 way = normal({some(-1, 1), some(-1, 1), some(-1, 1)});
    // Place and way share one direction, so each particle flies away from the middle.
    all_.push_back({.at = way * (area * some(0, 1)),
                    .way = way * (speed * some(0.5f, 1)),
                    .age = 0,
                    .lasts = lasts * some(0.6f, 1),
                    .size = size * some(0.6f, 1)});
}

void ParticleSystem::animate() {
    // After stop this goes on until the last particle is gone; only new ones no longer come.
    if (!isPlaying()) return;

    float dt = inPauses ? stage().unscaledFrameTime() : stage().frameTime();
    for (auto& p : all_) {
        p.age += dt;
        p.way.y -= fall * dt;
        p.at += p.way * dt;
    }
    std::erase_if(all_, [](auto& p) { return p.age >= p.lasts; });
    if (!playing_) return;

    time_ += dt;
    // The fraction is carried over: at rate 20 and frames of 0.016 s, due_ grows by 0.32, the
    // fourth frame reaches 1.28, adds one and keeps 0.28.
    for (due_ += rate * dt; due_ >= 1; --due_) add();
    if (time_ < lasts) return;

    if (loop) play();
    else playing_ = false;
}

void ParticleSystem::weave(Cloth& cloth, const Transform& transform, Vec3 right, Vec3 up) const {
    for (auto& p : all_) {
        if (ring) weaveRing(cloth.vertices, transform, p);
        else cloth.sparks.push_back(sparkOf(p, transform, right, up));
    }
}

// A soft round light, long if it is stretched, or a star with sharp edges.
Veil::Spark ParticleSystem::sparkOf(const Particle& p, const Transform& transform, Vec3 right, Vec3 up) const {
    // What is left of its life, from 1 down to 0. The size shrinks with it to 0.4 of the first,
    // while the colour stays full for the first half and then fades: with 0.25 left, alpha is
    // halved.
    float left = 1 - p.age / p.lasts;
    float half = p.size / 2 * (0.4f + 0.6f * left) * transform.scale.x;
    Spark spark{.at = transform.at(p.at),
                .along = right * half,
                .aside = up * half,
                .color = tint.with(tint.a * std::min(1.0f, left * 2)),
                .spikes = float(spikes)};
    if (stretch <= 0) return spark;

    Vec3 way = transform.rotation * p.way;
    // Only the part of the way that lies in the picture can lengthen the spark. With half 0.1, a
    // seen speed of 4 and a stretch of 0.05, it reaches 0.1 + 0.1 to either side.
    Vec3 seen = right * dot(way, right) + up * dot(way, up);
    Vec3 ahead = normal(seen);
    if (ahead == Vec3()) return spark;  // it comes straight at the eye

    spark.along = ahead * half + seen * (stretch / 2);
    spark.aside = cross(cross(right, up), ahead) * half;
    return spark;
}

void ParticleSystem::weaveRing(std::vector<Vertex>& vertices, const Transform& transform, const Particle& p) const {
    constexpr int sides = 32;
    float past = p.age / p.lasts;
    // The root makes the ring widen fast at first: after a quarter of its life it has half its
    // final radius. Its band grows thinner meanwhile.
    float far = p.size / 2 * std::sqrt(past), wide = 0.16f * p.size * (1 - past);
    Color core = tint.with(tint.a * (1 - past)), rim = tint.with(0);
    auto at = [&](int i, float radius) {
        float angle = fullTurn * float(i) / sides;
        // At the start far - wide is below 0, and without the limit the inner edge would come out
        // on the opposite side.
        return transform.at(p.at + Vec3(std::cos(angle), 0, std::sin(angle)) * std::max(radius, 0.0f));
    };

    // Two bands share the bright circle in the middle and fade to its inner and outer edge.
    for (int i = 0; i < sides; ++i)
        for (float edge : {far - wide, far + wide / 2}) {
            Vec3 a = at(i, far), b = at(i + 1, far), c = at(i, edge), d = at(i + 1, edge);
            vertices.insert(vertices.end(), {{a, core}, {b, core}, {c, rim}, {b, core}, {d, rim}, {c, rim}});
        }
}

// ---- lines ----

void LineRenderer::weave(Cloth& cloth, const Transform&, Vec3 right, Vec3 up) const {
    // A single point has no direction, and part would divide by zero.
    if (points.size() < 2) return;

    Vec3 look = cross(right, up);
    Vec3 left, other;  // the ends of the last piece, and its colour there
    Color before;
    for (size_t i = 0; i < points.size(); ++i) {
        float part = float(i) / float(points.size() - 1);
        // The direction runs from the point before to the point after, so both pieces that meet at
        // a point share its two corners and leave no gap. The ends use their only neighbour.
        Vec3 along = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
        Vec3 aside = normal(cross(along, look)) * (blend(startWidth, endWidth, part) / 2);
        Vec3 a = points[i] - aside, b = points[i] + aside;
        Color color = blend(startColor, endColor, part);

        Vertex piece[] = {{left, before}, {a, color}, {b, color}, {left, before}, {b, color}, {other, before}};
        // The first point has no piece before it and only sets the corners for the next.
        if (i) cloth.vertices.insert(cloth.vertices.end(), std::begin(piece), std::end(piece));
        before = color;
        left = a;
        other = b;
    }
}

void TrailRenderer::lateUpdate() {
    // The newest place goes to the front, where startWidth and startColor apply. Both lists must
    // change together, since the time of a point is found by its index.
    points.insert(points.begin(), worldPosition(*object()));
    times_.insert(times_.begin(), stage().gameTime());

    while (!times_.empty() && times_.back() < stage().gameTime() - time) {
        times_.pop_back();
        points.pop_back();
    }
}

}  // namespace pelagor
