/*
 * Decides what one attack does and carries it out. RollHit draws for a dodge, works out the
 * damage, then draws for a burst and a shock, and stops early once a dodge or zero damage has
 * settled the matter. AttackTarget spends the attacker's waiting bonus, rolls, hands the result to
 * the target's life and sets off the attacker's skill events. The draws share one generator, so
 * adding or reordering one changes the results of later attacks too.
 */
#include "battle/role/hits.h"

#include "battle/manager/cards.h"
#include "battle/role.h"
#include "battle/skill/events.h"

namespace pelagor {

using Calc = RoleCalcAttrType;
using Strength = ENUM_RoleAttrStrengthType;
using Switch = ENUM_RoleAttrSwitchType;

bool AttributeSwitchRoller::Counters(int a, int b) {
    constexpr int last = 4;
    return a != 0 && b != 0 && (b - a == 1 || (a == last && b == 1));
}

// ---- rolling ----

namespace {

// How likely something is, and what the other one has against it.
struct Likelihood {
    Calc ratio;
    Switch against;
    Calc againstRatio;
};
constexpr Likelihood dodge{Calc::DodgeRatio, Switch::AgainstDodgeRatio, Calc::AgainstDodgeRatio};
constexpr Likelihood burst{Calc::BurstRatio, Switch::AgainstBurstRatio, Calc::AgainstBurstRatio};
constexpr Likelihood shock{Calc::ShockRatio, Switch::AgainstShockRatio, Calc::AgainstShockRatio};

// One of two who fight. Against somebody whom it is strong against it has other numbers.
struct Fighter {
    IRole& role;
    RoleAttributeSet& attrs;

    // Each fighter picks its set by its own advantage: with elements 4 and 1 the first reads
    // CounterAttrs and the second BasicAttrs.
    Fighter(IRole& role, const IRole& other)
        : role(role), attrs(isStrongAgainst(role, other) ? role.CounterAttrs : role.BasicAttrs) {}

    static bool isStrongAgainst(const IRole& role, const IRole& other) {
        return AttributeSwitchRoller::Counters(role.Properties.Element(), other.Properties.Element());
    }

    bool isOn(Switch type) const { return role.Properties.IsSwitchOn(type); }
    float numberIf(Switch type, Calc kind) const { return isOn(type) ? attrs.ModifiedTotal(kind) : 0; }
    // Read from BasicAttrs even when attrs is the other set, so being sure doesn't depend on the
    // opponent.
    float own(Strength strength) const { return role.BasicAttrs.StrengthBase(strength); }
    bool isSureOf(Strength strength) const { return own(strength) >= SureStrength; }
    float percentAgainst(const Fighter& other, const Likelihood& what) const {
        return attrs.ModifiedTotal(what.ratio) - other.numberIf(what.against, what.againstRatio);
    }
};

constexpr struct {
    Switch type;
    Calc ratio;
    RoleHitOutcome outcome;
} shockEffects[] = {  // in the order in which they are drawn
    {Switch::Shock_RepulsedRatio, Calc::Shock_RepulsedRatio, RoleHitOutcome::Repulsed},
    {Switch::Shock_DizzyRatio, Calc::Shock_DizzyRatio, RoleHitOutcome::Dizzy},
    {Switch::Shock_HangBackRatio, Calc::Shock_HangBackRatio, RoleHitOutcome::HangBack},
};

struct Roll {
    Random& random;
    Fighter attacker, defender;

    // A percent of 20 wins with 21 of 101 draws, 100 or more wins with each, and one below 0 with
    // none.
    bool succeeds(float percent) { return float(random.below(0, 101)) <= percent; }  // 0 still does, once in 101 times

    bool dodges() {
        return defender.isSureOf(Strength::Agility) || succeeds(defender.percentAgainst(attacker, dodge));
    }

    int damage(const std::optional<TypedValue>& skillValue, const std::optional<TypedValue>& attackBonus,
               float factor) {
        if (!attacker.isOn(Switch::Damage) || attacker.own(Strength::Power) < 0) return 0;

        int spread = random.below(100, 103);  // in percent
        auto raw = float(roundHalfEven(double(attacker.attrs.Total(Calc::Damage)) * spread) / 100);
        float left = raw - defender.numberIf(Switch::AgainstDamage, Calc::AgainstDamage);
        if (left < 0) return 0;

        // With a total of 200, a spread of 101 and a defence of 50, 152 are left; a factor of 0.5
        // makes that 76, and the bonus is worked out from this scaled amount.
        float amount = left * factor;
        return RoundedAmount(amount + attacker.attrs.DamageBonus(defender.role, amount, skillValue, attackBonus));
    }

