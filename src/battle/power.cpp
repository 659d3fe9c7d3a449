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
    auto of = [&](Calc kind) { return (role.BasicAttrs.*number)(kind); };
    return of(Calc::FullHP) * coefficients.Get(C::Power_FullHp) + of(Calc::Damage) * coefficients.Get(C::Power_Damage) +
           of(Calc::BurstRatio) * of(Calc::BurstMultiplying) * coefficients.Get(C::Power_Burst) +
           of(Calc::ShockRatio) * coefficients.Get(C::Power_Shock) + of(Calc::DodgeRatio) * coefficients.Get(C::Power_Dodge) +
           of(Calc::AgainstDamage) * coefficients.Get(C::Power_Suppressed_Damage) +
           of(Calc::AgainstBurstRatio) * coefficients.Get(C::Power_Suppressed_Burst) +
           of(Calc::AgainstShockRatio) * coefficients.Get(C::Power_Suppressed_Shock) +
           of(Calc::AgainstDodgeRatio) * coefficients.Get(C::Power_Suppressed_Dodge);
}

int PowerCalculation::CalculatePowerValue_Role(const IRole& role) {
    int power = Role(role);
    for (auto& skill : role.LoadedDataSkillList()) power += Skill(*skill);
    return power;
}

int PowerCalculation::Role(const IRole& role) {
    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    float basic = worth(role, &RoleAttributeSet::Get) + role.Properties.AttackDistance() * coefficients.Get(C::Power_AttackDist) +
                  role.Properties.AttackInterval() * coefficients.Get(C::Power_AttackInterval);
    return wholeHalfEven(basic) + wholeHalfEven(worth(role, &RoleAttributeSet::Enhance));
}

int PowerCalculation::Skill(const Data_Skill& skill) { return wholeHalfEven(skill.PowerCoefficient()); }

int PowerCalculation::BattleTower(const IRole& tower) {
    return wholeHalfEven(float(tower.CalcAttrs_FullHP()) * tower.Context.Tables.BasicRoleAttrCoefficients.Get(C::Power_BattletowerHp));
}

int PowerCalculation::SupplyShip(const Data_SupplyShip& ship, const RoleAttrCoefficientTable& coefficients) {
    float atFirst = coefficients.Get(C::Power_SupplyShip_InitialResources);
    float eachTime = coefficients.Get(C::Power_SupplyShip_OneLotResources);
    auto worth = [&](float initial, float lot) { return wholeHalfEven(initial * atFirst + lot * eachTime); };
    return worth(ship.InitResources, ship.LotResources) + worth(ship.InitResourcesBonus(), ship.LotResourcesBonus());
}

}  // namespace pelagor
