#include "table_files.h"

#include "base/files.h"
#include "base/text.h"
#include "config/code_names.h"
#include "config/global_params.h"
#include "config/lucky_bags.h"
#include "config/tables.h"
#include "config/upgrade_needs.h"
#include "core/game_message.h"

namespace pelagor {
namespace {

class TablesTest : public testing::Test {
protected:
    bool load(ConfigTableBase& table, std::string text) { return files.load(table, std::move(text)); }

    TableFiles files;
    LogCapture log;
};

// ---- What tables do with codes that are repeated, missing, zero or no number, and with a file that has no list ----

const std::string Entity = R"({"attrs":[{"code":"00-02-0000","value":CODE},{"code":"00-02-0030","value":"NAME"}]})";
const std::string TextCode = R"({"code":CODE,"name":"NAME"})", NumberCode = R"({"code":CODE,"name":"NAME","index":CODE,"ID":CODE})";

template <class Record> std::string nameOf(const Record& record) {
    if constexpr (requires { record.Name(); }) return record.Name();
    else if constexpr (requires { record.Name; }) return record.Name;
    else return "+";
}

// Reads entries with the codes 5 (a), 5 again (b), 0 (c), none (d) and, where codes are texts, "x" (e). Gives the entries
// that then stand at 5, 0 and -1, the number of complaints, and whether the table loads without its list.
template <class Table, class Find> std::string behaviour(const std::string& list, const std::string& form, Find find) {
    std::string rows;
    char name = 'a';
    for (std::string code : {"5", "5", "0", "null", "\"x\""})
        if (form != NumberCode || code != "\"x\"") rows += (rows.empty() ? "" : ",") + replaceAll(replaceAll(form, "CODE", code), "NAME", {&name, 1}), ++name;
    TableFiles files;
    LogCapture log;
    Table table;
    EXPECT_TRUE(files.load(table, "{\"" + list + "\":[" + rows + "]}")) << list;
    std::string seen;
    for (int code : {5, 0, -1}) {
        auto entry = std::invoke(find, table, code);
        seen += (entry ? nameOf(*entry) : "-") + ' ';
    }
    seen += std::to_string(log.lines.size());
    return seen + (files.load(table, "{}") ? " loads" : " fails");
}

TEST_F(TablesTest, HaveTheirOwnRulesForCodes) {
    struct Case { const char* table; std::string seen, expected; };
    const Case cases[] = {
        {"goods", behaviour<GoodsTable>("types", Entity, &GoodsTable::GetGoods), "a - - 3 loads"},
        {"technologies", behaviour<TechTable>("types", Entity, &TechTable::GetTech), "a c - 3 loads"},
        {"stuff", behaviour<StuffTable>("types", Entity, &StuffTable::GetStuff), "a c - 3 loads"},
        {"buildings", behaviour<BuildingTable>("types", Entity, &BuildingTable::GetBuilding), "a c - 3 loads"},
        {"lucky bags", behaviour<LuckyBagTable>("Bags", TextCode, &LuckyBagTable::GetLuckyBag), "a c d 2 fails"},
        {"enhancements", behaviour<UpgradeEnhanceTable>("types", TextCode, &UpgradeEnhanceTable::GetEnhanceGroup), "+ + + 0 loads"},
        {"upgrade needs", behaviour<UpgradeNeedTable>("types", TextCode, &UpgradeNeedTable::GetType), "+ + + 0 loads"},
        {"visual needs", behaviour<VisualUpgradeNeedTable>("types", TextCode, &VisualUpgradeNeedTable::GetVisualNeed), "+ + + 0 loads"},
        {"screen limits", behaviour<UILimitTable>("UIs", NumberCode, &UILimitTable::GetUILimit), "+ + - 0 loads"},
        {"code groups", behaviour<SvrCodeGroupTable>("Groups", NumberCode, &SvrCodeGroupTable::GetGroup), "a c - 0 loads"},
    };
    for (auto& [table, seen, expected] : cases) EXPECT_EQ(seen, expected) << table;
}

TEST_F(TablesTest, OneBadValueRefusesTheFile) {
    UILimitTable table;
    EXPECT_TRUE(load(table, R"({"UIs":[{"id":3}]})"));
    EXPECT_FALSE(load(table, R"({"UIs":[{"id":3},{"id":"4"}]})"));
    EXPECT_EQ(log.lines.back(), "table: UIs[1].id: not a number: 4");
    EXPECT_FALSE(table.GetUILimit(3));
    EXPECT_FALSE(load(table, "null"));
    EXPECT_FALSE(load(table, ""));
    EXPECT_FALSE(table.LoadNow(files, "missing"));
}

TEST_F(TablesTest, MessagesMergeAndTheLastWins) {
    GameMessageTable table;
    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"a"},{"Code":"1","Content":"b"},{"Code":9900000003,"Content":"c"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");
    EXPECT_FALSE(load(table, R"({"Msgs":[{"Code":"1","Content":"x"},{"Code":[]}]})"));
    EXPECT_EQ(log.lines.back(), "table: Msgs[1].Code: not a text");
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");
    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"d"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "d");
    EXPECT_EQ(PGGameMessage::GetMessage(3), "c");
}

TEST_F(TablesTest, UpgradesHaveNeeds) {
    UpgradeNeedTable table;
    ASSERT_TRUE(load(table, R"({"types":[{"code":"03-01-0001","levels":[
        {"lv":2,"need_point":30,"desc":"d","need_properties":[{"code":"14-01-0002","qty":4},{"code":"?","qty":1}]}, {"lv":2,"need_point":99}]}]})"));
    auto need = table.GetNeedAttr(3010001, 2);
    ASSERT_TRUE(need);
    EXPECT_EQ(need->Desc, "d");
    EXPECT_EQ(need->UpgradeTime, 0);
    ASSERT_EQ(need->NeedThingsList.size(), 2u);
    EXPECT_EQ(need->NeedThingsList[0].Code, 14010002);
    EXPECT_EQ(need->NeedThingsList[1].Code, -1);
    EXPECT_EQ(table.GetNeedExp(3010001, 2), 30);
    EXPECT_EQ(table.GetNeedExp(3010001, 3), 0);
    EXPECT_EQ(table.GetNeedExp(3010002, 2), -1);
    EXPECT_FALSE(table.GetNeedAttr(3010001, 3));

    UpgradeNeedLevelTable levels;
    ASSERT_TRUE(load(levels, R"({"levels":[{"lv":5,"need_point":7},{"lv":5,"need_point":8}]})"));
    EXPECT_EQ(levels.GetNeedExp(5), 7);
    EXPECT_EQ(levels.GetNeedExp(6), 0);
}

