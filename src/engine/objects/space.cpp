/*
 * Adds up positions, rotations and scales from the root to an object, and turns world values back
 * into the parent's units to store them. Nothing is cached: each question walks up through the
 * parents again, so a setter takes effect at once. Elements of a canvas take their place from a
 * rectangle within the parent's instead of from a plain position.
 */
#include "engine/objects/space.h"

#include "engine/objects/stage.h"
#include "engine/screens/controls.h"

#include <algorithm>

namespace pelagor {

float unitOf(Vec2 screen) { return std::min(screen.x / screenSize.x, screen.y / screenSize.y); }

// The root rectangle of a canvas that isn't in the world. At 1280 x 1024 pixels the unit is 2/3,
// so it measures 1920 x 1536 units, and the scale of 2/3 brings these back to pixels.
static Transform wholeScreen() {
    Vec2 screen = stage().input.screen;
    float unit = unitOf(screen);
    return {.position = screen / 2,
            .scale = {unit, unit, unit},
            .size = screen / unit,
            .pivot = {0.5f, 0.5f},
            .element = true};
}

// The parent must be complete, as its rectangle places the child. A canvas below another element
// doesn't start over from the screen: it is laid out like any other element.
Transform transformBelow(const Transform& parent, const Object& o) {
    const Canvas* canvas = parent.element ? nullptr : o.get<Canvas>();
    if (canvas && canvas->mode != Canvas::Mode::World) return wholeScreen();

    Box box = o.rect.in(parent.rect());
    Vec3 local = o.position;
    float fit = 1;
    if (parent.element) {
        // The parent's own origin is its pivot, and the box is counted from there too, so the
        // child's pivot point can go straight through parent.at().
        Vec2 pivot = box.corner + box.size * o.rect.pivot + o.rect.shift;
        local = {pivot.x, pivot.y, o.position.z};
        fit = o.rect.fit * o.rect.swell;
    }

    return {.position = parent.at(local),
            .rotation = parent.rotation * o.rotation,
            .scale = parent.scale * o.scale * fit,
            .size = box.size,
            .pivot = o.rect.pivot,
            .element = parent.element || canvas};
}

Transform transformOf(const Object& o) {
    return transformBelow(o.parent() ? transformOf(*o.parent()) : Transform(), o);
}

// An axis scaled to 0 has no way back; it yields 0 rather than an infinity that would spread into
// stored positions.
static float divided(float a, float b) { return b ? a / b : 0; }
static Vec3 divided(Vec3 a, Vec3 b) { return {divided(a.x, b.x), divided(a.y, b.y), divided(a.z, b.z)}; }

// Undoes at() in reverse order. With position 10, scale 2 and no rotation, 3 goes out to 16, and
// (16 - 10) / 2 gives 3 again.
Vec3 Transform::own(Vec3 world) const { return divided(rotation.inverse() * (world - position), scale); }

std::array<Vec3, 8> cornersOf(const Bounds& box) {
    auto [low, high] = box;
    return {high, {low.x, high.y, high.z}, {high.x, low.y, high.z}, {low.x, low.y, high.z},
            {high.x, high.y, low.z}, {low.x, high.y, low.z}, {high.x, low.y, low.z}, low};
}

// A rotation can make any corner the outermost, so all eight are moved and a new box is drawn
// around them. An empty box stays empty.
Bounds placed(const Bounds& own, const Transform& transform) {
    if (own.empty()) return {};
    Bounds all;
    for (Vec3 corner : cornersOf(own)) all.add(transform.at(corner));
    return all;
}

Vec3 worldPosition(const Object& o) { return transformOf(o).position; }
Quat worldRotation(const Object& o) { return transformOf(o).rotation; }
Vec3 worldScale(const Object& o) { return transformOf(o).scale; }
Vec3 toWorld(const Object& o, Vec3 own) { return transformOf(o).at(own); }
Vec3 toOwn(const Object& o, Vec3 world) { return transformOf(o).own(world); }

void setWorldPosition(Object& o, Vec3 position) {
    const Object* parent = o.parent();
    if (!parent) {
        o.position = position;
        return;
    }

    Transform above = transformOf(*parent);
    // The way still to go, in the parent's units. A difference works for elements as well, whose
    // position results from anchors and can't simply be overwritten.
    Vec3 shift = divided(above.rotation.inverse() * (position - worldPosition(o)), above.scale);
    if (!above.element) {
        o.position += shift;
        return;
    }

    o.rect.position += shift.xy();
    o.rect.placed |= !o.rect.laid.once;  // or else its first layout would find another place
    o.position.z += shift.z;
}

Vec3 localPosition(const Object& o) { return o.parent() ? toOwn(*o.parent(), worldPosition(o)) : o.position; }
void setLocalPosition(Object& o, Vec3 position) {
    setWorldPosition(o, o.parent() ? toWorld(*o.parent(), position) : position);
}

void setWorldRotation(Object& o, Quat rotation) {
    const Object* parent = o.parent();
    o.rotation = parent ? worldRotation(*parent).inverse() * rotation : rotation;
}

void setWorldScale(Object& o, Vec3 scale) {
    const Object* parent = o.parent();
    o.scale = parent ? divided(scale, worldScale(*parent)) : scale;
}

// Scale is left out: the direction follows the object's axes, but the length counts in world
// units.
void move(Object& o, Vec3 own) { setWorldPosition(o, worldPosition(o) + worldRotation(o) * own); }
void turn(Object& o, Vec3 degrees) { o.rotation = o.rotation * Quat::euler(degrees); }
void lookAt(Object& o, Vec3 point) { setWorldRotation(o, Quat::look(point - worldPosition(o))); }

Box ownRect(const Object& element) { return transformOf(element).rect(); }

}  // namespace pelagor
