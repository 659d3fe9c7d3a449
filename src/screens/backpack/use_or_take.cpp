/*
 * Runs the buttons below a thing: use with a quantity for what lies in the backpack, take with a
 * countdown for what waits. SetData comes first and stores the record that the later presses and
 * the timer work on; SetWish may then block the use button. A press hides the window and raises an
 * event with that record.
 */
#include "screens/backpack/use_or_take.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "ui/items/time_left.h"

namespace pelagor {

void UseOrTake::Initial() {
    uiToolbar_ChouseQuantity_ = ScreenOver<UIToolbar_ChouseQuantity>(child("uiToolbar_ChouseQuantity").object);
    uiToolbar_ChouseQuantity_->Initial_Computer(child("uiToolbar_Computer_Position").object);
    on(btn_Employ->OnClick, &UseOrTake::useItemEvent);
    on(btn_Receive->OnClick, &UseOrTake::receiveItemEvent);
}

void UseOrTake::SetData(const DataUI_BackpackItem& item) {
    data_ = item;
    obj_NormalGroup->setOn(!item.IsTemporarily);
    obj_TemporarilyGroup->setOn(item.IsTemporarily);
    showCountdown();

    auto type = item.Goods->GoodsType();
    bool isUsable = item.Goods->UseRestriction() == Enum_UseLimit::AbleUse;
    bool onlyOne = type == ENUM_GoodsType::SkillFormula || type == ENUM_GoodsType::GeneStone;  // gained only once
    btn_Employ->object()->setOn(isUsable);

    auto& chooser = *uiToolbar_ChouseQuantity_;
    chooser.SetVisible(isUsable && !onlyOne);
    chooser.MinQuantity = 1;
    // A thing gained only once is used singly even from a stack of 5. Its chooser is hidden but
    // still holds the 1 that useItemEvent reads.
    chooser.MaxQuantity = onlyOne ? 1 : item.Goods->Amount();
    chooser.SetNowQuantity(1);

    SetWish(true);
}

void UseOrTake::SetWish(bool isReady, const std::string& code) {
    wish_ = code;
    btn_Employ->interactable = isReady;
}

void UseOrTake::showCountdown() {
    // The timer also runs for ordinary goods, which have no countdown to show.
    if (!data_.IsTemporarily) return;

    float left = data_.TemporarilyCountdown();
    btn_Receive->interactable = left > 0;
    txt_Countdown->text = left > 0 ? TimeLeftText(left) : PGGameMessage::GetMessage(Message::WaitedTooLong);
}

void UseOrTake::useItemEvent() {
    RootUI()->get<IUserInterface_Window>()->Hide();
    OnUseItem(data_, uiToolbar_ChouseQuantity_->NowQuantity(), wish_);
}

void UseOrTake::receiveItemEvent() {
    // The button is renewed just once a second, so it may still look active when the time is over.
    if (data_.TemporarilyCountdown() <= 0) return showCountdown();  // its time has just run out

    RootUI()->get<IUserInterface_Window>()->Hide();
    OnReceiveItem(data_);
}

}  // namespace pelagor
