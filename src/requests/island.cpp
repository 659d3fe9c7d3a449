/*
 * Harvests and upgrades, with the server's answer as the measure of what changes. An upgrade first
 * settles its cost through ApplyUpgrade(), then puts the improved thing into the list it belongs
 * to, which differs for buildings and technologies.
 */
#include "requests/island.h"

#include "core/date_value.h"
#include "data/data_center.h"
#include "data/player_buildings.h"
#include "data/player_stuff.h"
#include "data/player_techs.h"

namespace pelagor::DMServerHandler {

// A building that is neither sawmill nor mine counts as a source of food.
static ENUM_UIResourcesType resourceOf(const Data_Building& building) {
    switch (building.Kind()) {
        case ENUM_BuildingCategory::Sawmill: return ENUM_UIResourcesType::Wood;
        case ENUM_BuildingCategory::Mine: return ENUM_UIResourcesType::Mine;
        default: return ENUM_UIResourcesType::Food;
    }
}

// Several buildings may be harvested at once, so each caller gets an answer of its own.
int DoHarvest(std::shared_ptr<Data_Building> building, int unitCount, Callback<Harvested> done) {
    // Holding the building keeps it alive until the answer comes, even if the island has let go of
    // it meanwhile.
    return Request(ask::Harvest(building->ID, unitCount), done, [building](const Crop& crop) {
        ServerDateTimeValue time;
        time.Parse(crop.Since);
        // If the time can't be read, the building keeps its old one, while the harvest still
        // counts.
        if (time.HasValue()) building->SetLastProduceDateTimeTick(time.Ticks());
        Data().PlayerStuff.Update(crop.Stuff);
        return Harvested{resourceOf(*building), crop.Amount};
    });
}

void ApplyUpgrade(const Upgraded& upgraded) {
    Data().UpdatePropertyQuantities(upgraded.Left);
    Data().PlayerTechs.Update(upgraded.Techs);
}

int UpgradePlayerBuilding(int ownID, Callback<> done) {
    return RequestForLatest(ask::UpgradeBuilding(ownID), done, [](const Upgraded& upgraded) {
        ApplyUpgrade(upgraded);
        Data().PlayerBuildings.Update(upgraded.Thing);
    });
}

int SpeedupBuildingUpgradeFrozon(int buildingID, Callback<> done) {
    return RequestForLatest(ask::HurryWork(buildingID), done, [](const HurriedWork& hurried) {
        // The gems come as an optional entity: when there are none in the answer, those shown stay
        // as they are.
        if (hurried.Gems) Data().UpdateEntities({*hurried.Gems});
        Data().PlayerBuildings.Update(hurried.Building);
    });
}

int UpgradePlayerTech(int ownID, Callback<> done) {
    return RequestForLatest(ask::Upgrade(ownID), done, [](const Upgraded& upgraded) {
        ApplyUpgrade(upgraded);
        // Comes after the technologies in ApplyUpgrade(), which go into the same list. The
        // enhancements are worked out last, when both are in.
        Data().PlayerTechs.Update(upgraded.Thing);
        Data().RefreshEnhancements();
    });
}

}  // namespace pelagor::DMServerHandler
