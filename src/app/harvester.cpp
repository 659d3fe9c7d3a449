/*
 * Gives the screen's info a way to read each followed building's production, and sends harvests
 * whose success is noted there before the caller hears of it.
 */
#include "app/harvester.h"

#include "data/data_center.h"

namespace pelagor {

static Production productionOf(ENUM_BuildingCodeType type) {
    auto building = data().GetPlayerBuildingByCodeType(type);
    if (!building) return {};
    return {building->LastProduceDateTimeTick(), building->ResourcTotalCumulativeTime(), float(building->UnitProduceInterval()), float(building->UnitProduceCount())};
}

void Harvester::Follow(ENUM_BuildingCodeType type) {
    // The building is looked up at each call, so no pointer to it is kept here.
    info_.ResourcesCollectingDict[type].SetBuilding([type] { return productionOf(type); });
}

void Harvester::DoHarvesting(ENUM_BuildingCodeType type, int unitCount, Collected done) {
    auto building = data().GetPlayerBuildingByCodeType(type);
    // Testing with contains matters, as the square brackets would add an entry for the type.
    if (!info_.ResourcesCollectingDict.contains(type) || !building) return;
    harvested_ = type, done_ = std::move(done);
    DMServerHandler::DoHarvest(building, unitCount, bind(this, &Harvester::Callback_Harvesting));
}

void Harvester::Callback_Harvesting(DMServerResultStatus status, const DMServerHandler::Harvested& harvest) {
    // After a failure the collecting time stays as it was; done_ gets the status either way.
    if (status.Success) info_.ResourcesCollectingDict[harvested_].CalcEndCumulativeTime();
    done_(status, harvest);
}

}  // namespace pelagor
