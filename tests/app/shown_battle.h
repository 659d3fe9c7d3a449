// A new player in battle, as the game shows it and the local servers judge it, without a line between them.
//
//     TEST_F(ShownBattle, …) {
//         enter();                 // stage 1-1-1
//         play(6);                 // seconds: the count, and the first of the fight
//         press("btn_TimeStop");
#pragma once
#include "app/battle_manager.h"
#include "app/game.h"
#include "core/engine_clock.h"
#include "data/data_center.h"
#include "engine/objects/driver.h"
#include "tests/engine/blemishes.h"
#include "tests/servers/new_player.h"
#include "ui/escape_handler.h"

namespace pelagor {

struct ShownBattle : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::shared_ptr<ISceneState> state;

    ShownBattle() {
        registerComponents();
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        auto lasting = theStage.create("System");
        lasting->add<MonoUI_System_EscapeHandler>();
        theStage.survive(lasting.get());
    }
    ~ShownBattle() override {
        if (state) state->StateEnd();
        PGTime::SetTimeBridge(nullptr);
    }

    void enter(int area = 1, int line = 1, int number = 1, const Struct_BattleParams& params = {}) {
        auto& stage = BattleStageLauncher::MemLoackedDataStage = data().GetWorldMapStage(area, line, number);
        DMServerHandler::ValidateStageEntryFight(stage, {});
        theStage.step(0.02f);
        ASSERT_TRUE(open("Battle"));
        state = SceneState_Battle(params, false);
        state->StateBegin();
        play(0.1f);
    }
    void play(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            state->StateUpdate();
            theStage.step(1 / 30.0f);
        }
    }
    BattleGameInfo& info() { return static_cast<BattleGameManager&>(*BattleGameManager::Instance).Info(); }
};

}  // namespace pelagor
