/*
 * Builds teams from two sources: a table row, which names roles and skills by code and level, and
 * a player's team, which names them by id. Both ways go through makeSlot, which finds the role and
 * then the model that the role names. SpecifiedTroopTable gives each team it makes the same four
 * sources for these lookups.
 */
#include "config/heroes/fight_cards.h"

#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<FightCardAssembly_XML, Data_FightCardAssembly>;

// Fills only the list of codes and levels, so SkillData stays null. Empty text gives no record at
// all, and IsValidSkillCard is then false.
static std::optional<SkillCodeLevelRecord> readSkills(std::string_view text) {
    if (text.empty()) return {};
    SkillCodeLevelRecord skills;
    skills.CodeLevelList.SetupData(text);
    return skills;
}

std::vector<Data_FightCard> Data_FightCardAssembly::GetFightCardList() const {
    std::vector<Data_FightCard> cards;
    for (auto& [cell, card] : Cards) cards.push_back(card);
    return cards;
}

// An unknown key gives no slot. The card still takes its cell, but IsValidRoleCard is false and
// AppliedRoleID is -1.
std::optional<TroopSlot> Data_FightCardAssembly::makeSlot(const IRoleProvider& roles, int key, int level) const {
    auto role = roles.GetRole(key);
    if (!role) return {};
    return TroopSlot{role, sources_.Models.GetModel(role->ModelCode()), level};
}

void Data_FightCardAssembly::SetupData(const FightCardAssembly_XML& row) {
    Order = row.Index;
    Caption = ResolveMessages(row.Caption);
    StageCode = row.StageCode;

    auto tower = makeSlot(sources_.Battletowers, CodeDataToInt(row.BattletowerCode), row.BattletowerLevel);
    BattletowerCard = {0, tower, readSkills(row.BattletowerSkillsParams)};
    SupplyShip = std::make_shared<Data_SupplyShip>();
    SupplyShip->SetupData(row);

    Cards.clear();
    for (auto& set : row.Sets) {
        auto soldier = makeSlot(sources_.Soldiers, CodeDataToInt(set.RoleCode), set.RoleLevel);
        Cards.tryAdd(set.Index, {set.Index, soldier, readSkills(set.SkillsParams)});
    }
}

// Leaves the caption, stage, battle tower and supply ship as they are; the tower of such a team
// comes through SetBattletower. Roles get level -1 here, since no level is passed on.
void Data_FightCardAssembly::SetupData(const FightCardAssemblly& team) {
    TeamID = team.Id;
    Order = team.Order;

    Cards.clear();
    for (auto& [cell, roleId, skillId] : team.Sets) {
        Data_FightCard card{cell, makeSlot(sources_.Soldiers, roleId), {}};
        if (auto skill = sources_.Skills.GetSkill(skillId)) card.Skill = SkillCodeLevelRecord{skill, {}};
        Cards.tryAdd(cell, card);
    }
}

void Data_FightCardAssembly::SetBattletower(int key) {
    auto tower = makeSlot(sources_.Battletowers, key);
    // Replaces the whole card, so the level and skills of an earlier tower go too. With an unknown
    // key the team has no tower.
    BattletowerCard = {0, tower, {}};
}

SpecifiedTroopTable::SpecifiedTroopTable(const RoleDataCollection& roles, const RoleTableSub& battletowers,
                                         const SkillTable& skills, const ModelTable& models)
    : CodeTable("assemblys"), sources_{roles, battletowers, skills, models} {
    // SetupData looks up roles and models while a row is being read, so those tables have to be
    // filled before this one.
    AddDependency(roles);
    AddDependency(battletowers);
    AddDependency(skills);
    AddDependency(models);
}

std::shared_ptr<Data_FightCardAssembly> SpecifiedTroopTable::Make(const FightCardAssembly_XML& row) const {
    auto team = std::make_shared<Data_FightCardAssembly>(sources_);
    team->SetupData(row);
    return team;
}

}  // namespace pelagor
