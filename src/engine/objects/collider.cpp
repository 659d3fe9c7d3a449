/*
 * Keeps every enabled collider in one shared list and tests rays against it. A ray is taken into
 * the collider's own units and met there with a ball, a flat outline or a box; the answer counts
 * lengths of the ray's direction, so it holds in the world too. From these hits ray() picks the
 * nearest, while SceneCaster gathers all under a pixel of its camera and gives them a depth. The
 * list is filled by enabled() and emptied by disabled(), so a collider that isn't running goes
 * unnoticed by both.
 */
#include "engine/objects/collider.h"

#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/screens/sprite_renderer.h"

#include <algorithm>

namespace pelagor {

const Fields Collider::fields{FIELDS(Collider, center, size, radius, points)};

static std::vector<Collider*>& colliders() {
    static std::vector<Collider*> all;
    return all;
}
void Collider::enabled() { colliders().push_back(this); }
void Collider::disabled() { std::erase(colliders(), this); }

// ---- in the collider's own units ----

static std::optional<float> meetBox(const Ray& ray, Vec3 low, Vec3 high) {
    // The stretch of the ray that lies between the planes of all axes so far. It begins at 0, so a
    // box behind the origin is missed and a start inside answers 0. From x = -5 along +x, a box
    // from -1 to 1 gives a = 4 and b = 6, hence 4.
    float from = 0, to = INFINITY;
    for (auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        float start = ray.origin.*axis, way = ray.direction.*axis;
        // Parallel to both planes, the ray stays between them or misses for good. Dividing by 0
        // would give no usable number for a start right on a plane.
        if (way == 0) {
            if (start < low.*axis || start > high.*axis) return {};
            continue;
        }

        float a = (low.*axis - start) / way, b = (high.*axis - start) / way;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }
    return from <= to ? std::optional(from) : std::nullopt;
}

static std::optional<float> meetBall(const Ray& ray, Vec3 center, float radius) {
    Vec3 way = ray.origin - center;
    float c = dot(way, way) - radius * radius;
    if (c <= 0) return 0.0f;  // it begins inside

    // The direction needn't have length 1 here, so its square stays in the equation. From z = -5
    // along +z towards a ball of radius 1 at 0: c = 24, b = -5, underRoot = 1, and the answer is
    // 4. A b of 0 or more means that the ball isn't ahead.
    float a = dot(ray.direction, ray.direction);
    float b = dot(way, ray.direction);
    float underRoot = b * b - a * c;
    bool meets = underRoot >= 0 && b < 0;
    return meets ? std::optional((-b - std::sqrt(underRoot)) / a) : std::nullopt;
}

// A point is inside when a line from there to the right crosses the border an odd number of times.
static bool inside(const std::vector<Vec2>& border, Vec2 p) {
    bool in = false;
    // Starting with the last point closes the outline. There must be at least one point; meet()
    // comes here only with three or more.
    Vec2 from = border.back();
    for (Vec2 to : border) {
        // Level edges never pass this test, so the division below has no zero under it. A corner
        // at exactly this height counts as not above it for both of its edges, which keeps the
        // crossings even or odd as they should be.
        bool isAtItsHeight = (from.y > p.y) != (to.y > p.y);
        if (isAtItsHeight && p.x < (from.x - to.x) * (p.y - to.y) / (from.y - to.y) + to.x) in = !in;
        from = to;
    }
    return in;
}

static std::optional<float> meetFlat(const Ray& ray, Vec3 center, const std::vector<Vec2>& border) {
    if (ray.direction.z == 0) return {};
    float far = (center.z - ray.origin.z) / ray.direction.z;
    bool meets = far >= 0 && inside(border, (ray.at(far) - center).xy());
    return meets ? std::optional(far) : std::nullopt;
}

static void addShown(Bounds& all, Object& o, const Transform& transform) {
    if (auto renderer = o.get<Renderer>()) all.add(placed(renderer->ownBounds(), transform));
    for (auto& child : o.children())
        if (child->isOn()) addShown(all, *child, transformBelow(transform, *child));
}

// The bounds of what the object and all below it show, in the object's own units.
static Bounds shown(Object& top) {
    Bounds all;
    addShown(all, top, {});
    return all;
}

Bounds Collider::bounds() const {
    if (!points.empty()) {
        Bounds all;
        for (Vec2 point : points) all.add(center + point);
        return all;
    }

    // A size of [2, 1, 2] around [0, 0.5, 0] reaches from 0 to 1 in y. With neither radius nor
    // size, the bounds are gathered afresh from what is shown at each call.
    Vec3 half = radius > 0 ? Vec3(radius) : size / 2;
    if (half == Vec3()) return shown(*object());
    return {center - half, center + half};
}

std::optional<float> Collider::meet(const Ray& ray) const {
    Transform transform = transformOf(*object());
    Vec3 origin = transform.own(ray.origin);
    // The direction is not brought back to length 1. On an object of scale 2 it shrinks to 0.5,
    // and a side 4 world units away is 2 own units away: 2 / 0.5 is 4 again.
    Ray own{origin, transform.own(ray.origin + ray.direction) - origin};

    if (radius > 0) return meetBall(own, center, radius);
    if (points.size() > 2) return meetFlat(own, center, points);
    Bounds box = bounds();
    return box.empty() ? std::nullopt : meetBox(own, box.low, box.high);
}

// ---- in the world ----

bool Collider::has(Vec2 point) const {
    float z = worldPosition(*object()).z;
    Ray through{{point.x, point.y, z - 1000}, {0, 0, 1}};
    return bool(meet(through));
}

static std::vector<Hit> meetAll(const Ray& ray, float maxLength, int mask) {
    std::vector<Hit> hits;
    for (auto* collider : colliders()) {
        auto object = collider->object();
        // The shift comes before the &. A mask of 4 lets only layer 2 through, and -1 lets all
        // through.
        bool isMeant = mask >> object->layer & 1;
        if (!isMeant) continue;

        auto far = collider->meet(ray);
        if (far && *far <= maxLength) hits.push_back({.object = object, .point = ray.at(*far), .distance = *far});
    }
    return hits;
}

Hit ray(Vec3 origin, Vec3 direction, float maxLength, int mask) {
    // With a direction of length 1, maxLength and the distances are in world units.
    auto hits = meetAll({origin, normal(direction)}, maxLength, mask);
    auto nearest = std::ranges::min_element(hits, {}, &Hit::distance);
    return nearest == hits.end() ? Hit() : *nearest;
}

std::vector<Hit> SceneCaster::hitsAt(Vec2 pixel) const {
    auto camera = object()->get<Camera>();
    if (!camera->running() || !camera->pixels().has(pixel)) return {};

    auto hits = meetAll(camera->rayThrough(pixel), camera->farthest, camera->cullingMask);
    for (auto& hit : hits) {
        // Anything solid on or below the object makes all of it count as solid. With a camera
        // depth of 1, pictures get 1.5 and solid things 1, so a camera of depth 2 still comes out
        // higher than both.
        bool isFlat = getBelow<SpriteRenderer>(hit.object) && !getBelow<SolidRenderer>(hit.object);
        hit.depth = camera->depth + (isFlat ? 0.5f : 0);  // pictures are drawn over all solid things
        hit.camera = camera;
    }
    return hits;
}

void SceneCaster::cast(Vec2 position, std::vector<Hit>& hits) const {
    // A place on the screen says nothing about a camera that draws into a texture; its hits are
    // had from hitsAt(), with a pixel of that texture.
    if (!object()->get<Camera>()->texture) std::ranges::copy(hitsAt(position), std::back_inserter(hits));
}

}  // namespace pelagor
