/*
 * Fills the bar at the top of a screen with the player's level, name, power, experience and
 * action, and with one cell for each kind of resource asked for. The constructor sorts the kinds,
 * Initial() makes the cells, and RefreshData() fills everything, so it needs Initial() first.
 * RefreshResourcesCount() renews the cells alone.
 */
#include "ui/common_top.h"

#include "core/number_format.h"
#include "data/player_info.h"
#include "ui/display_names.h"
#include "ui/player_power.h"

#include <cmath>

namespace pelagor {

constexpr int longestCount = 5;

// A maximum of zero gives an empty bar instead of a division by zero.
static float partOf(int now, int max) { return max > 0 ? std::clamp(float(now) / float(max), 0.0f, 1.0f) : 0; }
static std::string nowOfMax(int now, int max) { return std::to_string(now) + "/<color=#FFE400FF>" + std::to_string(max); }

void UI_Cell_Resources::SetData(ENUM_UIResourcesType type) {
    type_ = type;
    btn_Main->sprite = ENUM_ResourcesType_Extention::GetResourcesPictureStr(type);
}

// Nobody likes to guess how many gems there are.
void UI_Cell_Resources::SetCount(int now, int max) {
    // type_ decides the format, so SetData() has to come before this.
    if (ENUM_ResourcesType_Extention::ShowsMaximum(type_)) txt_Count->text = nowOfMax(now, max);
    else txt_Count->text = type_ == ENUM_UIResourcesType::Mall ? std::to_string(now) : MultinationalUnit::FormatNumber(now, longestCount);
}

void UIMenu_UserCommonInfo::SetExpPercent(float part) {
    img_ExpLineBar->fill = std::clamp(part, 0.0f, 1.0f);
    // Rounded to tenths and then given its point as text: 0.4567 becomes 457 and "45.7%", 0.5
    // becomes 500 and "50%".
    std::string percent = std::to_string(int(std::lround(img_ExpLineBar->fill * 1000)));  // in tenths
    // A single digit needs a zero before the point: 4 becomes "04" and then "0.4".
    if (percent.size() == 1) percent.insert(0, 1, '0');
    percent.insert(percent.size() - 1, 1, '.');
    if (percent.ends_with(".0")) percent.resize(percent.size() - 2);
    txt_ExpPercentNum->text = percent + "%";
}

void UIMenu_UserCommonInfo::SetAction(int now, int max) {
    txt_Action->text = nowOfMax(now, max);
    // The bar stops at full while the text keeps the true count, as in 130/120.
    img_ActionLineBar->fill = partOf(now, max);
}

UIMenu_CommonTop_Style1::UIMenu_CommonTop_Style1(std::vector<ENUM_UIResourcesType> resources) : resources_(std::move(resources)) {
    // Sorted before Initial(), which makes the cells in this order.
    ENUM_ResourcesType_Extention::Sort(resources_);
}

void UIMenu_CommonTop_Style1::Initial() {
    uiMenu_UserCommonInfo_ = createScreen<UIMenu_UserCommonInfo>(uiMenu_UserCommonInfo_Position);
    for (auto type : resources_) (cells_[type] = createNewScreen<UI_Cell_Resources>(uiTool_Resources))->SetData(type);
}

void UIMenu_CommonTop_Style1::RefreshData() {
    using Info = DataUI_PlayerInfo;
    uiMenu_UserCommonInfo_->SetLevel(Info::PlayerLevel());
    uiMenu_UserCommonInfo_->SetUserName(Info::PlayerNickname());
    uiMenu_UserCommonInfo_->SetPlayerPower(Data_PlayerPowerInfo::GetCombatPower().Power());
    uiMenu_UserCommonInfo_->SetExpPercent(partOf(Info::PlayerExperience(), Info::PlayerLevelMaxExp()));
    uiMenu_UserCommonInfo_->SetAction(Info::GetNowCount(ENUM_UIResourcesType::Action), Info::GetMaxCount(ENUM_UIResourcesType::Action));
    RefreshResourcesCount();
}

void UIMenu_CommonTop_Style1::RefreshResourcesCount() {
    for (auto& [type, cell] : cells_) cell->SetCount(DataUI_PlayerInfo::GetNowCount(type), DataUI_PlayerInfo::GetMaxCount(type));
}

}  // namespace pelagor
