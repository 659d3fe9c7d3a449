// What an action begins on a role: effects and sounds, in groups.
// When the head of a group is over, the next group begins.
#pragma once
#include "battle/linked_list.h"
#include "battle/subsystem.h"
#include "engine/objects/geometry.h"

#include <optional>

namespace pelagor {

class IRole;
class SkillActionNode;

// One effect or sound.
class RoleActionNodeLink : public BattleObject {
public:
    RoleActionNodeLink(IRole& target, const SkillActionNode& node, bool isHead, std::optional<double> endsAt)
        : Target(target), Node(node), IsHead(isHead), endsAt_(endsAt) {}

    IRole& Target;
    const SkillActionNode& Node;
    const bool IsHead;

    virtual bool EndsWithAction() const { return false; }  // of its role
    virtual void Update() {}
    virtual void Finish() { isFinished_ = true; }
    bool IsFinished() const { return isFinished_; }
    bool IsOver() const;                                   // whether its time has passed

private:
    const std::optional<double> endsAt_;                   // none: its role ends it
    bool isFinished_ = false;
};

class BattleChainSystem : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void Update() override;
    void Release() override;

protected:
    void Start(const SkillActionNode* node, IRole& role, std::optional<Vec3> at = {});  // and what begins with it

private:
    virtual RoleActionNodeLink& begin(const SkillActionNode& node, IRole& role, std::optional<Vec3> at,
                                      bool isHead) = 0;
    void add(RoleActionNodeLink& link);
    void remove(RoleActionNodeLink& link);

    PGLinkedList<RoleActionNodeLink> live_;
};

}  // namespace pelagor
