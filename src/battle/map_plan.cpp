/*
 * Names the members of the map plans in field tables and finds a map by its name.
 */
#include "battle/map_plan.h"

#include <algorithm>

namespace pelagor {

const Fields BattleGatePlan::fields{FIELDS(BattleGatePlan, At, RateOnPath)};
const Fields BattleLinePlan::fields{FIELDS(BattleLinePlan, Middle, Gates)};
const Fields BattleSpawnerPlan::fields{FIELDS(BattleSpawnerPlan, Line, At)};
const Fields BattleMapPlan::fields{
    FIELDS(BattleMapPlan, Name, SoldierTower, MonsterTower, Beside, Lines, MonsterSpawners, SoulStones, Barriers)};
const Fields BattleMapPlans::fields{FIELDS(BattleMapPlans, Maps)};

// A map without paths counts as missing.
static bool hasWays(const BattleMapPlan& map) {
    // BattleMap makes one path for each entry of Beside and takes the middle one unchecked, so
    // neither list may be empty. A map with no lines at all passes.
    return !map.Beside.empty() && std::ranges::none_of(map.Lines, [](auto& line) { return line.Middle.empty(); });
}

const BattleMapPlan* BattleMapPlans::GetMap(std::string_view name) const {
    auto at = std::ranges::find(Maps, name, &BattleMapPlan::Name);
    // The pointer leads into Maps and is lost when that vector changes.
    return at == Maps.end() || !hasWays(*at) ? nullptr : &*at;
}

}  // namespace pelagor
