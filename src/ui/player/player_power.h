// The power of what the player owns, as screens show it and the servers are told when a fight begins.
#pragma once
#include <memory>

namespace pelagor {

class Data_FightCardAssembly;
class Data_Role;

struct Data_PlayerPowerInfo {
    struct DetailPower {
        int Team = 0, BattleTower = 0, SupplyShip = 0;
        int Power() const { return Team + BattleTower + SupplyShip; }
    };
    static DetailPower GetCombatPower();  // of the active team

    // Each includes the skills that belong to the team, role or tower. 0 when that is null.
    static int CalculatePowerValue_Team(const std::shared_ptr<const Data_FightCardAssembly>& team);
    static int CalculatePowerValue_Role(const std::shared_ptr<const Data_Role>& role);
    static int CalculatePowerValue_BattleTower(const std::shared_ptr<const Data_Role>& tower);
};

}  // namespace pelagor
