// Asks the player for another name.
#pragma once
#include "ui/user_interface.h"

#include <string>

namespace pelagor {

class UIToolbar_Setting_GiveName : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Setting_GiveName";
    Event<std::string> OnChangeName;

    UIToolbar_Setting_GiveName() { escapeHide_ = false; }
    void Initial() override;
    void SetDefaultName(const std::string& name) { txtInput_Name->text = name; }

private:
    void onConfirmEvent();

    Ref<InputField> txtInput_Name = child("txtInput_Name");
};

// Spare: asks for the first name, on the screen of the way in. It stays there when the name has been given.
class UIToolbar_SignIn_GiveName : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_GiveName";
    Event<std::string> OnChangeName;
    void Initial() override;

private:
    void onConfirmEvent();

    Ref<InputField> txtInput_Name = child("txtInput_Name");
};

}  // namespace pelagor
