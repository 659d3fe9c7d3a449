// What the page of the battle towers asks about them and their tricks.
#pragma once
#include "screens/team/troop_rules.h"

namespace pelagor {

struct TowerTrick {
    SkillRef Skill;
    bool IsCannon = false, IsLocked = false;        // until the tower is high enough
};
std::vector<TowerTrick> tricksOf(const Data_Role& tower);  // its cannon first
std::string frameOf(const TowerTrick& trick);              // the sprite around its picture

bool canUpgradeTrick(const TowerTrick& trick);
bool canUpgradeAnyTrick(const Data_Role& tower);

bool isInBattle(const Data_Role& tower);            // of the active team
int towerLife(const RoleRef& tower, int level);

}  // namespace pelagor
