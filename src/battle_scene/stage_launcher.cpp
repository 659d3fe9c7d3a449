#include "battle_scene/stage_launcher.h"

#include "core/game_message.h"
#include "data/data_center.h"
#include "requests/battle.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

static ENUM_UIScene returnScene = ENUM_UIScene::Home;

StageNumbers BattleStageLauncher::GetCurrentBattleStage() {
    if (!MemLoackedDataStage) return {};
    return {MemLoackedDataStage->NodeIndex, MemLoackedDataStage->LineIndex, MemLoackedDataStage->StageIndex};
}

// Hands on what the server says of the entry, and opens the battle when it agrees.
static Callback<> entered(bool isAgain, Callback<> done) {
    return always([isAgain, done](DMServerResultStatus status) {
        done(status);
        if (status.Success) Mono_SceneStateController::Instance->SetState(BattleStageLauncher::MakeState(BattleStageLauncher::BattleParams, isAgain));
    });
}

static bool prepare(const BattleStageLauncher::Stage& stage, ENUM_UIScene returnTo, const Callback<>& done) {
    constexpr int noSoldiers = 2000012;
    if (data().GetTeamSoliderCount() <= 0) {
        UIWin_DialogSystem::Dialog_Center({PGGameMessage::GetMessage(noSoldiers)});
        done({true, DMServerResultStatus::Succeeded});
        return false;
    }
    BattleStageLauncher::MemLoackedDataStage = stage;
    returnScene = returnTo;
    return bool(stage);
}

static void launch(const Struct_BattleParams& params, const BattleStageLauncher::Stage& stage, ENUM_UIScene returnTo, const Callback<>& done) {
    BattleStageLauncher::BattleParams = params;
    if (prepare(stage, returnTo, done)) DMServerHandler::ValidateStageEntryFight(stage, entered(false, done));
}

void BattleStageLauncher::PrepairLaunchGeneralStage(Stage stage, ENUM_UIScene returnTo, Callback<> done) {
    launch({ENUM_BattleType::General}, stage, returnTo, done);
}

void BattleStageLauncher::PrepairLaunchPlayerFightStage(Stage stage, ENUM_UIScene returnTo, Callback<> done) {
    launch({ENUM_BattleType::PlayerFight}, stage, returnTo, done);
}

void BattleStageLauncher::PrepairLaunchSpecifiedStage(Stage stage, int index, ENUM_UIScene returnTo, Callback<> done) {
    launch({ENUM_BattleType::Specified, index}, stage, returnTo, done);
}

void BattleStageLauncher::PrepairActivityStepMineLaunchStage(Stage stage, int game_id, int position, ENUM_UIScene returnTo, Callback<> done) {
    BattleParams = {ENUM_BattleType::Activity};
    if (prepare(stage, returnTo, done)) DMServerHandler::ValidateActivityStageEntryFight(stage, game_id, position, entered(false, done));
}

void BattleStageLauncher::PrepairRebattleLaunchStage() { PrepairNextStage(MemLoackedDataStage); }

// Refused, the player stays where the last fight ended, and can go back into that one.
void BattleStageLauncher::PrepairNextStage(Stage stage) {
    if (!stage || !UI_DMServerHandler::ConnectBefore()) return;
    DMServerHandler::ValidateStageEntryFight(stage, entered(true, always([stage](DMServerResultStatus status) {
        if (UI_DMServerHandler::ConnectAfter(status)) MemLoackedDataStage = stage;
    })));
}

void BattleStageLauncher::Leave() { Mono_SceneStateController::Instance->SetState(UISystem_Scene::MakeState(returnScene, {})); }

}  // namespace pelagor
