// The code-keyed tables of the game.
#pragma once
#include "core/code_text.h"
#include "config/code_table.h"
#include "config/items.h"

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
    auto GetTechsByResearchType(int type) const {
        return where([=](const Data_Tech& tech) { return tech.ResearchType() == type; });
    }
};

class StuffTable : public CodeTable<Family_XML, Data_Stuff> {
public:
    StuffTable() : CodeTable("types", {.reportsRepeated = true}) {}
    auto GetStuff(int code) const { return get(code); }
};

struct Data_LuckyBag {
    int code = 0;
    int category = 0;
    std::vector<GainProperty_XML> contents;

    int Code() const { return code; }
    void SetupData(const Bag_XML& row) { code = codeToInt(row.Code), category = row.Category, contents = row.GainProps; }
};

class LuckyBagTable : public CodeTable<Bag_XML, Data_LuckyBag> {
public:
    LuckyBagTable() : CodeTable("Bags", {.reportsRepeated = true, .needsList = true}) {}
    auto GetLuckyBag(int code) const { return get(code); }
};

struct GameMessage {
    std::int64_t code = 0;
    std::string text;

    std::int64_t Code() const { return code; }
    void SetupData(const GameMessage_XML& row) { code = codeToInt<std::int64_t>(row.Code), text = row.Content; }
};

class GameMessageTable : public CodeTable<GameMessage_XML, GameMessage> {
public:
    GameMessageTable() : CodeTable("Msgs", {.lastWins = true, .needsList = true, .merges = true}) {}
    std::string GetMessageText(std::int64_t code) const {
        auto message = get(code);
        return message ? message->text : "";
    }
};

struct Data_VisualUpgradeNeed {
    int code = 0, phase = 0, first = 0, next = 0;

    int Code() const { return code; }
    void SetupData(const VisualUpgradeNeedType_XML& row) {
        code = codeToInt(row.Code), phase = row.Phase;
        first = codeToInt(row.FirstVisualCode), next = codeToInt(row.NextVisualCode);
    }
};

class VisualUpgradeNeedTable : public CodeTable<VisualUpgradeNeedType_XML, Data_VisualUpgradeNeed> {
public:
    VisualUpgradeNeedTable() : CodeTable("types", {}) {}
    auto GetVisualNeed(int code) const { return get(code); }
    std::vector<int> GetVisualChain(int code) const;
};

}  // namespace pelagor
