/*
 * Counts the damage a role takes and passes part of it on. Skills set the partner and the steps
 * beforehand, and each effect works only while the registry still holds its action. ShareDamage is
 * asked before life is lost, AccumulateDamage afterwards.
 */
#include "battle/role/pain.h"

#include "base/numbers.h"
#include "battle/role.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill_set.h"

#include <cmath>

namespace pelagor {

float RolePain::ShareDamage(float amount) {
    bool isShared = share_.role && !share_.role->Life.IsDead && role_.SkillRegistry->Has(SkillAction::DamageShare);
    if (!isShared) return amount;

    // Of 100 with a resolved share of 30, the partner loses 30 and 70 are left. ChangeHP doesn't
    // ask ShareDamage again, so two roles that share with each other can't go round in circles.
    int taken = RoundedAmount(share_.value.Resolve(amount));
    share_.role->Life.ChangeHP(-taken);
    return amount - float(taken);
}

int RolePain::Threshold::add(int amount) {
    if (step <= 0) return 0;  // a role without life never reaches it
    // With a step of 50 and 30 already summed, 130 more reach it 3 times and leave 10 for later.
    sum += amount;
    int times = sum / step;
    sum -= times * step;
    return times;
}

int RolePain::stepOf(TypedValue value) const {
    float life = value.Resolve(float(role_.CalcAttrs_FullHP()));
    return saturate<int>(std::round(life));
}

void RolePain::SetDamageEvent(TypedValue step, float value) {
    supplies_.step = stepOf(step);
    suppliesRate_ = value;
}

void RolePain::SetDamageSkill(TypedValue step, TypedValue value, int event) {
    cooldown_.step = stepOf(step);
    cooldownValue_ = value;
    auto* slots = role_.SkillSet ? &role_.SkillSet->SlotsForKey(event) : nullptr;
    cooldownSkill_ = slots && !slots->empty() ? slots->front() : nullptr;
}

void RolePain::AccumulateDamage(int amount) {
    auto& skills = *role_.SkillRegistry;
    if (skills.Has(SkillAction::SuppliesForPain)) {
        int times = supplies_.add(amount);
        if (times) role_.OnDamageThreshold(role_, suppliesRate_, times);
    }
    if (cooldownSkill_ && skills.Has(SkillAction::CooldownOnDamage)) {
        int times = cooldown_.add(amount);
        if (times) cooldownSkill_->ReduceCooldown(cooldownValue_, times);
    }
}

}  // namespace pelagor
