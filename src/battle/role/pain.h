// What damage does to a role besides hurting it: others may bear a part, and enough of it brings supplies or shortens a
// cooldown. Skills set this up, and it holds while the role is under them.
#pragma once
#include "config/reading/typed_value.h"

namespace pelagor {

class IRole;
class SkillTargetSelector;

class RolePain {
public:
    explicit RolePain(IRole& role) : role_(role) {}

    void SetDamageShare(IRole* role, TypedValue value) { share_ = {role, value}; }
    float ShareDamage(float amount);                                    // what is left for this role
    void SetDamageEvent(TypedValue step, float value);                  // supplies for each such step
    void SetDamageSkill(TypedValue step, TypedValue value, int event);  // shortens the cooldown of the event's skill
    void AccumulateDamage(int amount);

private:
    struct Threshold {
        int step = 0, sum = 0;
        int add(int amount);  // how often it was reached
    };
    int stepOf(TypedValue value) const;

    IRole& role_;
    struct {
        IRole* role = nullptr;
        TypedValue value;
    } share_;
    Threshold supplies_, cooldown_;
    float suppliesRate_ = 0;
    TypedValue cooldownValue_;
    SkillTargetSelector* cooldownSkill_ = nullptr;
};

}  // namespace pelagor
