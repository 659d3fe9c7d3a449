// What a role does in its states, and what happens to it.
#include "base/numbers.h"
#include "battle/behaviour/controller.h"
#include "battle/effect/shot_kinds.h"
#include "battle/manager/hub.h"
#include "battle/skill/events.h"

namespace pelagor {

// ---- motions ----

MotionStatus RoleBehaviourController::perform(int code, float speed) {
    auto status = role_.PlayMotion(code, speed);
    // Motions are asked for again and again, effects and sounds only when the action changes.
    // Stopping the motion sets shownAction_ to 0, so that the same action can begin them anew.
    if (code == shownAction_ || !actions().Has(code)) return status;

    shownAction_ = code;
    role_.UpdateEffects();
    if (hub_) hub_->PlayAction(actions(), code, role_);
    return status;
}

bool RoleBehaviourController::moveToward(const IRole& target) {
    Vec3 place = target.GetAttackSlotPosition(role_);
    if (role_.IsBarrierTo(place)) {
        // When the place beside the target is blocked, the chase target's own position is tried.
        // False means that there is no way, and the caller makes the role idle.
        if (!ChaseTarget() || role_.IsBarrierToRole(*ChaseTarget())) return false;
        place = ChaseTarget()->Position();
    }
    role_.MoveTo(place, role_.MoveSpeed());
    return true;
}

// ---- blows ----

std::vector<IRole*> RoleBehaviourController::splashTargets(IRole* main, float radius, int count) const {
    if (!main || count <= 0) return {};
    std::vector<IRole*> hit{main};
    if (count == 1 || !enemies_) return hit;

    for (auto* role : enemies_->items()) {
        if (int(hit.size()) == count) break;
        if (!role || role == main || !role->CanBeAttackTarget()) continue;
        // Distances are squared, so a radius of 3 reaches those at 9 or less. A radius of 0 sets
        // no limit.
        bool isNear = radius == 0 || main->DistanceToRole(role) <= radius * radius;
        if (isNear && !role_.IsBarrierToRole(*role)) hit.push_back(role);
    }
    return hit;
}

// An attack shoots when the model has a special attack of the same number, which says what flies.
void RoleBehaviourController::applyActionHit(const SkillActionNode& node) {
    int count = saturate<int>(role_.Properties.SplashCount());
    // The code one after Attack1 looks for the code one after SpecialAttack1, and so on, so both
    // have to be numbered in the same order.
    int special = node.EventCode - Action::Attack1 + Action::SpecialAttack1;
    if (actions().Has(special)) {
        bool isAtEach = int(node.Param(NodeParam::ShootMotion)) == ShotCode::AtEachTarget;
        return shoot(special, isAtEach ? count : 1);
    }

    TriggerAttackVariant(node.EventCode);
    applyRadiusHit(role_.Properties.SplashRadius(), count, {}, node.Param(NodeParam::DamageFactor));
}

void RoleBehaviourController::shoot(int action, int mostTargets) {
    role_.UpdateEffects();
    if (!hub_ || !AttackTarget()) return;

    for (auto* target : splashTargets(AttackTarget(), role_.Properties.SplashRadius(), mostTargets))
        hub_->ApplyActionRow(actions(), action, role_, *target);
    // Played once, however many were shot at.
    hub_->PlayAction(actions(), action, role_);
}

void RoleBehaviourController::applyRadiusHit(float radius, int count, const std::optional<TypedValue>& value,
                                             float factor) {
    for (auto* target : splashTargets(AttackTarget(), radius, count)) role_.AttackTarget(*target, value, factor);
    if (hub_ && shownAction_) hub_->PlayHit(actions(), shownAction_, role_);
}

// ---- being hit ----

void RoleBehaviourController::OnKilledBy(IRole& attacker) {
    // Only a role that answers with a skill takes its killer as its target.
    if (TrySkillTrigger(SkillEvent::Killed)) targets_.AttackSlot.SetTarget(&attacker);
}

void RoleBehaviourController::OnDamaged() {
    // Skills that wait for damage get their turn before those that damage ends are ended.
    TrySkillTrigger(SkillEvent::Damaged);
    EndSkillsForTrigger(SkillEvent::Damaged);
}

void RoleBehaviourController::ReactToHit(RoleHitOutcome outcome) {
    if (role_.Life.IsDead) return;
    switch (outcome) {
        case RoleHitOutcome::HangBack: return ChangeToHitReaction1();
        case RoleHitOutcome::Dizzy: return ChangeToHitReaction2();
        case RoleHitOutcome::Repulsed: return ChangeToHitReaction3();
        default:
            // Other outcomes interrupt the role only if its model has a motion for them; else it
            // goes on with what it was doing.
            if (role_.HasAction(Action::Hurt)) ChangeToHurt();
    }
}

}  // namespace pelagor
