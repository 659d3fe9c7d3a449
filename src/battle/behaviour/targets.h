// A role that another one attacks or walks to, and how far it is.
#pragma once
#include "battle/body.h"

namespace pelagor {

class IRole;

class RoleTargetTracker {
public:
    enum State { None, Alive, Dead };

    RoleTargetTracker(IRole& owner, bool registersAsAttacker) : owner_(owner), registers_(registersAsAttacker) {}

    IRole* Target() const { return target_; }
    State TargetState() const;
    float Distance() const { return distance_; }
    float UpdateDistance();
    bool IsDueForCheck();          // once a second, and always without a target
    void SetTarget(IRole* role);   // the same one again only brings the distance up to date
    void ClearTarget() { SetTarget(nullptr); }

private:
    IRole& owner_;
    IRole* target_ = nullptr;
    bool registers_;               // the target knows who attacks it
    float distance_ = noDistance;
    double nextCheck_ = 0;
};

}  // namespace pelagor
