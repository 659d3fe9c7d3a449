/*
 * Loads small texts into the configuration tables and asks for entries, to pin down how each table
 * treats repeated, missing and unreadable codes, as they differ in this. TablesTest keeps the text
 * in its TableFiles and the complaints in a LogCapture, so a test loads, looks up and then checks
 * the log. Messages and the functions in GameMessageStatics are static and are not renewed with
 * the fixture. The last two tests go further, through a pack with a file for each table and
 * through the program's own messages.
 */
#include "base/files.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "config/all_tables.h"
#include "config/battle/battle_ai.h"
#include "config/battle/waves.h"
#include "config/global_params.h"
#include "config/group_names.h"
#include "config/heroes/enhance.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/message_table.h"
#include "config/reading/table_loader.h"
#include "config/scene_music.h"
#include "config/trade/ads.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/ui_limits.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "net/game_servers.h"
#include "tests/config/table_files.h"

#include <set>
#include <thread>

namespace pelagor {
namespace {

// Each test gets a new fixture, so its files and its log start empty.
class TablesTest : public testing::Test {
protected:
    bool load(ConfigTableBase& table, std::string text) { return files.load(table, std::move(text)); }

    TableFiles files;
    LogCapture log;
};

// ---- What tables do with codes that are repeated, missing, zero or no number, and with a file that has no list ----

const std::string Entity = R"({"attrs":[{"code":"00-02-0000","value":CODE},{"code":"00-02-0030","value":"NAME"}]})";
// These differ from Entity only in the attribute that holds the code. They are built from it, so
// they have to stay below it: such constants are set up in the order they are defined.
const std::string Model = replaceAll(Entity, "02-0000", "01-0000"), Role = replaceAll(Entity, "02-0000", "02-0001");
const std::string TextCode = R"({"code":CODE,"name":"NAME"})";
const std::string NumberCode = R"({"code":CODE,"name":"NAME","index":CODE,"ID":CODE,"ai_cards":[]})";

template <class Record> std::string nameOf(const Record& record) {
    // Which branch is used is settled when compiling. A record with neither form of name gives an
    // empty text.
    if constexpr (requires { record.Name(); }) return record.Name();
    else if constexpr (requires { record.Name; }) return record.Name;
    else return "";
}

// Reads entries with the codes 5 (a), 5 again (b), 0 (c), none (d) and, where codes are texts, "x" (e). Gives the
// entries that then stand at 5, 0 and -1, the number of complaints, and whether the table loads without its list.
template <class Table, class Entry>
std::string behaviour(const std::string& list, const std::string& form, Entry (Table::*find)(int) const) {
    std::string rows;
    char name = 'a';
    for (std::string code : {"5", "5", "0", "null", "\"x\""}) {
        // A text where a number belongs can refuse a whole file, so x is left out for these
        // tables. It is the last code, so the letters of the others don't shift.
        if (form == NumberCode && code == "\"x\"") continue;
        rows += (rows.empty() ? "" : ",") + replaceAll(replaceAll(form, "CODE", code), "NAME", {&name, 1});
        ++name;
    }

    TableFiles files;
    LogCapture log;
    Table table;
    EXPECT_TRUE(files.load(table, "{\"" + list + "\":[" + rows + "]}")) << list;

    std::string seen;
    for (int code : {5, 0, -1}) {
        auto entry = (table.*find)(code);
        auto name = entry ? nameOf(*entry) : "-";
        // A plus is an entry that has no name to show, a minus is no entry at all.
        seen += (name.empty() ? "+" : name) + ' ';
    }

    // Counted before the second load, so that complaints about the missing list stay out.
    seen += std::to_string(log.lines.size());
    return seen + (files.load(table, "{}") ? " loads" : " fails");
}

// Waves are called by texts, the others by numbers.
struct WavesByNumber : WaveMonsterTable {
    auto GetWave(int code) const { return GetWaveMonsters(std::to_string(code)); }
};

TEST_F(TablesTest, HaveTheirOwnRulesForCodes) {
    struct Case { const char* table; std::string seen, expected; };
    // For example, "a c - 3 loads" means that the first of the two entries at 5 stands, 0 is a
    // code like others, nothing is at -1 and three lines were logged. Goods have nothing at 0.
    // Where the third place is filled, an entry without a usable code stands at -1. AI troops and
    // lucky bags are the two that refuse a file without their list.
    const Case cases[] = {
        {"goods", behaviour("types", Entity, &GoodsTable::GetGoods), "a - - 3 loads"},
        {"technologies", behaviour("types", Entity, &TechTable::GetTech), "a c - 3 loads"},
        {"stuff", behaviour("types", Entity, &StuffTable::GetStuff), "a c - 3 loads"},
        {"buildings", behaviour("types", Entity, &BuildingTable::GetBuilding), "a c - 3 loads"},
        {"illustration assemblies", behaviour("types", Entity, &IlluAsmTable::GetIlluAsm), "+ - - 0 loads"},
        {"models", behaviour("types", Model, &ModelTable::GetModel), "+ - - 0 loads"},
        {"skills", behaviour("types", Entity, &SkillTable::GetSkill), "a c - 0 loads"},
        {"roles", behaviour("types", Role, &RoleDataCollection::GetRole), "a c - 0 loads"},
        {"things in mines", behaviour("types", Entity, &StepMineTable::GetStepMine), "+ + - 3 loads"},
        {"advertisements", behaviour("ADs", NumberCode, &AdsTable::GetAds), "a c - 2 loads"},
        {"activities", behaviour("activities", TextCode, &ActivityTable::GetActivity), "a c d 2 loads"},
        {"AI troops", behaviour("ai_troops", NumberCode, &BattleAITroopTable::GetTroop), "+ + - 0 fails"},
        {"waves", behaviour("assemblys", TextCode, &WavesByNumber::GetWave), "+ + - 0 loads"},
        {"lucky bags", behaviour("Bags", TextCode, &LuckyBagTable::GetLuckyBag), "a c d 2 fails"},
        {"enhancements", behaviour("types", TextCode, &UpgradeEnhanceTable::GetEnhanceGroup), "+ + + 0 loads"},
        {"upgrade needs", behaviour("types", TextCode, &UpgradeNeedTable::GetType), "+ + + 0 loads"},
        {"visual needs", behaviour("types", TextCode, &VisualUpgradeNeedTable::GetVisualNeed), "+ + + 0 loads"},
        {"screen limits", behaviour("UIs", NumberCode, &UILimitTable::GetUILimit), "+ + - 0 loads"},
        {"code groups", behaviour("Groups", NumberCode, &SvrCodeGroupTable::GetGroup), "a c - 0 loads"},
    };
    for (auto& [table, seen, expected] : cases) EXPECT_EQ(seen, expected) << table;
}

TEST_F(TablesTest, OneBadValueRefusesTheFile) {
    UILimitTable table;
    EXPECT_TRUE(load(table, R"({"UIs":[{"id":3}]})"));
    EXPECT_FALSE(load(table, R"({"UIs":[{"id":3},{"id":"4"}]})"));
    EXPECT_EQ(log.lines.back(), "table: UIs[1].id: not a number: 4");
    // The sound row is lost with the bad one, and nothing from the earlier load is left to fall
    // back on.
    EXPECT_FALSE(table.GetUILimit(3));
    EXPECT_FALSE(load(table, "null"));
    EXPECT_FALSE(load(table, ""));
    EXPECT_FALSE(table.LoadNow(files, "missing"));
}

TEST_F(TablesTest, AReloadLetsReadersBe) {
    StuffTable stuff;
    std::atomic<bool> done = false;
    // Until the join, only this thread changes files; the loop below uses just the table and the
    // flag.
    std::thread reloads([&] {
        for (int i = 0; i < 300; ++i) load(stuff, R"({"types":[{"attrs":[{"code":"00-02-0000","value":"5"}]},
            {"attrs":[{"code":"00-02-0000","value":"6"}]}]})");
        done = true;
    });
    while (!done) {
        // A reload may come between the two uses of found, so the entry has to outlast the content
        // it was taken from. Finding nothing is allowed, finding another entry is not.
        auto found = stuff.GetStuff(5);
        EXPECT_TRUE(!found || found->Code() == 5);
    }
    reloads.join();
}

