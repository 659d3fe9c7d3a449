// Some skills force roles to follow another one, and to attack nobody else meanwhile.
#include "battle/behaviour/controller.h"
#include "battle/skill/skill.h"

#include <algorithm>

namespace pelagor {

void RoleBehaviourController::TauntAround(const ISkill& skill, IRole* first, int count, float range) {
    if (!enemies_) return;

    // The role in `first` is taken whatever its distance: -NoDistance sorts it ahead of the
    // others, and the loop skips it so that it isn't listed twice.
    std::vector<std::pair<float, IRole*>> near;
    if (first) near.emplace_back(-NoDistance, first);
    for (auto* role : enemies_->items()) {
        if (!role || role == first || !role->CanBeAttackTarget() || role_.IsBarrierToRole(*role)) continue;
        float distance = role_.DistanceToRole(role);
        // Distances are squared, so a range of 5 admits values up to 25.
        if (distance <= range * range) near.emplace_back(distance, role);
    }
    std::ranges::stable_sort(near, {}, &std::pair<float, IRole*>::first);

    for (auto& [distance, role] : near) {
        // A role uses up one of the places even if it has no controller or ForceTarget turns it
        // down.
        if (count-- <= 0) return;
        if (role->Controller) role->Controller->ForceTarget(role_, skill.KeepUntil);
    }
}

void RoleBehaviourController::ForceTarget(IRole& target, double until) {
    if (kind_ != ControllerKind::Combat) return;  // the others stay where they are
    if (!target.CanBeAttackTarget() || role_.IsBarrierToRole(target) || !canEnter(StateKind::MergeWalk)) return;

    ClearTargets();
    targets_.ForcedSlot.SetTarget(&target);
    // A newer force replaces the end of an earlier one, even if that was later.
    forcedUntil_ = until;
    ChangeToForcedChase();
}

bool RoleBehaviourController::forcedTargetHolds() {
    auto* target = targets_.ForcedSlot.Target();
    if (!target) return false;

    bool isOver = role_.Context.Clock.Passed(forcedUntil_);
    if (isOver || !target->CanBeAttackTarget() || role_.IsBarrierToRole(*target)) {
        ClearTargets();
        return false;
    }

    bool isInReach = targets_.ForcedSlot.UpdateDistance() <= role_.Properties.AttackDistanceSquared();
    // Out of reach the attack slot is emptied, so the role goes on following without striking; in
    // reach only the forced target can fill it.
    targets_.AttackSlot.SetTarget(isInReach ? target : nullptr);
    return true;
}

}  // namespace pelagor
