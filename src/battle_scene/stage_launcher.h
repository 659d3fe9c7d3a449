// The only door into a battle. A screen prepares a stage; once the server lets the player in, the battle's scene opens. The
// battle comes back to the same place to fight again, to go on to the next stage, or to leave.
//
//     BattleStageLauncher::PrepairLaunchGeneralStage(stage, ENUM_UIScene::WorldMap, bind(this, &Map::Launched));
#pragma once
#include "battle/manager/battle.h"
#include "config/world/world_map.h"
#include "requests/request.h"
#include "ui/scene/navigation.h"

namespace pelagor {

struct Struct_BattleParams {
    ENUM_BattleType BattleType = ENUM_BattleType::General;
    int Troop = 0;                                       // the prepared team of a Specified battle
};

struct BattleStageLauncher {
    using Stage = std::shared_ptr<Data_WorldMap_Stage>;  // none: what follows is prepared, and nobody asks the server

    static inline Stage MemLoackedDataStage;             // that is prepared or fought, or was the last one
    static inline Struct_BattleParams BattleParams;
    static StageNumbers GetCurrentBattleStage();         // -1 each without a stage

    // Who asked hears whether the server lets the player in. Without a soldier in the team nothing begins, and the player is told.
    static void PrepairLaunchGeneralStage(Stage stage, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairLaunchPlayerFightStage(Stage stage, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairLaunchSpecifiedStage(Stage stage, int index, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairActivityStepMineLaunchStage(Stage stage, int game_id, int position, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairRebattleLaunchStage();
    static void PrepairNextStage(Stage stage);
    static void Leave();                                 // to where the battle was started from

    // The battle's scene, or an empty one before it, so that it begins afresh. The application fills it.
    static inline std::shared_ptr<ISceneState> (*MakeState)(const Struct_BattleParams&, bool isAgain) = nullptr;
};

}  // namespace pelagor
