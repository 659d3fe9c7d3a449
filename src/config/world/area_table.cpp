/*
 * Loads the areas of the world map and, when given another table, merges that table's areas into
 * its own. The other table has to be loaded before this one, since Load takes its records away;
 * the constructor therefore registers it as a dependency.
 */
#include "config/world/area_table.h"

#include "base/log.h"
#include "base/numbers.h"
#include "config/reading/code_table_load.h"

namespace pelagor {

template class CodeTable<Area_XML, Data_WorldMap_Area>;

WorldMapTable::WorldMapTable(WorldMapTable* other) : CodeTable("areas", {.ReportsRepeated = true}), other_(other) {
    if (other) AddDependency(*other);
}

bool WorldMapTable::Load(const TableSource& source, const std::string& fileName) {
    bool ok = CodeTable::Load(source, fileName);
    if (!other_) return ok;

    auto areas = Replace(records_);
    auto others = other_->Replace(other_->records_);
    // Own areas are in place already and win. An area of the other table that clashes with one is
    // logged and then is in neither table.
    for (auto& [areaNo, area] : others) {
        bool isNew = areas.tryAdd(areaNo, area);
        if (!isNew) logError(fileName + ": area " + std::to_string(areaNo) + " is also in the other table");
    }
    Replace(records_, std::move(areas));
    return ok;
}

// Gives null instead of an area when the row's Type isn't a whole number.
std::shared_ptr<Data_WorldMap_Area> WorldMapTable::Make(const Area_XML& row) const {
    return parseNumber<int>(row.Type) ? CodeTable::Make(row) : nullptr;
}

}  // namespace pelagor
