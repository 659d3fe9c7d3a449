// The settings that stay on this device: how finely pictures are drawn, short numbers, and what a battle shows.
// Each page stores what it changes at once; the Read operations bring it back at the next start.
#pragma once
#include "ui/user_interface.h"

#include <string>

namespace pelagor {

class UIToolbar_Setting_Quality : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Setting_Quality";
    void Initial() override;
    void Show() override;

    static void Quality_Child_Event(bool on, int level);
    static void ReadQualitySettingData();
};

class UIToolbar_Setting_UI : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Setting_UI";
    void Initial() override;

    static void ToggleEvent(bool on);
    static void ReadUISettingData();
};

enum class ENUM_BattleSetting { BloodText, Blood, SkillText, DamageText, SpeedUp, Auto, OutLine };

class UIToolbar_Setting_Battle : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Setting_Battle";
    void Initial() override;

    static bool GetBattleSettingData(ENUM_BattleSetting setting);
    static void SetBattleSettingData(ENUM_BattleSetting setting, bool on);
    static void ReadBattleSettingData();  // only what is seen; the battle reads the others itself
    static std::string GetSaveKey(ENUM_BattleSetting setting);
    static std::string AutoSaveKey() { return GetSaveKey(ENUM_BattleSetting::Auto); }
    static std::string SpeedUpSaveKey() { return GetSaveKey(ENUM_BattleSetting::SpeedUp); }
};

}  // namespace pelagor
