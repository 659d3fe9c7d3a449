/*
 * Shows the count before a fight and the menu of a pause, whose buttons, like the back key while
 * it is open, raise events and leave the work to the form.
 */
#include "battle_scene/controls/menus.h"

#include "engine/motion/armature.h"
#include "ui/escape_handler.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UIToolbar_Battle_Countdown::SetCountdown(int seconds) {
    if (!IsVisible()) Show();
    txt_Countdown->text = std::to_string(seconds);
    txt_Countdown->object()->get<Armature>()->play("fall", 1);
    PlayInterface("countdown");
}

void UIMenu_Battle_Option::Initial() {
    onClick("btn_Continue", &UIMenu_Battle_Option::OnContinue);
    onClick("btn_Restart", &UIMenu_Battle_Option::OnRestart);
    onClick("btn_BackToScreen", &UIMenu_Battle_Option::OnReturn);
    onClick("btn_Abstain", &UIMenu_Battle_Option::OnAbstain);
}

void UIMenu_Battle_Option::Show() {
    // Show may be called on an open menu. The action is added only if the menu was hidden, as Hide
    // takes off just one.
    if (!IsVisible()) MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIMenu_Battle_Option::OnContinue));
    IUserInterface::Show();
    object()->moveToFront();
}

void UIMenu_Battle_Option::Hide() {
    IUserInterface::Hide();
    Release();
}

void UIMenu_Battle_Option::Release() {
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIMenu_Battle_Option::OnContinue));
}

// Continue stays in each case. A tutorial leaves nothing else, since none of the three comparisons
// holds for it.
void UIMenu_Battle_Option::SetActiveButton(Battle battle) {
    btn_Restart->object()->setOn(battle == Battle::Usual);
    btn_BackToScreen->object()->setOn(battle == Battle::Usual);
    btn_Abstain->object()->setOn(battle == Battle::Activity);
}

}  // namespace pelagor
