/*
 * Shows the strength as a text and two bars, one behind the other. After a loss the front bar
 * drops at once and the one behind runs down to it; after a gain the front bar grows.
 */
#include "screens/attic/strength_bar.h"

#include "engine/motion/easing.h"
#include "engine/objects/stage.h"

namespace pelagor {

void MonoUI_StepMine_HpBarAn::SetHp(int hp) {
    if (!MaxHp) return;
    stopRoutines();
    currentHp_ = std::max(hp, 0);
    write(currentHp_);
    img_HpBarMask->fill = img_HpBarMask_An->fill = part(float(currentHp_));
}

void MonoUI_StepMine_HpBarAn::SetHpAn(int hp, float duration) {
    if (!MaxHp) return;
    // Must be read before SetHp, which overwrites it and stops a change that is still running.
    int from = currentHp_;
    SetHp(hp);
    if (from < currentHp_) img_HpBarMask_An->fill = part(float(from));  // or it would look like a loss
    start(change(from, currentHp_, duration));
}

Routine MonoUI_StepMine_HpBarAn::change(int from, int to, float duration) {
    auto& moving = from < to ? img_HpBarMask : img_HpBarMask_An;
    for (float time = 0; time < duration; time += stage().frameTime()) {
        float hp = ease(Easing::Linear, float(from), float(to), time / duration);
        write(int(hp));
        moving->fill = part(hp);
        co_await nextFrame();
    }

    // The loop ends before it reaches the exact value.
    write(to);
    moving->fill = part(float(to));
}

}  // namespace pelagor
