#include "battle_scene/controls/battle_form.h"

#include "ui/escape_handler.h"

namespace pelagor {

void UIForm_Battle::SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed) {
    info_ = &info;
    speed_ = &speed;

    countdown_ = createScreen<UIToolbar_Battle_Countdown>(object().get());
    countdown_->Hide();
    option_ = createScreen<UIMenu_Battle_Option>(object().get());
    if (auto stage = info.GetStage()) option_->SetStageName(stage->Name);
    on(option_->OnContinue, &UIForm_Battle::OnContinueEvent);
    on(option_->OnRestart, &UIForm_Battle::OnRestart);
    on(option_->OnReturn, &UIForm_Battle::OnReturn);
    on(option_->OnAbstain, &UIForm_Battle::OnAbstain);
    option_->Hide();
    speed.OnEnableButton += bind(option_.get(), &UIMenu_Battle_Option::SetEnableButton);
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIForm_Battle::OnPauseEvent));
}

void UIForm_Battle::SetCountdown(int seconds) { countdown_->SetCountdown(seconds); }
void UIForm_Battle::EndCountdown() { countdown_->DestroyMe(); }

// ---- the pause ----

void UIForm_Battle::OnPauseEvent() {
    if (info_->Battle->IsFighting()) speed_->PauseGame(true, bind(this, &UIForm_Battle::ShowOption));
}

void UIForm_Battle::ShowOption() {
    if (!info_->Battle->IsFighting()) return;  // it was won meanwhile
    option_->SetActiveButton(info_->IsActivityBattle() ? UIMenu_Battle_Option::Battle::Activity : UIMenu_Battle_Option::Battle::Usual);
    option_->Show();
}

void UIForm_Battle::OnBattleEnd() {
    if (option_->IsVisible()) option_->Hide();
}

void UIForm_Battle::Release() { MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Battle::OnPauseEvent)); }

}  // namespace pelagor
