// What stands between somebody and what they want: the next level of a tower, a trick, a building, an idea
// or a picture, an offer, a swap.
// Screens ask before the press, the local servers after it, and all get the same answer:
//
//     auto missing = MissingForUpgrade(*need, means);  // `need` is a level's row in one of the tables of needs
//     if (!missing) …                                  // it can be had
//     if (missing.PlayerLevel) …                       // or else this is one reason why not
//
// For what the player of this game can have, see data/growth.h.
#pragma once
#include "config/trade/upgrade_needs.h"

#include <functional>

namespace pelagor {

class GoodsTable;
enum class ENUM_BuildingCategory;

using Things = std::vector<Data_NeedThings>;

struct Means {  // that somebody has
    int PlayerLevel = 0;
    std::function<int(int code)> AmountOf;                         // of goods and stuff
    std::function<int(ENUM_BuildingCategory kind)> BuildingLevel;  // 0 without such a building
};

struct Missing {                          // each is 0 or empty when nothing is missing there
    int PlayerLevel = 0;                  // that the player has to reach
    int OwnerPhase = 0;                   // that the hero has to reach whose talent it is
    ENUM_BuildingCategory Building{};     // that has to reach this level
    int BuildingLevel = 0;
    std::vector<Data_NeedThings> Things;  // how much more of each

    explicit operator bool() const { return PlayerLevel || OwnerPhase || BuildingLevel || !Things.empty(); }
};

Missing MissingForUpgrade(const Data_UpgradeNeedAttr& need, const Means& means, int ownerPhase = 0);
Things MissingOf(const Things& cost, const Means& means);  // the same thing may be asked for twice

// Heroes learn from experience, as far as the player's level lets them.
enum class ENUM_UpgradeStatus { Sucess, LimitedPlayerLevel, MaxLevel, DataError };
ENUM_UpgradeStatus LearningStatus(const Data_UpgradeNeedAttr* need, bool isLastLevel, int playerLevel);

// How many goods it takes to finish the work on a building, when each of them shortens it by `seconds`.
// 0 when no work is left, or when they shorten nothing.
int CountToHurry(double secondsLeft, int seconds);

// Whether the backpack has room for the goods among `gains`, once what is `paid` has gone.
// Each of `stacks` lies there in a cell of its own.
bool HasRoomFor(const GoodsTable& goods, Things stacks, int cells, const Things& gains, const Things& paid = {});

}  // namespace pelagor
