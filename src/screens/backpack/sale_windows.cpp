/*
 * Runs the two windows of a sale. The first asks for a quantity, shows what it comes to while it
 * changes, and gives the number to the delegate that came with the question. The second only shows
 * a total and reports the consent, so its listener has to know what is marked.
 */
#include "screens/backpack/sale_windows.h"

#include "base/numbers.h"
#include "ui/player/display_names.h"

namespace pelagor {

void UIToolbar_SellQuantity::Initial() {
    ClosesOnPress();
    uiToolbar_ChouseQuantity_ = ScreenOver<UIToolbar_ChouseQuantity>(child("uiToolbar_ChouseQuantity").object);
    uiToolbar_ChouseQuantity_->Initial_Computer(child("uiToolbar_Computer_Position").object);
    on(uiToolbar_ChouseQuantity_->OnQuantityChanged, &UIToolbar_SellQuantity::showMoney);

    onClick("btn_Reset", &UIToolbar_SellQuantity::resetEvent);
    onClick("btn_Confirm", &UIToolbar_SellQuantity::confirmEvent);
}

void UIToolbar_SellQuantity::Ask(const Question& question, Delegate<void(int)> answer) {
    // Stored before the chooser is set, because showMoney reads the price and the old quantity
    // from it.
    question_ = question;
    answer_ = std::move(answer);

    txt_Title->text = question.Title;
    img_CurrencyIcon->sprite = ENUM_ResourcesType_Extention::GetResourcesPictureStr(question.Currency);
    uiToolbar_ChouseQuantity_->MaxQuantity = question.Most;
    uiToolbar_ChouseQuantity_->SetNowQuantity(question.Now);
    showMoney();
    Show();
}

void UIToolbar_SellQuantity::showMoney() {
    int quantity = uiToolbar_ChouseQuantity_->NowQuantity();
    // Widened before multiplying: 50,000 pieces at 50,000 each make 2,500,000,000, more than a
    // 32-bit int holds.
    txt_Money->text = groupedText(std::int64_t(quantity) * question_.Price);
    // Only a change can be confirmed. If 3 were marked before, 3 is refused, while 0 is accepted
    // and takes the mark away.
    btn_Confirm->interactable = quantity != question_.Now;
}

void UIToolbar_SellQuantity::resetEvent() {
    uiToolbar_ChouseQuantity_->SetNowQuantity(0);
    showMoney();
}

void UIToolbar_SellQuantity::confirmEvent() {
    // The answer runs before Hide, so it can't ask its next question in this same window: that
    // would be closed as well.
    answer_(uiToolbar_ChouseQuantity_->NowQuantity());
    Hide();
}

// ---- all that is marked ----

void UIToolbar_SalesInformation::Initial() {
    ClosesOnPress("btn_Cancel");
    onClick("btn_Sell", &UIToolbar_SalesInformation::confirmEvent);
}

void UIToolbar_SalesInformation::Ask(std::int64_t money) {
    txt_SellTotal->text = groupedText(money);
    Show();
}

void UIToolbar_SalesInformation::confirmEvent() {
    OnConfirm();
    Hide();
}

}  // namespace pelagor
