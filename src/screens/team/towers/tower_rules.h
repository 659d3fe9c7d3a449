// What the page of the battle towers asks about them and their tricks.
#pragma once
#include "screens/team/troop_rules.h"

namespace pelagor {

struct TowerTrick {
    SkillRef Skill;
    bool IsCannon = false;
    bool IsLocked = false;                                 // until the tower is high enough
};
std::vector<TowerTrick> TricksOf(const Data_Role& tower);  // its cannon first
std::string FrameOf(const TowerTrick& trick);              // the sprite around its picture

bool CanUpgradeTrick(const TowerTrick& trick);
bool CanUpgradeAnyTrick(const Data_Role& tower);

bool IsInBattle(const Data_Role& tower);                   // of the active team
int TowerLife(const RoleRef& tower, int level);

}  // namespace pelagor
