// When a role casts a skill, which one, and at whom.
#include "battle/behaviour/controller.h"
#include "battle/manager/hub.h"
#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill_set.h"

#include <algorithm>

namespace pelagor {

// Whether any skill may begin now. Dead roles and those in a special state pass before the checks
// for silence and a running cast, so neither holds them back.
bool RoleBehaviourController::mayCast() const {
    if (!role_.SkillSet || Merge.IsLocked || lastPose_ != StateKind::None) return false;
    if (role_.Life.IsDead || role_.Life.InSpecialState()) return true;

    bool isCasting = state_ && state_->Kind == StateKind::Cast;
    return !isCasting && !hasSkill(SkillAction::Silence);
}

// True only if a skill was really engaged; ChangeToAttack and ChangeToCooldown then leave out
// their own state.
bool RoleBehaviourController::TrySkillTrigger(int event, IRole* about, std::optional<int> number) {
    if (!mayCast()) return false;
    auto* selector = role_.SkillSet->ChooseSkill(event, about, number);
    return selector && engage(*selector);
}

static bool needsOthers(const SkillTargetSelector* selector) {
    bool isMerge = selector->SkillData->ApplyList.Find(SkillAction::ReplaceByMerge);
    // A merge needs partners even when the skill is aimed at the role itself.
    return isMerge || selector->TargetKind() != SkillTarget::Self;
}

// Skills that need others wait for the role's next frame of the fight: a new role doesn't know yet who is there.
// Those of a tower always wait, because it is there long before the fight.
void RoleBehaviourController::Arrive() {
    if (role_.SkillSet) forArrival_ = role_.SkillSet->SlotsForKey(SkillEvent::Spawned);
    bool waits = role_.IsTowerKind || std::ranges::any_of(forArrival_, needsOthers);
    if (!waits) castOnArrival();
}

// Unlike other events, an arrival casts all skills that wait for it. One with a motion holds up those behind it.
void RoleBehaviourController::castOnArrival() {
    // mayCast is asked again each time: a skill with a motion puts the role into its Cast state,
    // and the others stay in the list until UpdateFrame calls again.
    while (!forArrival_.empty() && mayCast()) {
        auto* selector = forArrival_.front();
        // Taken off before the attempt, so each skill gets one try, whether or not it finds a
        // target.
        forArrival_.erase(forArrival_.begin());
        if (role_.SkillSet->TryCast(*selector, SkillEvent::Spawned)) engage(*selector);
    }
}

bool RoleBehaviourController::HasSkillTarget(int event) const {
    if (!role_.SkillSet) return false;
    // Only looks for a target; nothing is selected or launched.
    auto hasTarget = [&](auto* selector) { return findSkillTarget(*selector) != nullptr; };
    return std::ranges::any_of(role_.SkillSet->SlotsForKey(event), hasTarget);
}

bool RoleBehaviourController::engage(SkillTargetSelector& selector) {
    auto* target = findSkillTarget(selector);
    // The target comes first, so that no members are claimed for a skill that has nobody to hit.
    if (!target || !claimMembers(selector)) return false;

    selectedSkill_ = &selector;
    skillTarget_ = target;
    if (selector.BeginsSpecialState() && role_.Life.IsDead) role_.Life.BeginSpecialState();

    // A skill without a motion is launched at once. Otherwise the Cast state takes over, and the
    // selection stays in selectedSkill_ and skillTarget_ for LaunchSelectedSkill.
    bool hasMotion = selector.CastKind() != 0;
    if (hasMotion) ChangeToSkillCast();
    else LaunchSelectedSkill();
    return true;
}

IRole* RoleBehaviourController::findSkillTarget(const SkillTargetSelector& selector) const {
    // Stands in for the lists until the first UpdateFrame has set them; passive roles never get
    // any.
    static const RoleList nobody;
    auto& enemies = enemies_ ? *enemies_ : nobody;
    auto& allies = allies_ ? *allies_ : nobody;
    auto* target = selector.SelectTarget(AttackTarget(), enemies, allies);
    if (!target) return nullptr;

    // The dead can be hit only by skills that allow it, and the living only outside a special
    // state.
    bool isReachable = target->Life.IsDead ? selector.SkillData->DeathAvailable() : !target->Life.InSpecialState();
    return isReachable ? target : nullptr;
}

void RoleBehaviourController::LaunchSelectedSkill() {
    // The target may have been destroyed between the choice and the launch.
    bool isReady = selectedSkill_ && skillTarget_ && !skillTarget_->Destroyed;
    if (hub_ && isReady) hub_->LaunchSkill(*selectedSkill_, *skillTarget_);
}

// Goes straight to the hub, without mayCast, a search for targets or a change of the selected
// skill.
void RoleBehaviourController::launchFirstSkillAt(IRole& target) {
    if (!hub_ || !role_.SkillSet || role_.SkillSet->Slots().empty()) return;

    auto& selector = *role_.SkillSet->Slots().front();
    // A skill for the own side goes to the role itself, whatever target was asked for.
    bool isForOwn = selector.TargetKind() == SkillTarget::Ally || selector.TargetKind() == SkillTarget::Self;
    hub_->LaunchSkill(selector, isForOwn ? role_ : target);
}

void RoleBehaviourController::EndSkillsForTrigger(int event) {
    for (auto* skill : role_.SkillRegistry->EndingWith(event)) role_.EndSkill(*skill);
}

void RoleBehaviourController::TriggerAttackVariant(int actionCode) {
    // Carries the distance from the first attack over to the events: Action::Attack1 + 2 becomes
    // SkillEvent::Attack1 + 2. Both rows must keep the same order.
    int event = SkillEvent::Attack1 + actionCode - Action::Attack1;
    TrySkillTrigger(event, AttackTarget());
}

}  // namespace pelagor
