// What lies over a battle that doesn't run: the count before it, and the menu of a pause.
#pragma once
#include "ui/user_interface.h"

namespace pelagor {

class UIToolbar_Battle_Countdown : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Battle_Countdown";
    UIToolbar_Battle_Countdown() { canEscape_ = false; }
    void SetCountdown(int seconds);

private:
    Ref<Text> txt_Countdown = child("txt_Countdown");
};

class UIMenu_Battle_Option : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Battle_Option";
    enum class Battle { Usual, Activity, Tutorial };

    Event<> OnContinue, OnRestart, OnReturn, OnAbstain;

    void Initial() override;
    void Show() override;
    void Hide() override;
    void Release() override;
    void SetStageName(const std::string& name) { txt_StageName->text = name; }
    void SetActiveButton(Battle battle);  // only those that make sense in it

private:
    Ref<Button> btn_Restart = child("btn_Restart");
    Ref<Button> btn_BackToScreen = child("btn_BackToScreen");
    Ref<Button> btn_Abstain = child("btn_Abstain");
    Ref<Text> txt_StageName = child("txt_StageName");
};

}  // namespace pelagor
