// Where objects are in the world, and how to move and turn them there.
//
// An element of an overlay canvas stands, in the world, at its pixel of the screen.
#pragma once
#include "engine/objects/object.h"

#include <array>

namespace pelagor {

Vec3 worldPosition(const Object& object);
void setWorldPosition(Object& object, Vec3 position);
Vec3 localPosition(const Object& object);  // in its parent's own units, from that one's pivot
void setLocalPosition(Object& object, Vec3 position);
Quat worldRotation(const Object& object);
void setWorldRotation(Object& object, Quat rotation);
Vec3 worldScale(const Object& object);
void setWorldScale(Object& object, Vec3 scale);
Vec3 toWorld(const Object& object, Vec3 ownPoint);
Vec3 toOwn(const Object& object, Vec3 worldPoint);

inline Vec3 forward(const Object& object) { return worldRotation(object) * Vec3(0, 0, 1); }
void move(Object& object, Vec3 inOwnAxes);
void turn(Object& object, Vec3 degreesInOwnAxes);
void lookAt(Object& object, Vec3 worldPoint);

// Screen elements count in units of a screen of 1920 x 1080. On a narrower one the width decides how large they are, so
// that nothing leaves the picture.
inline constexpr Vec2 screenSize{1920, 1080};
float unitOf(Vec2 screen);  // in pixels

// The rectangle of a screen element in its own units; (0, 0) is its pivot.
Box ownRect(const Object& element);

// A place in the world, as it adds up from the root.
struct Transform {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1, 1, 1};
    Vec2 size;             // of a screen element, in its own units
    Vec2 pivot;
    bool element = false;  // on a canvas

    Vec3 at(Vec3 own) const { return position + rotation * (own * scale); }
    Vec3 own(Vec3 world) const;
    Box rect() const { return {size * pivot * -1, size}; }
};
Transform transformOf(const Object& object);
Transform transformBelow(const Transform& parent, const Object& child);  // the same, when the parent's is known
std::array<Vec3, 8> cornersOf(const Bounds& box);
Bounds placed(const Bounds& own, const Transform& transform);  // from a thing's own units into the world

}  // namespace pelagor
