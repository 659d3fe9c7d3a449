// Whom a role attacks, whom it walks to, and where it stands for that.
#include "battle/behaviour/controller.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill.h"
#include "battle/skill/skill_set.h"
#include "config/all_tables.h"

#include <algorithm>

namespace pelagor {

namespace {

// The nearest of those that came by; of equally near ones the first in the list.
struct CombatCandidate {
    IRole* nearest = nullptr;
    float distance = noDistance;
    int number = 0;

    // True when the one already held stays. With distance 4 and number 2 held, an offer of 4 and 1
    // wins, and one of 4 and 3 loses.
    bool beats(float d, int n) const { return d > distance || (d == distance && n >= number); }
    void offer(const IRole& seeker, IRole& role, float d, int n) {
        if (beats(d, n) || seeker.IsBarrierToRole(role)) return;
        nearest = &role;
        distance = d;
        number = n;
    }
    IRole* within(float reach) const { return distance <= reach ? nearest : nullptr; }
};

}  // namespace

RoleTargetTracker::State RoleTargetTracker::TargetState() const {
    if (!target_) return None;
    return target_->Life.IsDead ? Dead : Alive;
}

float RoleTargetTracker::UpdateDistance() { return distance_ = owner_.DistanceToRole(target_); }

// Asking has an effect: a true answer begins the next second. An empty slot is due at each call.
bool RoleTargetTracker::IsDueForCheck() {
    auto& clock = owner_.Context.Clock;
    if (target_ && !clock.Passed(nextCheck_)) return false;
    nextCheck_ = clock.After(1);
    return true;
}

void RoleTargetTracker::SetTarget(IRole* role) {
    if (role != target_) {
        // Doesn't ask whether the owner lives, as it may have died since it was added.
        if (registers_ && target_ && target_->Controller) target_->Controller->RemoveAttacker(owner_);
        target_ = role;
        if (registers_ && role && role->Controller && !owner_.Life.IsDead && owner_.IsUnitKind) role->Controller->AddAttacker(owner_);
        nextCheck_ = owner_.Context.Clock.After(1);
    }
    // Measured even when the role stays the same, and for an empty slot too, so DistanceToRole()
    // has to take null.
    UpdateDistance();
}

void RoleBehaviourController::ClearTargets() {
    attackSlot_.ClearTarget();
    chaseSlot_.ClearTarget();
    forcedSlot_.ClearTarget();
    // Only a follower forgets its merge here; a leader keeps the members that walk to it.
    if (Merge.leader) Merge = {};
}

void RoleBehaviourController::AddAttacker(const IRole& attacker) {
    attackers_.insert(attacker.InstanceID);
    role_.AsTarget.attackers = AttackerCount();
}

bool RoleBehaviourController::IsReserved() const {
    return Merge.leader || !role_.Context.Clock.Passed(Merge.reservedUntil) || has(SkillAction::Occupied);
}

void RoleBehaviourController::searchTargets(const RoleList& roles) {
    // Read anew before the calls below compare with it. Ranges and distances here are squared.
    attackRange_ = role_.Properties.AttackDistanceSquared();
    // The order is a ranking: a taunt goes before a merge, and both before the role's own choice.
    if (forcedTargetHolds() || followMergeLeader() || attackTargetHolds()) return;

    if (hasTurnedSides_) roles.NotePlaces();  // its own side moves in this very frame
    auto nearest = [&](bool isLowPriority, float farthest) {
        CombatCandidate best;
        roles.ExecuteNearFirst(role_, isLowPriority, farthest, [&](IRole& other, int number, float distance) {
            if (!other.AsTarget.acceptsAttacker() || !MayTarget(other) || best.beats(distance, number)) return;
            // With turned sides the role itself is in the list.
            if (&other == &role_ || !other.CanBeAttackTarget()) return;
            best.offer(role_, other, distance, number);
            farthest = std::min(farthest, best.distance);
        });
        return best;
    };
    // Some are only attacked when nobody else is in reach, and only followed when nobody else is in sight.
    float sight = role_.Properties.SightSquared();
    auto wanted = nearest(false, sight);
    CombatCandidate other;
    // Say the attack range is 4 and sight 100. With an ordinary enemy at 50 the second search goes
    // only as far as 4: somebody of low priority at 3 is attacked, while the ordinary one stays
    // the chase target. With no ordinary enemy in sight it goes to 100, and one at 50 is chased.
    if (!wanted.within(attackRange_)) other = nearest(true, wanted.nearest ? std::min(attackRange_, sight) : sight);
    attackSlot_.SetTarget(wanted.within(attackRange_) ? wanted.nearest : other.within(attackRange_));
    chaseSlot_.SetTarget(wanted.nearest ? wanted.nearest : other.nearest);
}

bool RoleBehaviourController::attackTargetHolds() {
    auto* target = attackSlot_.Target();
    if (!target || !target->CanBeAttackTarget() || role_.IsBarrierToRole(*target)) return false;
    // Between checks the target is kept without measuring. When a check is due it must be in range
    // and the role attacking or resting, or a new search begins.
    if (!attackSlot_.IsDueForCheck()) return true;
    bool isAttacking = state_ && (state_->Kind == StateKind::Attack || state_->Kind == StateKind::Cooldown);
    return attackSlot_.UpdateDistance() <= attackRange_ && isAttacking;
}

bool RoleBehaviourController::forcedTargetHolds() {
    auto* target = forcedSlot_.Target();
    if (!target) return false;
    if (role_.Context.Clock.Passed(forcedUntil_) || !target->CanBeAttackTarget() || role_.IsBarrierToRole(*target)) {
        ClearTargets();
        return false;
    }
    // Out of range the slot is emptied, which keeps the forced chase walking; once filled, it
    // leads to the attack.
    attackSlot_.SetTarget(forcedSlot_.UpdateDistance() <= attackRange_ ? target : nullptr);
    return true;
}

void RoleBehaviourController::ForceTarget(IRole& target, double until) {
    // canEnter() treats MergeWalk as it does ForcedChase, so a role that is frozen, controlled or
    // locked in a merge can't be taunted.
    if (!target.CanBeAttackTarget() || role_.IsBarrierToRole(target) || !canEnter(StateKind::MergeWalk)) return;
    ClearTargets();
    forcedSlot_.SetTarget(&target);
    forcedUntil_ = until;
    ChangeToForcedChase();
}

void RoleBehaviourController::TauntAround(const ISkill& skill, IRole* first, int count, float range) {
    if (!enemies_) return;
    std::vector<std::pair<float, IRole*>> near;
    // The negative distance puts this one at the head of the sorted list, however far away it is.
    if (first) near.emplace_back(-noDistance, first);
    for (auto* role : enemies_->items()) {
        if (!role || role == first || !role->CanBeAttackTarget() || role_.IsBarrierToRole(*role)) continue;
        if (float distance = role_.DistanceToRole(role); distance <= range * range) near.emplace_back(distance, role);
    }
    std::ranges::stable_sort(near, {}, &std::pair<float, IRole*>::first);
    for (auto& [distance, role] : near) {
        // A role that doesn't heed the taunt uses up a place in the count as well.
        if (count-- <= 0) return;
        if (role->Controller) role->Controller->ForceTarget(role_, skill.KeepUntil);
    }
}

// ---- soul stones ----

void RoleBehaviourController::refreshTargets() {
    if (!role_.SkillSet || role_.SkillSet->Slots().empty()) return;
    // The first skill decides whom to look for. A target kind that neither branch knows leaves the
    // slots as they are.
    int kind = role_.SkillSet->Slots().front()->TargetKind();
    auto* roles = kind == SkillTarget::Ally ? allies_ : enemies_;
    if (kind == SkillTarget::Self) {
        attackSlot_.SetTarget(&role_);
        chaseSlot_.SetTarget(&role_);
    } else if (kind >= SkillTarget::Ally && kind <= SkillTarget::Struck && roles) {
        searchNearest(*roles);
    }
}

void RoleBehaviourController::searchNearest(const RoleList& roles) {
    attackRange_ = role_.Properties.AttackDistanceSquared();
    auto& clock = role_.Context.Clock;
    if (attackTargetHolds() || !clock.Passed(nextSearch_)) return;
    nextSearch_ = clock.After(0.2f);
    CombatCandidate best;
    int number = 0;
    // No limit of sight here, unlike in searchTargets(). Of equally near roles the first in the
    // list stays.
    for (auto* other : roles.items())
        if (other && other->CanBeAttackTarget() && !other->IsTowerKind) best.offer(role_, *other, role_.DistanceToRole(other), ++number);
    chaseSlot_.SetTarget(best.nearest);
    attackSlot_.SetTarget(best.within(attackRange_));
}

// ---- places around a role ----

int RoleBehaviourController::GetSlot(const IRole& attacker) {
    if (auto known = slots_.find(attacker.InstanceID); known != slots_.end()) return known->second;
    // There are eight places, in random order. A ninth attacker finds none left, so all eight are
    // dealt out again and places are shared.
    if (freeSlots_.empty()) {
        freeSlots_ = {0, 1, 2, 3, 4, 5, 6, 7};
        for (auto& slot : freeSlots_) std::swap(slot, freeSlots_[std::size_t(role_.Context.Chance.below(0, 8))]);
    }
    int slot = freeSlots_.back();
    freeSlots_.pop_back();
    return slots_[attacker.InstanceID] = slot;
}

void RoleBehaviourController::RemoveAttacker(const IRole& attacker) {
    attackers_.erase(attacker.InstanceID);
    role_.AsTarget.attackers = AttackerCount();
    auto slot = slots_.find(attacker.InstanceID);
    if (slot == slots_.end()) return;
    // GetSlot() takes from the back, so the next newcomer gets this place.
    freeSlots_.push_back(slot->second);
    slots_.erase(slot);
}

// The main target comes first and counts: a count of 3 gives it and the first two others in the
// list that fit, which need not be the nearest.
std::vector<IRole*> RoleBehaviourController::splashTargets(IRole* main, float radius, int count) const {
    if (!main || count <= 0) return {};
    std::vector<IRole*> hit{main};
    if (count == 1 || !enemies_) return hit;
    for (auto* role : enemies_->items()) {
        if (int(hit.size()) == count) break;
        if (!role || role == main || !role->CanBeAttackTarget()) continue;
        bool isNear = radius == 0 || main->DistanceToRole(role) <= radius * radius;
        if (isNear && !role_.IsBarrierToRole(*role)) hit.push_back(role);
    }
    return hit;
}

}  // namespace pelagor
