// Skills, as the tables and the server describe them, and their values at a level.
#pragma once
#include "config/code_table.h"
#include "config/conditions.h"
#include "config/items.h"
#include "config/roles.h"
#include "config/skill_actions.h"

#include <map>

namespace pelagor {

extern const AttrSchema SkillAttrs;

class Data_Skill : public Item<SkillAttrs> {
public:
    UpgradeItems Upgrades;                       // of a configured skill
    std::shared_ptr<const Data_Role> OwnerRole;  // set by those who look for it
    std::vector<SkillStatusEffect> StatusEffects;
    SkillEffectSpecs ApplyList, AcceptList, ReleaseList;  // for a role that the skill reaches, that takes it on, that it leaves
    BooleanExpressionParser TriggerCondition, CastCondition;

    int SkillID() const { return ID; }
    int SkillCode() const { return Code(); }
    std::string SkillName() const { return Name(); }
    int ModelCode() const { return attrs.whole(20001); }
    int BasicMaxLevel() const { return attrs.whole(20003); }
    int SkillUnlockWithTowerLevel() const { return attrs.whole(20004); }
    int SoulStonRoleCode() const { return attrs.whole(20013); }
    bool DeathAvailable() const { return attrs.isOn(20017); }
    float PowerCoefficient() const { return attrs.real(30054); }
    int Record_CurrentLevel() const { return std::max(attrs.whole(40000), 1); }

    bool AppliesToClass(int roleClass) const;
    int TriggerKey() const;  // the event that the skill waits for
    std::array<float, 4> ScriptValueList() const;

    void SetupData(const Family_XML& row);
    void SetupData(const EntityVo& entity);
    void AssignAttr(const Data_Skill& other);

private:
    void finish();

    unsigned roleClasses_ = 0xFF;  // one bit a class
};

class ISkillProvider {
public:
    virtual ~ISkillProvider() = default;
    virtual std::shared_ptr<Data_Skill> GetSkill(int key) const = 0;  // a code for tables, an id for what the player owns
};

class SkillTable : public CodeTable<Family_XML, Data_Skill>, public ISkillProvider {
public:
    SkillTable() : CodeTable("types") {}
    std::shared_ptr<Data_Skill> GetSkill(int code) const override { return get(code); }
    auto GetAllSkills() const { return all(); }
};

// A skill at one level. Every cast has its own.
class SkillLevelRecord {
public:
    explicit SkillLevelRecord(std::shared_ptr<const Data_Skill> skill);

    SkillEffectSpecs ApplyList, AcceptList, ReleaseList;

    const Data_Skill& Skill() const { return *skill_; }
    void ApplyLevel(int level);
    float Value(int attr) const;
    std::string UIDesc() const;  // with the numbers of the level

private:
    std::shared_ptr<const Data_Skill> skill_;
    std::map<int, float> values_;  // where they differ from the skill's own
};

}  // namespace pelagor
