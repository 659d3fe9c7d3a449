/*
 * Decides for one skill of one role whether it may be cast now and whom it is aimed at. CanTrigger
 * asks about uses, cooldown, luck and the condition but records nothing; MarkUsed has to follow a
 * cast, or neither the limit nor the cooldown takes hold. SelectTarget is a separate question: it
 * prefers roles that have just fought with the owner, then searches the lists, and may find
 * nobody.
 */
#include "base/numbers.h"
#include "battle/logic/conditions.h"
#include "battle/role.h"
#include "battle/skill/events.h"
#include "battle/skill/skill_set.h"

#include <algorithm>

namespace pelagor {

namespace {

// The tables give milliseconds: 1500 becomes 1.5.
float seconds(const Data_Skill& skill, int attr) { return skill.Attrs.Real(attr) / 1000; }
float squared(float x) { return x * x; }

}  // namespace

// The members below are computed from SkillData, not from the parameter, which has been moved from
// by then. This needs SkillData to stay declared before them.
SkillTargetSelector::SkillTargetSelector(IRole& owner, std::shared_ptr<const Data_Skill> data,
                                         std::shared_ptr<const Data_Model> model, int level)
    : Owner(owner),
      SkillData(std::move(data)),
      Level(level),
      random_(owner.Context.Chance.fork()),
      cooldown_(seconds(*SkillData, SkillAttr::CoolDownTime)),
      publicCooldown_(seconds(*SkillData, SkillAttr::PublicCoolDownTime)),
      rangeSquared_(squared(std::max(SkillData->Attrs.Real(SkillAttr::ValidDistance), 1.0f))),
      looksForInjured_(!castsWithButton() && LooksForMostInjured(*SkillData)) {
    Model.SetModel(std::move(model));
}

bool SkillTargetSelector::castsWithButton() const { return SkillData->TriggerKey() == SkillEvent::Button; }

bool SkillTargetSelector::CanTrigger(int event, const IRole* about, std::optional<int> number) {
    int limit = saturate<int>(SkillData->Attrs.Real(SkillAttr::LimitedExecTimes));
    // A limit of 0 means no limit.
    bool isUsedUp = limit != 0 && uses_ >= limit;
    if (!SkillData->TriggerCondition || isUsedUp || !Owner.Context.Clock.Passed(readyAt_)) return false;

    // Drawn only after the tests above, yet before the condition, so a roll is spent even when the
    // condition then fails. At a rate of 30, a roll of 30 succeeds and one of 31 does not.
    bool succeeds = SkillData->Attrs.Real(SkillAttr::SuccessRate) >= float(random_.below(0, 100));
    return succeeds && SkillData->TriggerCondition.Evaluate(SkillJudge(event, about, number));
}

void SkillTargetSelector::MarkUsed() {
    ++uses_;
    readyAt_ = Owner.Context.Clock.After(cooldown_);
}

void SkillTargetSelector::ReduceCooldown(TypedValue value, int times) {
    // The value is resolved against the full cooldown, not against what is left of it. Ready at
    // 20, with 2 taken off 3 times, gives 14.
    readyAt_ = std::max(0.0, readyAt_ - double(value.Resolve(cooldown_)) * times);
}

// ---- at whom ----

IRole* SkillTargetSelector::SelectTarget(IRole* attackTarget, const PGLinkedList<IRole>& enemies,
                                         const PGLinkedList<IRole>& allies) const {
    using namespace SkillTarget;
    int kind = TargetKind();
    // Here only the two lists matter; for the other kinds of target there is nobody.
    if (looksForInjured_) {
        if (kind == Ally) return mostInjured(allies);
        return kind == Enemy ? mostInjured(enemies) : nullptr;
    }

    // A skill cast with the button ignores the fight around the owner: an Enemy skill goes
    // straight to the nearest, and the last two kinds find nobody.
    auto* lastAttacker = castsWithButton() ? nullptr : accepted(Owner.Life.LastAttacker);
    auto* struck = castsWithButton() ? nullptr : accepted(attackTarget);
    switch (kind) {
        case Ally: return Owner.IsUntargetableKind && struck ? struck : nearest(allies);
        case Enemy:
            if (lastAttacker) return lastAttacker;
            return struck ? struck : nearest(enemies);
        case Self: return &Owner;
        case LastAttacker: return lastAttacker;
        case Struck: return struck;
        default: return nullptr;
    }
}

float SkillTargetSelector::distanceInRange(const IRole& role) const {
    float distance = Owner.DistanceTo(role.CenterPosition());
    return distance <= rangeSquared_ ? distance : NoDistance;
}

bool SkillTargetSelector::isBlocked(const IRole& role) const {
    return SkillData->Attrs.IsOn(SkillAttr::ChecksBarrier) && Owner.IsBarrierToRole(role);
}

static bool appliesTo(const Data_Skill& skill, const IRole& role) {
    return role.CanBeAttackTarget() && skill.AppliesToClass(role.RoleKind());
}

// Makes no barrier test, unlike the two searches below, so an attacker behind a barrier can still
// be chosen.
IRole* SkillTargetSelector::accepted(IRole* role) const {
    bool fits = role && appliesTo(*SkillData, *role) && distanceInRange(*role) < NoDistance;
    return fits ? role : nullptr;
}

IRole* SkillTargetSelector::nearest(const PGLinkedList<IRole>& roles) const {
    IRole* best = nullptr;
    float least = NoDistance;
    for (auto* role : roles.items()) {
        if (!role) continue;
        float distance = distanceInRange(*role);
        // A role out of range has NoDistance, which is never less than least. Of two equally near,
        // the earlier in the list wins.
        if (distance >= least || !appliesTo(*SkillData, *role) || isBlocked(*role)) continue;
        best = role;
        least = distance;
    }
    return best;
}

IRole* SkillTargetSelector::mostInjured(const PGLinkedList<IRole>& roles) const {
    IRole* best = nullptr;
    // Starting at 1 leaves out the unhurt, so the result is null when nobody has lost HP. Ratios
    // of 0.8, 0.5 and 0.5 give the second role.
    float least = 1;
    for (auto* role : roles.items()) {
        if (!role || role == &Owner || role->Life.HPRatio() >= least) continue;
        if (!accepted(role) || isBlocked(*role)) continue;
        best = role;
        least = role->Life.HPRatio();
    }
    return best;
}

}  // namespace pelagor
