// One battle, with all that belongs to it, as its screens see it.
// `Battle` knows what happens in it; what it has brought stands here once the server has answered.
#pragma once
#include "battle/paths.h"
#include "battle_scene/battle_views.h"
#include "battle_scene/stage_launcher.h"
#include "requests/battle.h"

namespace pelagor {

class BattleGameInfo : public Living {
public:
    // False without a map, or without readable waves: there is nothing to fight then.
    bool Open(IBattleServer* server);

    std::shared_ptr<BattleEntry> Entry;

    std::unique_ptr<BattleSceneViews> Views;
    std::unique_ptr<BattleContext> Context;
    std::unique_ptr<BattleMap> Map;
    std::unique_ptr<IPelagorBattleSystemManager> Battle;  // always there for screens

    bool IsActivityBattle() const { return Entry->ActivityCode != -1; }
    bool IsStorm() const { return Entry->ActivityCategory == int(ENUM_ActivityType::Endless); }
    bool CanAutoBattle() const;  // on stages that the player has won before, and in the storm
    BattleStageLauncher::Stage GetStage() const { return Entry->Stage; }
    BattleStageLauncher::Stage GetNextStage() const;  // that is open, or none

    // How a victory has changed the player and each soldier of the team.
    struct Growth {
        struct Level {
            int Level = 0, Exp = 0, UpExp = 0;
            float ExpPercent() const { return UpExp ? std::clamp(float(Exp) / float(UpExp), 0.0f, 1.0f) : 0; }
            float LevelExp() const { return float(Level) + ExpPercent(); }  // halfway to level 8: 7.5
        };

        Level Before, After;
        int AddExp = 0;
    };
    Growth Player;
    std::map<int, Growth> Soldiers;  // by id
    DMServerHandler::FightGains Gains;
    int BestTime = 0;                // in the storm, this week; seconds

    void SetGainParams(const DMServerHandler::FightGains& gains);
    int GetGainValue(int code) const;
    GainedThings GainItems() const;  // without the points and coins that the result shows elsewhere

private:
    void rememberLevels();
};

}  // namespace pelagor
