// Teams: each cell of a team holds a fight card with a role and a skill.
// The tables prepare some teams, the player sets up the others.
#pragma once
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/heroes/supply_ship.h"
#include "config/reading/code_levels.h"

namespace pelagor {

struct TroopSlot {
    std::shared_ptr<Data_Role> RoleData;
    std::shared_ptr<Data_Model> Model;
    int Level = -1;
};

struct SkillCodeLevelRecord {
    std::shared_ptr<Data_Skill> SkillData;
    Data_CodeLevelList CodeLevelList;  // prepared teams give codes and levels in place of a skill
};

struct Data_FightCard {
    int CellIndex = -1;
    std::optional<TroopSlot> Troop;
    std::optional<SkillCodeLevelRecord> Skill;

    std::shared_ptr<Data_Role> AppliedRole() const { return Troop ? Troop->RoleData : nullptr; }
    int AppliedRoleID() const { return IsValidRoleCard() ? Troop->RoleData->ID : -1; }
    std::shared_ptr<Data_Skill> AppliedCommonSkill() const { return Skill ? Skill->SkillData : nullptr; }
    bool IsValidRoleCard() const { return Troop && Troop->RoleData; }
    bool IsValidSkillCard() const { return Skill && (Skill->SkillData || !Skill->CodeLevelList.empty()); }
};

// Where a team looks up the roles, skills and models that it names. All four must live longer than the team.
struct TeamSources {
    const IRoleProvider& Soldiers;
    const IRoleProvider& Battletowers;
    const ISkillProvider& Skills;
    const ModelTable& Models;
};

class Data_FightCardAssembly {
public:
    explicit Data_FightCardAssembly(const TeamSources& sources) : sources_(sources) {}

    int TeamID = -1, Order = 0;
    std::string Caption, StageCode;
    Data_FightCard BattletowerCard;
    OrderedMap<int, Data_FightCard> Cards;  // by cell
    std::shared_ptr<Data_SupplyShip> SupplyShip;

    int Code() const { return Order; }
    std::vector<Data_FightCard> GetFightCardList() const;
    std::shared_ptr<Data_Role> AppliedBattletower() const { return BattletowerCard.AppliedRole(); }

    void SetupData(const FightCardAssembly_XML& row);
    void SetupData(const FightCardAssemblly& team);
    void SetBattletower(int key);

private:
    std::optional<TroopSlot> makeSlot(const IRoleProvider& roles, int key, int level = -1) const;

    TeamSources sources_;
};

class SpecifiedTroopTable : public CodeTable<FightCardAssembly_XML, Data_FightCardAssembly> {
public:
    SpecifiedTroopTable(const RoleDataCollection& roles, const RoleTableSub& battletowers, const SkillTable& skills,
                        const ModelTable& models);
    auto GetSpecifiedTroop(int index) const { return Get(index); }

private:
    std::shared_ptr<Data_FightCardAssembly> Make(const FightCardAssembly_XML& row) const override;

    TeamSources sources_;
};

}  // namespace pelagor
