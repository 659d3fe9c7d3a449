// Whom a role attacks, whom it walks to, and whom it is forced to follow.
#pragma once
#include "battle/role.h"

namespace pelagor {

// One target of a role, and how far away it is: squared, like all distances of a battle.
class RoleTargetTracker {
public:
    enum State { None, Alive, Dead };

    RoleTargetTracker(IRole& owner, bool registersAsAttacker) : owner_(owner), registers_(registersAsAttacker) {}

    IRole* Target() const { return target_; }
    State TargetState() const;
    bool HasLiveTarget() const { return TargetState() == Alive; }
    float Distance() const { return distance_; }
    float UpdateDistance();
    bool IsDueForCheck();          // once a second, and always without a target
    void SetTarget(IRole* role);   // the same one again only brings the distance up to date
    void ClearTarget() { SetTarget(nullptr); }

private:
    void change(IRole* role);

    IRole& owner_;
    IRole* target_ = nullptr;
    bool registers_;               // the target knows who attacks it
    float distance_ = NoDistance;
    double nextCheck_ = 0;
};

class Targets {
public:
    explicit Targets(IRole& role);

    RoleTargetTracker AttackSlot, ChaseSlot, ForcedSlot;

    bool CanReach(const IRole& target) const {   // not everybody can reach what flies or digs
        return !target.IsUnitKind || (target.AsTarget.Flags & reachableFlags_);
    }
    bool AttackHolds(bool isAttacking);          // true: the role keeps its target and needn't search
    void Search(const RoleList& roles);          // as fighters do
    void SearchNearest(const RoleList& roles);   // as soul stones do
    void Clear();

private:
    IRole& role_;
    const int reachableFlags_;                   // of roles that this one may attack
    double nextSearch_ = 0;
};

}  // namespace pelagor
