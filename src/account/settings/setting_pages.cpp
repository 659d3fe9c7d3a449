/*
 * Keeps the device settings for picture quality, short numbers and battle displays. Each page
 * follows one path: a toggle calls a static function, which puts the value into effect and stores
 * it through store. The Read functions take the stored value, or a default, and put it into effect
 * without needing a page. Toggles get their starting value before their listener is added, so
 * opening a page does not write anything back.
 */
#include "account/settings/setting_pages.h"

#include "core/global_state.h"
#include "core/number_format.h"
#include "core/settings.h"
#include "engine/pictures/quality.h"
#include "ui/rectangles.h"
#include "ui/world/outline.h"

namespace pelagor {

// Saves after every change, so no caller has to remember it.
template <class Set> static void store(Set set) {
    set(PGPlayerPrefs::Instance());
    PGPlayerPrefs::Instance().Save();
}

// ---- pictures ----

struct QualityLevel {
    int antiAliasing;
    float renderScale;
};
// The index is the level, and it also ends the name of the toggle: level 5 belongs to
// "toggle_Quality_5". A new row needs such a toggle on the page.
constexpr QualityLevel levels[] = {{1, 0.7f}, {1, 0.8f}, {1, 0.9f}, {2, 1}, {4, 1.5f}, {8, 2}};
constexpr auto qualityKey = "Setting_Quality";

void UIToolbar_Setting_Quality::Initial() {
    for (int level = 0; level < std::ssize(levels); ++level) {
        Ref<Toggle> toggle = child("toggle_Quality_" + std::to_string(level));
        toggle->set(level == quality.level);
        toggle->OnChange += always([level](bool on) { Quality_Child_Event(on, level); });
    }
}

void UIToolbar_Setting_Quality::Show() {
    IUserInterface::Show();
    ResizeContent(RootUI());
}

void UIToolbar_Setting_Quality::Quality_Child_Event(bool on, int level) {
    // The toggle being left reports false; only the chosen one may store its level.
    if (!on) return;

    store([=](auto& settings) { settings.SetInt(qualityKey, level); });
    quality.level = level;
    // The level may come from the stored settings and lie outside the table; antiAliasing and
    // renderScale then keep their present values.
    if (level < 0 || level >= std::ssize(levels)) return;

    quality.antiAliasing = levels[level].antiAliasing;
    quality.renderScale = levels[level].renderScale;
}

void UIToolbar_Setting_Quality::ReadQualitySettingData() {
    constexpr int usual = 3;
    // With nothing stored, level 3 applies: antiAliasing 2 and renderScale 1. Going through the
    // event also writes the level back.
    Quality_Child_Event(true, PGPlayerPrefs::Instance().GetInt(qualityKey, usual));
}

// ---- numbers ----

constexpr auto numberKey = "UISetting_UINumber";

// Short numbers count as on until the player has chosen.
static bool storedNumber() { return PGPlayerPrefs::Instance().GetBool(numberKey, true); }

void UIToolbar_Setting_UI::Initial() {
    Ref<Toggle> toggle = getBelow<Toggle>(child("UINumber").object);
    toggle->set(storedNumber());
    toggle->OnChange += ToggleEvent;
}

void UIToolbar_Setting_UI::ToggleEvent(bool on) {
    MultinationalUnit::SetLimitedSwitch(on);
    store([=](auto& settings) { settings.SetBool(numberKey, on); });
}

void UIToolbar_Setting_UI::ReadUISettingData() { ToggleEvent(storedNumber()); }

// ---- battles ----

struct BattleSwitch {
    // Serves twice, as the name of the child object and as the end of the storage key; renaming it
    // would lose the stored choice.
    const char* name;
    bool byDefault;
    // The flag in the global state that follows this switch; null for switches that have none.
    bool GlobalState::*shown = nullptr;
};
// Rows are found by the number of ENUM_BattleSetting, so both must keep the same order: SpeedUp is
// 4 and must be the fifth row.
constexpr BattleSwitch switches[] = {
    {"BloodText", false, &GlobalState::UnderBattleDebugMode_ShowBloodText},
    {"Blood", true, &GlobalState::UnderBattleDebugMode_ShowBlood},
    {"SkillText", true, &GlobalState::UnderBattleDebugMode_ShowSkillText},
    {"DamageText", true, &GlobalState::UnderBattleDebugMode_ShowDamageText},
    {"SpeedUp", false},
    {"Auto", false},
    {"OutLine", true},
};

static std::string keyOf(const BattleSwitch& setting) { return std::string("BattleSetting_") + setting.name; }
static bool stored(const BattleSwitch& setting) {
    return PGPlayerPrefs::Instance().GetBool(keyOf(setting), setting.byDefault);
}

void UIToolbar_Setting_Battle::Initial() {
    for (int i = 0; i < std::ssize(switches); ++i) {
        auto setting = ENUM_BattleSetting(i);
        auto toggle = getBelow<Toggle>(child(switches[i].name).object);
        toggle->set(GetBattleSettingData(setting));
        toggle->OnChange += always([setting](bool on) { SetBattleSettingData(setting, on); });
    }
    // Hidden only after the loop has set up its toggle like the others.
    child("BloodText").object->setOn(false);
}

bool UIToolbar_Setting_Battle::GetBattleSettingData(ENUM_BattleSetting setting) {
    auto& row = switches[int(setting)];
    // A switch with a flag answers from the global state, which holds the stored value only once
    // ReadBattleSettingData has run. The others are read from storage each time.
    return row.shown ? PGGlobal.*row.shown : stored(row);
}

static void apply(const BattleSwitch& setting, bool on) {
    if (setting.shown) PGGlobal.*setting.shown = on;
    else if (&setting == &switches[int(ENUM_BattleSetting::OutLine)]) OutLineBool::ShowMessage(on);
}

void UIToolbar_Setting_Battle::SetBattleSettingData(ENUM_BattleSetting setting, bool on) {
    auto& row = switches[int(setting)];
    apply(row, on);
    store([&](auto& settings) { settings.SetBool(keyOf(row), on); });
}

void UIToolbar_Setting_Battle::ReadBattleSettingData() {
    // Puts the values into effect without storing them again.
    for (auto& row : switches) apply(row, stored(row));
}

// For Auto this gives "BattleSetting_Auto".
std::string UIToolbar_Setting_Battle::GetSaveKey(ENUM_BattleSetting setting) { return keyOf(switches[int(setting)]); }

}  // namespace pelagor
