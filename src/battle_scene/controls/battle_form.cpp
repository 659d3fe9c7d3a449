/*
 * Lays the panels of a battle over the fight and connects them with the battle, the speed control
 * and the handler above. SetData keeps its two references as pointers and then builds the panels,
 * which read info_ and speed_ while they are set up. Requests to stop the battle run through
 * pauseFor, and onContinueEvent lets it go on. OnBattleEnd clears the fight's panels away, and
 * Release takes the form's action off the back key.
 */
#include "battle_scene/controls/battle_form.h"

#include "account/settings/setting_pages.h"
#include "battle_scene/controls/cannon.h"
#include "battle_scene/controls/paths.h"
#include "battle_scene/controls/soul_stones.h"
#include "battle_scene/controls/supply_ship.h"
#include "battle_scene/controls/top_bar.h"
#include "config/all_tables.h"
#include "config/global_params.h"
#include "data/data_center.h"
#include "ui/escape_handler.h"
#include "ui/items/stage_info.h"
#include "ui/sounds/scene_sounds.h"

namespace pelagor {

// Both objects must outlive the form, since it and its panels go on using them after this call.
void UIForm_Battle::SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed) {
    info_ = &info;
    speed_ = &speed;

    initial_Top();
    initial_Hand();
    stones_ = CreateScreen<UIToolbar_SoulStonePreview>(RootUI());
    stones_->SetData(info, speed);
    initial_Auto();

    countdown_ = CreateScreen<UIToolbar_Battle_Countdown>(object().get());
    countdown_->Hide();
    initial_Option();
    playBGM();
}

void UIForm_Battle::initial_Top() {
    auto top = CreateScreen<UIToolbar_Battle_Top>(RootUI());
    on(top->OnPause, &UIForm_Battle::OnPauseEvent);
    on(top->OnStageDetailInfo, [this] { pauseFor(&UIForm_Battle::showStageDetailInfo); });
    top->SetData(*info_, *speed_);
}

void UIForm_Battle::initial_Hand() {
    int places = Data().Tables.BasicGlobalParams.GetTeamCellCount();
    cards_ = CreateScreen<UIToolbar_RoleCardList_Battle>(RootUI(), places);
    cards_->SetData(*info_);

    auto ship = CreateScreen<UI_Battle_SupplyShip>(RootUI());
    ship->SetData(*info_);

    auto paths = CreateScreen<UIToolbar_Battle_Path>(RootUI());
    // The listener has to be in place before SetPathNumbers, which may choose the first path at
    // once and so raise the event.
    on(paths->OnShowFocusPath, &UIForm_Battle::onShowFocusPathEvent);
    paths->SetPathNumbers(info_->Map->SoldierSpawerNumbers(), info_->Entry->Numbers());

    auto cannon = CreateScreen<UI_BattletowerSkill>(RootUI());
    cannon->SetData(*info_);

    hand_ = {ship->RootUI(), paths->RootUI(), cannon->RootUI(), child("toggle_Auto").object};
}

void UIForm_Battle::initial_Option() {
    option_ = CreateScreen<UIMenu_Battle_Option>(object().get());
    if (auto stage = info_->GetStage()) option_->SetStageName(stage->Name);
    on(option_->OnContinue, &UIForm_Battle::onContinueEvent);
    on(option_->OnRestart, &UIForm_Battle::OnRestart);
    on(option_->OnReturn, &UIForm_Battle::OnReturn);
    on(option_->OnAbstain, &UIForm_Battle::OnAbstain);

    // Hiding the menu also takes its action off the back key, so it comes before the form adds its
    // own.
    option_->Hide();
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIForm_Battle::OnPauseEvent));
}

void UIForm_Battle::initial_Auto() {
    Ref<Toggle> toggle_Auto = child("toggle_Auto");
    toggle_Auto->object()->setOn(info_->CanAutoBattle());
    if (!info_->CanAutoBattle()) return;

    // The saved choice is set silently and raises no OnChange, so the next line tells the battle
    // itself.
    toggle_Auto->setSilently(UIToolbar_Setting_Battle::GetBattleSettingData(ENUM_BattleSetting::Auto));
    info_->Battle->SetBattleAutomatically(toggle_Auto->isSet());
    on(toggle_Auto->OnChange, [this](bool isAuto) { info_->Battle->SetBattleAutomatically(isAuto); });
}

// A stage may have music of its own; the others have that of their area.
void UIForm_Battle::playBGM() {
    constexpr int battles = 99;
    auto stage = info_->GetStage();
    if (!stage) return;

    bool hasItsOwn = PlaySceneMusic(battles, stage->ID);
    if (!hasItsOwn) PlaySceneMusic(battles, stage->NodeIndex);
}

void UIForm_Battle::onShowFocusPathEvent(int path) {
    info_->Battle->SetFocusPathIndex(path);
    OnShowFocusPath(path);
}

void UIForm_Battle::SetCountdown(int seconds) { countdown_->SetCountdown(seconds); }
// The count is destroyed, not hidden, so SetCountdown mustn't be called afterwards.
void UIForm_Battle::EndCountdown() { countdown_->DestroyMe(); }

// ---- the pause ----

void UIForm_Battle::pauseFor(void (UIForm_Battle::*show)()) {
    if (!info_->Battle->IsFighting()) return;

    stones_->Hide();  // first: the back key forgets only what opened last
    // Hiding the stones can switch off their description, which calls PauseGame(false). This call
    // has to come after it, or the fight would run on behind the menu.
    speed_->PauseGame(true);
    (this->*show)();
}

void UIForm_Battle::onContinueEvent() {
    speed_->PauseGame(false);
    option_->Hide();
}

void UIForm_Battle::showOption() {
    using enum UIMenu_Battle_Option::Battle;
    auto battle = OnCheckRestartTutorial() ? Tutorial : Usual;
    // An activity battle counts as one even when a lesson leads it.
    option_->SetActiveButton(info_->IsActivityBattle() ? Activity : battle);
    option_->Show();
}

void UIForm_Battle::showStageDetailInfo() {
    UIMenu_StageInfo_Base::OpenDetail(RootUI(), info_->GetStage(), bind(this, &UIForm_Battle::onContinueEvent));
}

// Can run twice for one battle, from OnEnded and again when the result is shown. The stones aren't
// in hand_, since their own update hides them once nobody fights.
void UIForm_Battle::OnBattleEnd() {
    if (option_->IsVisible()) option_->Hide();
    cards_->Hide();
    for (auto& thing : hand_) thing->setOn(false);
}

void UIForm_Battle::Release() {
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Battle::OnPauseEvent));
}

}  // namespace pelagor
