// How strengths become combat attributes. Every coefficient is explained in config/heroes/coefficients.h.
#include "battle/role/attributes.h"
#include "config/heroes/coefficients.h"

#include <cmath>

namespace pelagor {

using C = Coefficient;
using Calc = RoleCalcAttrType;
using Strength = ENUM_RoleAttrStrengthType;

namespace {

// Halves go away from zero here, unlike everywhere else in a battle.
float whole(double value) { return float(std::round(value)); }

struct AmountCodes {
    Strength strength;
    int factor, factorByRank, factorByPhase, levelFactor, levelFactorByRank, levelFactorByPhase, baseByPhase;
};
constexpr AmountCodes fullHP{Strength::Physique, C::FullHP_Factor, C::FullHP_FactorByRank, C::FullHP_FactorByPhase,
                             C::FullHP_LevelFactor, C::FullHP_LevelFactorByRank, C::FullHP_LevelFactorByPhase, C::FullHP_BaseByPhase};
constexpr AmountCodes damage{Strength::Power, C::Damage_Factor, C::Damage_FactorByRank, C::Damage_FactorByPhase,
                             C::Damage_LevelFactor, C::Damage_LevelFactorByRank, C::Damage_LevelFactorByPhase, C::Damage_BaseByPhase};
constexpr AmountCodes againstDamage{
    Strength::Defense, C::AgainstDamage_Factor, C::AgainstDamage_FactorByRank, C::AgainstDamage_FactorByPhase,
    C::AgainstDamage_LevelFactor, C::AgainstDamage_LevelFactorByRank, C::AgainstDamage_LevelFactorByPhase, C::AgainstDamage_BaseByPhase};

struct RatioCodes {
    Strength strength;
    int factor, factorByRank, factorByPhase, divisor, levelBaseDivisor, levelDivisor, baseByPhase;
};
constexpr RatioCodes burst{Strength::Burst, C::Burst_Factor, C::Burst_FactorByRank, C::Burst_FactorByPhase,
                           C::Burst_Divisor, C::Burst_LevelBaseDivisor, C::Burst_LevelDivisor, C::Burst_BaseByPhase};
constexpr RatioCodes shock{Strength::Shock, C::Shock_Factor, C::Shock_FactorByRank, C::Shock_FactorByPhase,
                           C::Shock_Divisor, C::Shock_LevelBaseDivisor, C::Shock_LevelDivisor, C::Shock_BaseByPhase};
constexpr RatioCodes dodge{Strength::Agility, C::Dodge_Factor, C::Dodge_FactorByRank, C::Dodge_FactorByPhase,
                           C::Dodge_Divisor, C::Dodge_LevelBaseDivisor, C::Dodge_LevelDivisor, C::Dodge_BaseByPhase};
constexpr RatioCodes againstBurst{
    Strength::Endurance, C::AgainstBurst_Factor, C::AgainstBurst_FactorByRank, C::AgainstBurst_FactorByPhase,
    C::AgainstBurst_Divisor, C::AgainstBurst_LevelBaseDivisor, C::AgainstBurst_LevelDivisor, C::AgainstBurst_BaseByPhase};
constexpr RatioCodes againstShock{
    Strength::Endurance, C::AgainstShock_Factor, C::AgainstShock_FactorByRank, C::AgainstShock_FactorByPhase,
    C::AgainstShock_Divisor, C::AgainstShock_LevelBaseDivisor, C::AgainstShock_LevelDivisor, C::AgainstShock_BaseByPhase};
constexpr RatioCodes againstDodge{
    Strength::Precision, C::AgainstDodge_Factor, C::AgainstDodge_FactorByRank, C::AgainstDodge_FactorByPhase,
    C::AgainstDodge_Divisor, C::AgainstDodge_LevelBaseDivisor, C::AgainstDodge_LevelDivisor, C::AgainstDodge_BaseByPhase};

// What there is from the start, and what the level adds.
struct Parts {
    float start, growth;
    float sum(float scale = 1) const { return whole(scale * start) + whole(scale * growth); }
};

struct Calculation {
    const RoleAttributeSet& set;
    const LeveledRoleProperties& role;
    const RoleAttrCoefficientTable& coefficients;
    float phase = float(role.Phase - 1), level = float(role.Level);

    float c(int code) const { return coefficients.Get(code); }
    float rank(Strength strength) const { return float(role.StrengthLevel(strength) - 1); }
    float base(Strength strength, int byPhase) const { return set.StrengthBase(strength) + c(byPhase) * phase; }

