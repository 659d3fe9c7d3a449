#include "requests/island.h"

#include "core/date_value.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_buildings.h"
#include "data/player_stuff.h"
#include "data/player_techs.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

static ENUM_UIResourcesType resourceOf(const Data_Building& building) {
    switch (building.Kind()) {
        case ENUM_BuildingCategory::Sawmill: return ENUM_UIResourcesType::Wood;
        case ENUM_BuildingCategory::Mine: return ENUM_UIResourcesType::Mine;
        default: return ENUM_UIResourcesType::Food;
    }
}

// Several buildings may be harvested at once.
int DoHarvest(std::shared_ptr<Data_Building> building, int unitCount, Callback<Harvested> done) {
    return requestEach(exec_harvest, {PGGlobal.PlayerID, building->ID, unitCount}, Needs(4), done, [building](const Reply& reply) {
        ServerDateTimeValue time;
        time.Parse(reply.get<std::string>(1));
        if (time.HasValue()) building->SetLastProduceDateTimeTick(time.Ticks());
        data().PlayerStuff.Update(reply.find<EntityVo>(3));
        return Harvested{resourceOf(*building), reply.get<int>(2)};
    });
}

void payUpgrade(const Reply& reply) {
    data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(1));
    data().PlayerTechs.Update(reply.get<std::vector<EntityVo>>(4));
}

int UpgradePlayerBuilding(int ownID, Callback<> done) {
    return request(upgrade_player_property, {PGGlobal.PlayerID, ownID}, Needs(5), done, [](const Reply& reply) {
        payUpgrade(reply);
        data().PlayerBuildings.Update(reply.find<EntityVo>(2));
    });
}

int SpeedupBuildingUpgradeFrozon(int buildingID, Callback<> done) {
    return request(Speedup_building_upgrade_frozon, {PGGlobal.PlayerID, buildingID}, Needs(3), done, [](const Reply& reply) {
        if (auto paid = reply.find<EntityVo>(1)) data().UpdateEntities({*paid});
        data().PlayerBuildings.Update(reply.find<EntityVo>(2));
    });
}

int UpgradePlayerTech(int ownID, Callback<> done) {
    return request(upgrade_player_property, {PGGlobal.PlayerID, ownID}, Needs(4), done, [](const Reply& reply) {
        payUpgrade(reply);
        data().PlayerTechs.Update(reply.find<EntityVo>(2));
        data().RefreshEnhancements();
    });
}

}  // namespace pelagor::DMServerHandler
