// How strengths become combat attributes. Every coefficient is explained in config/heroes/coefficients.h.
#include "battle/role/attributes.h"
#include "config/heroes/coefficients.h"

#include <cmath>

namespace pelagor {

using C = Coefficient;
using Calc = RoleCalcAttrType;
using Strength = ENUM_RoleAttrStrengthType;

namespace {

// Rounds halves away from zero, while most of the battle rounds them to even.
float whole(double value) { return float(std::round(value)); }

// The coefficients of the factor by which a strength counts.
struct FactorCodes {
    // These are codes to look up in the coefficient table, not values; Calculation::factor puts
    // the three together.
    int start, byRank, byPhase;
};

// Both factors multiply the same base: the first gives the amount at the start, the second what
// one level adds.
struct AmountCodes {
    Strength strength;
    int baseByPhase;
    FactorCodes factor, levelFactor;
};
constexpr AmountCodes fullHP{
    Strength::Physique, C::FullHP_BaseByPhase,
    {C::FullHP_Factor, C::FullHP_FactorByRank, C::FullHP_FactorByPhase},
    {C::FullHP_LevelFactor, C::FullHP_LevelFactorByRank, C::FullHP_LevelFactorByPhase}};
constexpr AmountCodes damage{
    Strength::Power, C::Damage_BaseByPhase,
    {C::Damage_Factor, C::Damage_FactorByRank, C::Damage_FactorByPhase},
    {C::Damage_LevelFactor, C::Damage_LevelFactorByRank, C::Damage_LevelFactorByPhase}};
constexpr AmountCodes againstDamage{
    Strength::Defense, C::AgainstDamage_BaseByPhase,
    {C::AgainstDamage_Factor, C::AgainstDamage_FactorByRank, C::AgainstDamage_FactorByPhase},
    {C::AgainstDamage_LevelFactor, C::AgainstDamage_LevelFactorByRank, C::AgainstDamage_LevelFactorByPhase}};

// Here the factor raises only the starting part. The level's part comes from the base and the last
// two divisors.
struct RatioCodes {
    Strength strength;
    int baseByPhase;
    FactorCodes factor;
    int divisor, levelBaseDivisor, levelDivisor;
};
constexpr RatioCodes burst{
    Strength::Burst, C::Burst_BaseByPhase,
    {C::Burst_Factor, C::Burst_FactorByRank, C::Burst_FactorByPhase},
    C::Burst_Divisor, C::Burst_LevelBaseDivisor, C::Burst_LevelDivisor};
constexpr RatioCodes shock{
    Strength::Shock, C::Shock_BaseByPhase,
    {C::Shock_Factor, C::Shock_FactorByRank, C::Shock_FactorByPhase},
    C::Shock_Divisor, C::Shock_LevelBaseDivisor, C::Shock_LevelDivisor};
constexpr RatioCodes dodge{
    Strength::Agility, C::Dodge_BaseByPhase,
    {C::Dodge_Factor, C::Dodge_FactorByRank, C::Dodge_FactorByPhase},
    C::Dodge_Divisor, C::Dodge_LevelBaseDivisor, C::Dodge_LevelDivisor};
constexpr RatioCodes againstBurst{
    Strength::Endurance, C::AgainstBurst_BaseByPhase,
    {C::AgainstBurst_Factor, C::AgainstBurst_FactorByRank, C::AgainstBurst_FactorByPhase},
    C::AgainstBurst_Divisor, C::AgainstBurst_LevelBaseDivisor, C::AgainstBurst_LevelDivisor};
// Endurance counts here as it does against bursts, so a change to that strength moves both
// protections.
constexpr RatioCodes againstShock{
    Strength::Endurance, C::AgainstShock_BaseByPhase,
    {C::AgainstShock_Factor, C::AgainstShock_FactorByRank, C::AgainstShock_FactorByPhase},
    C::AgainstShock_Divisor, C::AgainstShock_LevelBaseDivisor, C::AgainstShock_LevelDivisor};
constexpr RatioCodes againstDodge{
    Strength::Precision, C::AgainstDodge_BaseByPhase,
    {C::AgainstDodge_Factor, C::AgainstDodge_FactorByRank, C::AgainstDodge_FactorByPhase},
    C::AgainstDodge_Divisor, C::AgainstDodge_LevelBaseDivisor, C::AgainstDodge_LevelDivisor};

// How often a shock makes dizzy, or throws back.
struct ShockEffectCodes {
    int start, byRank, byPhase, logFactor, levelDivisor;
};
constexpr ShockEffectCodes dizzy{
    C::Dizzy_Start, C::Dizzy_ByRank, C::Dizzy_ByPhase, C::Dizzy_LogFactor, C::Dizzy_LevelDivisor};
constexpr ShockEffectCodes repulsed{
    C::Repulsed_Start, C::Repulsed_ByRank, C::Repulsed_ByPhase, C::Repulsed_LogFactor, C::Repulsed_LevelDivisor};

// What there is from the start, and what the level adds.
struct Parts {
    // Each part is scaled and then rounded by itself, so 1.5 and 1.5 make 2 + 2 = 4, not 3. Adding
    // before rounding would change the results.
    float start, growth;
    float sum(float scale = 1) const { return whole(scale * start) + whole(scale * growth); }
};

// Lives for one run of Calculate. Phases and strength levels count from 1, so the first of each
// adds nothing: a base of 100 with 5 for each phase is 100 in phase 1 and 110 in phase 3.
struct Calculation {
    const RoleAttributeSet& set;
    const LeveledRoleProperties& role;
    const RoleAttrCoefficientTable& coefficients;
    float phase = float(role.Phase - 1);
    float level = float(role.Level);

