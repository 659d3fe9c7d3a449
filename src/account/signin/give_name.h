// Asks the player for another name.
#pragma once
#include "ui/user_interface.h"

#include <string>

namespace pelagor {

class UIToolbar_Setting_GiveName : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Setting_GiveName";
    Event<std::string> OnChangeName;

    UIToolbar_Setting_GiveName() { EscapeHide_ = false; }
    void Initial() override;
    void SetDefaultName(const std::string& name) { txtInput_Name->text = name; }

private:
    void OnRandomNameEvent();
    void OnConfirmEvent();

    Ref<InputField> txtInput_Name = child("txtInput_Name");
};

}  // namespace pelagor