TEST_F(TablesTest, MessagesMergeAndTheLastWins) {
    GameMessageTable table;
    EXPECT_TRUE(load(table, R"({"Msgs":[
        {"Code":"1","Content":"a"},{"Code":"1","Content":"b"},{"Code":9900000003,"Content":"c"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");

    // The first row is sound, yet nothing of a refused file is taken over, not even what stands
    // before the mistake.
    EXPECT_FALSE(load(table, R"({"Msgs":[{"Code":"1","Content":"x"},{"Code":[]}]})"));
    EXPECT_EQ(log.lines.back(), "table: Msgs[1].Code: not a text");
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "b");

    EXPECT_TRUE(load(table, R"({"Msgs":[{"Code":"1","Content":"d"}]})"));
    EXPECT_EQ(PGGameMessage::GetMessage("1"), "d");
    // Message(3) stands for the code 9900000003, which the first load gave as a number. It is
    // still there, so a load adds to the messages instead of replacing them all.
    EXPECT_EQ(PGGameMessage::GetMessage(Message(3)), "c");
}

TEST_F(TablesTest, UpgradesHaveNeeds) {
    UpgradeNeedTable table;
    // Level 2 stands twice and the first one counts: 30 points, not 99.
    ASSERT_TRUE(load(table, R"({"types":[{"code":"03-01-0001","levels":[
        {"lv":2,"need_point":30,"desc":"d","need_properties":[{"code":"14-01-0002","qty":4},
        {"code":"?","qty":1}]}, {"lv":2,"need_point":99}]}]})"));
    auto need = table.GetNeedAttr(3010001, 2);
    ASSERT_TRUE(need);
    EXPECT_EQ(need->Desc, "d");
    EXPECT_EQ(need->UpgradeTime, 0);
    ASSERT_EQ(need->NeedThingsList.size(), 2u);
    EXPECT_EQ(need->NeedThingsList[0].Code, 14010002);
    // A thing whose code can't be read stays in the list, with -1 as its code.
    EXPECT_EQ(need->NeedThingsList[1].Code, -1);
    EXPECT_EQ(table.GetNeedExp(3010001, 2), 30);
    // An unknown level of a known type gives 0 and an unknown type -1, so a caller can tell them
    // apart.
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
    // The three form a ring, from 1 to 2 to 3 and back to 1. The chain starts at first_lv_code
    // whichever phase is asked for, and it has to stop before it meets 1 again.
    load(table, R"({"types":[{"code":"1","first_lv_code":"1","next_visual_code":"2"},
                             {"code":"2","first_lv_code":"1","next_visual_code":"3","exchange_source_code":"7"},
                             {"code":"3","first_lv_code":"1","next_visual_code":"1","exchange_source_code":"7"}]})");
    EXPECT_EQ(table.GetVisualChain(2), (std::vector{1, 2, 3}));
    EXPECT_TRUE(table.GetVisualChain(9).empty());
    EXPECT_EQ(table.GetNextVisualNeed(2)->Code, 3);
    EXPECT_FALSE(table.GetNextVisualNeed(9));
    EXPECT_EQ(table.GetExchangedFrom(7), (std::vector{2, 3}));
    // Phase 1 has no exchange_source_code, which is read as -1.
    EXPECT_EQ(table.GetExchangedFrom(-1), (std::vector{1}));
}