    bool bursts() {
        if (!attacker.isOn(Switch::BurstRatio)) return false;
        return attacker.isSureOf(Strength::Burst) || succeeds(attacker.percentAgainst(defender, burst));
    }

    bool shocks() {
        if (!attacker.isOn(Switch::ShockRatio) || attacker.own(Strength::Shock) == 0) return false;
        bool doesAnything = std::ranges::any_of(shockEffects, [&](auto& effect) { return attacker.isOn(effect.type); });
        // shockOutcome divides by the number of effects that are on, so at least one must be.
        if (!doesAnything) return false;
        return attacker.isSureOf(Strength::Shock) || succeeds(attacker.percentAgainst(defender, shock));
    }

    // The ratios of what the attacker can't do fall to what it can, in equal parts.
    RoleHitOutcome shockOutcome() {
        auto draw = float(random.below(1, 101));

        // If the ratios are 30, 30 and 40 and the attacker can't do the second, its 30 become 15
        // more for each of the others: draws up to 45 give Repulsed, the rest HangBack. An effect
        // that is off leaves the reach as it was, and since the draw starts at 1, a reach of 0
        // never matches.
        float spare = 0, able = 0;
        for (auto& effect : shockEffects) {
            if (attacker.isOn(effect.type)) ++able;
            else spare += attacker.attrs.Get(effect.ratio);
        }
        float more = std::ceil(std::max(spare, 0.0f) / able);

        float reach = 0;
        for (auto& effect : shockEffects) {
            if (attacker.isOn(effect.type)) reach += attacker.attrs.Get(effect.ratio) + more;
            if (draw <= reach) return effect.outcome;
        }
        return RoleHitOutcome::HangBack;
    }
};

}  // namespace

RoleHitResult AttributeSwitchRoller::RollHit(IRole& target, const std::optional<TypedValue>& skillValue,
                                             const std::optional<TypedValue>& attackBonus, float factor) {
    if (factor <= 0) return {};
    Roll roll{random_, {owner_, target}, {target, owner_}};
    if (roll.dodges()) return {.Outcome = RoleHitOutcome::Dodge};

    RoleHitResult hit{.Damage = roll.damage(skillValue, attackBonus, factor)};
    // A hit without damage can't burst or shock. Its outcome stays None, so the target's life
    // doesn't take it for a dodge and counts it as 1.
    if (hit.Damage <= 0) return hit;

    if (roll.bursts()) {
        hit.BurstMultiplier = roll.attacker.attrs.ModifiedTotal(Calc::BurstMultiplying);
        // The multiplier comes on top of the hit itself: 0.5 turns 100 into 150.
        hit.Damage = RoundedAmount((hit.BurstMultiplier + 1) * float(hit.Damage));
    }
    if (roll.shocks()) hit.Outcome = roll.shockOutcome();
    return hit;
}

// ---- striking ----

float IRole::AttackTarget(IRole& target, std::optional<TypedValue> skillValue, float factor) {
    // Taken out before the roll, so the bonus is spent even on a dodge, and one that AttackDone
    // brings waits for the next attack.
    auto bonus = std::exchange(NextAttackBonus, {});
    auto hit = HitRoller.RollHit(target, skillValue, bonus, factor);
    Trigger(SkillEvent::AttackDone, &target);

    bool isLanding = factor > 0;
    // Must be read before ReceiveHit, or a kill by this hit would look like an old one.
    bool wasAlive = !target.Life.IsDead;  // arrows still reach those whom another one has felled
    if (isLanding) target.Life.ReceiveHit(*this, hit);
    if (isLanding && wasAlive) {
        if (target.Life.IsDead) Trigger(SkillEvent::HasKilled);
        if (FightCard) FightCard->OnRoleHit(*this, target);
    }

    if (hit.BurstMultiplier != 0) Trigger(SkillEvent::Burst);
    if (hit.Outcome != RoleHitOutcome::None) Trigger(SkillEvent::Shock);
    // This is the rolled damage, before blocks, bonuses and shares on the target's side.
    return float(hit.Damage);
}

}  // namespace pelagor
