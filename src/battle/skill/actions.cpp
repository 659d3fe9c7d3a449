/*
 * Carries out the effects of skills. The tables pair an action code with the number of values it
 * needs, whether it needs a caster, and the function that does it; run walks a skill's effects in
 * order and calls what it finds. Some functions change the target at once, others push a step that
 * goes on until it returns false. OnSkillAccepted uses its own table, while OnSkillApplied and
 * OnSkillReleased share one.
 */
#include "battle/skill/actions.h"

#include "battle/behaviour/controller.h"
#include "battle/skill/timed_effect.h"

#include <algorithm>
#include <span>

namespace pelagor {

namespace {

// One action at work.
struct Work {
    // Lives only for the one call that run makes, so a step that lasts must copy what it needs out
    // of it.
    ISkill& skill;
    const SkillEffectSpec& spec;
    IRole* caster;
    IRole& target;

    // Not checked here: find has already compared the length of Values with what the handler asks
    // for.
    TypedValue value(std::size_t index) const { return spec.Values[index].Value; }
    float number(std::size_t index) const { return value(index).Value; }
    // Clamped first, because turning a float beyond the range of int into one is undefined.
    // Fractions are cut off: 2.9 becomes 2.
    int whole(std::size_t index) const { return int(std::clamp(number(index), -1e9f, 1e9f)); }
    bool stacks() const { return spec.StackMode == SkillEffectStackMode::Stack; }
    void push(IRole& role, TimedEffectBase::Step step) const {
        role.PushTimedEffect(*role.Context.Make<TimedEffectBase>(skill, std::move(step)));
    }
};

void changeHP(const Work& work) { work.target.Life.ChangeHPByValue(work.value(0)); }
void addBlocks(const Work& work) { work.target.Life.AddBlockCount(work.whole(0), work.stacks()); }

// ---- over time: until the skill's time is over or the role dies ----

template <class Tick> TimedEffectBase::Step every(const Work& work, float interval, Tick tick) {
    auto& clock = work.skill.Context.Clock;
    // The end is copied when the step is made, so later changes to KeepUntil don't reach it. next
    // lives in the step between calls.
    return [&clock, until = work.skill.KeepUntil, interval, tick, next = 0.0](IRole& owner) mutable {
        if (clock.Passed(until) || owner.Life.IsDead) return false;
        if (!clock.Passed(next)) return true;
        // Counted from this tick and not from when it was due, so a late call brings one tick and
        // no series to catch up.
        next = clock.After(interval);
        tick(owner);
        return true;
    };
}

void changeHPOverTime(const Work& work) {
    auto change = [value = work.value(0)](IRole& owner) { owner.Life.ChangeHPByValue(value); };
    // The value counts thousandths: 500 becomes an interval of 0.5.
    work.push(work.target, every(work, work.number(1) / 1000, change));
}

void drainOnce(IRole& from, IRole* to, TypedValue amount, TypedValue share) {
    int taken = from.Life.ChangeHPByValue(amount);
    // Loss is negative: if 40 are taken and the share resolves to -20, the minus makes it a gain
    // of 20. A dead target gives 0, and without a taker the life is simply lost.
    if (taken != 0 && to) to->Life.ChangeHP(-RoundedAmount(share.Resolve(float(taken))));
}

void drainOverTime(const Work& work) {
    auto drain = [to = work.caster, amount = work.value(0), share = work.value(1)](IRole& owner) {
        drainOnce(owner, to, amount, share);
    };
    work.push(work.target, every(work, work.number(2) / 1000, drain));
}

// A quick series of blows; the first one falls at once.
void hitBurst(const Work& work) {
    auto& context = work.skill.Context;
    // Drawn once for the whole series: between 0.25 and 0.39, the same after each blow.
    float interval = float(context.Chance.below(25, 40)) / 100;
    auto blow = [caster = work.caster, value = work.value(1)](IRole& owner) { caster->AttackTarget(owner, value, 1); };

    auto series = [&clock = context.Clock, blow, interval, left = work.number(0), next = 0.0](IRole& owner) mutable {
        if (!clock.Passed(next)) return true;
        blow(owner);
        next = clock.After(interval);
        // A count of 3 gives true, true, false and so three blows. The first falls before the
        // count is looked at, so even 0 strikes once. Unlike the steps from every, this one looks
        // at neither KeepUntil nor death.
        return --left > 0;
    };
    work.push(work.target, series);
}

void lifeSteal(const Work& work) {
    auto steal = [&target = work.target, strike = work.value(0), share = work.value(1)](IRole& owner) {
        float dealt = owner.AttackTarget(target, strike, 1);
        // The share is added to the whole damage: with 100 dealt, one that resolves to -80 heals
        // 20. A negative sum would hurt the caster through ChangeHP, so it is dropped.
        float gained = share.Resolve(dealt) + dealt;
        if (gained > 0) owner.Life.ChangeHP(RoundedAmount(gained));
        return false;
    };
    work.push(*work.caster, steal);
}

// ---- summons and changes of shape ----

void summon(const Work& work) {
    auto call = [role = work.whole(0), level = work.whole(1), count = work.whole(2)](IRole& owner) {
        owner.OnSkillNotify(owner, role, level, count);
        return false;
    };
    work.push(work.target, call);
}

void becomeAnother(IRole& owner, int role, int level, int camp) {
    // Announced while the owner still exists; DestroyMe must come last.
    owner.OnDestroyedByEffect(owner, role, level, camp);
    owner.DestroyMe();
}

void replaceNow(const Work& work) {
    // The camp is the caster's, so the newcomer may stand on another side than the one it
    // replaces.
    auto replace = [role = work.whole(0), level = work.whole(1), camp = work.caster->CampId](IRole& owner) {
        becomeAnother(owner, role, level, camp);
        return false;
    };
    work.push(work.target, replace);
}

void replaceByMerge(const Work& work) {
    auto& leader = work.target.Controller;
    if (!leader || leader->Merge.IsLocked) return;
    leader->StartMerge(work.skill);

    auto replace = [role = work.whole(1), level = work.whole(2), camp = work.caster->CampId](IRole& owner) {
        auto& mind = *owner.Controller;
        // If the lock is gone by now, the step ends without a replacement. While members are
        // awaited it stays, and only after that does the change come.
        if (!mind.Merge.IsLocked) return false;
        if (mind.AwaitsMembers()) return true;
        becomeAnother(owner, role, level, camp);
        return false;
    };
    work.push(work.target, replace);
}

void strikeBack(const Work& work) {
    // Nobody has struck the caster yet if this is null. ReceiveHit notes even blocked hits, so
    // those are answered as well.
    if (auto* last = work.caster->Life.LastAttacker) work.caster->AttackTarget(*last, work.value(0), 1);
}

// ---- what needs the mind of the target, or of the caster ----

template <auto Change> void changeState(const Work& work) {
    // One template serves the plain changes of state; the table names the controller's method as
    // its argument. A role without a controller is left as it is.
    if (work.target.Controller) (work.target.Controller.get()->*Change)();
}

void repeatHits(const Work& work) {
    auto& mind = work.target.Controller;
    int which = work.whole(0);
    if (which < 1 || !mind) return;

    // Counted from 1: a value of 2 gives RepeatedHit + 1. Below 1 it would name a motion outside
    // the series, hence the check above.
    int motion = Action::RepeatedHit + which - 1;
    mind->ChangeToRepeatedHit(motion, work.number(1), work.number(2), work.value(3));
}

void taunt(const Work& work) {
    auto& mind = work.caster->Controller;
    if (mind) mind->TauntAround(work.skill, &work.target, work.whole(0), work.number(1));
}

void drain(const Work& work) { drainOnce(work.target, work.caster, work.value(0), work.value(1)); }
void shareDamage(const Work& work) { work.target.Pain.SetDamageShare(work.caster, work.value(0)); }
void sendSupplies(const Work& work) { work.target.Pain.SetDamageEvent(work.value(0), work.number(1)); }
void shortenCooldown(const Work& work) {
    work.target.Pain.SetDamageSkill(work.value(0), work.value(1), work.whole(2));
}

enum Needs { Target, TargetAndCaster };

// Without what it needs an action does nothing.
struct Handler {
    int action;
    // The least number, so the function can read each index below it. It may differ by table:
    // HPOverTime needs one value when applied, but two when accepted, where the second is its
    // interval.
    std::size_t values;  // how many
    Needs needs;
    void (*run)(const Work& work);
};

// When a skill reaches a role, and when it leaves the role.
constexpr Handler whenApplied[] = {
    {SkillAction::CasterHP, 1, TargetAndCaster, [](auto& work) { work.caster->Life.ChangeHPByValue(work.value(0)); }},
    {SkillAction::HPOverTime, 1, Target, changeHP},
    {SkillAction::Shield, 1, Target, [](auto& work) { work.target.Life.AddExpHP(work.value(0), work.stacks()); }},
    {SkillAction::NextAttack, 1, TargetAndCaster, [](auto& work) { work.caster->NextAttackBonus = work.value(0); }},
    {SkillAction::HitBurst, 2, TargetAndCaster, hitBurst},
    {SkillAction::HitTaken, 1, Target, [](auto& work) { work.target.Life.NextHitTakenBonus = work.value(0); }},
    {SkillAction::Drain, 2, Target, drain},
    {SkillAction::RepeatedHit, 4, Target, repeatHits},
    {SkillAction::Block, 1, Target, addBlocks},
    {SkillAction::LifeSteal, 2, TargetAndCaster, lifeSteal},
    {SkillAction::Dispel, 2, Target, [](auto& work) { work.target.RemoveSkillsOfKind(work.whole(0), work.whole(1)); }},
    {SkillAction::Revive, 0, Target, [](auto& work) { work.target.Life.Revive(); }},
    {SkillAction::CounterAttack, 1, TargetAndCaster, strikeBack},
    {SkillAction::ShiftOnPath, 1, Target, [](auto& work) { work.target.ShiftOnPath(work.whole(0)); }},
    {SkillAction::HPOfMostInjured, 1, Target, changeHP},
    {SkillAction::BlockOfMostInjured, 1, Target, addBlocks},
    {SkillAction::Repulse, 0, Target, changeState<&RoleBehaviourController::ChangeToHitReaction3>},
    {SkillAction::Kill, 0, Target, [](auto& work) { work.target.Life.Kill(); }},
    {SkillAction::Summon, 3, Target, summon},
    {SkillAction::ReplaceNow, 2, TargetAndCaster, replaceNow},
    {SkillAction::ReplaceByMerge, 3, TargetAndCaster, replaceByMerge},
};

// When a role takes a skill on.
constexpr Handler whenAccepted[] = {
    {SkillAction::HPOverTime, 2, Target, changeHPOverTime},
    {SkillAction::AcceptHP, 1, Target, changeHP},
    {SkillAction::FullHP, 2, Target, [](auto& work) { if (work.number(1) == 1) work.target.Life.ResetHP(); }},
    {SkillAction::Drain, 3, Target, drainOverTime},
    {SkillAction::Taunt, 2, TargetAndCaster, taunt},
    {SkillAction::DamageShare, 1, TargetAndCaster, shareDamage},
    {SkillAction::Controlled, 0, Target, changeState<&RoleBehaviourController::ChangeToControlled>},
    {SkillAction::Frozen, 0, Target, changeState<&RoleBehaviourController::ChangeToFrozen>},
    {SkillAction::SuppliesForPain, 2, Target, sendSupplies},
    {SkillAction::CooldownOnDamage, 3, Target, shortenCooldown},
};

// Nothing runs for these: while a skill holds a role, the role's numbers, mind and life ask its registry for them.
constexpr int holds[] = {
    SkillAction::FullHP, SkillAction::MoveInterval, SkillAction::AttackInterval, SkillAction::Damage,
    SkillAction::HitTaken, SkillAction::GrowingDamage, SkillAction::MoreHealing, SkillAction::MorePain,
    SkillAction::SplashCount, SkillAction::DamageToTowers, SkillAction::Occupied, SkillAction::GroupWard,
    SkillAction::DamageToElement, SkillAction::HitTakenByElement, SkillAction::DamageToKind,
    SkillAction::HitTakenByKind, SkillAction::Silence, SkillAction::HitProof, SkillAction::TurnSides,
    SkillAction::BurstMultiplying, SkillAction::BurstRatio, SkillAction::ShockRatio, SkillAction::DodgeRatio,
    SkillAction::AgainstDamage, SkillAction::AgainstBurstRatio, SkillAction::AgainstShockRatio,
    SkillAction::AgainstDodgeRatio};

// Without all its values an action does nothing.
const Handler* find(std::span<const Handler> handlers, const SkillEffectSpec& spec) {
    auto handler = std::ranges::find(handlers, spec.ActionCode, &Handler::action);
    return handler != handlers.end() && spec.Values.size() >= handler->values ? &*handler : nullptr;
}

void run(std::span<const Handler> handlers, const SkillEffectSpecs& specs, ISkill& skill, IRole& target) {
    for (auto& spec : specs) {
        auto* handler = find(handlers, spec);
        if (!handler) continue;
        // Only this one effect is skipped for want of a caster; those after it still run.
        bool hasAll = skill.SourceRole || handler->needs == Target;
        if (hasAll) handler->run({skill, spec, skill.SourceRole, target});
    }
}

}  // namespace

bool LooksForMostInjured(const Data_Skill& skill) {
    return skill.AcceptList.Find(SkillAction::DamageShare) || skill.AcceptList.Find(SkillAction::Occupied) ||
           skill.ApplyList.Find(SkillAction::HPOfMostInjured) || skill.ApplyList.Find(SkillAction::BlockOfMostInjured);
}

std::vector<int> IdleActions(const Data_Skill& skill) {
    std::vector<int> idle;
    // Names each code without a handler or with too few values. Codes in holds count as used only
    // in the AcceptList, because a skill must hold a role for them to matter: Silence in the
    // ApplyList is reported.
    auto note = [&](std::span<const Handler> handlers, const SkillEffectSpecs& specs, std::span<const int> more = {}) {
        for (auto& spec : specs) {
            bool isHeld = std::ranges::find(more, spec.ActionCode) != more.end();
            if (!isHeld && !find(handlers, spec)) idle.push_back(spec.ActionCode);
        }
    };

    note(whenApplied, skill.ApplyList);
    note(whenAccepted, skill.AcceptList, holds);
    note(whenApplied, skill.ReleaseList);
    return idle;
}

void OnSkillApplied(ISkill& skill, IRole& target) { run(whenApplied, skill.LevelRecord.ApplyList, skill, target); }
void OnSkillAccepted(ISkill& skill, IRole& target) { run(whenAccepted, skill.LevelRecord.AcceptList, skill, target); }
// The handlers of whenApplied serve here too, so a skill can heal or summon as it leaves.
void OnSkillReleased(ISkill& skill, IRole& target) { run(whenApplied, skill.LevelRecord.ReleaseList, skill, target); }

}  // namespace pelagor
