// What the team's screens ask about heroes and tricks: what their next level costs, whether the player can pay it, what comes
// with it. All of it is worked out anew each time from what the data center has, so nothing has to be kept up to date.
#pragma once
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/upgrade_needs.h"
#include "ui/items/goods_amount.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

using RoleRef = std::shared_ptr<Data_Role>;    // the player's, or as the tables describe one that isn't owned: its ID is below 1
using SkillRef = std::shared_ptr<Data_Skill>;  // likewise
using TroopCost = std::vector<DataUI_GoodsItemAmount>;

TroopCost costOf(const std::vector<Data_NeedThings>& needs);
bool canPay(const TroopCost& cost);

std::string iconOf(int code);                         // of a hero, a skill or a tower

std::vector<int> teamsWith(const Data_Role& role);    // their orders, once for each card
std::vector<int> teamsWith(const Data_Skill& skill);

// ---- heroes ----

inline constexpr int ExpItemCode = 15010000;          // what heroes gain their levels with
enum class ENUM_UpgradeStatus { Sucess, LimitedPlayerLevel, MaxLevel, DataError };
struct LevelCost {
    ENUM_UpgradeStatus Status = ENUM_UpgradeStatus::DataError;
    int ItemCount = 0;                                // of ExpItemCode, for the levels that can be had
    int LimitedPlayerLevel = 0;                       // the player must be above it
};
LevelCost levelCost(const Data_Role& role, int levels);
int maxExperience(const Data_Role& role, int level);

inline constexpr int lastStar = 4;
std::map<int, int> visualsOf(const Data_Role& role);  // the codes of all that it can become, by star
TroopCost starCost(const Data_Role& role);            // none for who can't rise any further
RoleRef presentOf(const RoleRef& role);               // who has risen to the next star is another one since
bool canLevelUpgrade(const Data_Role& role);
bool canStarUpgrade(const Data_Role& role);
inline bool canAnyUpgrade(const Data_Role& role) { return canLevelUpgrade(role) || canStarUpgrade(role); }

struct TroopAttack {
    SkillRef Skill;
    int Star = 0;                                     // that unlocks it
    bool IsLocked = true;
};
std::vector<TroopAttack> attacksOf(const Data_Role& role);  // the earliest first

// ---- tricks and talents ----

std::string skillDescription(int code, int level);
std::shared_ptr<const Data_UpgradeNeedAttr> skillNeed(const Data_Skill& skill);  // for its next level; none for the highest
TroopCost skillCost(const Data_Skill& skill);
bool canUpgrade(const Data_Skill& skill);

struct TroopTalent {
    SkillRef Skill;
    int Star = 0;                                     // of its hero, that unlocks it
    int UpgradeLimitedStar = 0;                       // that its next level needs
    int OwnerStar = 0;                                // that its hero has
    bool CanUpgrade = false;
};
std::vector<TroopTalent> talentsOf(const Data_Role& role);  // the earliest first

}  // namespace pelagor
