// How many of something: a number with minus, plus and, where the screen has a place for them, keys to type it with.
//
//     auto chooser = ScreenOver<UIToolbar_ChouseQuantity>(child("uiToolbar_ChouseQuantity").object);
//     chooser->MinQuantity = 1;
//     chooser->MaxQuantity = 20;
//     chooser->SetNowQuantity(1);  // without OnQuantityChanged
//     chooser->OnQuantityChanged += bind(this, &Store::ShowPrice);
#pragma once
#include "ui/parts/keypad.h"
#include "ui/parts/presses.h"

namespace pelagor {

class UIToolbar_ChouseQuantity : public IUserInterface {
public:
    Event<int> OnQuantityChanged;  // at each press of the player, also where the number can't change any more
    int MaxQuantity = 0, MinQuantity = 0;

    void Initial() override;
    void Initial_Computer(Object* pos);  // where the keys open
    int NowQuantity() const { return nowQuantity_.value_or(0); }
    void SetNowQuantity(int quantity);
    void HideComputer() { if (computer_) computer_->Hide(); }

protected:
    virtual void AddEvent() { step(1); }
    virtual void SubEvent() { step(-1); }
    virtual void SetQuantity(int quantity);  // shows it
    virtual void OnQuantityChangedEvent() { OnQuantityChanged(NowQuantity()); }
    virtual void ShowComputerEvent();
    virtual void Computer_SetQuantity(std::optional<int> value);
    virtual void ShowButton();

    Ref<ButtonLongPress> btnlong_Add, btnlong_Sub;

private:
    void disabled() override { HideComputer(); }
    template <class T> Ref<T> ifThere(std::string_view name) const { return findUi<T>(RootUI(), name); }
    Ref<ButtonLongPress> wire(Ref<Button> button, void (UIToolbar_ChouseQuantity::*event)());
    void step(int by);

    Ref<Text> txt_Quantity = ifThere<Text>("txt_Quantity");
    Ref<Button> btn_ComputerCall = ifThere<Button>("btn_ComputerCall");
    Ref<Button> btn_ComputerCallIcon = ifThere<Button>("btn_ComputerCallIcon");
    Ref<Button> btn_Add = ifThere<Button>("btn_Add"), btn_Sub = ifThere<Button>("btn_Sub");
    Ref<UIToolbar_Computer> computer_;
    std::optional<int> nowQuantity_;
};

}  // namespace pelagor
