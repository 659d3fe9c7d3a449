/*
 * Opens a battle on a chosen stage: the entry is prepared first, because its validation reads it
 * back from BattleStageLauncher, and the scene opens last.
 */
#include "tests/app/shown_battle.h"

#include "app/battle_manager.h"

namespace pelagor {

void ShownBattle::enter(int area, int line, int number, const Struct_BattleParams& params) {
    BattleStageLauncher::Prepare({{Data().GetWorldMapStage(area, line, number)}, params});
    DMServerHandler::ValidateStageEntryFight(*BattleStageLauncher::Entry(), {});
    theStage.step(0.02f);
    ShownScene::enter(MakeScene(ENUM_UIScene::Battle));
}

BattleGameInfo& ShownBattle::info() { return BattleGameManager::Instance->GameInfo(); }

}  // namespace pelagor
