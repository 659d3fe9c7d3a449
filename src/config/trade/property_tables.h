// The code-keyed tables of the game.
#pragma once
#include "config/reading/code_table.h"
#include "config/trade/buildings.h"
#include "config/trade/exchanges.h"
#include "config/trade/goods.h"

namespace pelagor {

class GoodsTable : public CodeTable<Family_XML, Data_Goods> {
public:
    GoodsTable() : CodeTable("types", {.codes = Refused::ZeroOrLess, .reportsRefused = true}) {}
    auto GetGoods(int code) const { return get(code); }
};

class TechTable : public CodeTable<Family_XML, Data_Tech> {
public:
    TechTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetTech(int code) const { return get(code); }
    auto GetAllTechs() const { return all(); }
    auto GetTechsByResearchType(ENUM_TechnologyResearchType type) const {
        return where([=](const Data_Tech& tech) { return tech.ResearchType() == type; });
    }
};

class StuffTable : public CodeTable<Family_XML, Data_Stuff> {
public:
    StuffTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetStuff(int code) const { return get(code); }
};

class BuildingTable : public CodeTable<Family_XML, Data_Building> {
public:
    BuildingTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetBuilding(int code) const { return get(code); }
};

class AdsExchangeTable : public CodeTable<Family_XML, Data_ADSExchange> {
public:
    AdsExchangeTable() : CodeTable("types", {.needsList = true}) {}
    auto GetExchange(int code) const { return get(code); }
    auto GetOpenedExchanges(int type) const {
        return where([=](const Data_ADSExchange& exchange) { return exchange.ExchangeType() == type && exchange.Opened(); });
    }
};

// Fills the game's messages. Texts of a later file replace those of an earlier one, code by code.
class GameMessageTable : public ConfigTableBase {
public:
    static bool Initial();  // with the texts that come with the program, before the first screen

private:
    bool Load(const TableSource& source, const std::string& fileName) override;
};

// From which player level on a screen opens.
struct Data_UILimit {
    int Code = 0;  // an ENUM_UIScene
    int PlayerLevel = 0;
    bool Open = false;

    void SetupData(const UILimited_XML& row) {
        Code = row.ID;
        PlayerLevel = row.PlayerLevel;
        Open = row.Open == 1;
    }
};

class UILimitTable : public CodeTable<UILimited_XML, Data_UILimit> {
public:
    UILimitTable() : CodeTable("UIs") {}
    auto GetUILimit(int code) const { return get(code); }
};

}  // namespace pelagor
