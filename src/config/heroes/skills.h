// Skills, as the tables and the server describe them, and their values at a level.
#pragma once
#include "config/battle/conditions.h"
#include "config/heroes/roles.h"
#include "config/heroes/skill_actions.h"
#include "config/reading/code_table.h"
#include "config/reading/items.h"

#include <map>

namespace pelagor {

enum class SkillKind { Common = 1, Soul, Cannon = 5 };  // common ones are shared by teams, the others belong to towers

// The numbers of a skill's attributes. Times are milliseconds.
struct SkillAttr : ItemAttr {
    enum : int {
        ModelCode = 20001,
        Kind,
        BasicMaxLevel,
        UnlockWithTowerLevel,
        Group,             // a role can be warded against a whole group
        CastKind,          // 0 at once, 1 to 3 with a motion
        TargetKind,
        ShotOrigin,        // 1 begins at the caster, not at the target
        Spare,             // not used
        Stacking,          // with itself on one role: 0 is refused, 1 adds up, 2 takes the other's place
        SoulStonRoleCode = 20013,
        ChecksBarrier,
        RoleClasses,       // that it reaches
        ShotScale,         // 0 as it is, 1 by the target's size, 2 by its range
        DeathAvailable,    // reaches the dead too
        StatusEffects = 20050,
        TriggerCondition = 20100,
        CastCondition,
        ApplyList,
        AcceptList,
        ReleaseList,

        SuccessRate = 30000,
        ForceKeepTime,
        ForceInterval,
        ValidDistance,
        ValidRange,
        ValidCount,
        LimitedExecTimes,
        CoolDownTime,
        PublicCoolDownTime,
        ScriptValue1 = 30050, ScriptValue2, ScriptValue3, ScriptValue4,
        PowerCoefficient,

        CurrentLevel = 40000
    };
};
extern const AttrSchema SkillAttrs;

class Data_Skill : public Item<SkillAttrs> {
public:
    UpgradeItems Upgrades;                       // of a configured skill
    std::shared_ptr<const Data_Role> OwnerRole;  // Spare: whose skill it is
    std::vector<SkillStatusEffect> StatusEffects;
    // What happens to a role when the skill reaches it, while the skill holds it, and when the skill leaves it.
    SkillEffectSpecs ApplyList, AcceptList, ReleaseList;
    BooleanExpressionParser TriggerCondition, CastCondition;

    SkillKind Kind() const { return SkillKind(Attrs.Whole(SkillAttr::Kind)); }
    int ModelCode() const { return Attrs.Whole(SkillAttr::ModelCode); }
    int BasicMaxLevel() const { return Attrs.Whole(SkillAttr::BasicMaxLevel); }
    int SkillUnlockWithTowerLevel() const { return Attrs.Whole(SkillAttr::UnlockWithTowerLevel); }
    int SoulStonRoleCode() const { return Attrs.Whole(SkillAttr::SoulStonRoleCode); }
    bool DeathAvailable() const { return Attrs.IsOn(SkillAttr::DeathAvailable); }
    float PowerCoefficient() const { return Attrs.Real(SkillAttr::PowerCoefficient); }
    int Record_CurrentLevel() const { return std::max(Attrs.Whole(SkillAttr::CurrentLevel), 1); }

    bool IsBroken() const {
        return TriggerCondition.IsBroken() || CastCondition.IsBroken() ||
               ApplyList.IsBroken() || AcceptList.IsBroken() || ReleaseList.IsBroken();
    }
    bool AppliesToClass(int roleKind) const;
    int TriggerKey() const;  // the event that the skill waits for
    std::array<float, 4> ScriptValueList() const;

    void SetupData(const Family_XML& row);
    void SetupData(const EntityVo& entity);
    void AssignAttr(const Data_Skill& other);

private:
    void finish();

    unsigned roleKinds_ = 0xFF;  // one bit a kind
};

class ISkillProvider {
public:
    virtual ~ISkillProvider() = default;
    // Tables take a code as the key, and the player's collections an id.
    virtual std::shared_ptr<Data_Skill> GetSkill(int key) const = 0;
};

class SkillTable : public CodeTable<Family_XML, Data_Skill>, public ISkillProvider {
public:
    SkillTable() : CodeTable("types") {}
    std::shared_ptr<Data_Skill> GetSkill(int code) const override { return Get(code); }
    auto GetAllSkills() const { return All(); }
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
