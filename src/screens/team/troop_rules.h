// What the team's screens ask about heroes and tricks: where they are, and what comes with their stars and levels. What
// those cost, and whether the player can pay it, is in data/growth.h.
#pragma once
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "data/growth.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

// The player's own hero or skill, or else one as the tables describe it, with an ID below 1.
using RoleRef = std::shared_ptr<Data_Role>;
using SkillRef = std::shared_ptr<Data_Skill>;

std::string IconOf(int code);                         // of a hero, a skill or a tower

std::vector<int> TeamsWith(const Data_Role& role);    // their orders, once for each card
std::vector<int> TeamsWith(const Data_Skill& skill);

bool IsManned(int order);                             // somebody is in that team

// ---- heroes ----

int MaxExperience(const Data_Role& role, int level);
std::map<int, int> VisualsOf(const Data_Role& role);  // the codes of all that it can become, by star
RoleRef CurrentSelfOf(const RoleRef& role);           // the hero's present record: each star brings another

struct TroopAttack {
    SkillRef Skill;
    int Star = 0;                                     // that unlocks it
    bool IsLocked = true;
};
std::vector<TroopAttack> AttacksOf(const Data_Role& role);  // the earliest first

// ---- tricks and talents ----

std::string SkillDescription(int code, int level);

struct TroopTalent {
    SkillRef Skill;
    int Star = 0;                                     // of its hero, that unlocks it
    int UpgradeLimitedStar = 0;                       // that its next level needs
    int OwnerStar = 0;                                // that its hero has
    bool CanUpgrade = false;
};
std::vector<TroopTalent> TalentsOf(const Data_Role& role);  // the earliest first

}  // namespace pelagor
