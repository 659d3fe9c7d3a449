/*
 * Estimates a store's content from the moment it will be full. That moment is kept between calls
 * and only moves in CalcEndCumulativeTime, while the other figures are read afresh.
 */
#include "core/resources_collecting.h"

#include "core/clock.h"
#include "core/global_state.h"

namespace pelagor {

void System_ResourcesCollecting::SetBuilding(std::function<Production()> building) {
    building_ = std::move(building);
    CalcEndCumulativeTime();
}

void System_ResourcesCollecting::CalcEndCumulativeTime() {
    if (!building_) return;
    auto now = building_();
    ResourceEndCumulativeTime_ = PGGlobal.GetClientShiftTimeOnServer(now.LastProduceDateTimeTick, now.ResourcTotalCumulativeTime);
}

float System_ResourcesCollecting::GetCurrentResourcesUnit() const {
    if (!building_) return 0;
    auto [last, total, interval, count] = building_();
    float left = ResourceEndCumulativeTime_ - PGTime::realtimeSinceStartup();
    // With 3,600 seconds in total, 900 left and 600 a unit, 4.5 units are there.
    return left <= 0 || interval <= 0 ? count : (total - left) / interval;
}

}  // namespace pelagor
