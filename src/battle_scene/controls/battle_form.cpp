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

void UIForm_Battle::SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed) {
    info_ = &info;
    speed_ = &speed;

    auto top = createScreen<UIToolbar_Battle_Top>(RootUI());
    on(top->OnPause, &UIForm_Battle::OnPauseEvent);
    on(top->OnStageDetailInfo, [this] { PauseFor(&UIForm_Battle::ShowStageDetailInfo); });
    top->SetData(info, speed);
    cards_ = createScreen<UIToolbar_RoleCardList_Battle>(RootUI(), data().Tables.BasicGlobalParams.GetTeamCellCount());
    cards_->SetData(info);
    auto ship = createScreen<UI_Battle_SupplyShip>(RootUI());
    ship->SetData(info);
    auto paths = createScreen<UIToolbar_Battle_Path>(RootUI());
    on(paths->OnShowFocusPath, &UIForm_Battle::OnShowFocusPathEvent);
    paths->SetPathNumbers(info.Map->SoldierSpawerNumbers(), info.Entry->Numbers());
    auto cannon = createScreen<UI_BattletowerSkill>(RootUI());
    cannon->SetData(info);
    hand_ = {ship->RootUI(), paths->RootUI(), cannon->RootUI(), child("toggle_Auto").object};
    stones_ = createScreen<UIToolbar_SoulStonePreview>(RootUI());
    stones_->SetData(info, speed);
    Initial_Auto();
    countdown_ = createScreen<UIToolbar_Battle_Countdown>(object().get());
    countdown_->Hide();
    Initial_Option();
    PlayBGM();
}

void UIForm_Battle::Initial_Option() {
    option_ = createScreen<UIMenu_Battle_Option>(object().get());
    if (auto stage = info_->GetStage()) option_->SetStageName(stage->Name);
    on(option_->OnContinue, &UIForm_Battle::OnContinueEvent);
    on(option_->OnRestart, &UIForm_Battle::OnRestart);
    on(option_->OnReturn, &UIForm_Battle::OnReturn);
    on(option_->OnAbstain, &UIForm_Battle::OnAbstain);
    option_->Hide();
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIForm_Battle::OnPauseEvent));
}

void UIForm_Battle::Initial_Auto() {
    Ref<Toggle> toggle_Auto = child("toggle_Auto");
    toggle_Auto->object()->setOn(info_->CanAutoBattle());
    if (!info_->CanAutoBattle()) return;
    toggle_Auto->setSilently(UIToolbar_Setting_Battle::GetBattleSettingData(ENUM_BattleSetting::Auto));
    info_->Battle->SetBattleAutomatically(toggle_Auto->isSet());
    on(toggle_Auto->OnChange, [this](bool isAuto) { info_->Battle->SetBattleAutomatically(isAuto); });
}

// A stage may have music of its own; the others have that of their area.
void UIForm_Battle::PlayBGM() {
    constexpr int battles = 99;
    if (auto stage = info_->GetStage()) playSceneMusic(battles, stage->ID) || playSceneMusic(battles, stage->NodeIndex);
}

void UIForm_Battle::OnShowFocusPathEvent(int path) {
    info_->Battle->SetFocusPathIndex(path);
    OnShowFocusPath(path);
}

void UIForm_Battle::SetCountdown(int seconds) { countdown_->SetCountdown(seconds); }
void UIForm_Battle::EndCountdown() { countdown_->DestroyMe(); }

// ---- the pause ----

void UIForm_Battle::PauseFor(void (UIForm_Battle::*show)()) {
    if (!info_->Battle->IsFighting()) return;
    stones_->Hide();  // first: the back key forgets only what opened last
    speed_->PauseGame(true);
    (this->*show)();
}

void UIForm_Battle::OnContinueEvent() {
    speed_->PauseGame(false);
    option_->Hide();
}

void UIForm_Battle::ShowOption() {
    using enum UIMenu_Battle_Option::Battle;
    auto battle = OnCheckRestartTutorial() ? Tutorial : Usual;
    option_->SetActiveButton(info_->IsActivityBattle() ? Activity : battle);
    option_->Show();
}

void UIForm_Battle::ShowStageDetailInfo() {
    UIMenu_StageInfo_Base::OpenDetail(RootUI(), info_->GetStage(), bind(this, &UIForm_Battle::OnContinueEvent));
}

void UIForm_Battle::OnBattleEnd() {
    if (option_->IsVisible()) option_->Hide();
    cards_->Hide();
    for (auto& thing : hand_) thing->setOn(false);
}

void UIForm_Battle::Release() { MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Battle::OnPauseEvent)); }

}  // namespace pelagor
