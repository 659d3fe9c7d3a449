// The sounds of a battle. However many strike at once, one sound is heard at most every half second.
#pragma once
#include "battle/linked_list.h"
#include "battle/subsystem.h"

#include <string>
#include <unordered_map>

namespace pelagor {

class SkillActionNode;

// One sound of a role. When its time is over the next one of the chain begins.
class RoleActionNodeLink : public BattleObject {
public:
    RoleActionNodeLink(IRole& role, const SkillActionNode& node, bool isHead);

    IRole& Role;
    const SkillActionNode& Node;
    const bool IsHead;
    const double EndsAt;
    void Finish() { isFinished_ = true; }
    bool IsFinished() const { return isFinished_; }

private:
    bool isFinished_ = false;
};

class ThrottledBattleSoundQueue : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void Play(const SkillActionNode* node, IRole& role);  // and what begins with it
    void Update() override;
    void Release() override;

private:
    void begin(const SkillActionNode& node, IRole& role, bool isHead);

    PGLinkedList<RoleActionNodeLink> live_;
    std::unordered_map<std::string, double> silentUntil_;
};

}  // namespace pelagor
