/*
 * Swings its object about FromRotation around the y axis. SwingModel starts the clock, update
 * derives the angle from it in each frame, and StopSwing ends both swing and component.
 */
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
    time_ += stage().frameTime();

    constexpr float swingTime = 4;              // from side to side
    constexpr float firstTime = swingTime / 2;  // from where it stood to the first side
    if (time_ < firstTime) {
        angle_ = ease(Easing::CubicInOut, from_, -SwingAngleY, time_ / firstTime);
    } else {
        // Both branches meet at -SwingAngleY after 2 seconds, so nothing jumps. At 4 seconds the
        // part is 0.5 and the angle 0; at 6 the other side is reached, and at 10 the first one
        // again.
        float part = pingPong(time_ - firstTime, swingTime) / swingTime;
        angle_ = ease(Easing::CubicInOut, -SwingAngleY, SwingAngleY, part);
    }
    object()->rotation = Quat::euler(FromRotation + Vec3(0, angle_, 0));
}

void Mono_SwingModelHandler::StopSwing() {
    object()->rotation = Quat::euler(FromRotation);
    remove();
}

}  // namespace pelagor
