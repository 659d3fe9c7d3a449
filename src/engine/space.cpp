/*
 * Works out where objects are in the world by adding up their frames from the root, afresh on each
 * call. The setters go the other way and turn a wanted world value into one relative to the
 * parent. Screen elements take their place from a rect within their parent's size.
 */
#include "engine/space.h"

#include "engine/controls.h"
#include "engine/stage.h"

namespace pelagor {

namespace {

// A place in the world as it adds up from the root.
struct Frame {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1, 1, 1};
    Vec2 size;             // of a screen element, in its own units
    bool element = false;  // below a canvas
    Vec2 pivot;

    Vec3 at(Vec3 own) const { return position + rotation * (own * scale); }
};

// Recurses up to the root. An overlay canvas there ignores its own place and fills the screen, in
// units that make it 1080 high: a screen of 2560 x 1440 gives factor 1.333 and a size of 1920 x
// 1080.
Frame frameOf(const Object& o) {
    const Object* parent = o.parent();
    auto canvas = parent ? Ref<Canvas>() : o.get<Canvas>();
    if (canvas && canvas->mode == Canvas::Mode::Overlay) {
        Vec2 screen = stage().input.screen;
        float factor = screen.y / 1080;
        return {screen / 2, {}, {factor, factor, factor}, screen / factor, true, {0.5f, 0.5f}};
    }
    Frame above = parent ? frameOf(*parent) : Frame();
    Vec3 local = o.position;
    Vec2 size;
    if (above.element) {
        // The parent's box is given relative to its pivot, since that is where its frame has its
        // origin.
        Box box = o.rect.in({above.size * above.pivot * -1, above.size});
        size = box.size;
        local = box.corner + box.size * o.rect.pivot;
        local.z = o.position.z;
    }
    return {above.at(local), above.rotation * o.rotation, above.scale * o.scale * (above.element ? o.rect.fit : 1), size, above.element || canvas, o.rect.pivot};
}

// An axis scaled to 0 can't be undone; it gives 0 instead of infinity.
Vec3 divided(Vec3 a, Vec3 b) { return {b.x ? a.x / b.x : 0, b.y ? a.y / b.y : 0, b.z ? a.z / b.z : 0}; }

}  // namespace

Vec3 worldPosition(const Object& o) { return frameOf(o).position; }
Quat worldRotation(const Object& o) { return frameOf(o).rotation; }
Vec3 worldScale(const Object& o) { return frameOf(o).scale; }
Vec3 toWorld(const Object& o, Vec3 own) { return frameOf(o).at(own); }
Vec3 toOwn(const Object& o, Vec3 world) {
    Frame frame = frameOf(o);
    return divided(frame.rotation.inverse() * (world - frame.position), frame.scale);
}

void setWorldPosition(Object& o, Vec3 position) {
    const Object* parent = o.parent();
    if (!parent) { o.position = position; return; }
    Frame above = frameOf(*parent);
    // Only the difference is carried into the parent's axes and units, so it can be added to a
    // rect's position as well as to a plain one.
    Vec3 shift = divided(above.rotation.inverse() * (position - worldPosition(o)), above.scale);
    if (above.element) o.rect.position += shift.xy(), o.rect.placed = true, o.position.z += shift.z;
    else o.position += shift;
}

void setWorldRotation(Object& o, Quat rotation) {
    const Object* parent = o.parent();
    o.rotation = parent ? worldRotation(*parent).inverse() * rotation : rotation;
}

void move(Object& o, Vec3 own) { setWorldPosition(o, worldPosition(o) + worldRotation(o) * own); }
// Multiplied from the right, so it turns about the object's own axes.
void turn(Object& o, Vec3 degrees) { o.rotation = o.rotation * Quat::euler(degrees); }
void lookAt(Object& o, Vec3 point) { setWorldRotation(o, Quat::look(point - worldPosition(o))); }

// Relative to the pivot: a size of 200 x 100 with pivot (0.5, 0) has its corner at (-100, 0).
Box ownRect(const Object& element) {
    Frame frame = frameOf(element);
    return {frame.size * frame.pivot * -1, frame.size};
}

}  // namespace pelagor
