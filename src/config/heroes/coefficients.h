// The numbers that attributes and power are calculated with.
#pragma once
#include "config/reading/config_table.h"

#include <string>
#include <unordered_map>

namespace pelagor {

// Most attributes are a base, which is one of the role's eight strengths, times a factor. The role's phase and the rank
// of the strength count from 0 here:
//
//     (base + BaseByPhase * phase) * (Factor + FactorByRank * rank + FactorByPhase * phase)
//
// Each level adds the same product once more, with the LevelFactors in place of the Factors. Ratios are divided by a
// Divisor, and their levels add base / LevelBaseDivisor * level / LevelDivisor.
struct Coefficient {
    enum : int {
        FullHP_Factor = 0,
        FullHP_FactorByRank = 1,
        FullHP_LevelFactor = 2,
        FullHP_LevelFactorByRank = 3,
        FullHP_FactorByPhase = 5,
        FullHP_BaseByPhase = 6,
        FullHP_LevelFactorByPhase = 7,

        Damage_Factor = 100,
        Damage_FactorByRank = 101,
        Damage_LevelFactor = 102,
        Damage_LevelFactorByRank = 103,
        Damage_FactorByPhase = 105,
        Damage_BaseByPhase = 106,
        Damage_LevelFactorByPhase = 107,

        Burst_Factor = 200,
        Burst_FactorByRank = 201,
        Burst_Divisor = 202,
        Burst_LevelBaseDivisor = 203,
        Burst_LevelDivisor = 204,
        Burst_FactorByPhase = 209,
        Burst_BaseByPhase = 212,

        BurstMultiplying_Divisor = 205,  // which rank and phase make smaller
        BurstMultiplying_DivisorByRank = 206,
        BurstMultiplying_LevelDivisor = 207,
        BurstMultiplying_DivisorByPhase = 211,
        BurstMultiplying_BaseByPhase = 213,

        Shock_Factor = 300,
        Shock_FactorByRank = 301,
        Shock_Divisor = 302,
        Shock_LevelBaseDivisor = 303,
        Shock_LevelDivisor = 304,
        Shock_FactorByPhase = 314,
        Shock_BaseByPhase = 319,
        Shock_PowerByPhase = 320,  // the BaseByPhase of the power that Dizzy and Repulsed grow from

        Dizzy_Start = 305,
        Dizzy_ByRank = 306,
        Dizzy_LogFactor = 309,
        Dizzy_LevelDivisor = 310,
        Dizzy_ByPhase = 316,

        Repulsed_Start = 307,
        Repulsed_ByRank = 308,
        Repulsed_LogFactor = 311,
        Repulsed_LevelDivisor = 312,
        Repulsed_ByPhase = 318,

        Dodge_Factor = 400,
        Dodge_FactorByRank = 401,
        Dodge_Divisor = 402,
        Dodge_LevelBaseDivisor = 403,
        Dodge_LevelDivisor = 404,
        Dodge_FactorByPhase = 406,
        Dodge_BaseByPhase = 407,

        AgainstDamage_Factor = 500,
        AgainstDamage_FactorByRank = 501,
        AgainstDamage_LevelFactor = 502,
        AgainstDamage_LevelFactorByRank = 503,
        AgainstDamage_Scale = 504,
        AgainstDamage_FactorByPhase = 506,
        AgainstDamage_BaseByPhase = 507,
        AgainstDamage_LevelFactorByPhase = 508,

        AgainstBurst_Factor = 600,
        AgainstBurst_FactorByRank = 601,
        AgainstBurst_Divisor = 602,
        AgainstBurst_LevelBaseDivisor = 603,
        AgainstBurst_LevelDivisor = 604,
        AgainstBurst_Scale = 605,
        AgainstBurst_FactorByPhase = 607,
        AgainstBurst_BaseByPhase = 608,

        AgainstShock_Factor = 700,
        AgainstShock_FactorByRank = 701,
        AgainstShock_Divisor = 702,
        AgainstShock_LevelBaseDivisor = 703,
        AgainstShock_LevelDivisor = 704,
        AgainstShock_Scale = 705,
        AgainstShock_FactorByPhase = 707,
        AgainstShock_BaseByPhase = 708,

        AgainstDodge_Factor = 800,
        AgainstDodge_FactorByRank = 801,
        AgainstDodge_Divisor = 802,
        AgainstDodge_LevelBaseDivisor = 803,
        AgainstDodge_LevelDivisor = 804,
        AgainstDodge_Scale = 805,
        AgainstDodge_FactorByPhase = 807,
        AgainstDodge_BaseByPhase = 808,

        // What each adds to the power of a role, a battle tower or a supply ship.
        Power_FullHp = 900,
        Power_Damage = 901,
        Power_Burst = 902,
        Power_Shock = 904,
        Power_Dodge = 905,
        Power_Suppressed_Damage = 906,
        Power_Suppressed_Burst = 907,
        Power_Suppressed_Shock = 908,
        Power_Suppressed_Dodge = 909,
        Power_AttackDist = 910,
        Power_AttackInterval = 911,
        Power_BattletowerHp = 950,
        Power_SupplyShip_InitialResources = 960,
        Power_SupplyShip_OneLotResources = 961,

        // Whom a role can attack, as bits.
        ModeMask = 1000,  // by its behaviour mode, which is one bit: this is for 1, the next for 2, the sixth for 32
        KindMask = 1010,  // by its kind: the next five are for the kinds 1 to 5, this is for all others
    };
};

class RoleAttrCoefficientTable : public ConfigTableBase {
public:
    float Get(int code) const {
        std::lock_guard guard(lock_);
        auto value = values_.find(code);
        return value == values_.end() ? 0 : value->second;
    }

private:
    bool Load(const TableSource& source, const std::string& fileName) override;

    std::unordered_map<int, float> values_;
};

}  // namespace pelagor
