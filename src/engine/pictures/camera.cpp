/*
 * Turns a camera's place and lens into a View, and converts points between the world and the
 * pixels of its screen or texture. Enabled cameras register themselves in one list ordered by
 * object id, from which mainCamera() and currentCamera() choose. Views are worked out anew on each
 * call.
 */
#include "engine/pictures/camera.h"

#include "engine/objects/object_files.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera_picture.h"

#include <cmath>
#include <numbers>

namespace pelagor {

const Fields Camera::fields{FIELDS(Camera, fieldOfView, orthographic, orthographicSize, nearest, farthest, depth,
                                   cullingMask, viewport, background, overlay, stack)};

// The viewport is a fraction of the whole: a width of 0.5 on 1920 pixels gives 960.
Box Camera::pixels() const {
    Vec2 whole = texture ? Vec2{float(texture->width), float(texture->height)} : stage().input.screen;
    return {viewport.corner * whole, viewport.size * whole};
}

View Camera::view() const {
    Transform transform = transformOf(*object());
    Box pixels = this->pixels();

    // Half the height seen at distance 1. The division by 360 halves the angle as well as turning
    // degrees into radians: 60 gives tan 30°, about 0.577.
    float half = orthographic ? orthographicSize : std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    if (!texture) {
        Vec2 screen = stage().input.screen;
        // A screen narrower than 16:9 sees more height, so that the width in view stays the same.
        // At 1440 x 1080 the ratio is 0.75, and half grows by a third.
        half /= std::min(1.0f, screen.x * 9 / (screen.y * 16));
    }

    return {.eye = transform.position,
            .right = transform.rotation * Vec3(1, 0, 0),
            .up = transform.rotation * Vec3(0, 1, 0),
            .forward = transform.rotation * Vec3(0, 0, 1),
            .middle = pixels.center(),
            .zoom = pixels.size.y / 2 / std::max(half, 1e-4f),
            .perspective = !orthographic};
}

Vec3 Camera::toScreen(Vec3 world) const {
    View view = this->view();
    Vec3 own = view.own(world);
    // A point behind a perspective eye has no pixel. It gets the middle, and its z of 0 or less
    // tells callers such as pixelOf() to discard it.
    return own.z > 0 || !view.perspective ? view.project(own) : Vec3(view.middle.x, view.middle.y, own.z);
}

Vec3 Camera::toViewport(Vec3 world) const {
    Vec3 at = toScreen(world);
    Box pixels = this->pixels();
    return {(at.x - pixels.corner.x) / pixels.size.x, (at.y - pixels.corner.y) / pixels.size.y, at.z};
}

Ray Camera::rayThrough(Vec2 pixel) const {
    View view = this->view();
    Vec2 way = (pixel - view.middle) / view.zoom;
    Vec3 aside = view.right * way.x + view.up * way.y;
    return view.perspective ? Ray{view.eye, normal(view.forward + aside)} : Ray{view.eye + aside, view.forward};
}

Vec3 Camera::toWorld(Vec3 screen) const {
    Ray ray = rayThrough(screen.xy());
    // The z of a screen point is depth along the view, not length of the ray. At 60° off the
    // middle the dot product is 0.5, so depth 5 lies 10 along the ray.
    return ray.at(screen.z / dot(ray.direction, view().forward));
}

// Plain pointers: a camera has to leave through disabled() before it is freed.
static std::vector<Camera*> active;

const std::vector<Camera*>& cameras() { return active; }

void Camera::enabled() {
    auto id = [](auto* camera) { return camera->object()->id(); };
    active.insert(std::ranges::upper_bound(active, id(this), {}, id), this);
}

void Camera::disabled() { std::erase(active, this); }

Ref<Camera> mainCamera() {
    for (auto* camera : active)
        if (camera->object()->tag == "MainCamera") return camera;
    return {};
}

Ref<Camera> currentCamera() {
    if (auto main = mainCamera()) return main;

    Ref<Camera> highest;
    // Cameras that draw into a texture don't count here. At equal depth the lower id stays, as the
    // comparison is strict.
    for (auto* camera : active)
        if (!camera->texture && (!highest || camera->depth > highest->depth)) highest = camera;
    return highest;
}

std::optional<Vec2> pixelOf(Vec3 world) {
    auto camera = currentCamera();
    if (!camera) return {};

    Vec3 at = camera->toScreen(world);
    return at.z > 0 ? std::optional(at.xy()) : std::nullopt;
}

}  // namespace pelagor
