// Shows the scene from where its object stands, and says which pixel shows which place.
#pragma once
#include "engine/objects/pointer.h"

#include <optional>

namespace pelagor {

class CameraPicture;

struct Ray {
    Vec3 origin, direction;
    Vec3 at(float distance) const { return origin + direction * distance; }
};

// How a camera sees at this moment: quick to ask for many points.
struct View {
    Vec3 eye, right, up, forward;  // the directions are one unit long
    Vec2 middle;                   // in pixels
    float zoom = 1;                // pixels that one unit takes; if `perspective`, at a distance of 1
    bool perspective = true;       // what is far looks small

    Vec3 own(Vec3 world) const {
        Vec3 way = world - eye;
        return {dot(way, right), dot(way, up), dot(way, forward)};
    }

    Vec3 project(Vec3 own) const {
        float size = perspective ? zoom / own.z : zoom;
        return {middle.x + own.x * size, middle.y + own.y * size, own.z};
    }
};

class Camera : public Component {
public:
    float fieldOfView = 60;          // from below to above, in degrees; more on a screen narrower than 16:9
    bool orthographic = false;
    float orthographicSize = 5;      // half the view's height, in units
    float nearest = 0.1f, farthest = 1000;
    float depth = 0;                 // a higher one draws over lower ones
    int cullingMask = -1;            // a bit for each layer that it shows
    Box viewport{{0, 0}, {1, 1}};    // in parts of the picture
    Color background{0, 0, 0, 0};    // transparent: the sky
    bool overlay = false;            // draws only in the stack of another one, over what that one shows
    std::vector<Ref<Camera>> stack;
    std::shared_ptr<CameraPicture> texture;  // draws there instead of on the screen
    static const Fields fields;

    void enabled() override;
    void disabled() override;

    Box pixels() const;              // its part of the picture
    View view() const;

    // In pixels, or in parts of the view; z is the distance along its look, and not above 0 for what lies behind it.
    Vec3 toScreen(Vec3 world) const;
    Vec3 toViewport(Vec3 world) const;
    Vec3 toWorld(Vec3 screen) const;
    Ray rayThrough(Vec2 pixel) const;
    Ray rayThroughView(Vec2 part) const { return rayThrough(pixels().corner + part * pixels().size); }
};

const std::vector<Camera*>& cameras();  // the active ones; of two the older comes first
Ref<Camera> mainCamera();     // the first active one that is tagged "MainCamera"
Ref<Camera> currentCamera();  // that one, or else the active one of highest depth

std::optional<Vec2> pixelOf(Vec3 world);  // for the current camera; none for what lies behind it

}  // namespace pelagor