    float c(int code) const { return coefficients.Get(code); }
    float rank(Strength strength) const { return float(role.StrengthLevel(strength) - 1); }
    float base(Strength strength, int byPhase) const { return set.StrengthBase(strength) + c(byPhase) * phase; }
    float factor(Strength strength, const FactorCodes& codes) const {
        return c(codes.start) + rank(strength) * c(codes.byRank) + c(codes.byPhase) * phase;
    }

    // ---- amounts ----

    // The growth is that of one level.
    Parts amount(const AmountCodes& codes) const {
        float base = this->base(codes.strength, codes.baseByPhase);
        return {base * factor(codes.strength, codes.factor), base * factor(codes.strength, codes.levelFactor)};
    }

    float grown(const AmountCodes& codes) const {
        // Tests the strength without its gain from phases, so a role with none gets no life or
        // damage in a later phase either.
        if (set.StrengthBase(codes.strength) <= 0) return 0;
        auto [start, growth] = amount(codes);
        // The level counts in full, so level 1 already adds one growth. A start of 10.4 and a
        // growth of 2.5 at level 3 give 10 + 8 = 18.
        return Parts{start, growth * level}.sum();
    }

    float protection() const {
        float scale = c(C::AgainstDamage_Scale);
        auto [start, growth] = amount(againstDamage);
        // Stays in double up to the rounding, because a float product just below a half could land
        // on it and be rounded up. Parts::sum multiplies in float, so it can differ by one.
        return whole(scale * start) + whole(double(growth) * level * scale);
    }

    // ---- ratios ----

    Parts ratio(const RatioCodes& codes) const {
        // With a base of 100, a divisor of 50 and a factor of 3 the start is 6; at level 10, with
        // level divisors of 20 and 25, the growth is 100 / 20 * 10 / 25 = 2. A divisor of 0 gives
        // no finite number, which Calculate stores as 0.
        float base = this->base(codes.strength, codes.baseByPhase);
        return {base / c(codes.divisor) * factor(codes.strength, codes.factor),
                base / c(codes.levelBaseDivisor) * level / c(codes.levelDivisor)};
    }

    float burstRatio() const {
        // So strong a role always bursts, so its ratio is left at 0. Below that, a negative growth
        // makes the whole ratio 0, while a negative start only loses its own part: -2 and 3 give
        // 3.
        if (set.StrengthBase(Strength::Burst) >= SureStrength) return 0;
        auto [start, growth] = ratio(burst);
        return growth < 0 ? 0 : Parts{std::max(start, 0.0f), growth}.sum();
    }

    float burstMultiplying() const {
        float divisor = c(C::BurstMultiplying_Divisor) - rank(Strength::Power) * c(C::BurstMultiplying_DivisorByRank) -
                        c(C::BurstMultiplying_DivisorByPhase) * phase;
        // The divisor shrinks with rank and phase, so the multiplier grows with them. At 0 only
        // this part is dropped; an infinity would make Calculate store 0 and lose the level's part
        // too.
        float sum = divisor != 0 ? base(Strength::Power, C::BurstMultiplying_BaseByPhase) / divisor : 0;

        float levelDivisor = c(C::BurstMultiplying_LevelDivisor);
        if (levelDivisor != 0) sum += level / levelDivisor;
        // Kept to hundredths: 2.256 becomes 2.26.
        return sum < 0 ? 0 : whole(double(sum) * 100) / 100;
    }

    // Works from Power, not from Shock. The logarithm makes a tenfold power add one logFactor:
    // 1000 with a factor of 2 adds 6. A power of 0 or less has no finite logarithm, so the ratio
    // ends as 0. Unlike Parts, the sum is rounded once.
    float shockEffect(const ShockEffectCodes& codes) const {
        double power = base(Strength::Power, C::Shock_PowerByPhase);
        float growth = c(codes.logFactor) * float(std::log10(power)) + level / c(codes.levelDivisor);
        return whole(c(codes.start) + growth + rank(Strength::Power) * c(codes.byRank) + c(codes.byPhase) * phase);
    }
};

}  // namespace

// The dizzy and repulsed ratios must be set before the hang-back ratio, which reads them back and
// takes the rest of 100: 20 and 30 leave 50. The bases stay as they are, so it can run again at
// any level.
void RoleAttributeSet::Calculate() {
    Calculation role{*this, properties_, coefficients_};
    auto set = [&](Calc kind, float value) {
        bool isNumber = std::isfinite(value);  // a divisor may be missing
        values_[std::size_t(kind)] = isNumber ? value : 0;
    };

    set(Calc::FullHP, role.grown(fullHP));
    set(Calc::Damage, role.grown(damage));
    set(Calc::BurstRatio, role.burstRatio());
    set(Calc::BurstMultiplying, role.burstMultiplying());
    set(Calc::DodgeRatio, role.ratio(dodge).sum());

    set(Calc::ShockRatio, role.ratio(shock).sum());
    set(Calc::Shock_DizzyRatio, role.shockEffect(dizzy));
    set(Calc::Shock_RepulsedRatio, role.shockEffect(repulsed));
    set(Calc::Shock_HangBackRatio, 100 - Get(Calc::Shock_DizzyRatio) - Get(Calc::Shock_RepulsedRatio));

    set(Calc::AgainstDamage, role.protection());
    set(Calc::AgainstBurstRatio, role.ratio(againstBurst).sum(coefficients_.Get(C::AgainstBurst_Scale)));
    set(Calc::AgainstShockRatio, role.ratio(againstShock).sum(coefficients_.Get(C::AgainstShock_Scale)));
    set(Calc::AgainstDodgeRatio, role.ratio(againstDodge).sum(coefficients_.Get(C::AgainstDodge_Scale)));

    // Comes last because the additions are worked out from the values set above.
    addTechnologies();
}

}  // namespace pelagor
