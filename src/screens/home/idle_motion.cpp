/*
 * Poses objects anew in each frame instead of adding to the last pose, so errors do not pile up.
 * The idle motion starts from the pose kept at creation.
 */
#include "screens/home/idle_motion.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/screens/sprite_renderer.h"

#include <numbers>

namespace pelagor {

const Fields IdleMotion::fields{FIELDS(IdleMotion, move, swing, spin, time, start)};

void IdleMotion::animate() {
    double now = stage().gameTime();
    // With a time of 6 and a start of 0.25, the wave is 1 at 0 seconds, 0 at 1.5 and -1 at 3.
    float wave = float(std::sin((now / time + start) * 2 * std::numbers::pi));
    object()->position = position_ + move * wave;

    // The remainder is taken in double, before the cast to float, so a long game does not make the
    // turning coarse.
    auto turned = [now](float speed) { return float(std::fmod(now * speed, 360)); };
    Vec3 turn(turned(spin.x), turned(spin.y), turned(spin.z));
    object()->rotation = rotation_ * Quat::euler(swing * wave + turn);
}

void FacesCamera::lateUpdate() {
    auto camera = currentCamera();
    if (!camera) return;

    View view = camera->view();
    // Without perspective, distance does not change the size, so 1 leaves the scale alone.
    float distance = view.perspective ? view.own(worldPosition(*object())).z : 1;
    float scale = pixelsPerUnit * unitOf(stage().input.screen) * distance / view.zoom;
    setWorldRotation(*object(), worldRotation(*camera->object()));
    setWorldScale(*object(), {scale, scale, scale});
}

}  // namespace pelagor
