// What the island's producing buildings have in store, for every screen that shows it.
#pragma once
#include "config/buildings.h"
#include "core/resources_collecting.h"

#include <map>

namespace pelagor {

struct ProducingInfo {
    std::map<ENUM_BuildingCodeType, System_ResourcesCollecting> ResourcesCollectingDict;  // those that the manager follows

    float GetCollectCount(ENUM_BuildingCodeType type) const {  // in units, with the part that is under way
        auto found = ResourcesCollectingDict.find(type);
        return found == ResourcesCollectingDict.end() ? 0 : found->second.GetCurrentResourcesUnit();
    }
};

}  // namespace pelagor
