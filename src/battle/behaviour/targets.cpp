#include "battle/behaviour/targets.h"

#include "battle/behaviour/controller.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"

#include <algorithm>
#include <bit>

namespace pelagor {

namespace {

// The nearest of the roles that were offered; of equally near ones the first in the list.
struct CombatCandidate {
    IRole* nearest = nullptr;
    float distance = NoDistance;
    int number = 0;

    bool beats(float otherDistance, int otherNumber) const {
        return otherDistance > distance || (otherDistance == distance && otherNumber >= number);
    }
    void offer(const IRole& seeker, IRole& role, float itsDistance, int itsNumber) {
        if (beats(itsDistance, itsNumber) || seeker.IsBarrierToRole(role)) return;
        nearest = &role;
        distance = itsDistance;
        number = itsNumber;
    }
    IRole* within(float reach) const { return distance <= reach ? nearest : nullptr; }
};

// Which ways of moving each kind of role can reach, in a game without coefficients.
constexpr int kindMasks[] = {1, 1, 3, 5, 1, 1};
constexpr int lastKind = int(std::size(kindMasks)) - 1;

// The role's own mask, and what the coefficients add for its way of moving and its kind.
int reachableFlags(const IRole& role) {
    constexpr int lastWay = 32;
    int flags = role.Properties.RoleFlags();
    int kind = role.RoleKind();
    bool movesInOneWay = std::has_single_bit(unsigned(flags)) && flags <= lastWay;
    int mask = role.DataRole->Attrs.Whole(RoleAttr::TargetMask) | (flags & StandsStillFlag);

    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    if (!coefficients.IsLoaded()) {
        if (movesInOneWay) mask |= flags;
        bool isKnown = kind >= 0 && kind <= lastKind;
        return isKnown ? mask | kindMasks[kind] : mask;
    }

    if (movesInOneWay) {
        int way = std::countr_zero(unsigned(flags));
        mask |= int(coefficients.Get(Coefficient::ModeMask + way));
    }
    int row = kind >= 1 && kind <= lastKind ? kind : 0;  // all others share the first one
    return mask | int(coefficients.Get(Coefficient::KindMask + row));
}

}  // namespace

// ---- one target ----

RoleTargetTracker::State RoleTargetTracker::TargetState() const {
    if (!target_) return None;
    return target_->Life.IsDead ? Dead : Alive;
}

float RoleTargetTracker::UpdateDistance() {
    distance_ = owner_.DistanceToRole(target_);
    return distance_;
}

bool RoleTargetTracker::IsDueForCheck() {
    auto& clock = owner_.Context.Clock;
    if (target_ && !clock.Passed(nextCheck_)) return false;
    nextCheck_ = clock.After(1);
    return true;
}

void RoleTargetTracker::SetTarget(IRole* role) {
    if (role != target_) change(role);
    UpdateDistance();
}

void RoleTargetTracker::change(IRole* role) {
    if (registers_ && target_ && target_->Controller) target_->Controller->RemoveAttacker(owner_);
    target_ = role;
    bool isAttacker = registers_ && owner_.IsUnitKind && !owner_.Life.IsDead;
    if (isAttacker && role && role->Controller) role->Controller->AddAttacker(owner_);
    nextCheck_ = owner_.Context.Clock.After(1);
}

// ---- all targets of a role ----

constexpr bool registers = true;  // with the target, which takes only so many attackers

Targets::Targets(IRole& role)
    : AttackSlot(role, registers),
      ChaseSlot(role, !registers),
      ForcedSlot(role, !registers),
      role_(role),
      reachableFlags_(reachableFlags(role)) {}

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
    enum Priority { High, Low };
    auto nearest = [&](Priority priority, float farthest) {
        CombatCandidate best;
        auto look = [&](IRole& other, int number, float distance) {
            if (!other.AsTarget.AcceptsAttacker() || !CanReach(other) || best.beats(distance, number)) return;
            if (&other == &role_ || !other.CanBeAttackTarget()) return;
            best.offer(role_, other, distance, number);
            farthest = std::min(farthest, best.distance);  // those behind it needn't be visited any more
        };
        roles.ExecuteNearFirst(role_, priority == Low, farthest, look);
        return best;
    };

    float reach = role_.Properties.AttackDistanceSquared();
    float sight = role_.Properties.SightSquared();
    auto first = nearest(High, sight);

    // Some are only attacked when nobody else is in reach, and only followed when nobody else is in sight.
    CombatCandidate second;
    if (!first.within(reach)) second = nearest(Low, first.nearest ? std::min(reach, sight) : sight);
    AttackSlot.SetTarget(first.within(reach) ? first.nearest : second.within(reach));
    ChaseSlot.SetTarget(first.nearest ? first.nearest : second.nearest);
}

void Targets::SearchNearest(const RoleList& roles) {
    auto& clock = role_.Context.Clock;
    bool isAttacking = false;  // soul stones only cast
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
