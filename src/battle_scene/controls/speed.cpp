#include "battle_scene/controls/speed.h"

#include "account/settings/setting_pages.h"
#include "core/clock.h"

#include <algorithm>

namespace pelagor {

UISystem_Battle_Speed::UISystem_Battle_Speed() : step_(UIToolbar_Setting_Battle::GetBattleSettingData(ENUM_BattleSetting::SpeedUp)), agreedStep_(step_) {}

void UISystem_Battle_Speed::ChangeSpeedStep(int step) {
    step_ = std::clamp(step, 0, 1);
    change(usualSpeed(), {});
}

void UISystem_Battle_Speed::PauseGame(bool pauses, Delegate<void()> done) { change(pauses ? 0 : usualSpeed(), std::move(done)); }

void UISystem_Battle_Speed::SetDefaultSpeed(Delegate<void()> done) {
    if (step_) change(usualSpeed(), std::move(done));
    else done();
}

void UISystem_Battle_Speed::change(float speed, Delegate<void()> done) {
    done_ = std::move(done);
    OnEnableButton(false);
    OnSpeeding(speed, bind(this, &UISystem_Battle_Speed::onChanged));
}

void UISystem_Battle_Speed::onChanged(DMServerResultStatus status) {
    if (status.Success) agreedStep_ = step_;
    step_ = agreedStep_;
    OnEnableButton(true);
    if (status.Success) std::exchange(done_, {})();
    else if (PGTime::IsPaused) OnStaysPaused();
}

}  // namespace pelagor
