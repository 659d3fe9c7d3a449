#include "battle/behaviour/merge.h"

#include "battle/behaviour/controller.h"
#include "battle/skill/skill.h"
#include "battle/skill/skill_set.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr float usualRange = 6;
constexpr float arrived = 1;     // squared
constexpr float claimLasts = 3;  // seconds, after which the members of a cast that came to nothing are free

// "@82=range,role,level,code,code…": whom the skill needs besides its caster.
std::vector<int> neededRoles(const SkillEffectSpec& merge) {
    constexpr std::size_t firstCode = 3;
    std::vector<int> codes;
    for (std::size_t i = firstCode; i < merge.Values.size(); ++i) codes.push_back(int(merge.Values[i].Value.Value));
    return codes;
}

}  // namespace

bool RoleBehaviourController::IsReserved() const {
    return Merge.Leader || !role_.Context.Clock.Passed(Merge.ReservedUntil) || hasSkill(SkillAction::Occupied);
}

bool RoleBehaviourController::canClaim(const IRole& role, float range) const {
    if (&role == &role_ || !role.Controller || role.Controller->IsReserved()) return false;
    bool isNear = role_.DistanceToRole(&role) <= range * range && !role_.IsBarrierToRole(role);
    return isNear && role.Controller->kind_ == ControllerKind::Combat && role.MoveSpeed() > 0;
}

// A skill for several roles is only cast when all of them are near. They are claimed then.
bool RoleBehaviourController::claimMembers(const SkillTargetSelector& selector) {
    auto* merge = selector.SkillData->ApplyList.Find(SkillAction::ReplaceByMerge);
    if (!merge) return true;
    Merge.Members.clear();
    if (!allies_) return false;

    float range = merge->Values.ValueAt(0, usualRange);
    std::vector<IRole*> found;
    for (int code : neededRoles(*merge)) {
        auto fits = [&](IRole* role) {
            if (!role || role->RoleCode() != code) return false;
            bool isFoundAlready = std::ranges::find(found, role) != found.end();
            return !isFoundAlready && canClaim(*role, range);
        };
        auto role = std::ranges::find_if(allies_->items(), fits);
        if (role == allies_->items().end()) return false;
        found.push_back(*role);
    }

    for (auto* member : found) member->Controller->Merge.ReservedUntil = role_.Context.Clock.After(claimLasts);
    Merge.Members = std::move(found);
    return !Merge.Members.empty();
}

void RoleBehaviourController::StartMerge(const ISkill& skill) {
    for (auto* member : Merge.Members) {
        auto& controller = *member->Controller;
        if (member->Life.IsDead || controller.Merge.IsLocked) continue;

        controller.Merge.Leader = &role_;
        controller.targets_.AttackSlot.ClearTarget();
        controller.targets_.ChaseSlot.ClearTarget();
        controller.ChangeToMergeWalk();
        bool isComing = controller.Merge.Leader != nullptr;  // a member that can't walk has forgotten it, see turn()
        controller.Merge.IsLocked = isComing;
    }
    Merge.IsLocked = true;
    Merge.Skill = skill.InstanceID;
}

bool RoleBehaviourController::AwaitsMembers() {
    auto hasLeft = [&](IRole* member) { return member->Life.IsDead || member->Controller->Merge.Leader != &role_; };
    std::erase_if(Merge.Members, hasLeft);
    return !Merge.Members.empty();
}

// Members go on with their lives when nobody expects them any more.
bool RoleBehaviourController::followMergeLeader() {
    auto* leader = Merge.Leader;
    if (!leader) return false;

    auto& expected = leader->Controller->Merge.Members;
    bool isExpected = std::ranges::find(expected, &role_) != expected.end();
    if (!isExpected) Merge = {};
    else if (role_.DistanceToRole(leader) <= arrived) role_.DestroyMe();
    return isExpected;
}

}  // namespace pelagor
