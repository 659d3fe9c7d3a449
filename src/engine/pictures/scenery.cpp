/*
 * Decides which scenery a camera sees, and works out the light it gives. A scenery beside a camera
 * serves that camera alone; the others wait in a shared list whose last entry wins. For the light,
 * an entry of the table is copied, tinted by the veil and turned with the object, so the table
 * itself stays as it is.
 */
#include "engine/pictures/scenery.h"

#include "engine/objects/space.h"
#include "engine/pictures/camera.h"

namespace pelagor {

const Fields Scenery::fields{FIELDS(Scenery, time, hazeFrom, hazeTo, shade, veil, rim, figures)};

static const Light lights[] = {  // by the time of the day
    {normal({0.62f, 0.72f, -0.42f}),
     {0.98f, 0.78f, 0.55f}, {0.50f, 0.52f, 0.70f}, {0.44f, 0.33f, 0.38f}, {0.62f, 0.56f, 0.74f}},
    {normal({0.35f, 0.88f, -0.40f}),
     {0.86f, 0.80f, 0.66f}, {0.54f, 0.62f, 0.74f}, {0.42f, 0.42f, 0.36f}, {0.70f, 0.82f, 0.94f}},
    {normal({0.80f, 0.42f, -0.44f}),
     {1.05f, 0.62f, 0.38f}, {0.44f, 0.38f, 0.58f}, {0.42f, 0.26f, 0.34f}, {0.72f, 0.42f, 0.50f}},
    {normal({-0.50f, 0.78f, -0.36f}),
     {0.36f, 0.44f, 0.66f}, {0.24f, 0.30f, 0.52f}, {0.14f, 0.16f, 0.30f}, {0.14f, 0.21f, 0.42f}}};

// One beside a camera stays out of the list, or it would become the fallback for the other
// cameras.
void Scenery::enabled() { if (!object()->get<Camera>()) all_.push_back(this); }

Ref<Scenery> sceneryFor(const Camera& camera) {
    if (auto own = camera.object()->get<Scenery>()) return own;
    return Scenery::all_.empty() ? nullptr : Scenery::all_.back();
}

Lighting Scenery::lighting() const {
    Light light = lights[size_t(time)];
    Color filter = blend(Color(), veil, veil.a);
    light.haze = blend(light.haze, veil, veil.a);
    light.glow = light.glow * filter;
    light.ground = light.ground * filter;

    // Without an object, the directions stay as the table has them.
    if (object()) {
        Quat turn = worldRotation(*object());
        light.sun = turn * light.sun;
        light.up = turn * light.up;
    }
    return {light, hazeFrom, hazeTo, shade, rim, {}, figures};
}

Material& skyMaterial() {
    static Material sky;
    return sky;
}

}  // namespace pelagor
