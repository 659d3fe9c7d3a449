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
    float from = 0, to = INFINITY;
    for (auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        float start = ray.origin.*axis, way = ray.direction.*axis;
        if (way == 0 && (start < low.*axis || start > high.*axis)) return {};
        if (way == 0) continue;
        float a = (low.*axis - start) / way, b = (high.*axis - start) / way;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }
    return from <= to ? std::optional(from) : std::nullopt;
}

static std::optional<float> meetBall(const Ray& ray, Vec3 center, float radius) {
    Vec3 way = ray.origin - center;
    float a = dot(ray.direction, ray.direction), b = dot(way, ray.direction), c = dot(way, way) - radius * radius, root = b * b - a * c;
    if (c <= 0) return 0.0f;
    return root >= 0 && b < 0 ? std::optional((-b - std::sqrt(root)) / a) : std::nullopt;
}

static bool inside(const std::vector<Vec2>& points, Vec2 p) {
    bool in = false;
    for (size_t i = 0, k = points.size() - 1; i < points.size(); k = i++) {
        Vec2 a = points[i], b = points[k];
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) in = !in;
    }
    return in;
}

// Of what the object and all below it show, in its own units.
static Bounds shown(Object& top) {
    Bounds all;
    auto add = [&](auto& add, Object& o, const Transform& transform) -> void {
        if (auto renderer = o.get<Renderer>()) all.add(placed(renderer->ownBounds(), transform));
        for (auto& child : o.children())
            if (child->isOn()) add(add, *child, transformBelow(transform, *child));
    };
    add(add, top, {});
    return all;
}

std::optional<float> Collider::meet(const Ray& ray) const {
    Transform transform = transformOf(*object());
    Ray own{transform.own(ray.origin), transform.own(ray.origin + ray.direction)};
    own.direction = own.direction - own.origin;
    if (radius > 0) return meetBall(own, center, radius);
    if (points.size() > 2) {
        if (own.direction.z == 0) return {};
        float far = (center.z - own.origin.z) / own.direction.z;
        return far >= 0 && inside(points, (own.at(far) - center).xy()) ? std::optional(far) : std::nullopt;
    }
    Bounds box = bounds();
    return box.empty() ? std::nullopt : meetBox(own, box.low, box.high);
}

Bounds Collider::bounds() const {
    Vec3 half = radius > 0 ? Vec3(radius) : size / 2;
    Bounds all;
    for (Vec2 point : points) all.add(center + point);
    if (points.empty()) all = half == Vec3() ? shown(*object()) : Bounds{center - half, center + half};
    return all;
}

bool Collider::has(Vec2 point) const { return bool(meet({{point.x, point.y, worldPosition(*object()).z - 1000}, {0, 0, 1}})); }

static std::vector<Hit> meetAll(const Ray& ray, float maxLength, int mask) {
    std::vector<Hit> hits;
    for (auto* collider : colliders()) {
        auto object = collider->object();
        if (!(mask >> object->layer & 1)) continue;
        if (auto far = collider->meet(ray); far && *far <= maxLength) hits.push_back({object, ray.at(*far), *far, 0, {}});
    }
    return hits;
}

Hit ray(Vec3 origin, Vec3 direction, float maxLength, int mask) {
    auto hits = meetAll({origin, normal(direction)}, maxLength, mask);
    auto nearest = std::ranges::min_element(hits, {}, &Hit::distance);
    return nearest == hits.end() ? Hit() : *nearest;
}

std::vector<Hit> SceneCaster::hitsAt(Vec2 pixel) const {
    auto camera = object()->get<Camera>();
    if (!camera->running() || !camera->pixels().has(pixel)) return {};
    auto hits = meetAll(camera->rayThrough(pixel), camera->farthest, camera->cullingMask);
    for (auto& hit : hits) {
        bool flat = getBelow<SpriteRenderer>(hit.object) && !getBelow<SolidRenderer>(hit.object);
        hit.depth = camera->depth + (flat ? 0.5f : 0);  // pictures are drawn over all solid things
        hit.camera = camera;
    }
    return hits;
}

void SceneCaster::cast(Vec2 position, std::vector<Hit>& hits) const {
    if (!object()->get<Camera>()->texture) std::ranges::copy(hitsAt(position), std::back_inserter(hits));
}

}  // namespace pelagor
