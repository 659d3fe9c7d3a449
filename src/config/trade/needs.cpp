/*
 * Compares what an upgrade or a trade asks for with what somebody has, and works out hurry goods
 * and backpack cells. The functions keep no state: callers pass rows, stacks and a Means whose
 * callbacks look up amounts and building levels. Costs and gains are summed by code first, so that
 * a code listed twice is judged by its total.
 */
#include "config/trade/needs.h"

#include "config/trade/property_tables.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace pelagor {

// Amounts below zero count as nothing, so one entry can't lower another, and 64 bits leave room
// for totals beyond an int.
static std::map<int, std::int64_t> sums(const Things& things) {
    std::map<int, std::int64_t> amounts;
    for (auto& [code, amount] : things) amounts[code] += std::max(amount, 0);
    return amounts;
}

Things MissingOf(const Things& cost, const Means& means) {
    Things missing;
    for (auto& [code, amount] : sums(cost)) {
        // When 3 and 4 of one code are asked for and 5 are there, 7 - 5 leaves 2 missing.
        auto more = amount - means.AmountOf(code);
        if (more > 0) missing.push_back({code, saturate<int>(more)});
    }
    return missing;
}

Missing MissingForUpgrade(const Data_UpgradeNeedAttr& need, const Means& means, int ownerPhase) {
    Missing missing;
    if (means.PlayerLevel < need.LimitedPlayerLevel) missing.PlayerLevel = need.LimitedPlayerLevel;
    if (ownerPhase < need.LimitedOwnerPhase) missing.OwnerPhase = need.LimitedOwnerPhase;

    auto building = ENUM_BuildingCategory(need.LimitedBySubGrp);
    // BuildingLevel is called just for rows that name a building; the default of -1 names none.
    bool needsBuilding = need.LimitedBySubGrp > 0;
    if (needsBuilding && means.BuildingLevel(building) < need.LimitedSubGrpLevel) {
        missing.Building = building;
        missing.BuildingLevel = need.LimitedSubGrpLevel;
    }

    missing.Things = MissingOf(need.NeedThingsList, means);
    return missing;
}

ENUM_UpgradeStatus LearningStatus(const Data_UpgradeNeedAttr* need, bool isLastLevel, int playerLevel) {
    if (isLastLevel) return ENUM_UpgradeStatus::MaxLevel;
    if (!need) return ENUM_UpgradeStatus::DataError;

    // An equal level isn't enough here, unlike in MissingForUpgrade: at player level 10 a limit of
    // 9 passes and a limit of 10 doesn't.
    bool staysBelowPlayer = playerLevel > need->LimitedPlayerLevel;
    return staysBelowPlayer ? ENUM_UpgradeStatus::Sucess : ENUM_UpgradeStatus::LimitedPlayerLevel;
}

int CountToHurry(double secondsLeft, int seconds) {
    if (secondsLeft <= 0 || seconds <= 0) return 0;
    // Rounded up: 100 seconds at 30 each take 4.
    return saturate<int>(std::ceil(secondsLeft / seconds));
}

// `paid` is a copy that serves as the remainder from stack to stack. Emptied stacks are erased
// because HasRoomFor counts a cell for each one left.
static void takeAway(Things& stacks, Data_NeedThings paid) {
    for (auto& stack : stacks) {
        if (stack.Code != paid.Code) continue;
        int taken = std::min(stack.Quantity, paid.Quantity);
        stack.Quantity -= taken;
        paid.Quantity -= taken;
    }
    std::erase_if(stacks, [](auto& stack) { return stack.Quantity < 1; });
}

// Stacks that lie there already are filled up first.
static std::int64_t newCellsFor(const Data_Goods& goods, std::int64_t amount, const Things& stacks) {
    int most = goods.IsStackingValid() ? std::max(goods.StakingAmount(), 1) : 1;
    for (auto& stack : stacks)
        if (stack.Code == goods.Code()) amount -= std::max(most - stack.Quantity, 0);
    // With 10 to a stack and 7 lying there, 15 more fill up 3 and leave 12, so (12 + 9) / 10 gives
    // 2 new cells.
    return (std::max<std::int64_t>(amount, 0) + most - 1) / most;
}

bool HasRoomFor(const GoodsTable& goods, Things stacks, int cells, const Things& gains, const Things& paid) {
    for (auto& one : paid) takeAway(stacks, one);

    std::int64_t taken = stacks.size();
    bool fits = true;  // also into a backpack that is too full already, if nothing has to go there
    for (auto& [code, amount] : sums(gains)) {
        auto kind = goods.GetGoods(code);
        // A code that isn't found among the goods takes no cell.
        if (!kind) continue;
        taken += newCellsFor(*kind, amount, stacks);
        fits = taken <= cells;
    }
    return fits;
}

}  // namespace pelagor
