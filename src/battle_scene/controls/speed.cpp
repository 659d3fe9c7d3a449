/*
 * Starts from the speed step in the player's settings, holds later steps to 0 or 1, and announces
 * each through OnSpeeding.
 */
#include "battle_scene/controls/speed.h"

#include "account/settings/setting_pages.h"

#include <algorithm>

namespace pelagor {

UISystem_Battle_Speed::UISystem_Battle_Speed()
    : step_(UIToolbar_Setting_Battle::GetBattleSettingData(ENUM_BattleSetting::SpeedUp)) {}

void UISystem_Battle_Speed::ChangeSpeedStep(int step) {
    step_ = std::clamp(step, 0, 1);
    OnSpeeding(usualSpeed());
}

}  // namespace pelagor
