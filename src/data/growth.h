// What would make the player's things better, and whether it can be had right now. Worked out anew each time, so
// nothing has to be kept up to date:
//
//     button->interactable = CanUpgrade(*building);
//     if (auto need = NextNeedOf(*idea)) …  // what its next level takes
//
// The rules themselves are in config/trade/needs.h, which the servers follow, too.
#pragma once
#include "config/trade/needs.h"

namespace pelagor {

class Data_Building;
class Data_Illu;
class Data_Role;
class Data_Skill;
class Data_Tech;
enum class ENUM_BuildingCodeType;

Means PlayerMeans();
ENUM_BuildingCodeType BuildingOfKind(ENUM_BuildingCategory kind);  // the island has one of each
inline Things MissingOf(const Things& cost) { return MissingOf(cost, PlayerMeans()); }  // empty: it can be paid

// ---- Whatever has levels that are paid for ----

using NextNeed = std::shared_ptr<const Data_UpgradeNeedAttr>;  // none: there is no next level
NextNeed NextNeedOf(const Data_Role& tower);
NextNeed NextNeedOf(const Data_Skill& trick);
NextNeed NextNeedOf(const Data_Building& building);
NextNeed NextNeedOf(const Data_Tech& idea);
NextNeed NextNeedOf(const Data_Illu& picture);
inline Things CostOf(const NextNeed& need) { return need ? need->NeedThingsList : Things(); }

bool CanUpgrade(const Data_Role& tower);
bool CanUpgrade(const Data_Skill& trick);  // or talent
bool CanUpgrade(const Data_Building& building);
bool CanUpgrade(const Data_Tech& idea);
bool CanUpgrade(const Data_Illu& picture);

// ---- Heroes, who learn, and rise from star to star ----

inline constexpr int ExpItemCode = 15010000;  // what they learn from
struct LevelCost {
    ENUM_UpgradeStatus Status = ENUM_UpgradeStatus::DataError;
    int ItemCount = 0;                        // of ExpItemCode, for the levels that can be had
    int LimitedPlayerLevel = 0;               // the player must be above it
};
LevelCost LevelCostOf(const Data_Role& hero, int levels);

inline constexpr int LastStar = 4;
Things StarCost(const Data_Role& hero);       // none for a hero who can't rise any further

bool CanLevelUpgrade(const Data_Role& hero);
bool CanStarUpgrade(const Data_Role& hero);
inline bool CanAnyUpgrade(const Data_Role& hero) { return CanLevelUpgrade(hero) || CanStarUpgrade(hero); }

}  // namespace pelagor
