// The steps of a show take their time, unless the player is in a hurry:
// a press ends those that run, and a skip all that follow.
// In the first second a finger may still be busy with the fight, and hurries nothing.
//
//     co_await pace.Over(0.5f, Easing::BackOut, [this](float part) { star_->scale = Vec3(part, part, 1); });
//
// Whatever cuts it short, a step is called with 1 in the end.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/routine.h"
#include "engine/objects/stage.h"

namespace pelagor {

class Pace {
public:
    void Hurry() { if (stage().realTime() - since_ >= 1) ++presses_; }
    void Skip() { isSkipped_ = true; }

    template <class Step> Routine Over(float duration, Easing curve, Step step) const {
        int before = presses_;
        auto isInHurry = [=, this] { return presses_ != before || isSkipped_; };
        for (float time = 0; time < duration && !isInHurry(); time += stage().frameTime()) {
            step(easedPart(curve, time / duration));
            co_await nextFrame();
        }
        step(1.0f);
    }
    Routine Pause(float duration) const { return Over(duration, Easing::Linear, [](float) {}); }

private:
    double since_ = stage().realTime();
    int presses_ = 0;
    bool isSkipped_ = false;
};

}  // namespace pelagor
