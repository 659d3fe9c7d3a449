/*
 * Fills the bar with counts from the player's data and answers presses on its cells.
 * Initial_Tool_Resources builds the row and hooks up its clicks, and the refresh then writes each
 * count and tells the listeners. A click leads through several checks to a question, whose answer
 * opens the store on the page for that resource. A long press shows a description until it ends.
 * The two styles add the player's panel, or the way back and a bar that slides.
 */
#include "ui/player/common_top.h"

#include "core/messages.h"
#include "data/player_info.h"
#include "ui/dialogs/description.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/parts/animation.h"
#include "ui/player/display_names.h"
#include "ui/player/feature_lock.h"
#include "ui/player/quick_menu.h"

#include <algorithm>

namespace pelagor {

using Info = DataUI_PlayerInfo;
using enum ENUM_UIResourcesType;

UIMenu_CommonTop::UIMenu_CommonTop(std::vector<ENUM_UIResourcesType> resourcesTypes)
    : uiResourcesTypes_(std::move(resourcesTypes)) {
    // The row is built from this list later, so it is handed the types in sorted order.
    ENUM_ResourcesType_Extention::Sort(uiResourcesTypes_);
}

void UIMenu_CommonTop::Initial_Tool_Resources() {
    Ref<Object> row = child(UITool_Resources::Asset);
    uiTool_Resources_ = ScreenOver<UITool_Resources>(row, uiResourcesTypes_);
    on(uiTool_Resources_->OnClick, &UIMenu_CommonTop::OnCellClickEvent);
    on(uiTool_Resources_->OnStayLongClick, &UIMenu_CommonTop::OnStayLongClickEvent);
    // The call is virtual: in Style2 it also writes the player's level.
    RefreshResourcesCount();
}

auto UIMenu_CommonTop::CountOf(ENUM_UIResourcesType type) const -> Count {
    return {Info::GetNowCount(type), Info::GetMaxCount(type), int(type)};
}

void UIMenu_CommonTop::RefreshResourcesCount() {
    for (auto type : uiResourcesTypes_) {
        auto [now, max, of] = CountOf(type);
        uiTool_Resources_->SetCount(type, now, max, of);
        OnListenCountChange(type, now);
    }
}

void UIMenu_CommonTop::OnStayLongClickEvent(bool begins, ENUM_UIResourcesType type, Ref<Object> cell) {
    if (!begins) return UIWin_Description::HideDescription();

    auto info = Info::GetInfo(type);
    UIWin_Description::How how{.Icon = ENUM_ResourcesType_Extention::GetResourcesPictureStr(type),
                               .PlayerCount = Info::GetNowCount(type)};
    UIWin_Description::ShowDescription(info.Name, info.UIDesc, cell, how);
}

// ---- buying more ----

const StorePage* StorePageOf(ENUM_UIResourcesType type) {
    // Static, since the caller gets a pointer into the table. Food, Mine and Wood share kind 2 and
    // tab 5.
    static constexpr StorePage pages[] = {{Action, 2, 3}, {ActivityGoods, 2, 4}, {Food, 2, 5}, {Mine, 2, 5},
                                          {Wood, 2, 5},   {Mall, 5, 10},         {Currency, 5, 11}};
    auto page = std::ranges::find(pages, type, &StorePage::Type);
    return page == std::end(pages) ? nullptr : page;
}

void UIMenu_CommonTop::OnCellClickEvent(ENUM_UIResourcesType type) {
    // With a listener here, none of the checks below are made.
    if (OnResourcesAdd) return OnResourcesAdd(type);
    if (UISystem_Scene::CorrectScene == ENUM_UIScene::Store) return;
    auto why = WhyLocked(int(ENUM_UIScene::Store));
    if (!why.empty()) return UIWin_DialogSystem::Dialog_Center({why});
    // For types that show no maximum the count is no obstacle. Action at 120 of 120 is refused as
    // full, at 119 the question comes.
    bool isLimited = ENUM_ResourcesType_Extention::ShowsMaximum(type);
    if (isLimited && Info::GetNowCount(type) >= Info::GetMaxCount(type))
        return UIWin_DialogSystem::Dialog_Center(Message::FullAlready);

    using enum ENUM_DialogButtonType;
    // The answer brings only the button, so the type has to wait here for the callback.
    resourcesAddType_ = type;
    auto answer = bind(this, &UIMenu_CommonTop::OnResourcesAddEvent_Callback);
    DialogText question{Message::RunningLowTitle, Message::RunningLow};
    UIWin_DialogSystem::Dialog_Window(question, answer, MayLeave, {Cancel, Confirm});
}

void UIMenu_CommonTop::OnResourcesAddEvent_Callback(ENUM_DialogButtonType button) {
    auto page = StorePageOf(resourcesAddType_);
    // A type without a page changes nothing, even on Confirm.
    if (button != ENUM_DialogButtonType::Confirm || !page) return;
    UISystem_Scene::ChangeScene(ENUM_UIScene::Store, {page->Kind, page->Tab});
}

// ---- on the island ----

void UIMenu_CommonTop_Style1::Initial() {
    Ref<Object> place = child("uiMenu_UserCommonInfo_Position");
    uiMenu_UserCommonInfo_ = CreateScreen<UIMenu_UserCommonInfo>(place);
    // Action is bound as the type, so the panel's button takes the same path as a press on a cell.
    on(uiMenu_UserCommonInfo_->OnAddActionClick, &UIMenu_CommonTop_Style1::OnCellClickEvent, Action);
    Initial_Tool_Resources();
}

void UIMenu_CommonTop_Style1::RefreshData() {
    auto power = Data_PlayerPowerInfo::GetCombatPower();
    int most = Info::PlayerLevelMaxExp();
    // A share, not a percentage: 150 of 600 gives 0.25. Without a maximum it is 0, which avoids
    // dividing by zero.
    float experience = most > 0 ? float(Info::PlayerExperience()) / float(most) : 0;

    auto& panel = *uiMenu_UserCommonInfo_;
    panel.SetLevel(Info::PlayerLevel());
    panel.SetUserName(Info::PlayerNickname());
    panel.SetPlayerPower(power.Power());
    panel.SetDetailPower(power);
    panel.SetExpPercent(experience);
    panel.SetAction(Info::GetNowCount(Action), Info::GetMaxCount(Action));
    RefreshResourcesCount();
}

// ---- on all other screens ----

void UIMenu_CommonTop_Style2::standAt(TopBarPlace place) {
    SetSiblingIndex(place.SiblingIndex);
    SetPushHide(place.WaitsAbove);
}

void UIMenu_CommonTop_Style2::Initial() {
    onClick("btn_Back", &UIMenu_CommonTop_Style2::OnBackClickEvent);
    onClick("btn_Menu", &UIMenu_CommonTop_Style2::OnMenuClickEvent);
    onClick("btn_Push", &UIMenu_CommonTop_Style2::onPushClickEvent);

    auto bar = img_MenuBg->object();
    barAnimation_ = bar->get<Mono_Animation_Window>();
    barAnimation_->Show_UIPosition.x = bar->rect.position.x;  // it only moves up and down
    barAnimation_->Hide_UIPosition.x = bar->rect.position.x;
    Initial_Tool_Resources();
}

void UIMenu_CommonTop_Style2::RefreshResourcesCount() {
    UIMenu_CommonTop::RefreshResourcesCount();
    txt_PlayerLevel->text = std::to_string(Info::PlayerLevel());
}

void UIMenu_CommonTop_Style2::SetPushHide(bool useHide) {
    // Needs barAnimation_, which Initial fetches. The bar jumps to its state without sliding, and
    // the push button and the background image are switched on only when it starts hidden.
    BarIsVisible = !useHide;
    if (useHide) barAnimation_->HideWindow_Immediately();
    else barAnimation_->ShowWindow_Immediately();
    findChild(RootUI(), "btn_Push", Among::All)->setOn(useHide);
    img_MenuBg->setOn(useHide);
}

void UIMenu_CommonTop_Style2::onPushClickEvent() {
    // BarIsVisible still holds the old state here and is turned round before the picture is
    // chosen: a visible bar slides away and the picture becomes "pull down".
    if (BarIsVisible) barAnimation_->HideWindow();
    else barAnimation_->ShowWindow();
    BarIsVisible = !BarIsVisible;
    findUi<Image>(RootUI(), "img_Down")->sprite = BarIsVisible ? "push up" : "pull down";
}

void UIMenu_CommonTop_Style2::OnBackClickEvent() { UISystem_Scene::ChangeScene(ENUM_UIScene::Home); }
void UIMenu_CommonTop_Style2::OnMenuClickEvent() { CreateNewScreen<UIMenu_QuickMenu>(RootUI()->parent()); }

}  // namespace pelagor
