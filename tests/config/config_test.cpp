#include <gtest/gtest.h>

#include <map>

#include "config/marked_text.h"
#include "config/tables.h"
#include "core/game_message.h"

namespace pelagor {
namespace {

struct Files : TableSource {
    std::map<std::string, std::string> texts;
    std::optional<std::string> Read(const std::string& name) const override {
        auto at = texts.find(name);
        return at == texts.end() ? std::nullopt : std::optional(at->second);
    }
};

class ConfigTest : public testing::Test {
protected:

    template <class Table> bool load(Table& table, std::string text) {
        files.texts["table"] = std::move(text);
        return table.LoadNow(files, "table");
    }
    static std::string entity(std::string attrs) { return "{\"attrs\":[" + attrs + "]}"; }
    static std::string attr(std::string code, std::string value) {
        return "{\"code\":\"15-0" + code.substr(0, 1) + "-" + code.substr(1) + "\",\"value\":\"" + value + "\"}";
    }
    static std::string coded(std::string code, std::string more = "") {
        return entity(attr("20000", code) + (more.empty() ? "" : "," + more));
    }
    static std::string types(std::string entities) { return "{\"types\":[" + entities + "]}"; }

    Files files;
    LogCapture capture;
    std::vector<std::string>& log = capture.lines;
};

TEST_F(ConfigTest, GoodsRefuseZeroAndKeepTheFirst) {
    GoodsTable table;
    EXPECT_TRUE(load(table, types(coded("0") + "," + coded("15010001", attr("20013", "7")) + "," + coded("15010001"))));
    EXPECT_EQ(log.size(), 1u);
    EXPECT_EQ(table.GetGoods(15010001)->SellPrice(), 7);
    EXPECT_FALSE(table.GetGoods(0));
    EXPECT_FALSE(table.LoadNow(files, "missing"));
    EXPECT_FALSE(table.GetGoods(15010001));
}

TEST_F(ConfigTest, TechnologiesReportRepeatedCodes) {
    TechTable table;
    EXPECT_TRUE(load(table, types(coded("2", attr("20002", "1")) + "," + coded("1", attr("20002", "1")) + "," + coded("2"))));
    EXPECT_EQ(log.size(), 1u);
    auto found = table.GetTechsByResearchType(1);
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0]->Code(), 2);  // in table order
}

TEST_F(ConfigTest, AbsentListsFailSomeTables) {
    LuckyBagTable bags;
    EXPECT_FALSE(load(bags, "{}"));
    EXPECT_TRUE(load(bags, R"({"bags":[{"code":"19-01-0001","category":2}]})"));
    EXPECT_EQ(bags.GetLuckyBag(19010001)->category, 2);
    VisualUpgradeNeedTable needs;
    EXPECT_TRUE(load(needs, "{}"));
}

TEST_F(ConfigTest, MessagesMergeAndTheLastWins) {
    GameMessageTable table;
    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"a"},{"Code":"1","Content":"b"},{"Code":9900000003,"Content":"c"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");
    EXPECT_FALSE(load(table, R"({"Msgs":[{"Code":"1","Content":"x"},{"Code":[]}]})"));
    EXPECT_EQ(log.back(), "table: Msgs[1].Code: not a text");
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");
    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"d"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "d");
    EXPECT_EQ(PGGameMessage::GetMessage(3), "c");
    EXPECT_EQ(PGGameMessage::GetMessage("5"), "");
}

TEST_F(ConfigTest, VisualChainsEnd) {
    VisualUpgradeNeedTable table;
    load(table, R"({"types":[{"code":"1","first_lv_code":"1","next_visual_code":"2"},{"code":"2","first_lv_code":"1","next_visual_code":"3"},
                             {"code":"3","first_lv_code":"1","next_visual_code":"1"}]})");
    EXPECT_EQ(table.GetVisualChain(2), (std::vector{1, 2, 3}));
    EXPECT_TRUE(table.GetVisualChain(9).empty());
}

// ---- Attribute stores

std::vector<Attribute_XML> rows(std::initializer_list<std::pair<const char*, const char*>> attrs) {
    std::vector<Attribute_XML> rows;
    for (auto [code, value] : attrs) rows.push_back({.Code = code, .Value = value});
    return rows;
}

TEST_F(ConfigTest, GoodsShareTheirDescriptionBuildingsMakeTheirOwn) {
    messageText = [](std::string_view code) { return code == "99-01-0001" ? "Rice" : "?"; };
    auto attrs = rows({{"15-02-0000", "15-01-0001"}, {"15-02-0030", "[@99-01-0001]"}, {"15-02-0032", "[#15-02-0000] has [#15-03-0000]"}, {"15-03-0000", "4"}});
    auto shown = [&]<class T>(T configured) {
        configured.SetupData(Family_XML{.Attrs = attrs});
        T owned;
        owned.AssignAttr(configured);
        owned.SetupData(EntityVo{.ID = 8, .Attrs = {{"15-03-0000", "9"}}});
        EXPECT_EQ(owned.Name(), "Rice");
        EXPECT_EQ(owned.ID, 8);
        return owned.UIDesc();
    };
    EXPECT_EQ(shown(Data_Goods()), "15010001 has 4");
    EXPECT_EQ(shown(Data_Building()), "15010001 has 9");
}

TEST_F(ConfigTest, SharedAttributesShowInBoth) {
    Data_Commodity a, b;
    a.attrs.set(20000, "09-01-0002");
    EXPECT_EQ(a.CodeStr(), "09-01-0002");
    EXPECT_EQ(a.Code(), 9010002);
    a.attrs.set(20007, "30");
    b.AssignAttr(a);
    b.attrs.set(20007, "40");
    b.attrs.set(30000, "3");
    EXPECT_EQ(a.attrs.whole(20007), 40);
    EXPECT_EQ(a.PurchasedCount(), 0);
    EXPECT_EQ(b.PurchasedCount(), 3);
    a.attrs.set(30001, "1.0");
    EXPECT_FALSE(a.FirstStored());
    a.attrs.set(30001, "1");
    EXPECT_TRUE(a.FirstStored());
    a.attrs.set(25000, "1");
    EXPECT_EQ(log.size(), 0u);
    Data_Goods().attrs.set(25000, "1");
    EXPECT_EQ(log.size(), 1u);
}

TEST_F(ConfigTest, ExchangesListWhatTheyNeed) {
    Data_Exchange exchange;
    exchange.SetupData(Family_XML{.Attrs = {{.Code = "13-02-0008", .Vals = {{"14010001,5"}, {"bad"}, {"14-01-0002,7,x"}}}}});
    ASSERT_EQ(exchange.NeedList().size(), 2u);
    EXPECT_EQ(exchange.NeedList()[1].code, 14010002);
    EXPECT_EQ(exchange.NeedList()[1].value, 7);
}

TEST_F(ConfigTest, ConfiguredIdsCountDown) {
    Data_Stuff a, b;
    a.SetupData(Family_XML());
    b.SetupData(Family_XML());
    EXPECT_EQ(b.ID, a.ID - 1);
    EXPECT_LE(a.ID, -2);
}

}  // namespace
}  // namespace pelagor