TEST_F(TablesTest, CodeGroupsNameTheTargetsOfEnhancements) {
    SvrCodeGroupTable table;
    load(table, R"({"Groups":[{"Code":3,"name":"Soldiers",
        "Sub_Groups":[{"Code":1,"name":"Wizards"},{"Code":1,"name":"?"}],
        "Models":[{"Code":1,"name":"Owl"}]}]})");
    auto group = table.GetGroup(3);
    ASSERT_TRUE(group);
    using enum ENUM_EnhanceTargetType;
    // The group's own name is given although the code asked for is 1 and the group's is 3. Of the
    // two subgroups with code 1, the first gives the name.
    EXPECT_EQ(group->TargetName(Group, 1), "Soldiers");
    EXPECT_EQ(group->TargetName(SubGroup, 1), "Wizards");
    EXPECT_EQ(group->TargetName(Model, 1), "Owl");
    EXPECT_EQ(group->TargetName(Model, 2), "");
    EXPECT_EQ(group->TargetName(Type, 1), "");
}

TEST_F(TablesTest, OnlyOpenedExchangesAreOffered) {
    AdsExchangeTable table;
    auto exchange = [](int code, int opened, int type) {
        return R"({"attrs":[{"code":"00-02-0000","value":)" + std::to_string(code) + R"(},
            {"code":"00-02-0001","value":)" + std::to_string(opened) +
               R"(},{"code":"00-02-0002","value":)" + std::to_string(type) + "}]}";
    };
    // The codes fall from 8 to 5, so that table order can't be mistaken for order by code. 6 is
    // not opened and 5 is of another type.
    auto exchanges = exchange(8, 1, 2) + "," + exchange(7, 1, 2) + "," + exchange(6, 0, 2) + "," + exchange(5, 1, 3);
    ASSERT_TRUE(load(table, "{\"types\":[" + exchanges + "]}"));

    auto offered = table.GetOpenedExchanges(2);
    ASSERT_EQ(offered.size(), 2u);
    EXPECT_EQ(offered[0]->Code(), 8);  // in table order
    EXPECT_EQ(offered[1]->Code(), 7);
}

