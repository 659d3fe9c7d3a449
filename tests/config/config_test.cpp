/*
 * Feeds short JSON texts to single config tables and checks what they keep, refuse and log. The
 * fixture stands in for the packed files: load stores a text in memory under the name "table", and
 * LoadNow asks the same Files object for it. The string helpers build a row from the inside out,
 * so a test spells out little more than codes and values. Captured log lines add up over a whole
 * test, so a count covers all loads made before it.
 */
#include <gtest/gtest.h>

#include <map>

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
        // Puts a short number into the dashed form of attribute codes: "20013" becomes
        // "15-02-0013".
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
    // Two of the three rows are dropped, with one line in the log. The second 15010001 has no
    // price, so the 7 below shows that the first row stays.
    EXPECT_TRUE(load(table, types(coded("0") + "," + coded("15010001", attr("20013", "7")) + "," + coded("15010001"))));
    EXPECT_EQ(log.size(), 1u);
    EXPECT_EQ(table.GetGoods(15010001)->SellPrice(), 7);
    EXPECT_FALSE(table.GetGoods(0));
    // A failed load doesn't leave the old rows in place: 15010001 is gone after it.
    EXPECT_FALSE(table.LoadNow(files, "missing"));
    EXPECT_FALSE(table.GetGoods(15010001));
}

TEST_F(ConfigTest, TechnologiesReportRepeatedCodes) {
    TechTable table;
    EXPECT_TRUE(load(table, types(coded("2", attr("20002", "1")) + "," + coded("1", attr("20002", "1")) + "," + coded("2"))));
    EXPECT_EQ(log.size(), 1u);
    auto found = table.GetTechsByResearchType(ENUM_TechnologyResearchType::Major);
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
    // A code may be a text or a number. The long one is found below by its short id, 3.
    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"a"},{"Code":"1","Content":"b"},{"Code":9900000003,"Content":"c"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");
    // The good row before the faulty one isn't merged either, so "1" is still "b" afterwards.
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
    // The rows form a ring, 1 to 2 to 3 and back to 1. Asked for 2, the chain starts at its first
    // level, 1, and ends before 1 would come again.
    load(table, R"({"types":[{"code":"1","first_lv_code":"1","next_visual_code":"2"},{"code":"2","first_lv_code":"1","next_visual_code":"3"},
                             {"code":"3","first_lv_code":"1","next_visual_code":"1"}]})");
    EXPECT_EQ(table.GetVisualChain(2), (std::vector{1, 2, 3}));
    EXPECT_TRUE(table.GetVisualChain(9).empty());
}

}  // namespace
}  // namespace pelagor
