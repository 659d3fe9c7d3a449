#include "ui/world/swing_model.h"

#include "engine/motion/easing.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields Mono_SwingModelHandler::fields{FIELDS(Mono_SwingModelHandler, FromRotation, SwingAngleY)};

void Mono_SwingModelHandler::SwingModel() {
    time_ = 0;
    from_ = angle_;
}

void Mono_SwingModelHandler::update() {
    if (time_ < 0) return;
    constexpr float swingTime = 4;
    time_ += stage().frameTime();
    float side = std::min(time_ / (swingTime / 2), 1.0f), way = pingPong(std::max(time_ - swingTime / 2, 0.0f), swingTime) / swingTime;
    angle_ = side < 1 ? ease(Easing::CubicInOut, from_, -SwingAngleY, side) : ease(Easing::CubicInOut, -SwingAngleY, SwingAngleY, way);
    object()->rotation = Quat::euler(FromRotation + Vec3(0, angle_, 0));
}

void Mono_SwingModelHandler::StopSwing() {
    object()->rotation = Quat::euler(FromRotation);
    remove();
}

}  // namespace pelagor