TEST_F(TablesTest, TheWorldMapTakesOverItsOtherHalf) {
    WorldMapTable extra, map(&extra);
    // extra is loaded first, because map takes over its areas when it loads itself. They are moved
    // and not shared, so 10 is then gone from extra.
    ASSERT_TRUE(load(extra, R"({"areas":[{"type":"10"},{"type":"2","name":"late"}]})"));
    ASSERT_TRUE(load(map, R"({"areas":[{"type":"1","lines":[{"code":"1-2","stages":[{"code":"1-2-3","name":"Reef"}]}]},
                                       {"type":"2","name":"first"},{"type":"2","name":"second"},{"type":"x"},{}]})"));
    EXPECT_EQ(log.lines.size(), 2u);
    EXPECT_TRUE(map.GetArea(10));
    EXPECT_FALSE(extra.GetArea(10));
    // The first entry of map wins over its repetition and over the one from extra.
    EXPECT_EQ(map.GetArea(2)->Name, "first");
    EXPECT_FALSE(map.GetArea(0) || map.GetArea(-1));
    // A stage is found by the three numbers of its code, 1-2-3.
    EXPECT_EQ(map.GetStage(1, 2, 3)->Name, "Reef");
    EXPECT_FALSE(map.GetStage(1, 1, 3));
}

TEST_F(TablesTest, ScenesPlayAllTheirMusic) {
    SceneMusicTable table;
    ASSERT_TRUE(load(table, R"({"scenes":[
        {"code":"7","sub_group":"1","files":[{"file_name":"a","max_volume":80},{"file_name":"b"},{"file_name":"c"}]},
        {"code":"7","sub_group":"2"},
        {"code":"7","sub_group":"1","files":[{"file_name":"z"}]}]})"));
    std::set<std::string> heard;
    // 200 calls are plenty for three files to turn up. z must not, as it stands in a second entry
    // for the same scene and subgroup.
    for (int i = 0; i < 200; ++i) heard.insert(table.GetMusic(7, 1)->FileName);
    EXPECT_EQ(heard, (std::set<std::string>{"a", "b", "c"}));
    // A scene without files gives no music, just as an unknown one does.
    EXPECT_FALSE(table.GetMusic(7, 2) || table.GetMusic(7, 3) || table.GetMusic(8, 1));
}

TEST(GameServers, AreToldApartByTheirEntryServer) {
    GameServerTable table;
    table.AddServers(0, {{.ID = 3, .Server_name = "old"}, {.ID = 4, .IsNew = 2}});
    table.AddServers(2, {{.ID = 3, .IsNew = 1}});
    table.AddServers(0, {{.ID = 3, .Server_name = "new"}});
    // 3 and 4 from entry server 0 and 3 from entry server 2. The later list renews the first 3 and
    // leaves 4, which it doesn't name.
    EXPECT_EQ(table.GetAllServers().size(), 3u);
    EXPECT_EQ(table.GetServer(3)->Server_name, "new");
    // The key is the entry server times 10000 plus the ID: 2 * 10000 + 3.
    EXPECT_TRUE(table.GetServer(20003)->IsNew);
    // Its IsNew is 2, which doesn't count as new.
    EXPECT_FALSE(table.GetServer(4)->IsNew);
    EXPECT_FALSE(table.GetServer(5));
}

// ---- Global parameters ----

