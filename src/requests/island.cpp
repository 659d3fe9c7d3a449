#include "requests/island.h"

#include "core/date_value.h"
#include "data/data_center.h"
#include "data/player_buildings.h"
#include "data/player_stuff.h"
#include "data/player_techs.h"

namespace pelagor::DMServerHandler {

static ENUM_UIResourcesType resourceOf(const Data_Building& building) {
    switch (building.Kind()) {
        case ENUM_BuildingCategory::Sawmill: return ENUM_UIResourcesType::Wood;
        case ENUM_BuildingCategory::Mine: return ENUM_UIResourcesType::Mine;
        default: return ENUM_UIResourcesType::Food;
    }
}

// Several buildings may be harvested at once.
int DoHarvest(std::shared_ptr<Data_Building> building, int unitCount, Callback<Harvested> done) {
    return requestEach(ask::harvest(building->ID, unitCount), done, [building](const Harvest& harvest) {
        ServerDateTimeValue time;
        time.Parse(harvest.Since);
        if (time.HasValue()) building->SetLastProduceDateTimeTick(time.Ticks());
        data().PlayerStuff.Update(harvest.Stuff);
        return Harvested{resourceOf(*building), harvest.Amount};
    });
}

void payUpgrade(const Upgraded& upgraded) {
    data().UpdatePropertyQuantities(upgraded.Left);
    data().PlayerTechs.Update(upgraded.Techs);
}

int UpgradePlayerBuilding(int ownID, Callback<> done) {
    return request(ask::upgradeBuilding(ownID), done, [](const Upgraded& upgraded) {
        payUpgrade(upgraded);
        data().PlayerBuildings.Update(upgraded.Thing);
    });
}

int SpeedupBuildingUpgradeFrozon(int buildingID, Callback<> done) {
    return request(ask::hurryWork(buildingID), done, [](const HurriedWork& hurried) {
        if (hurried.Gems) data().UpdateEntities({*hurried.Gems});
        data().PlayerBuildings.Update(hurried.Building);
    });
}

int UpgradePlayerTech(int ownID, Callback<> done) {
    return request(ask::upgrade(ownID), done, [](const Upgraded& upgraded) {
        payUpgrade(upgraded);
        data().PlayerTechs.Update(upgraded.Thing);
        data().RefreshEnhancements();
    });
}

}  // namespace pelagor::DMServerHandler
