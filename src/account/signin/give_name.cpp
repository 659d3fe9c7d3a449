#include "account/signin/give_name.h"

#include "base/random.h"
#include "base/text.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

constexpr std::size_t tooLong = 8;  // in the units that servers count, of which some signs take two

static std::string anyName() { return std::to_string(chance().below(0, 100'001)); }

void UIToolbar_Setting_GiveName::Initial() {
    ClosesOnPress();
    onClick("btn_Random", [this] { txtInput_Name->text = anyName(); });
    onClick("btn_Confirm", &UIToolbar_Setting_GiveName::OnConfirmEvent);
    Show();
}

static std::optional<Message> problemOf(const std::string& name) {
    if (name.empty()) return Message::EnterName;
    if (toUtf16(name).size() >= tooLong) return Message::NameTooLong;
    return {};
}

void UIToolbar_Setting_GiveName::OnConfirmEvent() {
    std::string name = txtInput_Name->text;
    if (auto problem = problemOf(name)) return UIWin_DialogSystem::Dialog_Center(*problem);
    OnChangeName(name);
    DestroyMe();
}

void UIToolbar_SignIn_GiveName::Initial() {
    onClick("btn_Random", [this] { txtInput_Name->text = anyName(); });
    onClick("btn_Confirm", &UIToolbar_SignIn_GiveName::OnConfirmEvent);
}

void UIToolbar_SignIn_GiveName::OnConfirmEvent() {
    if (txtInput_Name->text->empty()) return UIWin_DialogSystem::Dialog_Center(Message::EnterName);
    OnChangeName(txtInput_Name->text);
}

}  // namespace pelagor
