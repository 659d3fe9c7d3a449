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
    float wave = float(std::sin((now / time + start) * 2 * std::numbers::pi));
    auto turned = [now](float speed) { return float(std::fmod(now * speed, 360)); };
    object()->position = position_ + move * wave;
    object()->rotation = rotation_ * Quat::euler(swing * wave + Vec3(turned(spin.x), turned(spin.y), turned(spin.z)));
}

void FacesCamera::lateUpdate() {
    auto camera = currentCamera();
    if (!camera) return;
    View view = camera->view();
    float scale = pixelsPerUnit * unitOf(stage().input.screen) * (view.perspective ? view.own(worldPosition(*object())).z : 1) / view.zoom;
    setWorldRotation(*object(), worldRotation(*camera->object()));
    setWorldScale(*object(), {scale, scale, scale});
}

}  // namespace pelagor
