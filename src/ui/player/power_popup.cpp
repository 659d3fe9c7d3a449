/*
 * Shows a change of power as a small play: fade in, reveal the difference, count to the new value,
 * fade out. Ready notes the power before a request and ShowAnimation compares it with the power
 * afterwards, so Ready has to run before the data changes. Show takes both values directly, and
 * its routines read them from before_ and now_.
 */
#include "ui/player/power_popup.h"

#include "base/numbers.h"
#include "engine/objects/stage.h"
#include "ui/parts/animation.h"
#include "ui/player/player_power.h"
#include "ui/rectangles.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

const Fields MonoUI_PlayerPowerAnimation::fields{
    FIELDS(MonoUI_PlayerPowerAnimation, Main_ShowAlphaTime, Main_ShowWaitTime, Main_HideAlphaTime, Main_AlphaEase,
           ChangeValue_WaitTime, ChangeValue_PositionTime, ChangeValue_Ease, ChangeValue_BiggerColor,
           ChangeValue_SmallerColor)};

void MonoUI_PlayerPowerAnimation::Ready() {
    before_ = Data_PlayerPowerInfo::GetCombatPower().Power();
    object()->setOn(false);
}

void MonoUI_PlayerPowerAnimation::ShowAnimation() { Show(before_, Data_PlayerPowerInfo::GetCombatPower().Power()); }

void MonoUI_PlayerPowerAnimation::Show(int before, int now) {
    // With no difference nothing starts, and a play that is already running goes on undisturbed.
    if (now == before) return;
    before_ = before;
    now_ = now;

    // An earlier play is stopped first; otherwise two routines would fade and count on the same
    // controls.
    stopRoutines();
    object()->setOn(true);
    object()->moveToFront();
    start(run());
}

Routine MonoUI_PlayerPowerAnimation::run() {
    auto motion = object()->getOrAdd<Mono_Animation>();
    // The difference runs beside the fade and is awaited after it, so counting waits for the
    // slower of the two. With the default times that is about 0.7 seconds (0.4 + 0.3) rather than
    // the 0.2 of the fade.
    auto change = start(showChange());
    txt_Power->SetNumber(before_);
    ResizeContent(object());
    auto comes = motion->Change_UIAlphaGroup(0, 1, Main_ShowAlphaTime, Main_AlphaEase);
    co_await comes;
    co_await change;

    txt_Power->SetNumber_Animation(now_);
    PlayInterface("player_experience");
    co_await seconds(Main_ShowWaitTime);

    auto goes = motion->Change_UIAlphaGroup(1, 0, Main_HideAlphaTime, Main_AlphaEase);
    co_await goes;
    object()->setOn(false);
}

Routine MonoUI_PlayerPowerAnimation::showChange() {
    // This also keeps the division by this time in the loop below from meeting a zero.
    if (ChangeValue_PositionTime <= 0) co_return;

    int change = now_ - before_;
    auto color = change > 0 ? ChangeValue_BiggerColor : ChangeValue_SmallerColor;
    txt_ChangeValue->text = (change > 0 ? "+" : "") + groupedText(change);
    // The new text starts transparent, so it stays unseen during the wait that follows.
    txt_ChangeValue->color = color.with(0);
    co_await seconds(ChangeValue_WaitTime);

    // The extra frame in the bound lets one step reach or pass the end. With 0.3 seconds and
    // frames of 0.125, t takes 0, 0.125, 0.25 and 0.375; without it the fade would stop at 0.25,
    // short of full. The last ratio, here 1.25, may therefore exceed 1.
    for (float t = 0; t < ChangeValue_PositionTime + stage().frameTime(); t += stage().frameTime()) {
        float alpha = ease(ChangeValue_Ease, 0.0f, 1.0f, t / ChangeValue_PositionTime);
        txt_ChangeValue->color = color.with(alpha);
        co_await nextFrame();
    }
}

}  // namespace pelagor
