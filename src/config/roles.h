// Heroes, soldiers, monsters and battle towers, as the tables and the server describe them. The battle reads their numbers
// by attribute and calculates with them.
#pragma once
#include "config/code_table.h"
#include "config/items.h"
#include "config/soldier_enhance.h"

#include <array>
#include <bitset>

namespace pelagor {

enum class ENUM_RoleAttrSwitchType {
    Shock_HangBackRatio, Shock_DizzyRatio, Shock_RepulsedRatio, Damage, BurstRatio, ShockRatio, DodgeRatio, AgainstShockRatio,
    AgainstDamage, AgainstBurstRatio, AgainstDodgeRatio
};
enum class ENUM_RoleAttrStrengthType { Power, Burst, Shock, Agility, Physique, Defense, Endurance, Precision };

extern const AttrSchema RoleAttrs;

class Data_Role : public Item<RoleAttrs> {
public:
    UpgradeItems Upgrades;
    std::vector<CodeValuePair> AvailableBindSkillCodeList, AttackMotionBindSkillCodeList;  // skill codes, each with a value
    std::vector<int> CodeList;           // attribute 20005
    std::vector<int> BindedSkillIDList;  // of the player's skills
    TypedValueTable Additions;           // of technologies and illustrations

    Data_Role();
    static constexpr int CodeAttr = 20001;
    int Code() const { return attrs.whole(CodeAttr); }

    int RoleID() const { return ID; }
    int RoleCode() const { return Code(); }
    std::string RoleName() const { return Name(); }
    std::string Info() const { return attrs.text(20031); }
    int RoleClass() const { return attrs.whole(20000); }
    int MaxLevel() const { return attrs.whole(20002); }
    int PhysicalProp() const { return attrs.whole(20003); }
    int BehaviorMode() const { return attrs.whole(20006); }
    int ModelCode() const { return attrs.whole(20007); }
    int Phase() const { return attrs.whole(20008); }
    int UIOrder() const { return attrs.whole(20014); }
    int Dispatch_NeedResources() const { return attrs.whole(31026); }
    int RecordCurrentLevel() const { return attrs.whole(40000); }
    int CurrentLevelExperience() const { return attrs.whole(40003); }
    int EnhanceLevel() const { return attrs.whole(40005); }
    int CodeRangeFlag() const;  // 1 for monsters and what fights with them

    bool GetSwitch(ENUM_RoleAttrSwitchType type) const { return switches_[std::size_t(type)]; }
    int GetStrength(ENUM_RoleAttrStrengthType type) const { return strengths_[std::size_t(type)]; }
    float AdditionOf(int code, float base) const { return Additions.ValueOf(code, base) + enhancements_.ValueOf(code, base); }
    void ApplySoldierEnhance(const SoldierEnhanceGroup* group);  // those up to the soldier's enhancement level; none takes them away

    void SetupData(const Family_XML& row);
    void SetupData(const EntityVo& entity);  // only the player's state; what a role is, the tables say
    void AssignAttr(const Data_Role& other);

private:
    void setStrength(std::size_t type, std::string_view level);
    void finish();

    std::bitset<11> switches_;
    std::array<int, 8> strengths_;
    TypedValueTable enhancements_;
};

class IRoleProvider {
public:
    virtual ~IRoleProvider() = default;
    virtual std::shared_ptr<Data_Role> GetRole(int key) const = 0;  // a code for tables, an id for what the player owns
};

class RoleDataCollection : public CodeTable<Family_XML, Data_Role>, public IRoleProvider {
public:
    RoleDataCollection() : CodeTable("types") {}
    std::shared_ptr<Data_Role> GetRole(int code) const override { return get(code); }
    auto GetAllRoles() const { return all(); }
    auto GetFirstPhaseRoles() const { return where([](const Data_Role& role) { return role.Phase() <= 1; }); }
};

// Battle towers have a table of their own.
class RoleTableSub : public RoleDataCollection {};

}  // namespace pelagor
