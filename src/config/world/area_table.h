// The areas of the world map.
#pragma once
#include "config/reading/code_table.h"
#include "config/world/world_map.h"

namespace pelagor {

class WorldMapTable : public CodeTable<Area_XML, Data_WorldMap_Area>, public WorldMapAreas {
public:
    // Takes over the areas of another table, which then has none.
    explicit WorldMapTable(WorldMapTable* other = nullptr);
    std::shared_ptr<Data_WorldMap_Area> GetArea(int areaNo) const override { return Get(areaNo); }
    auto GetAllAreas() const { return All(); }

private:
    bool Load(const TableSource& source, const std::string& fileName) override;
    std::shared_ptr<Data_WorldMap_Area> Make(const Area_XML& row) const override;

    WorldMapTable* other_;
};

}  // namespace pelagor
