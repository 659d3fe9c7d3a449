#include "battle/behaviour/merge.h"

#include "battle/behaviour/controller.h"
#include "battle/skill/skill.h"
#include "battle/skill/skill_set.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr float usualRange = 6, arrived = 1;  // the second one squared
constexpr float claimLasts = 3;               // seconds: a cast that comes to nothing lets go

// "@82=range,role,level,code,code…": whom the skill needs besides its caster.
std::vector<int> neededRoles(const SkillEffectSpec& merge) {
    std::vector<int> codes;
    for (std::size_t i = 3; i < merge.Values.size(); ++i) codes.push_back(int(merge.Values[i].Value.Value));
    return codes;
}

}  // namespace

bool RoleBehaviourController::IsReserved() const {
    return Merge.leader || !role_.Context.Clock.Passed(Merge.reservedUntil) || has(SkillAction::Occupied);
}

// A skill for several roles is only cast when all of them are near. They are claimed then.
bool RoleBehaviourController::claimMembers(const SkillTargetSelector& selector) {
    auto* merge = selector.SkillData->ApplyList.Find(SkillAction::ReplaceByMerge);
    if (!merge) return true;
    Merge.members.clear();
    if (!allies_) return false;
    float range = merge->Values.ValueAt(0, usualRange);
    std::vector<IRole*> found;
    for (int code : neededRoles(*merge)) {
        auto fits = [&](IRole* role) {
            if (!role || role == &role_ || role->RoleCode() != code || !role->Controller) return false;
            bool isFree = !role->Controller->IsReserved() && std::ranges::find(found, role) == found.end();
            bool isNear = role_.DistanceToRole(role) <= range * range && !role_.IsBarrierToRole(*role);
            return isFree && isNear && role->MoveSpeed() > 0;
        };
        auto role = std::ranges::find_if(allies_->items(), fits);
        if (role == allies_->items().end()) return false;
        found.push_back(*role);
    }
    for (auto* member : found) member->Controller->Merge.reservedUntil = role_.Context.Clock.After(claimLasts);
    Merge.members = std::move(found);
    return !Merge.members.empty();
}

void RoleBehaviourController::StartMerge(const ISkill& skill) {
    for (auto* member : Merge.members) {
        auto& controller = *member->Controller;
        if (member->Life.IsDead || controller.Merge.isLocked) continue;
        controller.Merge.leader = &role_;
        controller.targets_.AttackSlot.ClearTarget();
        controller.targets_.ChaseSlot.ClearTarget();
        controller.ChangeToMergeWalk();
        bool isComing = controller.Merge.leader != nullptr;  // whoever can't walk now has forgotten the leader again, see turn()
        controller.Merge.isLocked = isComing;
    }
    Merge.isLocked = true;
    Merge.skill = skill.InstanceID;
}

// The leader waits until all members have come or fallen. Members go on with their lives when nobody expects them any more.
bool RoleBehaviourController::followMergeLeader() {
    auto* leader = Merge.leader;
    if (!leader) {
        auto hasLeft = [&](IRole* member) { return member->Life.IsDead || member->Controller->Merge.leader != &role_; };
        if (Merge.isLocked) std::erase_if(Merge.members, hasLeft);
        Merge.isComplete = Merge.isLocked && Merge.members.empty();
        return false;
    }
    auto& expected = leader->Controller->Merge.members;
    bool isExpected = std::ranges::find(expected, &role_) != expected.end();
    if (!isExpected) Merge = {};
    else if (role_.DistanceToRole(leader) <= arrived) role_.DestroyMe();
    return isExpected;
}

}  // namespace pelagor
