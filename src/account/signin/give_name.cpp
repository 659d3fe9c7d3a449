/*
 * Lets the player type a name or take a random number as one, and hands it on through
 * OnChangeName. The window of the settings checks the name and closes itself; the sign-in one only
 * refuses an empty name and stays open.
 */
#include "account/signin/give_name.h"

#include "base/random.h"
#include "core/player_name.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

static std::string anyName() { return std::to_string(chance().below(0, 100'001)); }

void UIToolbar_Setting_GiveName::Initial() {
    ClosesOnPress();
    onClick("btn_Random", [this] { txtInput_Name->text = anyName(); });
    onClick("btn_Confirm", &UIToolbar_Setting_GiveName::onConfirmEvent);
    Show();
}

void UIToolbar_Setting_GiveName::onConfirmEvent() {
    std::string name = txtInput_Name->text;
    // After a problem the window stays, with the text still there to correct.
    if (auto problem = ProblemOfName(name)) return UIWin_DialogSystem::Dialog_Center(*problem);
    // Raised before DestroyMe, since the event belongs to this window.
    OnChangeName(name);
    DestroyMe();
}

void UIToolbar_SignIn_GiveName::Initial() {
    onClick("btn_Random", [this] { txtInput_Name->text = anyName(); });
    onClick("btn_Confirm", &UIToolbar_SignIn_GiveName::onConfirmEvent);
}

void UIToolbar_SignIn_GiveName::onConfirmEvent() {
    if (txtInput_Name->text->empty()) return UIWin_DialogSystem::Dialog_Center(Message::EnterName);
    OnChangeName(txtInput_Name->text);
}

}  // namespace pelagor
