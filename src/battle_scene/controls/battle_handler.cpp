/*
 * Runs a battle's screen from its setup to its result and passes the player's wishes on as events.
 * SetupData builds the form and the map, and then either starts the count or leaves that to a
 * lesson. When the count is over, OnBeginFight carries a callback out, and a good answer sets the
 * game's speed. OnEnded starts the last blow, and ShowResult waits for it to finish before the
 * screen of victory or defeat opens.
 */
#include "battle_scene/controls/battle_handler.h"

#include "base/log.h"
#include "battle_scene/map/camera.h"
#include "battle_scene/results/defeat.h"
#include "battle_scene/results/victory.h"
#include "battle_scene/shot_spread.h"
#include "battle_scene/ui_role_spawners.h"
#include "core/clock.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void MonoUI_BattleHandler::SetupData(BattleGameInfo& info) {
    // Set before the checks, so that loading counts as done even when the battle can't be shown.
    LoadingProgress = 1;
    info_ = &info;
    if (!info.Battle) return ShowUIError({});

    speed_.OnSpeeding = bind(this, &MonoUI_BattleHandler::OnSpeeding);
    form_ = CreateScreen<UIForm_Battle>(object().get());
    if (!form_) return ShowUIError({});

    on(form_->OnReturn, &MonoUI_BattleHandler::OnReturn);
    on(form_->OnRestart, &MonoUI_BattleHandler::onBattleAgainEvent);
    on(form_->OnAbstain, &MonoUI_BattleHandler::OnAbstain);

    auto map = info.Views->Ground.Map->get<MonoUI3D_BattleMapHandler>();
    map->SetData(info);
    // The map listens before the form gets its data, because the form may choose a first path
    // during SetData, and its signpost would be missed.
    on(form_->OnShowFocusPath, [map](int path) { map->ShowSpawnLineSignpost(path); });
    form_->SetData(info, speed_);

    lastBlow_ = object()->add<LastBlow>();
    on(info.Battle->OnEnded, [this](bool isVictory) {
        form_->OnBattleEnd();
        lastBlow_->Show(*info_, isVictory);
    });

    bool isLed = RegistTeaching();
    // Handed on after RegistTeaching, so a check set there would reach the form too.
    form_->OnCheckRestartTutorial = OnCheckRestartTutorial;
    if (!isLed) StartGame();
}

void MonoUI_BattleHandler::Release() {
    form_->DestroyMe();
    lastBlow_->setOn(false);  // or the next scene would run as slowly
}

void MonoUI_BattleHandler::MoveCamera(Vec3 position) { Mono_FightGameCamera::Instance->SetDesiredPosition(position); }

// ---- the fight ----

Routine MonoUI_BattleHandler::countdown() {
    auto scenes = Mono_SceneStateController::Instance;
    while (scenes && scenes->IsLoading) {  // the first number falls once the loading picture has gone
        // Asking for 3 again in every frame holds the count at its start. Without a scene
        // controller the loop is skipped.
        form_->SetCountdown(3);
        co_await nextFrame();
    }

    Mono_FightGameCamera::Instance->StartGame();
    form_->SetCountdown(3);
    // The 3 stays for 1.5 seconds, the 2 and the 1 for one second each, so the fight is asked for
    // after 3.5 seconds.
    co_await seconds(1.5);
    form_->SetCountdown(2);
    co_await seconds(1);
    form_->SetCountdown(1);
    co_await seconds(1);

    OnBeginFight(bind(this, &MonoUI_BattleHandler::beginFight_Callback));
}

// Only a successful answer removes the count and sets the default speed.
void MonoUI_BattleHandler::beginFight_Callback(DMServerResultStatus status) {
    if (!status.Success) return;
    form_->EndCountdown();
    speed_.SetDefaultSpeed();
}

// Whoever comes back to the game finds the pause menu, or whatever had stopped the battle before.
void MonoUI_BattleHandler::paused(bool paused) {
    // A battle that is stopped already gets no second menu over whatever stopped it.
    if (paused && form_ && !PGTime::IsPaused) form_->OnPauseEvent();
}

// ---- the next battle ----

static bool canEnter(const BattleStageLauncher::Stage& stage) {
    // A battle without a stage is let through. With a cost of 6, 6 points are enough and 5 are
    // not.
    if (!stage || Data().PlayerAction() >= stage->ActionCost) return true;
    // When TellOfNewDay returns true, the dialog about missing points is left out; entry is
    // refused either way.
    if (!UI_DMServerHandler::TellOfNewDay()) UIWin_DialogSystem::Dialog_Center(Message::NotEnoughPluck);
    return false;
}

void MonoUI_BattleHandler::onBattleAgainEvent() { if (canEnter(info_->GetStage())) OnBattleAgain(); }

void MonoUI_BattleHandler::onBattleNextStageEvent() {
    auto next = info_->GetNextStage();
    if (!next) return logError("There is no next stage");
    if (canEnter(next)) OnBattleNext();
}

// ---- the end of a battle ----

Routine MonoUI_BattleHandler::resultAfterLastBlow(bool isVictory) {
    while (!lastBlow_->IsOver()) co_await nextFrame();
    Mono_FightGameCamera::Instance->HandleInput = true;
    if (isVictory) ShowGameVictory();
    else ShowGameOver();
}

void MonoUI_BattleHandler::ShowGameVictory() {
    form_->OnBattleEnd();
    auto victory = CreateScreen<MonoUIForm_Battle_Victory>(object().get());
    if (!victory) return ShowUIError({});

    on(victory->OnReturn, &MonoUI_BattleHandler::OnReturn);
    on(victory->OnRestart, &MonoUI_BattleHandler::onBattleAgainEvent);
    on(victory->OnNextStage, &MonoUI_BattleHandler::onBattleNextStageEvent);

    victory->OnGetTeaching = OnVictory;
    victory->SetData(*info_);
    victory->PlayAnimation();
}

void MonoUI_BattleHandler::ShowGameOver() {
    form_->OnBattleEnd();
    Ref<MonoUIForm_Battle_Lose> defeat;
    if (info_->IsStorm()) defeat = CreateScreen<MonoUIForm_Battle_Storm>(object().get());
    else defeat = CreateScreen<MonoUIForm_Battle_Lose>(object().get());
    if (!defeat) return ShowUIError({});

    defeat->SetData(*info_);
    on(defeat->OnReturn, &MonoUI_BattleHandler::OnReturn);
    on(defeat->OnRestart, &MonoUI_BattleHandler::onBattleAgainEvent);
    // The same rule as in the pause menu, where SetActiveButton offers a restart in usual battles
    // only.
    if (info_->IsActivityBattle() || OnCheckRestartTutorial()) defeat->HideRestart();
}

// Needs neither the form nor the map, since SetupData comes here when the battle or the form is
// missing.
void MonoUI_BattleHandler::ShowUIError(DMServerResultStatus status) {
    logError("BattleError:" + std::to_string(status.ResultCode));
    PGTime::FreezeTimeScale();  // nobody fights on behind the dialog

    auto text = UI_DMServerHandler::GetErrorMessage(status.ResultCode, Message::FightCannotGoOn);
    auto leave = bind(this, &MonoUI_BattleHandler::OnReturn);
    UIWin_DialogSystem::Dialog_Window(text, leave, MustAnswer, {ENUM_DialogButtonType::Confirm});
}

void MonoUI_BattleHandler::RegisterParts() {
    RegisterBattleMap();
    RegisterRoleSpawners();
    REGISTER(ApplyShootMotion_Fire_involve);
}

}  // namespace pelagor
