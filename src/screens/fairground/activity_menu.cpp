/*
 * Shows a tab for each activity and, below, a list of the ways into the chosen one. Choosing a tab
 * fills activitieList_, picks an entry and raises OnSelectActivity and then OnSelectTab; a press
 * on a cell raises only the first. The list reuses its cells, and provideDataEvent fills them from
 * activitieList_ and selected_, so a change to either shows only after a refill or refresh.
 */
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
    onClick("btn_Main", [this] { OnClick(data_); });
    // Keeps the colours from before any tint, and SetData always starts from these. Tinting the
    // current colour instead would darken a reused cell further each time: with a tint of 0.5, to
    // 0.5, then 0.25.
    for (auto& part : allBelow<Graphic>(object(), Among::All)) parts_.emplace_back(part, *part->color);
}

void MonoUI_Activity_Menu::SetData(const DataUI_Activity& activity, bool isFocused) {
    data_ = activity;
    img_Scene->sprite = activity.AreaData->UIImageName;
    txt_Name->text = activity.AreaData->Name;
    txt_Time->text = activity.FrequencyTimeToString();
    txt_Level->text = activity.LevelToString(Message::ActivityLevel);
    img_Focus->setOn(isFocused);
    img_Hint->setOn(activity.IsWaiting());

    bool isOpen = activity.CheckDateTime();
    Color light = isOpen ? Color() : DisabledTint;
    for (auto& [part, color] : parts_) part->color = color * light;
    // Has to follow the loop, which would paint over it. The loop also takes the red away again
    // when the cell gets another activity.
    if (isOpen && !activity.IsMeetPlayerLevel()) txt_Level->color = Color::named("bad");
}

// ---- all ways in ----

void UIMenu_Activity_Menu::Initial() {
    Scroll_Main->provideData = bind(this, &UIMenu_Activity_Menu::provideDataEvent);
    menuTabs_ = ScreenOver<ToggleStrip>(child("obj_Tabs").object);
    on(menuTabs_->OnSelect, [this](int tab) { onSelectTabEvent(datas_[std::size_t(tab)]); });
    on(menuTabs_->OnLockedPress, &UIMenu_Activity_Menu::onLockEvent);
}

void UIMenu_Activity_Menu::UpdateDatas(std::vector<Tab> tabs) {
    constexpr std::size_t places = 5;
    // Sorted before it is cut, so the lowest numbers stay: of 7, 1, 3, 2, 6, 4 the 7 goes. Tabs
    // with equal numbers keep their order.
    std::ranges::stable_sort(tabs, {}, [](auto& tab) { return tab->SourcePlayerData->TagNo; });
    if (tabs.size() > places) tabs.resize(places);
    datas_ = std::move(tabs);

    std::vector<ToggleStrip::Entry> entries;
    for (auto& tab : datas_) {
        // The ID is the place in datas_, and the listeners use it as an index, so datas_ must not
        // change its order without a new SetData.
        int index = int(entries.size());
        entries.push_back({.ID = index, .Title = tab->SourcePlayerData->Name, .IsLocked = !tab->IsOpen()});
    }
    menuTabs_->SetData(entries);
}

void UIMenu_Activity_Menu::onLockEvent(int tab) {
    auto& activity = *datas_[std::size_t(tab)]->SourcePlayerData;
    // A tab can be locked for two reasons. If the player's level is high enough, it must be the
    // time.
    bool isGrown = activity.IsMeetPlayerLevel(DataUI_PlayerInfo::PlayerLevel());
    if (isGrown) UIWin_DialogSystem::Dialog_Center(Message::ActivityClosed);
    else UIWin_DialogSystem::Dialog_Center(Message::ActivityOpensAtLevel, {numberText(activity.LimitedPlayerLevel)});
}

// Lists the ways into the activity, and chooses the first that is open.
void UIMenu_Activity_Menu::onSelectTabEvent(const Tab& tab) {
    activitieList_.clear();
    for (auto& area : tab->SourcePlayerData->GetDataActivityAreaList()) activitieList_.push_back({tab, area});

    auto chosen = std::ranges::find_if(activitieList_, &DataUI_Activity::CheckDateTime);
    // If nothing is open, the first entry is chosen although it is closed. With no entries at all,
    // the activity stays empty and the list is refilled from 0.
    if (chosen == activitieList_.end()) chosen = activitieList_.begin();
    auto activity = activitieList_.empty() ? DataUI_Activity() : *chosen;
    // Set before the refill, because the cells compare themselves with it to find the focus.
    selected_ = activity.AreaData;

    Scroll_Main->setTotal(int(activitieList_.size()));
    Scroll_Main->refill(int(chosen - activitieList_.begin()));
    OnSelectActivity(activity);
    OnSelectTab(tab);
}

void UIMenu_Activity_Menu::onCellClickEvent(const DataUI_Activity& activity) {
    selected_ = activity.AreaData;
    Scroll_Main->refresh();
    OnSelectActivity(activity);
}

void UIMenu_Activity_Menu::provideDataEvent(Object* object, int index) {
    auto cell = CellOver<MonoUI_Activity_Menu>(object);
    // Assigned rather than added, so a reused cell still has just one listener.
    cell->OnClick = bind(this, &UIMenu_Activity_Menu::onCellClickEvent);
    auto& activity = activitieList_[std::size_t(index)];
    cell->SetData(activity, activity.AreaData == selected_);
}

void UIMenu_Activity_Menu::RefreshMenu() {
    // Changes only the locks, so the chosen tab and its list stay as they are.
    for (int index = 0; auto& tab : datas_) menuTabs_->SetLocked(index++, !tab->IsOpen());
    Scroll_Main->refresh();
}

}  // namespace pelagor
