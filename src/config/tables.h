// The code-keyed tables of the game.
#pragma once
#include "config/buildings.h"
#include "config/code_table.h"
#include "config/goods.h"
#include "core/code_text.h"

namespace pelagor {

class GoodsTable : public CodeTable<Family_XML, Data_Goods> {
public:
    // Asks for codes of zero or less to be refused and for the refusals to be reported.
    GoodsTable() : CodeTable("types", {.codes = Refused::ZeroOrLess, .reportsRefused = true}) {}
    auto GetGoods(int code) const { return get(code); }
};

class TechTable : public CodeTable<Family_XML, Data_Tech> {
public:
    // Asks for a report when a code comes up twice.
    TechTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetTech(int code) const { return get(code); }
    // Tests the technologies anew on each call, unlike GetTech, which looks one up by its code.
    auto GetTechsByResearchType(ENUM_TechnologyResearchType type) const {
        return where([=](const Data_Tech& tech) { return tech.ResearchType() == type; });
    }
};

class StuffTable : public CodeTable<Family_XML, Data_Stuff> {
public:
    StuffTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetStuff(int code) const { return get(code); }
};

// The bag's own code becomes a number, but the codes in contents remain text and must be converted
// by whoever reads them.
struct Data_LuckyBag {
    int code = 0;
    int category = 0;
    std::vector<GainProperty_XML> contents;

    int Code() const { return code; }
    void SetupData(const Bag_XML& row) { code = CodeDataToInt(row.Code), category = row.Category, contents = row.GainProps; }
};

class LuckyBagTable : public CodeTable<Bag_XML, Data_LuckyBag> {
public:
    // Its list stands under another key than those of the tables above. It also insists on the
    // list, so a file without one is not taken for an empty table.
    LuckyBagTable() : CodeTable("Bags", {.reportsRepeated = true, .needsList = true}) {}
    auto GetLuckyBag(int code) const { return get(code); }
};

// Fills the game's messages. Texts of a later file replace those of an earlier one, code by code.
class GameMessageTable : public ConfigTableBase {
    // Private here, so it is reached through ConfigTableBase, as the loader does with all tables.
    bool Load(const TableSource& source, const std::string& fileName) override;
};

// One step of a chain, with the first and next codes as numbers, so that they can be compared with
// Code and looked up by GetVisualNeed.
struct Data_VisualUpgradeNeed {
    int code = 0, phase = 0, first = 0, next = 0;

    int Code() const { return code; }
    void SetupData(const VisualUpgradeNeedType_XML& row) {
        code = CodeDataToInt(row.Code), phase = row.Phase;
        first = CodeDataToInt(row.FirstVisualCode), next = CodeDataToInt(row.NextVisualCode);
    }
};

class VisualUpgradeNeedTable : public CodeTable<VisualUpgradeNeedType_XML, Data_VisualUpgradeNeed> {
public:
    VisualUpgradeNeedTable() : CodeTable("types") {}
    auto GetVisualNeed(int code) const { return get(code); }
    std::vector<int> GetVisualChain(int code) const;
};

}  // namespace pelagor
