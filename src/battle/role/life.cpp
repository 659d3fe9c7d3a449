// A role's life and its shield: how hits, heals and skills change them, how it falls, and how it rises again.
#include "battle/behaviour/controller.h"
#include "battle/role.h"
#include "battle/skill/events.h"
#include "battle/skill/registry.h"

namespace pelagor {

// ---- shields and blocks ----

void IRole::AddExpHP(TypedValue value, bool accumulates) {
    float amount = value.Resolve(float(CalcAttrs_FullHP()));
    if (!(amount > 0)) return;
    if (!accumulates && FullExpHP != 0) return;
    FullExpHP = wholeAmount(FullExpHP + double(wholeAmount(amount)));
    CurrentExpHP = wholeAmount(CurrentExpHP + double(wholeAmount(amount)));
}

void IRole::AddBlockCount(int count, bool accumulates) {
    if (accumulates) BlockCount = wholeAmount(double(BlockCount) + count);
    else if (BlockCount == 0) BlockCount = count;
}

// ---- life ----

int IRole::ChangeHP(int amount) {
    return amount < 0 ? -takeDamage(-amount, false) : heal(amount);
}

int IRole::ChangeHPByValue(TypedValue value) {
    int more = value.Value > 0 ? SkillAction::MoreHealing : SkillAction::MorePain;
    if (value.Value != 0) value.Value += Properties.ModifierDelta(more, 0, value.Value);
    return ChangeHP(wholeAmount(value.Resolve(float(CalcAttrs_FullHP()))));
}

int IRole::takeDamage(int amount, bool burst) {
    if (IsDead) return 0;
    int damage = std::max(amount, 0);
    if (damage < CurrentExpHP) {
        CurrentExpHP -= damage;
    } else {
        CurrentHP -= damage - CurrentExpHP;
        CurrentExpHP = 0;
        FullExpHP = 0;
    }
    if (CurrentHP <= 0) {
        CurrentHP = 0;
        ProcessDeath();
    }
    if (damage > 0) Show(&RoleViewBase::FlashColor, Color{1, 0, 0}, 300);
    Show(&RoleViewBase::ShowHPChange, -damage, burst);
    trigger(SkillEvent::HPChanged);
    if (IsTowerKind && CampId == 0) Context.Watchers.NotifyAll(*this);
    Pain.AccumulateDamage(damage);
    return damage;
}

int IRole::heal(int amount) {
    if (IsDead) return 0;
    CurrentHP = std::max(std::min(CurrentHP + amount, CalcAttrs_FullHP()), 1);
    if (amount > 0) Show(&RoleViewBase::ShowHPChange, amount, false);  // a change of nothing shows as a miss
    trigger(SkillEvent::HPChanged);
    if (IsTowerKind && IsSoldierSide()) Context.Watchers.NotifyAll(*this);
    return amount;
}

// ---- falling and rising ----

bool IRole::CanBeAttackTarget() const {
    return CurrentHP > 0 && !IsDead && !IsUntargetableKind && !(Controller && Controller->IsReserved());
}

void IRole::Kill() {
    if (IsDead) return;  // who falls twice would count twice
    CurrentHP = 0;
    ProcessDeath();
}

void IRole::ProcessDeath() {
    IsDead = true;
    SkillRegistry->ReleaseAll();
    clearEffects();
    if (Controller) Controller->OnRoleDied();
    Show(&RoleViewBase::ReleaseAllViews);
    OnDeath(*this);
}

void IRole::Revive() {
    if (!IsDead) return;  // the living don't rise, and nothing would end their special state
    IsDead = false;
    Special = SpecialState::Revived;
}

void IRole::EndSpecialState() {
    if (InSpecialState()) {
        CurrentHP = std::max(CurrentHP, 1);  // when nothing has healed it
        Show(&RoleViewBase::RestoreViews);
        OnSpecialStateEnd(*this);
    }
    Special = SpecialState::None;
}

void IRole::DestroyMe() {
    if (std::exchange(Destroyed, true)) return;
    Context.Watchers.Unregister(*this);
    SkillRegistry->ReleaseAll();
    if (Controller) Controller->Reset();
    IsDead = true;
    clearEffects();
    BodyProxy.reset();
    OnDestroy(*this);
}

}  // namespace pelagor
