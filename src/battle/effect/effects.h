// Glows, bursts and clouds that an action puts on a role or at a place. They last as long as their node says, and then begin the
// next one of its chain. They change nobody's numbers.
#pragma once
#include "battle/body.h"
#include "battle/linked_list.h"
#include "battle/manager/subsystem.h"

namespace pelagor {

class IRole;
class SkillActionNode;

class IEffect : public BattleObject {
public:
    IEffect(IRole& target, const SkillActionNode& node, bool isHead);

    IRole& Target;
    const SkillActionNode& Node;
    const bool IsHead;                        // of a group: the chain goes on when this one ends
    std::unique_ptr<IBattleObjectView> View;

    bool EndsWithAction() const;              // of its role
    void Finish() { isFinished_ = true; }     // taken away with the next look at all effects
    bool IsFinished() const { return isFinished_; }

private:
    friend class BattleEffectSystem;
    double endsAt_ = 0;                       // 0: not by time
    bool isFinished_ = false;
};

class BattleEffectSystem : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void ApplyEffect(const SkillActionNode* node, IRole& role, std::optional<Vec3> at = {});  // and what begins with it
    void Update() override;
    void Release() override;

private:
    PGLinkedList<IEffect> live_;
};

}  // namespace pelagor
