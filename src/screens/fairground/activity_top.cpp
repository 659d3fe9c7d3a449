/*
 * Feeds the counters for free goes and tickets with the chosen activity. SetActivityData keeps the
 * tab and the ticket of the entry stage, and CountOf reads both whenever a count is needed. Until
 * then it gives empty counts.
 */
#include "screens/fairground/activity_top.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "ui/dialogs/description.h"

namespace pelagor {

using enum ENUM_UIResourcesType;

void UIMenu_CommonTop_Activity::SetActivityData(const DataUI_Activity& activity) {
    tabData_ = activity.ParentTab;
    goods_ = TicketFor(activity.EntryStage());
    GetCounter(ActivityAction)->get<Image>()->sprite = tabData_->SourcePlayerData->EntryIconName;
    GetCounter(ActivityGoods)->get<Image>()->sprite = goods_ ? goods_->MainIcon : "";
    // Comes last, because the counts are read from tabData_ and goods_ as set above.
    RefreshResourcesCount();
}

void UIMenu_CommonTop_Activity::SetBtnMenuActive(bool active) { btn_Menu->setOn(active); }

auto UIMenu_CommonTop_Activity::CountOf(ENUM_UIResourcesType type) const -> Count {
    if (type == ActivityGoods) return goods_ ? Count{goods_->PlayerCount(), 0, goods_->Code} : Count();
    if (!tabData_) return {};

    auto& activity = *tabData_->SourcePlayerData;
    return {tabData_->Current_ActivityAction(), activity.MaxEntryTimes, activity.Code};
}

void UIMenu_CommonTop_Activity::OnCellClickEvent(ENUM_UIResourcesType type) {
    // Free goes don't react to a press. Tickets do only while btn_Menu is on, so
    // SetBtnMenuActive(false) shuts this way too.
    if (type == ActivityGoods && btn_Menu->isOn()) UIMenu_CommonTop_Style2::OnCellClickEvent(type);
}

void UIMenu_CommonTop_Activity::OnStayLongClickEvent(bool begins, ENUM_UIResourcesType type, Ref<Object> cell) {
    // The end of the press hides the description, as does a press before any activity is set.
    if (!begins || !tabData_) return UIWin_Description::HideDescription();

    bool isTicket = type == ActivityGoods && goods_;
    auto name = isTicket ? goods_->Name : PGGameMessage::GetMessage(Message::FreeGoes);
    auto info = isTicket ? goods_->Info : PGGameMessage::GetMessage(Message::AboutFreeGoes);

    UIWin_Description::How how{.Icon = *cell->get<Image>()->sprite, .PlayerCount = CountOf(type).Now};
    UIWin_Description::ShowDescription(name, info, cell, how);
}

}  // namespace pelagor
