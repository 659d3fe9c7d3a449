#include "battle_scene/results/defeat.h"

#include "battle_scene/results/sounds.h"

namespace pelagor {

void MonoUIForm_Battle_Lose::Initial() {
    onClick("btn_Return", &MonoUIForm_Battle_Lose::OnReturn);
    onClick("btn_ReChallenge", &MonoUIForm_Battle_Lose::OnRestart);
    playEnd(ResultSound::Lost);
    start(Appear());
}

// The buttons can be pressed from the beginning.
Routine MonoUIForm_Battle_Lose::Appear() {
    Color dark = *background_->color;
    group_Bottom->alpha = 0;
    co_await pace_.over(1, Easing::Linear, [=, this](float part) { background_->color = dark.with(dark.a * part); });
    co_await pace_.over(1, Easing::Linear, [this](float part) { group_Bottom->alpha = part; });
}

}  // namespace pelagor
