// Signing in with an account of the game's own, or making one. What is typed is only looked at here; others send it.
#pragma once
#include "ui/user_interface.h"

#include <optional>
#include <string>

namespace pelagor {

enum class Message : int;

class UIToolbar_SignIn_Pelagor : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_Pelagor";
    Event<std::string, std::string> OnSignIn_Pelagor, OnRegister_Pelagor;  // account and password

    void Initial() override;
    void Show() override;

private:
    enum Page { OldAccount, NewAccount };
    void onPageEvent(Page page, bool on);
    void onConfirmEvent();
    std::optional<Message> check() const;  // what is missing

    Page page_ = OldAccount;
    Ref<Toggle> toggle_OldAccount = child("toggle_OldAccount"), toggle_NewAccount = child("toggle_NewAccount");
    Ref<InputField> txtInput_Account = child("txtInput_Account"), txtInput_Password = child("txtInput_Password");
    Ref<InputField> txtInput_Password2 = child("txtInput_Password2");
    Ref<Text> txt_btnName = child("txt_btnName");
};

}  // namespace pelagor
