/*
 * Takes the player from a chosen stage into its battle scene. The methods that start a battle
 * build an entry and give it to launch, which asks the server and, on success, stores the entry
 * and opens the scene. Fighting again and going on to the next stage start from a copy of the
 * stored entry and pass through the Rebattle scene. The entry is shared static state: Leave reads
 * its return scene from it.
 */
#include "battle_scene/stage_launcher.h"

#include "core/game_message.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

StageNumbers BattleEntry::Numbers() const {
    if (!Stage || ActivityCode != -1) return {};
    return {Stage->NodeIndex, Stage->LineIndex, Stage->StageIndex};
}

static void goTo(ENUM_UIScene scene) {
    Mono_SceneStateController::Instance->SetState(UISystem_Scene::MakeState(scene, {}));
}

// A battle that is fought again begins afresh, so an empty scene comes between.
static void open(const BattleEntry& entry, bool isAgain) {
    // Stored before the scene changes, so that whatever the new scene reads through Entry()
    // already belongs to this battle.
    BattleStageLauncher::Prepare(entry);
    goTo(isAgain ? ENUM_UIScene::Rebattle : ENUM_UIScene::Battle);
}

void BattleStageLauncher::launch(const BattleEntry& entry, Callback<> done) {
    if (!PGGlobal.IsActive) return done({});  // the tables aren't loaded yet, so there are no stages
    if (Data().GetTeamSoliderCount() <= 0) {
        UIWin_DialogSystem::Dialog_Center(Message::NobodyOnBoard);
        // The server wasn't asked, yet `done` gets its call, with the Succeeded code: that alone
        // doesn't mean that a scene opens.
        return done({true, DMServerResultStatus::Succeeded});
    }
    // Here `done` is not called and no scene opens; the caller goes on by itself.
    if (!entry.Stage) return Prepare(entry);

    // Entry and callback are captured by value, because the callers pass temporaries that may be
    // gone when the answer comes.
    auto answered = [entry, done](DMServerResultStatus status) {
        done(status);
        if (status.Success) open(entry, false);
    };
    DMServerHandler::ValidateStageEntryFight(entry, always(answered));
}

void BattleStageLauncher::PrepairLaunchGeneralStage(Stage stage, ENUM_UIScene returnTo, Callback<> done) {
    launch({{stage}, {ENUM_BattleType::General}, returnTo}, done);
}

void BattleStageLauncher::PrepairLaunchPlayerFightStage(Stage stage, ENUM_UIScene returnTo, Callback<> done) {
    launch({{stage}, {ENUM_BattleType::PlayerFight}, returnTo}, done);
}

void BattleStageLauncher::PrepairLaunchSpecifiedStage(Stage stage, int index, ENUM_UIScene returnTo, Callback<> done) {
    launch({{stage}, {ENUM_BattleType::Specified, index}, returnTo}, done);
}

static BattleEntry entryOf(const Data_Activity& activity, BattleStageLauncher::Stage stage, ENUM_BattleType type) {
    return {{stage, int(activity.Category), activity.Code}, {type}, ENUM_UIScene::Activity};
}

void BattleStageLauncher::PrepairActivityLaunchStage(const Data_Activity& activity, Stage stage, Callback<> done) {
    launch(entryOf(activity, stage, ENUM_BattleType::General), done);
}

void BattleStageLauncher::PrepairActivityStepMineLaunchStage(const Data_Activity& activity, Stage stage, int gameId,
                                                             int position, Callback<> done) {
    auto entry = entryOf(activity, stage, ENUM_BattleType::Activity);
    // Only this kind of launch sets the two fields; entries of the others keep their defaults.
    entry.StepMineGame = gameId;
    entry.StepMinePlace = position;
    launch(entry, done);
}

void BattleStageLauncher::PrepairRebattleLaunchStage() { PrepairNextStage(entry_->Stage); }

// The last stage stays the present one until the server accepts the next: the player can still fight it again.
void BattleStageLauncher::PrepairNextStage(Stage stage) {
    // The stage is tested first, so that ConnectBefore isn't begun without a request whose answer
    // reaches ConnectAfter.
    if (!stage || !UI_DMServerHandler::ConnectBefore()) return;

    // The copy keeps the battle's parameters, activity and return scene. So Leave still leads to
    // where the first battle of a row was started.
    auto next = *entry_;
    next.Stage = stage;
    auto answered = [next](DMServerResultStatus status) {
        if (UI_DMServerHandler::ConnectAfter(status)) open(next, true);
    };
    DMServerHandler::ValidateStageEntryFight(next, always(answered));
}

void BattleStageLauncher::Leave() { goTo(entry_->ReturnScene); }

}  // namespace pelagor
