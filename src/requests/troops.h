// What the player does with heroes, teams and battle towers.
#pragma once
#include "requests/request.h"

namespace pelagor::DMServerHandler {

int SetTeamRoles(FightCardAssemblly team, Callback<> done);  // with the id -1 it is a new one
int SetPlayerDefaultBattleTower(int battleTowerID, Callback<> done);
int SetPlayerActiveTeam(int teamOrder, Callback<int> done);  // from 1; `done` hears it, too

// The soldier learns by eating the goods.
int UpgradeSoldierLevel(int soldierID, const std::vector<UsePropertyQtyVo>& goods, Callback<> done);
int UpgradeSkill(int skillID, Callback<> done);
int UpgradeSoldierVisual(int soldierID, Callback<int> done);  // hears the id of the new soldier that comes of it
int UpgradePlayerBattletower(int ownID, Callback<> done);

}  // namespace pelagor::DMServerHandler
