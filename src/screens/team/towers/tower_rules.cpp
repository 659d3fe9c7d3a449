#include "screens/team/towers/tower_rules.h"

#include "battle/counted_role.h"
#include "config/all_tables.h"
#include "data/data_center.h"

#include <algorithm>

namespace pelagor {

std::vector<TowerTrick> tricksOf(const Data_Role& tower) {
    std::vector<TowerTrick> tricks;
    for (auto& [skill, isOpen] : data().GetBattletowerCannonSkills(tower)) tricks.push_back({skill, true, !isOpen});
    for (auto& [skill, isOpen] : data().GetBattletowerSoulSkills(tower)) tricks.push_back({skill, false, !isOpen});
    return tricks;
}

std::string frameOf(const TowerTrick& trick) { return trick.IsCannon ? "04_btn_TowerSkillsCast" : "13_btn_SoulStoneEquipFrame"; }

bool canUpgradeTrick(const TowerTrick& trick) { return !trick.IsLocked && canUpgrade(*trick.Skill); }
bool canUpgradeAnyTrick(const Data_Role& tower) { return std::ranges::any_of(tricksOf(tower), canUpgradeTrick); }

bool isInBattle(const Data_Role& tower) {
    auto active = data().GetActiveTeamAssemblyBattletower();
    return tower.ID > 0 && active && active->ID == tower.ID;
}

int towerLife(const RoleRef& tower, int level) { return CountedRole(data().Tables, tower, level)->CalcAttrs_FullHP(); }

}  // namespace pelagor
