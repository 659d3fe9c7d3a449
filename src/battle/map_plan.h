// The part of a map that decides a battle: towers, paths, spawners and barriers.
// content/data/BattleMaps.json has it for all maps, so that a battle on screen and one without a window agree.
// x leads from the player's tower to the other one.
#pragma once
#include "battle/barrier.h"

#include <optional>
#include <string>
#include <vector>

namespace pelagor {

struct BattleGatePlan {
    Vec3 At;
    std::optional<float> RateOnPath;     // which part of the line must be won; none: up to the gate
    static const Fields fields;
};

struct BattleLinePlan {
    std::vector<Vec3> Middle;            // points of its middle path
    std::vector<BattleGatePlan> Gates;   // where soldiers enter once the fight has come far enough
    static const Fields fields;
};

struct BattleSpawnerPlan {
    int Line = 0;
    Vec3 At;
    static const Fields fields;
};

struct BattleMapPlan {
    std::string Name;                    // the scene of the stages that are fought here
    Vec3 SoldierTower, MonsterTower;
    std::vector<float> Beside{0};        // how far the paths of each line lie from its middle
    std::vector<BattleLinePlan> Lines;   // soldiers enter each one where it begins
    std::vector<BattleSpawnerPlan> MonsterSpawners;
    std::vector<Vec3> SoulStones;        // places where one may be raised
    std::vector<BattleBarrier> Barriers;
    static const Fields fields;
};

struct BattleMapPlans {
    std::vector<BattleMapPlan> Maps;
    static const Fields fields;

    const BattleMapPlan* GetMap(std::string_view name) const;
};

}  // namespace pelagor
