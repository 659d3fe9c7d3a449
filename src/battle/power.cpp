/*
 * Rates roles, skills, towers and supply ships by weighing their numbers with coefficients. The
 * power of a role is that of its attributes plus that of each loaded skill. The parts are rounded
 * to whole numbers before they are added, so a total always equals the sum of the parts shown by
 * the single functions.
 */
#include "battle/power.h"

#include "base/numbers.h"
#include "battle/role.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"
#include "config/heroes/skills.h"
#include "config/heroes/supply_ship.h"

namespace pelagor {

using C = Coefficient;
using Calc = RoleCalcAttrType;

// What a role's combat attributes are worth: its own, or what enhancements add to them.
static float worth(const IRole& role, float (RoleAttributeSet::*number)(Calc) const) {
    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    // The member pointer picks the getter, so own values and enhancements go through the same
    // formula.
    auto numberOf = [&](Calc kind) { return (role.BasicAttrs.*number)(kind); };
    auto worthOf = [&](Calc kind, int coefficient) { return numberOf(kind) * coefficients.Get(coefficient); };

    // Burst counts as ratio times multiplier: 0.2 and 1.5 with a coefficient of 100 add 30, and if
    // either is 0 it adds nothing. The other terms are a single number times its coefficient.
    return worthOf(Calc::FullHP, C::Power_FullHp) +
           worthOf(Calc::Damage, C::Power_Damage) +
           numberOf(Calc::BurstRatio) * numberOf(Calc::BurstMultiplying) * coefficients.Get(C::Power_Burst) +
           worthOf(Calc::ShockRatio, C::Power_Shock) +
           worthOf(Calc::DodgeRatio, C::Power_Dodge) +
           worthOf(Calc::AgainstDamage, C::Power_Suppressed_Damage) +
           worthOf(Calc::AgainstBurstRatio, C::Power_Suppressed_Burst) +
           worthOf(Calc::AgainstShockRatio, C::Power_Suppressed_Shock) +
           worthOf(Calc::AgainstDodgeRatio, C::Power_Suppressed_Dodge);
}

int PowerCalculation::CalculatePowerValue_Role(const IRole& role) {
    int power = Role(role);
    for (auto& skill : role.LoadedDataSkillList()) power += Skill(*skill);
    return power;
}

int PowerCalculation::Role(const IRole& role) {
    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    // Attack distance and interval count once, here, and have no share in the enhancements.
    float own = worth(role, &RoleAttributeSet::Get) +
                role.Properties.AttackDistance() * coefficients.Get(C::Power_AttackDist) +
                role.Properties.AttackInterval() * coefficients.Get(C::Power_AttackInterval);
    float enhancements = worth(role, &RoleAttributeSet::Enhance);
    // Rounded apart: 10.4 and 5.4 give 10 + 5 = 15, while their sum of 15.8 would give 16.
    return wholeHalfEven(own) + wholeHalfEven(enhancements);
}

int PowerCalculation::Skill(const Data_Skill& skill) { return wholeHalfEven(skill.PowerCoefficient()); }

int PowerCalculation::BattleTower(const IRole& tower) {
    float worth = tower.Context.Tables.BasicRoleAttrCoefficients.Get(C::Power_BattletowerHp);
    // A tower is rated by its full health alone, without its skills.
    return wholeHalfEven(float(tower.CalcAttrs_FullHP()) * worth);
}

int PowerCalculation::SupplyShip(const Data_SupplyShip& ship, const RoleAttrCoefficientTable& coefficients) {
    float atFirst = coefficients.Get(C::Power_SupplyShip_InitialResources);
    float eachTime = coefficients.Get(C::Power_SupplyShip_OneLotResources);
    auto worth = [&](float initial, float lot) { return wholeHalfEven(initial * atFirst + lot * eachTime); };
    // Base and bonus have the same weights but are rounded apart, as in Role.
    return worth(ship.InitResources, ship.LotResources) + worth(ship.InitResourcesBonus(), ship.LotResourcesBonus());
}

}  // namespace pelagor
