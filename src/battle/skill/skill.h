// One cast of a skill by one role, and all casts that are at work in the battle.
#pragma once
#include "battle/linked_list.h"
#include "battle/subsystem.h"
#include "config/heroes/skills.h"

namespace pelagor {

class IRole;

class ISkill : public BattleObject {
public:
    // At level 0 it is as strong as its record says.
    ISkill(BattleContext& context, std::shared_ptr<const Data_Skill> data, IRole* source, int level = 0);

    BattleContext& Context;
    const int InstanceID;
    IRole* const SourceRole;               // who has cast it, if anybody
    SkillLevelRecord LevelRecord;
    const double KeepUntil;                // counted from the cast, not from the arrival

    const Data_Skill& DataSkill() const { return LevelRecord.Skill(); }
    int SkillCode() const { return DataSkill().Code(); }

    const std::vector<IRole*>& ForcedRoles() const { return held_; }
    void AddForcedRole(IRole& role);       // a role that has taken it on
    void RemoveForcedRole(const IRole& role);
    bool CheckCastCondition(int event, const IRole* role) const;
    void CheckEnd();                       // ends it when its time is over, or when all whom it held are free of it
    void Finish();                         // for all whom it holds; once
    void RequestFinish() { wantsFinish_ = true; }  // with the next look at all skills
    bool WantsFinish() const { return wantsFinish_; }
    bool IsFinished() const { return isFinished_; }  // its shots end with it

private:
    std::vector<IRole*> held_;
    bool hasHeld_ = false;
    bool isFinished_ = false;
    bool wantsFinish_ = false;
};

// Who casts: they are counted apart, since conditions of waves ask for them.
enum class CastBy { Teammates, Enemies, SoulStones };

class BattleSkillSystem : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    void AddSkill(ISkill& skill);
    int CastCount(CastBy who, int code) const;
    int CastTotal(CastBy who) const;

    void Update() override;
    void Release() override;

private:
    PGLinkedList<ISkill> active_;
    std::map<int, int> casts_[3];
    int totals_[3] = {};
};

}  // namespace pelagor
