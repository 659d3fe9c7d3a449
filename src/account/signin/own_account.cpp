/*
 * Switches one form between signing in and registering, checks what was typed and hands account
 * and password to the event that fits. The two toggles drive page_, and the button text, the
 * second password field, the check and the choice of event follow it.
 */
#include "account/signin/own_account.h"

#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/rectangles.h"

namespace pelagor {

void UIToolbar_SignIn_Pelagor::Initial() {
    toggle_OldAccount->OnChange = bind(this, &UIToolbar_SignIn_Pelagor::onPageEvent, OldAccount);
    toggle_NewAccount->OnChange = bind(this, &UIToolbar_SignIn_Pelagor::onPageEvent, NewAccount);
    onClick("btn_Confirm", &UIToolbar_SignIn_Pelagor::onConfirmEvent);
    onClick("btn_Close", &UIToolbar_SignIn_Pelagor::Hide);
}

void UIToolbar_SignIn_Pelagor::Show() {
    IUserInterface::Show();
    // Reports even if the toggle is on already, so each showing goes back to the old-account page
    // and sets up its text and fields.
    toggle_OldAccount->setAgain();
}

void UIToolbar_SignIn_Pelagor::onPageEvent(Page page, bool on) {
    // The toggle that goes off is ignored, so page_ comes from the one going on, in whichever
    // order the two report.
    if (!on) return;
    page_ = page;
    txt_btnName->text = PGGameMessage::GetMessage(page == OldAccount ? Message::SignIn : Message::CreateAccount);
    txtInput_Password2->object()->setOn(page == NewAccount);
    ResizeContent(RootUI());
}

// Gives the first problem found, from the top field down, or nothing if all is well. The repeated
// password counts only for a new account.
std::optional<Message> UIToolbar_SignIn_Pelagor::check() const {
    if (txtInput_Account->text->empty()) return Message::EnterAccount;
    if (txtInput_Password->text->empty()) return Message::EnterPassword;
    if (page_ == OldAccount) return {};
    if (txtInput_Password2->text->empty()) return Message::RepeatPassword;
    if (*txtInput_Password2->text != *txtInput_Password->text) return Message::PasswordsDiffer;
    return {};
}

void UIToolbar_SignIn_Pelagor::onConfirmEvent() {
    if (auto problem = check()) return UIWin_DialogSystem::Dialog_Center(*problem);
    auto& confirmed = page_ == OldAccount ? OnSignIn_Pelagor : OnRegister_Pelagor;
    confirmed(txtInput_Account->text, txtInput_Password->text);
}

}  // namespace pelagor
