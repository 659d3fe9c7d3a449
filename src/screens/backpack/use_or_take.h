// The buttons below a thing in a window: they use so many of it or, while it waits for room, take it. Either closes the
// window first.
#pragma once
#include "screens/backpack/backpack_items.h"
#include "ui/parts/choose_quantity.h"

namespace pelagor {

class UseOrTake : public IUserInterface {
public:
    Event<DataUI_BackpackItem, int, std::string> OnUseItem;  // how many, and what is wished for, if anything
    Event<DataUI_BackpackItem> OnReceiveItem;

    void Initial() override;
    void SetData(const DataUI_BackpackItem& item);

    // What the player wishes for out of a bag that offers a choice. The bag can't be used until `isReady`.
    void SetWish(bool isReady, const std::string& code = {});

private:
    void enabled() override { schedule(&UseOrTake::showCountdown, 1, 1); }
    void showCountdown();
    void useItemEvent();
    void receiveItemEvent();

    DataUI_BackpackItem data_;
    std::string wish_;
    Ref<UIToolbar_ChouseQuantity> uiToolbar_ChouseQuantity_;
    Ref<Object> obj_NormalGroup = child("obj_NormalGroup"), obj_TemporarilyGroup = child("obj_TemporarilyGroup");
    Ref<Button> btn_Employ = child("btn_Employ"), btn_Receive = child("btn_Receive");
    Ref<Text> txt_Countdown = child("txt_Countdown");
};

}  // namespace pelagor
