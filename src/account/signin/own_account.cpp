#include "account/signin/own_account.h"

#include "ui/dialogs/dialog_system.h"
#include "ui/rectangles.h"

namespace pelagor {

void UIToolbar_SignIn_Pelagor::Initial() {
    toggle_OldAccount->OnChange = bind(this, &UIToolbar_SignIn_Pelagor::OnPageEvent, OldAccount);
    toggle_NewAccount->OnChange = bind(this, &UIToolbar_SignIn_Pelagor::OnPageEvent, NewAccount);
    onClick("btn_Confirm", &UIToolbar_SignIn_Pelagor::OnConfirmEvent);
    onClick("btn_Close", &UIToolbar_SignIn_Pelagor::Hide);
}

void UIToolbar_SignIn_Pelagor::Show() {
    IUserInterface::Show();
    toggle_OldAccount->setAgain();
}

void UIToolbar_SignIn_Pelagor::OnPageEvent(Page page, bool on) {
    if (!on) return;
    Page_ = page;
    txt_btnName->text = PGGameMessage::GetMessage(page == OldAccount ? 100011 : 100015);
    txtInput_Password2->object()->setOn(page == NewAccount);
    ResizeContent(RootUI());
}

int UIToolbar_SignIn_Pelagor::Check() const {
    if (txtInput_Account->text->empty()) return 100016;
    if (txtInput_Password->text->empty()) return 100017;
    if (Page_ == OldAccount) return 0;
    if (txtInput_Password2->text->empty()) return 100018;
    return *txtInput_Password2->text == *txtInput_Password->text ? 0 : 100019;
}

void UIToolbar_SignIn_Pelagor::OnConfirmEvent() {
    if (int problem = Check()) return UIWin_DialogSystem::Dialog_Center({PGGameMessage::GetMessage(problem)});
    (Page_ == OldAccount ? OnSignIn_Pelagor : OnRegister_Pelagor)(txtInput_Account->text, txtInput_Password->text);
}

}  // namespace pelagor