TEST_F(TablesTest, GlobalParametersAreNumbersAndTimes) {
    GlobalParamTable table;
    ASSERT_TRUE(load(table, R"({"Params":[{"id":1,"val":3.7},{"id":2,"val":"-2.5"},{"id":5,"val":"9"},
                                          {"id":10,"val":"x"},{"id":12,"val":"05:30:00"}]})"));
    // Fractions are cut towards zero, 3.7 to 3 and -2.5 to -2. A text that is no number gives 0
    // without a complaint.
    EXPECT_EQ(table.GetTeamSetsCount(), 3);
    EXPECT_EQ(table.GetTeamCellCount(), -2);
    EXPECT_EQ(table.GetParam(5), 0);
    EXPECT_EQ(table.GetActionLimitedOfDay(), 0);
    EXPECT_EQ(table.GetTimeOfActionUpdate().text("HH:mm"), "05:30");
    EXPECT_TRUE(log.lines.empty());

    ASSERT_TRUE(load(table, R"({"Params":[{"id":12,"val":"half past five"}]})"));
    // Unlike an unreadable number, an unreadable time is complained about, and the time stays at
    // 05:30.
    EXPECT_EQ(table.GetTimeOfActionUpdate().text("HH:mm"), "05:30");
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(TablesTest, TheWeeklyWindowMayPassTheWeeksEnd) {
    auto isOpen = [&](const char* window, int day, const char* time) {  // the 2nd of June 2024 was a Sunday
        GlobalParamTable table;
        load(table, R"({"Params":[{"id":22,"val":")" + std::string(window) + R"("}]})");
        // Day 0 is the Sunday and day 6 the 8th, so one digit is enough for the date.
        auto moment = "2024-06-0" + std::to_string(2 + day) + " " + time;
        return table.IsInWeeklyWindow(*DateTime::parse(moment, "yyyy-MM-dd HH:mm"));
    };

    // From Friday 20:00 to Monday 08:00. The end's day, 1, is below the start's, 5, so days 6 and
    // 0 lie inside.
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

    DateStampParser moment;
    // Sunday is 0 here, so 7 names no day. None of these texts changes the day, not even those
    // that begin with a proper 5.
    for (auto mistyped : {"5|8 in the evening", "7|20:00:00", "5"}) moment.Parse(mistyped);
    EXPECT_EQ(moment.DayOfWeek, 0);
}

// ---- The game's own packs ----

TEST_F(TablesTest, EveryTableFindsItsFile) {
    // One text with all the lists serves each table, as a table takes its own and passes over the
    // rest.
    const std::string everyList = R"({"types":[],"areas":[],"levels":[],"Params":[],"Groups":[],"Attrs":[],
        "soldiers":[],"ADs":[],"Bags":[],"UIs":[],"Msgs":[],"activities":[],"Mails":[],"scenes":[],"ai_troops":[],
        "assemblys":[],"conditions":[],"constitutes":[]})";
    ConfigTables tables;
    BasicDataLoader loader;
    std::map<std::string, std::string> packed;

    GameMessageStatics::LoadResource = [](auto&) { return std::nullopt; };
    for (auto& entry : tables.Queue()) packed[entry.FileName + std::string(TableSuffix)] = everyList;
    // packed holds a name once, so a file used by two tables would make it smaller than the queue.
    EXPECT_EQ(packed.size(), tables.Queue().size()) << "two tables share a file";
    // The function owns its pack, since it stays in a static after this test has ended.
    GameMessageStatics::LoadResource = [pack = MakePack(packed)](const std::string& name) {
        return name.ends_with(PackIndexSuffix) ? pack.Index : pack.Data;
    };

    // Empty until the loader reports, so a load that never ends fails the last check just like one
    // that goes wrong.
    std::optional<bool> ok;
    loader.BeginLoad(tables.Queue(), always([&](bool result) { ok = result; }));
    // Gives up after 5000 rounds, at least 5 seconds. Each round has to call runPosted, so that
    // posted work gets its turn on this thread.
    for (int i = 0; i < 5000 && !ok; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        runPosted(0.001);
    }
    EXPECT_EQ(ok, true);
}

TEST_F(TablesTest, TheProgramComesWithItsMessages) {
    // Has to be set before Initial, which gets the messages through it.
    GameMessageStatics::LoadBuiltInAsset = [](const std::string& name) { return readFile(PACKS "/" + name); };
    EXPECT_TRUE(GameMessageTable::Initial());
    EXPECT_FALSE(PGGameMessage::GetMessage(Message::LeaveGameTitle).empty());
}

}  // namespace
}  // namespace pelagor
