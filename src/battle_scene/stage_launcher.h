// The only door into a battle. A screen prepares a stage; once the server lets the player in, the battle's scene opens.
// The battle comes back to the same place to fight again, to go on to the next stage, or to leave.
//
//     BattleStageLauncher::PrepairLaunchGeneralStage(stage, ENUM_UIScene::WorldMap, bind(this, &Map::Launched));
#pragma once
#include "battle/manager/player_battle.h"
#include "config/world/activities.h"
#include "requests/battle.h"
#include "ui/scene/navigation.h"

namespace pelagor {

// What is fought, and the scene to which the player returns.
struct BattleEntry : DMServerHandler::StageEntry {
    Struct_BattleParams Params;
    ENUM_UIScene ReturnScene = ENUM_UIScene::Home;
    StageNumbers Numbers() const;  // -1 each outside the world map: activities use the same numbers
};

class BattleStageLauncher {
public:
    using Stage = std::shared_ptr<Data_WorldMap_Stage>;  // none: the battle is prepared, but the server isn't asked

    // For the next battle.
    static void Prepare(const BattleEntry& entry) { entry_ = std::make_shared<BattleEntry>(entry); }

    // The entry of this battle, or else of the last one. How the battle went is noted in it.
    static std::shared_ptr<BattleEntry> Entry() { return entry_; }
    static StageNumbers GetCurrentBattleStage() { return entry_->Numbers(); }

    // `done` hears whether the server lets the player in.
    // Without a soldier in the team nothing begins, and the player is told.
    static void PrepairLaunchGeneralStage(Stage stage, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairLaunchPlayerFightStage(Stage stage, ENUM_UIScene returnTo, Callback<> done);
    static void PrepairLaunchSpecifiedStage(Stage stage, int index, ENUM_UIScene returnTo, Callback<> done);

    // For activities. Whoever leaves their battles is back on the fairground.
    static void PrepairActivityLaunchStage(const Data_Activity& activity, Stage stage, Callback<> done);
    static void PrepairActivityStepMineLaunchStage(const Data_Activity& activity, Stage stage, int gameId, int position,
                                                   Callback<> done);

    static void PrepairRebattleLaunchStage();
    static void PrepairNextStage(Stage stage);
    static void Leave();  // to where the battle was started from

private:
    static void launch(const BattleEntry& entry, Callback<> done);

    static inline std::shared_ptr<BattleEntry> entry_ = std::make_shared<BattleEntry>();
};

}  // namespace pelagor
