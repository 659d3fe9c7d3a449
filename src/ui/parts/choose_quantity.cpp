/*
 * Keeps one number between two limits and shows it. Presses and holds go through step, which
 * clamps by way of SetNowQuantity and then tells the listeners; typed values come in through
 * Computer_SetQuantity, which tells them too. ShowButton compares the number with the limits after
 * each change. Initial has to come before SetNowQuantity, because ShowButton uses the holds that
 * it wires.
 */
#include "ui/parts/choose_quantity.h"

#include "base/numbers.h"

#include <algorithm>

namespace pelagor {

// Nine digits, at most 999999999, still fit an int of 32 bits.
constexpr std::uint16_t mostDigits = 9;

void UIToolbar_ChouseQuantity::Initial() {
    btn_ComputerCall->setOn(false);
    btn_ComputerCallIcon->object()->setOn(false);

    btnlong_Add = wire(btn_Add, &UIToolbar_ChouseQuantity::AddEvent);
    btnlong_Sub = wire(btn_Sub, &UIToolbar_ChouseQuantity::SubEvent);
}

// A click is one step; held down, it steps on and on.
Ref<ButtonLongPress> UIToolbar_ChouseQuantity::wire(Ref<Button> button, void (UIToolbar_ChouseQuantity::*event)()) {
    if (!button) return {};

    auto held = button->object()->getOrAdd<ButtonLongPress>();
    on(button->OnClick, [this, held, event] { if (held->TakesClick()) (this->*event)(); });
    on(held->onLongPress, event);
    return held;
}

void UIToolbar_ChouseQuantity::Initial_Computer(Object* pos) {
    // A second call is ignored, so the handlers aren't added twice.
    if (!pos || computer_) return;

    computer_ = CreateNewScreen<UIToolbar_Computer>(pos);
    on(btn_ComputerCall->OnClick, &UIToolbar_ChouseQuantity::ShowComputerEvent);
    on(btn_ComputerCallIcon->OnClick, &UIToolbar_ChouseQuantity::ShowComputerEvent);

    btn_ComputerCall->setOn(true);
    btn_ComputerCallIcon->object()->setOn(true);
    computer_->Hide();
}

void UIToolbar_ChouseQuantity::SetNowQuantity(int quantity) {
    // The lower limit has the last word: with limits 1 and 0 and 5 asked for, min gives 0 and max
    // gives 1.
    nowQuantity_ = std::max(MinQuantity, std::min(MaxQuantity, quantity));
    SetQuantity(*nowQuantity_);
    if (computer_) computer_->SetNumber(nowQuantity_);
    ShowButton();
}

void UIToolbar_ChouseQuantity::SetQuantity(int quantity) { txt_Quantity->text = numberText(quantity); }

void UIToolbar_ChouseQuantity::step(int by) {
    // Added in 64 bits, so a step up from the greatest int saturates instead of overflowing.
    SetNowQuantity(saturate<int>(std::int64_t(NowQuantity()) + by));
    OnQuantityChangedEvent();
    ShowButton();  // the limits may be others now
}

void UIToolbar_ChouseQuantity::ShowButton() {
    auto allow = [](Ref<Button> button, Ref<ButtonLongPress> held, bool allowed) {
        button->interactable = allowed;
        held->setOn(allowed);
    };
    allow(btn_Sub, btnlong_Sub, NowQuantity() != MinQuantity);
    allow(btn_Add, btnlong_Add, NowQuantity() != MaxQuantity);

    bool hasChoice = MaxQuantity != MinQuantity;
    btn_ComputerCall->interactable = hasChoice;
    btn_ComputerCallIcon->interactable = hasChoice;
}

// ---- keys ----

void UIToolbar_ChouseQuantity::ShowComputerEvent() {
    if (!computer_ || computer_->IsVisible()) return;

    auto take = bind(this, &UIToolbar_ChouseQuantity::Computer_SetQuantity);
    computer_->Show(NowQuantity(), take, MaxQuantity, MinQuantity, mostDigits, MinQuantity);
}

void UIToolbar_ChouseQuantity::Computer_SetQuantity(std::optional<int> value) {
    // An empty value stays empty here, and NowQuantity reads it as 0.
    nowQuantity_ = value;
    SetQuantity(NowQuantity());
    OnQuantityChangedEvent();
    ShowButton();
}

}  // namespace pelagor
