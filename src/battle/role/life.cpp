/*
 * Keeps a role's life points, shield and blocks, and carries it through death and return. Blows
 * enter through ReceiveHit, which lets immunity and blocks stop them and works out their size;
 * changes by skills enter through ChangeHP and skip all that. Both lead to takeDamage, which
 * empties the shield first and calls fall at 0, while Kill goes to fall directly. A revived role
 * stays in a special state until EndSpecialState makes sure that it has life.
 */
#include "battle/role/life.h"

#include "battle/behaviour/controller.h"
#include "battle/role.h"
#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "core/game_message.h"
#include "core/messages.h"

namespace pelagor {

// ---- shields and blocks ----

void RoleLife::AddExpHP(TypedValue value, bool accumulates) {
    float amount = value.Resolve(float(role_.CalcAttrs_FullHP()));
    if (!(amount > 0)) return;
    // A shield that doesn't accumulate is refused while an older one still stands, however worn.
    // takeDamage clears FullExpHP once the shield is used up, which makes room again.
    if (!accumulates && FullExpHP != 0) return;

    double more = RoundedAmount(amount);
    FullExpHP = RoundedAmount(FullExpHP + more);
    CurrentExpHP = RoundedAmount(CurrentExpHP + more);
}

void RoleLife::AddBlockCount(int count, bool accumulates) {
    if (accumulates) BlockCount = RoundedAmount(double(BlockCount) + count);
    else if (BlockCount == 0) BlockCount = count;
}

// ---- life ----

float RoleLife::HPRatio() const {
    int full = role_.CalcAttrs_FullHP();
    return full > 0 ? float(CurrentHP) / float(full) : 0;
}

void RoleLife::ResetHP() { CurrentHP = std::max(role_.CalcAttrs_FullHP(), 1); }  // a role without life could never fall

int RoleLife::ChangeHP(int amount) { return amount < 0 ? -takeDamage(-amount, false) : heal(amount); }

int RoleLife::ChangeHPByValue(TypedValue value) {
    int more = value.Value > 0 ? SkillAction::MoreHealing : SkillAction::MorePain;
    if (value.Value != 0) value.Value += role_.Properties.ModifierDelta(more, 0, value.Value);
    return ChangeHP(RoundedAmount(value.Resolve(float(role_.CalcAttrs_FullHP()))));
}

int RoleLife::takeDamage(int amount, bool burst) {
    if (IsDead) return 0;

    int damage = std::max(amount, 0);
    // A shield of 30 against 50 damage goes, and life loses the other 20. Damage of exactly 30
    // also takes the second branch, so that FullExpHP is cleared.
    if (damage < CurrentExpHP) {
        CurrentExpHP -= damage;
    } else {
        CurrentHP -= damage - CurrentExpHP;
        CurrentExpHP = 0;
        FullExpHP = 0;
    }
    if (CurrentHP <= 0) {
        CurrentHP = 0;
        fall();
    }

    if (damage > 0) role_.Show(&RoleViewBase::FlashColor, Color{1, 0, 0}, 300);
    role_.Show(&RoleViewBase::ShowHPChange, -damage, burst);
    tellHPChanged();
    role_.Pain.AccumulateDamage(damage);
    return damage;
}

int RoleLife::heal(int amount) {
    if (IsDead) return 0;
    CurrentHP = std::max(std::min(CurrentHP + amount, role_.CalcAttrs_FullHP()), 1);
    if (amount > 0) role_.Show(&RoleViewBase::ShowHPChange, amount, false);  // a change of nothing shows as a miss
    tellHPChanged();
    return amount;
}

void RoleLife::tellHPChanged() {
    role_.Trigger(SkillEvent::HPChanged);
    if (role_.IsTowerKind && role_.CampId == PlayerCamp) role_.Context.Watchers.NotifyAll(role_);
}

// ---- being struck ----

void RoleLife::ReceiveHit(IRole& attacker, const RoleHitResult& hit) {
    // Noted even for a hit that is then stopped, since a counterattack looks here.
    LastAttacker = &attacker;
    if (IsDead || InSpecialState() || !role_.Controller) return;
    // Asked before the blocks, so an immune role doesn't use one up.
    if (role_.SkillRegistry->Has(SkillAction::HitProof)) return say(Message::Immune);
    if (BlockCount > 0) {
        --BlockCount;
        return say(Message::Blocked);
    }

    // Comes before the damage is worked out, so a skill that answers can still change this hit.
    role_.Trigger(SkillEvent::Attacked);
    takeDamage(RoundedAmount(damageOf(attacker, hit)), hit.BurstMultiplier > 0);
    role_.Controller->ReactToHit(hit.Outcome);

    if (IsDead) {
        role_.Controller->OnKilledBy(attacker);
    } else if (hit.Damage < 1) {
        // The roll decides this: a hit rolled at 0 may hurt for 1 and still counts as none.
        role_.Trigger(SkillEvent::NoDamage);
    } else {
        role_.Controller->OnDamaged();
        role_.Trigger(SkillEvent::AfterDamage);
    }
}

void RoleLife::say(Message words) const {
    role_.Show(&RoleViewBase::ShowText, BattleTextKind::Words, PGGameMessage::GetMessage(words));
}

// Whatever isn't dodged hurts a little.
float RoleLife::damageOf(const IRole& attacker, const RoleHitResult& hit) {
    // A dodge returns before hitTakenBonus, so the bonus for the next hit stays unspent.
    if (hit.Outcome == RoleHitOutcome::Dodge) return float(hit.Damage);

    float damage = hit.Damage != 0 ? float(hit.Damage) : 1;
    damage += hitTakenBonus(attacker, damage);
    damage = role_.Pain.ShareDamage(damage);
    return damage != 0 ? damage : 1;
}

float RoleLife::hitTakenBonus(const IRole& attacker, float base) {
    auto added = [&](int action, int index) { return role_.Properties.ModifierDelta(action, index, base); };
    auto once = std::exchange(NextHitTakenBonus, {});

    float bonus = added(SkillAction::HitTaken, 0);
    if (once) bonus += once->Resolve(base);
    bonus += added(SkillAction::HitTakenByElement, attacker.Properties.Element() - 1);
    bonus += added(SkillAction::HitTakenByKind, attacker.RoleKind());
    return bonus;
}

// ---- falling and rising ----

void RoleLife::Kill() {
    if (IsDead) return;  // who falls twice would count twice
    CurrentHP = 0;
    fall();
}

void RoleLife::fall() {
    // Set first, so that damage or healing set off by the steps below finds a dead role and
    // changes nothing.
    IsDead = true;
    role_.SkillRegistry->ReleaseAll();
    role_.ClearEffects();
    if (role_.Controller) role_.Controller->OnRoleDied();
    role_.Show(&RoleViewBase::ReleaseAllViews);
    role_.OnDeath(role_);
}

void RoleLife::Revive() {
    if (!IsDead) return;  // the living don't rise, and nothing would end their special state
    IsDead = false;
    // Life is still 0 here; the special state keeps hits away until the role is healed or
    // EndSpecialState gives it 1.
    Special = SpecialState::Revived;
}

void RoleLife::EndSpecialState() {
    if (InSpecialState()) {
        CurrentHP = std::max(CurrentHP, 1);  // when nothing has healed it
        role_.Show(&RoleViewBase::RestoreViews);
        role_.OnSpecialStateEnd(role_);
    }
    // Reset last, so those who hear OnSpecialStateEnd still find the role in its special state.
    Special = SpecialState::None;
}

}  // namespace pelagor
