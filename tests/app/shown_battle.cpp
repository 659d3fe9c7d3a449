#include "tests/app/shown_battle.h"

#include "app/battle_manager.h"

namespace pelagor {

void ShownBattle::enter(int area, int line, int number, const Struct_BattleParams& params) {
    auto& entry = BattleStageLauncher::Entry = std::make_shared<BattleEntry>(
        BattleEntry{{data().GetWorldMapStage(area, line, number)}, params});
    DMServerHandler::ValidateStageEntryFight(*entry, {});
    theStage.step(0.02f);
    ShownScene::enter(makeScene(ENUM_UIScene::Battle));
}

BattleGameInfo& ShownBattle::info() { return BattleGameManager::Instance->GameInfo(); }

}  // namespace pelagor
