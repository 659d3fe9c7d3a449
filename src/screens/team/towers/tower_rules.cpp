/*
 * Gathers a tower's tricks from two lists in the player's data and answers what the tower screens
 * ask about them. Callers get new entries each time, so a list kept from before an upgrade can be
 * out of date.
 */
#include "screens/team/towers/tower_rules.h"

#include "battle/counted_role.h"
#include "config/all_tables.h"
#include "data/data_center.h"

#include <algorithm>

namespace pelagor {

std::vector<TowerTrick> TricksOf(const Data_Role& tower) {
    std::vector<TowerTrick> tricks;
    for (auto& [skill, isOpen] : Data().GetBattletowerCannonSkills(tower))
        tricks.push_back({.Skill = skill, .IsCannon = true, .IsLocked = !isOpen});
    for (auto& [skill, isOpen] : Data().GetBattletowerSoulSkills(tower))
        tricks.push_back({.Skill = skill, .IsCannon = false, .IsLocked = !isOpen});
    return tricks;
}

std::string FrameOf(const TowerTrick& trick) {
    return trick.IsCannon ? "04_btn_TowerSkillsCast" : "13_btn_SoulStoneEquipFrame";
}

bool CanUpgradeTrick(const TowerTrick& trick) { return !trick.IsLocked && CanUpgrade(*trick.Skill); }
bool CanUpgradeAnyTrick(const Data_Role& tower) { return std::ranges::any_of(TricksOf(tower), CanUpgradeTrick); }

bool IsInBattle(const Data_Role& tower) {
    auto active = Data().GetActiveTeamAssemblyBattletower();
    // Records from the tables have IDs below 1 and so never count as being in battle.
    return tower.ID > 0 && active && active->ID == tower.ID;
}

// Takes the level separately, so that a level not yet reached can be asked for.
int TowerLife(const RoleRef& tower, int level) { return CountedRole(Data().Tables, tower, level)->CalcAttrs_FullHP(); }

}  // namespace pelagor
