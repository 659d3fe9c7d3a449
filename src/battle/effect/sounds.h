// The sounds of a battle. However many strike at once, one sound is heard at most every half second.
#pragma once
#include "battle/linked_list.h"
#include "battle/manager/subsystem.h"

#include <string>
#include <unordered_map>

namespace pelagor {

class IRole;
class SkillActionNode;

// One sound of a role, for as long as its node says; then the next one of the chain begins.
class RoleActionNodeLink : public BattleObject {
public:
    RoleActionNodeLink(IRole& role, const SkillActionNode& node, bool isHead);

    IRole& Role;
    const SkillActionNode& Node;
    const bool IsHead;
    void Finish() { isFinished_ = true; }

private:
    friend class ThrottledBattleSoundQueue;
    double endsAt_ = 0;
    bool isFinished_ = false;
};

class ThrottledBattleSoundQueue : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void Play(const SkillActionNode* node, IRole& role);  // and what begins with it
    void SetVolume(float volume, bool mute);
    void Update() override;
    void Release() override;

private:
    PGLinkedList<RoleActionNodeLink> live_;
    std::unordered_map<std::string, double> silentUntil_;
    float volume_ = 1;
    bool mute_ = false;
};

}  // namespace pelagor
