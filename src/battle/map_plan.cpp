#include "battle/map_plan.h"

#include <algorithm>

namespace pelagor {

const Fields BattleLinePlan::fields{FIELDS(BattleLinePlan, Middle, Gates)};
const Fields BattleSpawnerPlan::fields{FIELDS(BattleSpawnerPlan, Line, At)};
const Fields BattleMapPlan::fields{FIELDS(BattleMapPlan, Name, SoldierTower, MonsterTower, Beside, Lines, MonsterSpawners, SoulStones, Barriers)};
const Fields BattleMapPlans::fields{FIELDS(BattleMapPlans, Maps)};

const BattleMapPlan* BattleMapPlans::GetMap(std::string_view name) const {
    auto at = std::ranges::find(Maps, name, &BattleMapPlan::Name);
    return at == Maps.end() ? nullptr : &*at;
}

}  // namespace pelagor
