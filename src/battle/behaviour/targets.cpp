#include "battle/behaviour/targets.h"

#include "battle/behaviour/controller.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"

#include <algorithm>
#include <bit>

namespace pelagor {

namespace {

// The nearest of those that came by; of equally near ones the first in the list.
struct CombatCandidate {
    IRole* nearest = nullptr;
    float distance = NoDistance;
    int number = 0;

    bool beats(float d, int n) const { return d > distance || (d == distance && n >= number); }
    void offer(const IRole& seeker, IRole& role, float d, int n) {
        if (beats(d, n) || seeker.IsBarrierToRole(role)) return;
        nearest = &role;
        distance = d;
        number = n;
    }
    IRole* within(float reach) const { return distance <= reach ? nearest : nullptr; }
};

// By a role's kind, in a game without coefficients.
constexpr int kindMasks[] = {1, 1, 3, 5, 1, 1};

// Its own mask, and what the coefficients add for its way of moving and its kind.
int reachableFlags(const IRole& role) {
    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    int flags = role.Properties.RoleFlags(), kind = role.RoleKind();
    int mask = role.DataRole->Attrs.Whole(RoleAttr::TargetMask) | (flags & StandsStillFlag);
    bool movesInOneWay = std::has_single_bit(unsigned(flags)) && flags <= 32;
    if (!coefficients.IsLoaded()) {
        if (movesInOneWay) mask |= flags;
        return kind >= 0 && kind <= 5 ? mask | kindMasks[kind] : mask;
    }
    if (movesInOneWay) mask |= int(coefficients.Get(Coefficient::ModeMask + std::countr_zero(unsigned(flags))));
    return mask | int(coefficients.Get(Coefficient::KindMask + (kind >= 1 && kind <= 5 ? kind : 0)));
}

}  // namespace

// ---- one of them ----

RoleTargetTracker::State RoleTargetTracker::TargetState() const {
    if (!target_) return None;
    return target_->Life.IsDead ? Dead : Alive;
}

float RoleTargetTracker::UpdateDistance() { return distance_ = owner_.DistanceToRole(target_); }

bool RoleTargetTracker::IsDueForCheck() {
    auto& clock = owner_.Context.Clock;
    if (target_ && !clock.Passed(nextCheck_)) return false;
    nextCheck_ = clock.After(1);
    return true;
}

void RoleTargetTracker::SetTarget(IRole* role) {
    if (role != target_) {
        if (registers_ && target_ && target_->Controller) target_->Controller->RemoveAttacker(owner_);
        target_ = role;
        bool isAttacker = registers_ && owner_.IsUnitKind && !owner_.Life.IsDead;
        if (isAttacker && role && role->Controller) role->Controller->AddAttacker(owner_);
        nextCheck_ = owner_.Context.Clock.After(1);
    }
    UpdateDistance();
}

// ---- all ----

Targets::Targets(IRole& role)
    : AttackSlot(role, true), ChaseSlot(role, false), ForcedSlot(role, false), role_(role), reachableFlags_(reachableFlags(role)) {}

void Targets::Clear() {
    AttackSlot.ClearTarget();
    ChaseSlot.ClearTarget();
    ForcedSlot.ClearTarget();
}

bool Targets::AttackHolds(bool isAttacking) {
    auto* target = AttackSlot.Target();
    if (!target || !target->CanBeAttackTarget() || role_.IsBarrierToRole(*target)) return false;
    if (!AttackSlot.IsDueForCheck()) return true;
    return AttackSlot.UpdateDistance() <= role_.Properties.AttackDistanceSquared() && isAttacking;
}

void Targets::Search(const RoleList& roles) {
    auto nearest = [&](bool isLowPriority, float farthest) {
        CombatCandidate best;
        roles.ExecuteNearFirst(role_, isLowPriority, farthest, [&](IRole& other, int number, float distance) {
            if (!other.AsTarget.AcceptsAttacker() || !CanReach(other) || best.beats(distance, number)) return;
            if (&other == &role_ || !other.CanBeAttackTarget()) return;
            best.offer(role_, other, distance, number);
            farthest = std::min(farthest, best.distance);
        });
        return best;
    };
    // Some are only attacked when nobody else is in reach, and only followed when nobody else is in sight.
    float reach = role_.Properties.AttackDistanceSquared(), sight = role_.Properties.SightSquared();
    auto wanted = nearest(false, sight);
    CombatCandidate other;
    if (!wanted.within(reach)) other = nearest(true, wanted.nearest ? std::min(reach, sight) : sight);
    AttackSlot.SetTarget(wanted.within(reach) ? wanted.nearest : other.within(reach));
    ChaseSlot.SetTarget(wanted.nearest ? wanted.nearest : other.nearest);
}

void Targets::SearchNearest(const RoleList& roles) {
    auto& clock = role_.Context.Clock;
    bool isAttacking = false;  // they only cast
    if (AttackHolds(isAttacking) || !clock.Passed(nextSearch_)) return;
    nextSearch_ = clock.After(0.2f);
    CombatCandidate best;
    int number = 0;
    for (auto* other : roles.items()) {
        if (!other || !other->CanBeAttackTarget() || other->IsTowerKind) continue;
        best.offer(role_, *other, role_.DistanceToRole(other), ++number);
    }
    ChaseSlot.SetTarget(best.nearest);
    AttackSlot.SetTarget(best.within(role_.Properties.AttackDistanceSquared()));
}

}  // namespace pelagor
