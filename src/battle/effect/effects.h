// Glows, bursts and clouds that an action puts on a role or at a place. They last as long as their node says, and then the next
// one of its chain begins. They change nobody's numbers.
#pragma once
#include "battle/linked_list.h"
#include "battle/subsystem.h"
#include "battle/views.h"

namespace pelagor {

class IEffect : public BattleObject {
public:
    IEffect(IRole& target, const SkillActionNode& node, bool isHead);

    IRole& Target;
    const SkillActionNode& Node;
    const bool IsHead;                             // of a group: the chain goes on when this one is over
    std::unique_ptr<IBattleObjectView> View;

    bool EndsWithAction() const;                   // of its role
    bool IsOver() const;                           // by time
    void Finish();
    bool IsFinished() const { return isFinished_; }

private:
    std::optional<double> endsAt_;
    bool isFinished_ = false;
};

class BattleEffectSystem : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void ApplyEffect(const SkillActionNode* node, IRole& role, std::optional<Vec3> at = {});  // and what begins with it
    void Update() override;
    void Release() override;

private:
    void begin(const SkillActionNode& node, IRole& role, std::optional<Vec3> at, bool isHead);

    PGLinkedList<IEffect> live_;
};

}  // namespace pelagor
