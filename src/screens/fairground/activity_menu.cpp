#include "screens/fairground/activity_menu.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/player_info.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/tints.h"

#include <algorithm>

namespace pelagor {

// ---- one way in ----

void MonoUI_Activity_Menu::Initial() {
    onClick("btn_Main", [this] { OnClick(Data_); });
    for (auto& part : allBelow<Graphic>(object(), Among::All)) parts_.emplace_back(part, *part->color);
}

void MonoUI_Activity_Menu::SetData(const DataUI_Activity& activity, bool isFocused) {
    Data_ = activity;
    img_Scene->sprite = activity.AreaData->UIImageName;
    txt_Name->text = activity.AreaData->Name;
    txt_Time->text = activity.FrequencyTimeToString();
    txt_Level->text = activity.LevelToString(Message::ActivityLevel);
    img_Focus->setOn(isFocused);
    img_Hint->setOn(activity.IsWaiting());
    bool isOpen = activity.CheckDateTime();
    Color light = isOpen ? Color() : gray;
    for (auto& [part, color] : parts_) part->color = color * light;
    if (isOpen && !activity.IsMeetPlayerLevel()) txt_Level->color = Color::named("bad");
}

// ---- all of them ----

void UIMenu_Activity_Menu::Initial() {
    Scroll_Main->ProvideData = bind(this, &UIMenu_Activity_Menu::ProvideDataEvent);
    MenuTabs_ = screenOver<ToggleStrip>(child("obj_Tabs").object);
    on(MenuTabs_->OnSelect, [this](int tab) { OnSelectTabEvent(Datas_[std::size_t(tab)]); });
    on(MenuTabs_->OnLockedPress, &UIMenu_Activity_Menu::OnLockEvent);
}

void UIMenu_Activity_Menu::UpdateDatas(std::vector<Tab> tabs) {
    constexpr std::size_t places = 5;
    std::ranges::stable_sort(tabs, {}, [](auto& tab) { return tab->SourcePlayerData->TagNo; });
    if (tabs.size() > places) tabs.resize(places);
    Datas_ = std::move(tabs);
    std::vector<ToggleStrip::Entry> entries;
    for (auto& tab : Datas_) entries.push_back({int(entries.size()), tab->SourcePlayerData->Name, false, !tab->IsOpen()});
    MenuTabs_->SetData(entries);
}

void UIMenu_Activity_Menu::OnLockEvent(int tab) {
    auto& activity = *Datas_[std::size_t(tab)]->SourcePlayerData;
    if (activity.IsMeetPlayerLevel(DataUI_PlayerInfo::PlayerLevel())) return UIWin_DialogSystem::Dialog_Center(Message::ActivityClosed);
    UIWin_DialogSystem::Dialog_Center(Message::ActivityOpensAtLevel, {numberText(activity.LimitedPlayerLevel)});
}

// The first that is open is chosen.
void UIMenu_Activity_Menu::OnSelectTabEvent(const Tab& tab) {
    ActivitieList_.clear();
    for (auto& area : tab->SourcePlayerData->GetDataActivityAreaList()) ActivitieList_.push_back({tab, area});
    auto chosen = std::ranges::find_if(ActivitieList_, &DataUI_Activity::CheckDateTime);
    if (chosen == ActivitieList_.end()) chosen = ActivitieList_.begin();
    auto activity = ActivitieList_.empty() ? DataUI_Activity() : *chosen;
    selected_ = activity.AreaData;
    Scroll_Main->setTotal(int(ActivitieList_.size()));
    Scroll_Main->refill(int(chosen - ActivitieList_.begin()));
    OnSelectActivity(activity);
    OnSelectTab(tab);
}

void UIMenu_Activity_Menu::OnCellClickEvent(const DataUI_Activity& activity) {
    selected_ = activity.AreaData;
    Scroll_Main->refresh();
    OnSelectActivity(activity);
}

void UIMenu_Activity_Menu::ProvideDataEvent(Object* object, int index) {
    auto cell = cellOver<MonoUI_Activity_Menu>(object);
    cell->OnClick = bind(this, &UIMenu_Activity_Menu::OnCellClickEvent);
    auto& activity = ActivitieList_[std::size_t(index)];
    cell->SetData(activity, activity.AreaData == selected_);
}

void UIMenu_Activity_Menu::RefreshMenu() {
    for (int tab = 0; tab < int(Datas_.size()); ++tab) MenuTabs_->SetLocked(tab, !Datas_[std::size_t(tab)]->IsOpen());
    Scroll_Main->refresh();
}

}  // namespace pelagor
