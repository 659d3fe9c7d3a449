// The tables of what players own: goods, stuff, buildings and technologies.
#pragma once
#include "config/reading/code_table.h"
#include "config/trade/buildings.h"
#include "config/trade/goods.h"

namespace pelagor {

// Asks the base to refuse codes of zero or less and to report them, whereas the three tables below
// ask for reports of repeated codes.
class GoodsTable : public CodeTable<Family_XML, Data_Goods> {
public:
    GoodsTable() : CodeTable("types", {.Codes = Refused::ZeroOrLess, .ReportsRefused = true}) {}
    auto GetGoods(int code) const { return Get(code); }
};

class TechTable : public CodeTable<Family_XML, Data_Tech> {
public:
    TechTable() : CodeTable("types", {.ReportsRepeated = true}) {}
    auto GetTech(int code) const { return Get(code); }
    auto GetAllTechs() const { return All(); }
    // Filters anew on each call, as no index by research type is kept here. The lambda holds its
    // own copy of `type`.
    auto GetTechsByResearchType(ENUM_TechnologyResearchType type) const {
        return Where([=](const Data_Tech& tech) { return tech.ResearchType() == type; });
    }
};

class StuffTable : public CodeTable<Family_XML, Data_Stuff> {
public:
    StuffTable() : CodeTable("types", {.ReportsRepeated = true}) {}
    auto GetStuff(int code) const { return Get(code); }
};

class BuildingTable : public CodeTable<Family_XML, Data_Building> {
public:
    BuildingTable() : CodeTable("types", {.ReportsRepeated = true}) {}
    auto GetBuilding(int code) const { return Get(code); }
};

}  // namespace pelagor
