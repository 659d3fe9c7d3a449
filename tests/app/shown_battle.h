// A new player in battle.
//
//     TEST_F(ShownBattle, …) {
//         enter();                 // stage 1-1-1
//         play(6);                 // seconds: the count, and the first of the fight
//         press("btn_TimeStop");
#pragma once
#include "app/battle_manager.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

struct ShownBattle : ShownScene {
    void enter(int area = 1, int line = 1, int number = 1, const Struct_BattleParams& params = {}) {
        auto& entry = BattleStageLauncher::Entry = std::make_shared<BattleEntry>(
            BattleEntry{{data().GetWorldMapStage(area, line, number)}, params});
        DMServerHandler::ValidateStageEntryFight(*entry, {});
        theStage.step(0.02f);
        ShownScene::enter(makeScene(ENUM_UIScene::Battle));
    }
    BattleGameInfo& info() { return BattleGameManager::Instance->GameInfo(); }
};

}  // namespace pelagor
