/*
 * Adds up the power of roles, battle towers and whole teams from the formulas in PowerCalculation.
 * GetCombatPower starts from the active team and splits the result into team, tower and ship; the
 * team's part is summed card by card. What is absent counts as 0 on the way, so callers needn't
 * check for it.
 */
#include "ui/player/player_power.h"

#include "battle/counted_role.h"
#include "battle/power.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"
#include "data/data_center.h"
#include "data/player_skills.h"
#include "data/player_teams.h"

namespace pelagor {

using RolePtr = std::shared_ptr<const Data_Role>;

// Roles and towers differ in their formula alone, which comes in as a function; the null check and
// the sum of the bound skills are shared.
static int powerOf(const RolePtr& record, int (*power)(const IRole&)) {
    if (!record) return 0;

    int sum = power(*CountedRole(Data().Tables, record));
    // An id for which the player's skills return nothing adds nothing to the sum.
    for (int id : record->BindedSkillIDList)
        if (auto skill = Data().PlayerSkills.GetSkill(id)) sum += PowerCalculation::Skill(*skill);
    return sum;
}

int Data_PlayerPowerInfo::CalculatePowerValue_Role(const RolePtr& role) {
    return powerOf(role, PowerCalculation::Role);
}

int Data_PlayerPowerInfo::CalculatePowerValue_BattleTower(const RolePtr& tower) {
    return powerOf(tower, PowerCalculation::BattleTower);
}

int Data_PlayerPowerInfo::CalculatePowerValue_Team(const std::shared_ptr<const Data_FightCardAssembly>& team) {
    if (!team) return 0;

    int sum = 0;
    for (auto& card : team->GetFightCardList()) {
        // A card without a role adds 0 here, because powerOf accepts null; its common skill still
        // counts if there is one.
        sum += CalculatePowerValue_Role(card.AppliedRole());
        if (auto skill = card.AppliedCommonSkill()) sum += PowerCalculation::Skill(*skill);
    }
    return sum;
}

Data_PlayerPowerInfo::DetailPower Data_PlayerPowerInfo::GetCombatPower() {
    auto team = Data().PlayerTeams.ActiveAssembly();
    // Without an active team the three parts keep their defaults, so Power() is 0.
    if (!team) return {};

    auto& ship = team->SupplyShip;
    // The initializers have to stay in the order in which DetailPower declares its members. With
    // 300 for the team, 50 for the tower and no ship, Power() gives 350.
    return {.Team = CalculatePowerValue_Team(team),
            .BattleTower = CalculatePowerValue_BattleTower(team->AppliedBattletower()),
            .SupplyShip = ship ? PowerCalculation::SupplyShip(*ship, Data().Tables.BasicRoleAttrCoefficients) : 0};
}

}  // namespace pelagor
