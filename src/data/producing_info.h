// What the island's producing buildings have in store, for every screen that shows it.
#pragma once
#include "config/trade/buildings.h"
#include "data/data_center.h"

namespace pelagor {

struct ProducingInfo {
    float GetCollectCount(ENUM_BuildingCodeType type) const {  // in units, with the part that is under way
        auto building = Data().GetPlayerBuildingByCodeType(type);
        return building ? building->GetCurrentResourcesUnit() : 0;
    }
};

}  // namespace pelagor
