// The battle that the player is about to fight, from what the data center has. A battle itself never asks it.
#pragma once
#include "battle/manager/battle.h"

namespace pelagor {

struct Struct_BattleParams {
    ENUM_BattleType BattleType = ENUM_BattleType::General;
    int Troop = 0;  // the prepared team of a Specified battle
};

// Makes a battle against the waves of a stage, or, as a PlayerFight, against the player's own second team.
// None when the waves can't be read.
std::unique_ptr<IPelagorBattleSystemManager> CreateBattleSystemManager(BattleContext& context, IBattleServer* server,
                                                                       const std::string& waves,
                                                                       const Struct_BattleParams& params);

}  // namespace pelagor
