// The buildings on the player's island, one of each code.
#pragma once
#include "config/trade/property_tables.h"
#include "data/enhanced_store.h"

namespace pelagor {

class BuildingCollection : public EnhancedStore<&BuildingTable::GetBuilding, &Data_Building::Enhancements> {
public:
    explicit BuildingCollection(const BuildingTable& buildings)
        : EnhancedStore(buildings, Fetch<ask::GetPlayerBuildingProperties>, {.OneOfEachCode = true}) {}

    auto GetBuildingByCodeType(ENUM_BuildingCodeType type) const { return GetByCode(int(type)); }

    void ApplySubGroupEnhance(const EnhanceSetsByCode& sets) override {
        Enhance(sets, [](const Data_Building& building, int category) { return int(building.Kind()) == category; });
    }
    // Buildings have no models: these sets apply to none.
    void ApplyModelEnhance(const EnhanceSetsByCode& sets) override {
        for (auto& [code, list] : sets) logDebug("Buildings take no enhancement by model " + std::to_string(code));
    }
};

}  // namespace pelagor
