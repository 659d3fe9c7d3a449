// The battle that the player is about to fight, from what the data center has. A battle itself never asks it.
#pragma once
#include "battle/manager/battle.h"

namespace pelagor {

// On the stage that the player has entered. `troop` is the prepared team of a Specified battle. None without readable waves.
std::unique_ptr<IPelagorBattleSystemManager> CreateBattleSystemManager(BattleContext& context, IBattleServer* server, ENUM_BattleType type,
                                                                       int troop = 0);

}  // namespace pelagor
