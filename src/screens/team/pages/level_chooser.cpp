/*
 * Lets the player choose a number of levels and keeps the cost and the button in step with it.
 * SetData sets the limits for a hero, each change of the quantity recounts the cost, and AddEvent
 * checks the next step before the base class takes it. role_ is read in all of them, so SetData
 * must come first.
 */
#include "screens/team/pages/level_chooser.h"

#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"

namespace pelagor {

void UIToolbar_ChouseQuantity_TroopExp::Initial() {
    UIToolbar_ChouseQuantity::Initial();
    ui_ExpItem_ = ScreenOver<UI_Troop_UpgradeNeedItem>(child("obj_ExpItem").object);
}

void UIToolbar_ChouseQuantity_TroopExp::SetData(RoleRef role) {
    role_ = std::move(role);
    bool canRise = LevelCostOf(*role_, 1).Status == ENUM_UpgradeStatus::Sucess;
    MinQuantity = canRise ? 1 : 0;
    // A hero at level 57 of 60 can gain 3; one who isn't owned can gain none.
    MaxQuantity = role_->ID > 0 ? role_->MaxLevel() - role_->RecordCurrentLevel() : 0;
    SetNowQuantity(MinQuantity);
    // Called outright, so the cost is counted for the new hero even if the quantity is the same as
    // for the last one.
    OnQuantityChangedEvent();
}

void UIToolbar_ChouseQuantity_TroopExp::OnQuantityChangedEvent() {
    auto cost = LevelCostOf(*role_, NowQuantity());
    itemCount_ = cost.Status == ENUM_UpgradeStatus::Sucess ? cost.ItemCount : 0;
    auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = ExpItemCode, .Qty = itemCount_});
    ui_ExpItem_->SetData(item);

    bool canPay = Data_CommonGoods::GetPlayerCount(ExpItemCode) >= itemCount_;
    // A cost of 0 can always be paid, so this line is what blocks the button when no level can be
    // had. Too few items leave it pressable.
    btn_UpgradeLevel->interactable = itemCount_ != 0;
    ShowPayable(btn_UpgradeLevel, canPay);
}

void UIToolbar_ChouseQuantity_TroopExp::AddEvent() {
    auto cost = LevelCostOf(*role_, NowQuantity() + 1);
    if (cost.Status == ENUM_UpgradeStatus::Sucess) return UIToolbar_ChouseQuantity::AddEvent();

    btnlong_Add->Stop();  // or the player would be told again with each step
    if (cost.Status == ENUM_UpgradeStatus::LimitedPlayerLevel)
        UIWin_DialogSystem::Dialog_Center(Message::OnlyBelowPlayerLevel, {std::to_string(cost.LimitedPlayerLevel)});
}

}  // namespace pelagor