    // The growth is that of one level.
    Parts amount(const AmountCodes& a) const {
        float base = this->base(a.strength, a.baseByPhase), rank = this->rank(a.strength);
        return {base * (c(a.factor) + rank * c(a.factorByRank) + c(a.factorByPhase) * phase),
                base * (c(a.levelFactor) + rank * c(a.levelFactorByRank) + c(a.levelFactorByPhase) * phase)};
    }
    float grown(const AmountCodes& codes) const {
        if (set.StrengthBase(codes.strength) <= 0) return 0;
        auto [start, growth] = amount(codes);
        return Parts{start, growth * level}.sum();
    }
    float protection() const {
        float scale = c(C::AgainstDamage_Scale);
        auto [start, growth] = amount(againstDamage);
        return whole(scale * start) + whole(double(growth) * level * scale);
    }

    Parts ratio(const RatioCodes& r) const {
        float base = this->base(r.strength, r.baseByPhase);
        return {base / c(r.divisor) * (c(r.factor) + rank(r.strength) * c(r.factorByRank) + c(r.factorByPhase) * phase),
                base / c(r.levelBaseDivisor) * level / c(r.levelDivisor)};
    }
    float burstRatio() const {
        if (set.StrengthBase(Strength::Burst) >= 999) return 0;  // such a role always bursts
        auto [start, growth] = ratio(burst);
        return growth < 0 ? 0 : Parts{std::max(start, 0.0f), growth}.sum();
    }
    float burstMultiplying() const {
        float divisor = c(C::BurstMultiplying_Divisor) - rank(Strength::Power) * c(C::BurstMultiplying_DivisorByRank) -
                        c(C::BurstMultiplying_DivisorByPhase) * phase;
        float levels = c(C::BurstMultiplying_LevelDivisor);
        float sum = divisor != 0 ? base(Strength::Power, C::BurstMultiplying_BaseByPhase) / divisor : 0;
        if (levels != 0) sum += level / levels;
        return sum < 0 ? 0 : whole(double(sum) * 100) / 100;
    }
    // How often a shock makes dizzy, or throws back.
    float shockEffect(int start, int byRank, int logFactor, int levelDivisor, int byPhase) const {
        auto power = float(std::log10(double(base(Strength::Power, C::Shock_PowerByPhase))));
        return whole(c(start) + (c(logFactor) * power + level / c(levelDivisor)) + rank(Strength::Power) * c(byRank) + c(byPhase) * phase);
    }
};

}  // namespace

void RoleAttributeSet::Calculate() {
    Calculation role{*this, properties_, coefficients_};
    auto set = [&](Calc kind, float value) { values_[std::size_t(kind)] = std::isfinite(value) ? value : 0; };  // a divisor may be missing
    set(Calc::FullHP, role.grown(fullHP));
    set(Calc::Damage, role.grown(damage));
    set(Calc::BurstRatio, role.burstRatio());
    set(Calc::BurstMultiplying, role.burstMultiplying());
    set(Calc::ShockRatio, role.ratio(shock).sum());
    set(Calc::Shock_DizzyRatio,
        role.shockEffect(C::Dizzy_Start, C::Dizzy_ByRank, C::Dizzy_LogFactor, C::Dizzy_LevelDivisor, C::Dizzy_ByPhase));
    set(Calc::Shock_RepulsedRatio,
        role.shockEffect(C::Repulsed_Start, C::Repulsed_ByRank, C::Repulsed_LogFactor, C::Repulsed_LevelDivisor, C::Repulsed_ByPhase));
    set(Calc::Shock_HangBackRatio, 100 - Get(Calc::Shock_DizzyRatio) - Get(Calc::Shock_RepulsedRatio));
    set(Calc::DodgeRatio, role.ratio(dodge).sum());
    set(Calc::AgainstDamage, role.protection());
    set(Calc::AgainstBurstRatio, role.ratio(againstBurst).sum(coefficients_.Get(C::AgainstBurst_Scale)));
    set(Calc::AgainstShockRatio, role.ratio(againstShock).sum(coefficients_.Get(C::AgainstShock_Scale)));
    set(Calc::AgainstDodgeRatio, role.ratio(againstDodge).sum(coefficients_.Get(C::AgainstDodge_Scale)));
    addTechnologies();
}

}  // namespace pelagor