TEST_F(TablesTest, VisualPhasesAreAChainThatEnds) {
    VisualUpgradeNeedTable table;
    load(table, R"({"types":[{"code":"1","first_lv_code":"1","next_visual_code":"2"},
                             {"code":"2","first_lv_code":"1","next_visual_code":"3","exchange_source_code":"7"},
                             {"code":"3","first_lv_code":"1","next_visual_code":"1","exchange_source_code":"7"}]})");
    EXPECT_EQ(table.GetVisualChain(2), (std::vector{1, 2, 3}));
    EXPECT_TRUE(table.GetVisualChain(9).empty());
    EXPECT_EQ(table.GetNextVisualNeed(2)->Code, 3);
    EXPECT_FALSE(table.GetNextVisualNeed(9));
    EXPECT_EQ(table.GetExchangedFrom(7), (std::vector{2, 3}));
    EXPECT_EQ(table.GetExchangedFrom(-1), (std::vector{1}));
}

TEST_F(TablesTest, CodeGroupsNameTheTargetsOfEnhancements) {
    SvrCodeGroupTable table;
    load(table, R"({"Groups":[{"Code":3,"name":"Soldiers","Sub_Groups":[{"Code":1,"name":"Wizards"},{"Code":1,"name":"?"}],"Models":[{"Code":1,"name":"Owl"}]}]})");
    auto group = table.GetGroup(3);
    ASSERT_TRUE(group);
    using enum ENUM_EnhanceTargetType;
    EXPECT_EQ(group->TargetName(Group, 1), "Soldiers");
    EXPECT_EQ(group->TargetName(SubGroup, 1), "Wizards");
    EXPECT_EQ(group->TargetName(Model, 1), "Owl");
    EXPECT_EQ(group->TargetName(Model, 2), "");
    EXPECT_EQ(group->TargetName(Type, 1), "");
}

// ---- Global parameters ----

TEST_F(TablesTest, GlobalParametersAreNumbersAndTimes) {
    GlobalParamTable table;
    ASSERT_TRUE(load(table, R"({"Params":[{"id":1,"val":3.7},{"id":2,"val":"-2.5"},{"id":5,"val":"9"},{"id":10,"val":"x"},{"id":12,"val":"05:30:00"}]})"));
    EXPECT_EQ(table.GetTeamSetsCount(), 3);
    EXPECT_EQ(table.GetTeamCellCount(), -2);
    EXPECT_EQ(table.GetParam(5), 0);
    EXPECT_EQ(table.GetActionLimitedOfDay(), 0);
    EXPECT_EQ(table.GetTimeOfActionUpdate().text("HH:mm"), "05:30");
    EXPECT_TRUE(log.lines.empty());
    ASSERT_TRUE(load(table, R"({"Params":[{"id":12,"val":"half past five"}]})"));
    EXPECT_EQ(table.GetTimeOfActionUpdate().text("HH:mm"), "05:30");
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(TablesTest, TheWeeklyWindowMayPassTheWeeksEnd) {
    auto isOpen = [&](const char* window, int day, const char* time) {  // the 2nd of June 2024 was a Sunday
        GlobalParamTable table;
        load(table, R"({"Params":[{"id":22,"val":")" + std::string(window) + R"("}]})");
        return table.IsInWeeklyWindow(*DateTime::parse("2024-06-0" + std::to_string(2 + day) + " " + time, "yyyy-MM-dd HH:mm"));
    };
    const char* weekend = "5|20:00:00,1|08:00:00";
    EXPECT_FALSE(isOpen(weekend, 5, "19:59"));
    EXPECT_TRUE(isOpen(weekend, 5, "20:00"));
    EXPECT_TRUE(isOpen(weekend, 6, "12:00"));
    EXPECT_TRUE(isOpen(weekend, 0, "12:00"));
    EXPECT_TRUE(isOpen(weekend, 1, "07:59"));
    EXPECT_FALSE(isOpen(weekend, 1, "08:01"));
    const char* monday = "1|10:00:00,1|12:00:00";
    EXPECT_TRUE(isOpen(monday, 1, "11:00"));
    EXPECT_FALSE(isOpen(monday, 1, "13:00"));
    EXPECT_FALSE(isOpen(monday, 2, "11:00"));
}

// ---- The game's own packs ----

TEST_F(TablesTest, TheProgramComesWithItsMessages) {
    GameMessageStatics::LoadBuiltInAsset = [](const std::string& name) { return readFile(PACKS "/" + name); };
    EXPECT_TRUE(GameMessageTable::Initial());
    EXPECT_FALSE(PGGameMessage::GetMessage(100032).empty());
}

}  // namespace
}  // namespace pelagor
