// Heroes, soldiers, monsters and battle towers, as the tables and the server describe them.
// The battle reads their numbers by attribute and calculates with them.
#pragma once
#include "config/heroes/soldier_enhance.h"
#include "config/reading/code_table.h"
#include "config/reading/items.h"

#include <array>
#include <bitset>

namespace pelagor {

enum class ENUM_RoleAttrSwitchType {
    Shock_HangBackRatio, Shock_DizzyRatio, Shock_RepulsedRatio,
    Damage, BurstRatio, ShockRatio, DodgeRatio,
    AgainstShockRatio, AgainstDamage, AgainstBurstRatio, AgainstDodgeRatio
};
enum class ENUM_RoleAttrStrengthType { Power, Burst, Shock, Agility, Physique, Defense, Endurance, Precision };

// The numbers of a role's attributes: role.Attrs.Real(RoleAttr::AttackDistance). Times are milliseconds.
struct RoleAttr : ItemAttr {
    enum : int {
        RoleClass = 20000,
        Code,
        MaxLevel,
        PhysicalProp,      // decides who has the advantage over whom
        BindSkillCodes,    // talents, each with the star from which a hero has it
        SkillCodes,
        BehaviorMode,      // how it moves
        ModelCode,
        Phase,
        Switches,
        LiveLimit,         // how many from its card may live at once; 0 is no limit
        AttackSkillCodes,
        TargetMask,        // of behaviour modes that it can attack
        UIOrder = 20014,

        // As in ENUM_RoleAttrStrengthType.
        Power = 30000, Burst, Shock, Agility, Physique, Defense, Endurance, Precision,
        // What they gain against those over whom the role has the advantage.
        CounterPower = 30020, CounterBurst, CounterShock, CounterAgility, CounterDefense, CounterEndurance,
        CounterPrecision,

        AttackInterval = 31000,
        AttackMotionTime,
        MoveInterval,      // for one unit of the way
        AttackDistance,
        SplashRange,       // around its target
        SplashCount,       // of targets there
        MaxAttackers,      // at once, on this role; no limit is the largest float
        SightRange,
        HitCharge = 31020,  // what a hit adds to the charge of its card, and what a hit that kills adds
        KillCharge,
        Dispatch_FullPoint = 31025,  // of a fight card: what it needs to be charged, and to be played
        Dispatch_NeedResources,
        Dispatch_ChargeTime,         // of 100 points
        Dispatch_StoreCount,
        Dispatch_FirstPoint,

        CurrentLevel = 40000,
        BindedSkillIDs,
        CurrentLevelExperience = 40003,
        EnhanceLevel = 40005,
        Strengths
    };
};
extern const AttrSchema RoleAttrs;

class Data_Role : public Item<RoleAttrs> {
public:
    UpgradeItems Upgrades;
    // Skill codes, each with the star from which a hero has the skill.
    std::vector<CodeValuePair> AvailableBindSkillCodeList, AttackMotionBindSkillCodeList;
    std::vector<int> CodeList;           // of skills
    std::vector<int> BindedSkillIDList;  // of the player's skills
    TypedValueTable Additions;           // of technologies and illustrations

    Data_Role();
    static constexpr int CodeAttr = RoleAttr::Code;
    int Code() const { return Attrs.Whole(CodeAttr); }

    std::string Info() const { return Attrs.Text(RoleAttr::Info); }
    int RoleClass() const { return Attrs.Whole(RoleAttr::RoleClass); }
    int MaxLevel() const { return Attrs.Whole(RoleAttr::MaxLevel); }
    int PhysicalProp() const { return Attrs.Whole(RoleAttr::PhysicalProp); }
    int BehaviorMode() const { return Attrs.Whole(RoleAttr::BehaviorMode); }
    int ModelCode() const { return Attrs.Whole(RoleAttr::ModelCode); }
    int Phase() const { return Attrs.Whole(RoleAttr::Phase); }
    int UIOrder() const { return Attrs.Whole(RoleAttr::UIOrder); }
    int Dispatch_NeedResources() const { return Attrs.Whole(RoleAttr::Dispatch_NeedResources); }
    int RecordCurrentLevel() const { return Attrs.Whole(RoleAttr::CurrentLevel); }
    int CurrentLevelExperience() const { return Attrs.Whole(RoleAttr::CurrentLevelExperience); }
    int EnhanceLevel() const { return Attrs.Whole(RoleAttr::EnhanceLevel); }
    int CodeRangeFlag() const;  // 1 for monsters and what fights with them

    bool GetSwitch(ENUM_RoleAttrSwitchType type) const { return switches_[std::size_t(type)]; }
    int GetStrength(ENUM_RoleAttrStrengthType type) const { return strengths_[std::size_t(type)]; }
    float AdditionOf(int code, float base) const {
        return Additions.ValueOf(code, base) + enhancements_.ValueOf(code, base);
    }
    // Applies the group's enhancements up to the soldier's level, in place of earlier ones. Null only removes those.
    void ApplySoldierEnhance(const SoldierEnhanceGroup* group);

    void SetupData(const Family_XML& row);
    void SetupData(const EntityVo& entity);  // only the player's state; what a role is, the tables say
    void AssignAttr(const Data_Role& other);

private:
    void setSwitches(std::string marks);
    void setStrength(std::size_t type, std::string_view level);
    void finish();

    std::bitset<11> switches_;
    std::array<int, 8> strengths_;
    TypedValueTable enhancements_;
};

class IRoleProvider {
public:
    virtual ~IRoleProvider() = default;
    // Tables take a code as the key, and the player's collections an id.
    virtual std::shared_ptr<Data_Role> GetRole(int key) const = 0;
};

class RoleDataCollection : public CodeTable<Family_XML, Data_Role>, public IRoleProvider {
public:
    RoleDataCollection() : CodeTable("types") {}
    std::shared_ptr<Data_Role> GetRole(int code) const override { return Get(code); }
    auto GetAllRoles() const { return All(); }
    auto GetFirstPhaseRoles() const { return Where([](const Data_Role& role) { return role.Phase() <= 1; }); }
};

// Battle towers have a table of their own.
class RoleTableSub : public RoleDataCollection {};

}  // namespace pelagor
