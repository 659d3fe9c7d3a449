#include "screens/fairground/activity_top.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "ui/dialogs/description.h"

namespace pelagor {

using enum ENUM_UIResourcesType;

void UIMenu_CommonTop_Activity::SetActivityData(const DataUI_Activity& activity) {
    TabData_ = activity.ParentTab;
    Goods_ = TicketFor(activity.EntryStage());
    GetCounter(ActivityAction)->get<Image>()->sprite = TabData_->SourcePlayerData->EntryIconName;
    GetCounter(ActivityGoods)->get<Image>()->sprite = Goods_ ? Goods_->MainIcon : "";
    RefreshResourcesCount();
}

void UIMenu_CommonTop_Activity::SetBtnMenuActive(bool active) { btn_Menu->setOn(active); }

auto UIMenu_CommonTop_Activity::CountOf(ENUM_UIResourcesType type) const -> Count {
    if (type == ActivityGoods) return Goods_ ? Count{Goods_->PlayerCount(), 0, Goods_->Code} : Count();
    if (!TabData_) return {};
    auto& activity = *TabData_->SourcePlayerData;
    return {TabData_->Current_ActivityAction(), activity.MaxEntryTimes, activity.Code};
}

void UIMenu_CommonTop_Activity::OnCellClickEvent(ENUM_UIResourcesType type) {
    if (type == ActivityGoods && btn_Menu->isOn()) UIMenu_CommonTop_Style2::OnCellClickEvent(type);
}

void UIMenu_CommonTop_Activity::OnStayLongClickEvent(bool begins, ENUM_UIResourcesType type, Ref<Object> cell) {
    if (!begins || !TabData_) return UIWin_Description::HideDescription();
    bool isTicket = type == ActivityGoods && Goods_;
    auto name = isTicket ? Goods_->Name : PGGameMessage::GetMessage(Message::FreeGoes);
    auto info = isTicket ? Goods_->Info : PGGameMessage::GetMessage(Message::AboutFreeGoes);
    UIWin_Description::ShowDescription(name, info, cell, {.icon = *cell->get<Image>()->sprite, .playercount = CountOf(type).Now});
}

}  // namespace pelagor
