// A new player in battle.
//
//     TEST_F(ShownBattle, …) {
//         enter();                 // stage 1-1-1
//         play(6);                 // seconds: the count, and the first of the fight
//         press("btn_TimeStop");
#pragma once
#include "battle/manager/player_battle.h"
#include "battle_scene/controls/battle_handler.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

struct ShownBattle : ShownScene {
    void enter(int area = 1, int line = 1, int number = 1, const Struct_BattleParams& params = {});
    BattleGameInfo& info();
};

}  // namespace pelagor
