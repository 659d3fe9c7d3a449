#include "battle/map_plan.h"

#include <algorithm>

namespace pelagor {

const Fields BattleLinePlan::fields{FIELDS(BattleLinePlan, Middle, Gates)};
const Fields BattleSpawnerPlan::fields{FIELDS(BattleSpawnerPlan, Line, At)};
const Fields BattleMapPlan::fields{FIELDS(BattleMapPlan, Name, SoldierTower, MonsterTower, Beside, Lines, MonsterSpawners, Barriers)};
const Fields BattleMotionPlan::fields{FIELDS(BattleMotionPlan, Name, Seconds)};
const Fields BattleMapPlans::fields{FIELDS(BattleMapPlans, Maps, Motions)};

const BattleMapPlan* BattleMapPlans::GetMap(std::string_view name) const {
    auto at = std::ranges::find(Maps, name, &BattleMapPlan::Name);
    return at == Maps.end() ? nullptr : &*at;
}

float BattleMapPlans::MotionLength(std::string_view name) const {
    auto at = std::ranges::find(Motions, name, &BattleMotionPlan::Name);
    return at == Motions.end() ? 0 : at->Seconds;
}

}  // namespace pelagor
