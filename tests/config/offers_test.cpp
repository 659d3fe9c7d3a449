/*
 * Checks what is offered or given to the player: commodities, exchanges, advertisements, mails,
 * activities and the coefficients of roles. Most tests load a small table through TableFiles, then
 * compare what its getters give, often as one string so that order counts as well. Ads are built
 * on a shared record and recalculate their gains from it. Mails also come from messages and are
 * kept in a folder of their own for the test, under the player and server set in PGGlobal. Entries
 * that repeat or cannot be read are part of the data on purpose.
 */
#include "base/json.h"
#include "config/heroes/coefficients.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/mails.h"
#include "config/world/activities.h"
#include "core/global_state.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

#include <filesystem>
#include <unistd.h>

namespace pelagor {
namespace {

// A table of things, each with a code, a kind and a section, which is also its currency.
std::string things(const std::vector<std::array<const char*, 3>>& things) {
    std::vector<Attributes> table;
    // One section value fills both 20003 and 20006, so lookups by section and by currency can use
    // the same rows.
    for (auto& [code, kind, section] : things)
        table.push_back({{20000, code}, {20002, kind}, {20003, section}, {20006, section}});
    return tableOf(table);
}

template <class List> std::string codesOf(const List& list) {
    std::string codes;
    for (auto& thing : list) codes += std::to_string(thing->Code()) + " ";
    return codes;
}

TEST(Commodities, StandOnPagesAndInSections) {
    TableFiles files;
    Data_BasicCommodityCollection table;
    // Code 9 comes twice with different kinds; the first one must keep its place under kind 3.
    auto offers = things({{"7", "3", "2"}, {"9", "3", "1"}, {"5", "1", "2"}, {"4", "3", "1"}, {"9", "1", "1"}});
    EXPECT_TRUE(files.load(table, offers));
    EXPECT_EQ(table.GetCommodityKinds(), (std::vector{1, 3}));
    EXPECT_EQ(codesOf(table.GetCommodityList(3, 1)), "4 9 ");
    // A section that does not exist gives an empty list.
    EXPECT_TRUE(table.GetCommodityList(3, 5).empty());
    std::string tabs;
    for (auto& [tab, list] : table.GetCommodityTabList(3)) tabs += std::to_string(tab) + ": " + codesOf(list);
    // Tab 2 stands before tab 1, while the codes within a tab go up.
    EXPECT_EQ(tabs, "2: 7 1: 4 9 ");
    // The search by currency runs across kinds: 5 is of kind 1 and 7 of kind 3.
    EXPECT_EQ(codesOf(table.GetCommodityListWithCurrencyStuffCode(2)), "5 7 ");
}

TEST(Exchanges, AreListedByType) {
    TableFiles files;
    Data_BasicExchangeCollection table;
    EXPECT_TRUE(files.load(table, things({{"9", "3", "2"}, {"5", "1", "1"}, {"4", "3", "1"}, {"3", "3", "2"}})));
    EXPECT_EQ(table.GetExchangeTypeList(), (std::vector{1, 3}));
    EXPECT_EQ(codesOf(table.GetExchangeList(3, 2)), "3 9 ");
    std::string subTypes;
    for (auto& [subType, list] : table.GetExchangeListsByType(3))
        subTypes += std::to_string(subType) + ": " + codesOf(list);
    // As with commodities, the groups are not sorted by number but the codes inside them are.
    EXPECT_EQ(subTypes, "2: 3 9 1: 4 ");
}

// ---- Advertisements ----

std::string paidOut(const Ads& ad) {
    std::string items;
    for (auto& item : ad.GetGoodsStuffList())
        items += std::to_string(item.GoodsStuffCode) + "x" + std::to_string(item.Qty) + " ";
    return items;
}

// Makes a set with a single entry. Kind 0 raises the receiver's quantity by a percentage, kind 1
// by an amount.
std::shared_ptr<const Data_EnhanceSets> bonus(int receiver, int kind, float value, std::string code = "17-03-0300") {
    auto sets = std::make_shared<Data_EnhanceSets>();
    sets->SetupData({.Attrs = {{code, "", std::to_string(receiver), kind, value}}});
    return sets;
}

TEST(Ads, PayOutMoreWithEnhancements) {
    auto record = std::make_shared<AdsRecord>();
    EXPECT_EQ(record->LimitPlayTimes, 3);
    std::vector<GainProperty_XML> gains{{.Code = "5", .Qty = 10, .Order = 2}, {.Code = "6", .Qty = 10, .Order = 1}};
    record->SetupData({.Code = 2, .Category = 2, .GainProperties = gains});
    Ads ad(record);
    // Order decides the sequence, so 6 comes before 5.
    EXPECT_EQ(paidOut(ad), "6x10 5x10 ");
    // For 5 this gives 10 + 3.3 + 2 = 15.3, paid as 15. 7 is no gain of the record and is added
    // with 3, while the entry for 6 has another code and does not count.
    ad.ApplyEnhanceSets({bonus(5, 0, 33), bonus(7, 1, 3), bonus(5, 1, 2), bonus(6, 1, 9, "17-03-0001")});
    EXPECT_EQ(paidOut(ad), "6x10 5x15 7x3 ");
    // Each call starts again from the record, so an empty list takes earlier enhancements away.
    ad.ApplyEnhanceSets({});
    EXPECT_EQ(paidOut(ad), "6x10 5x10 ");

    auto replay = std::make_shared<AdsRecord>();
    replay->SetupData({.Code = 1, .Category = 1, .GainProperties = {{.Code = "5", .Qty = 10}}});
    Ads other(replay);
    other.ApplyEnhanceSets({bonus(5, 1, 2)});
    // An ad of category 1 pays nothing out, neither its gain nor the enhancement.
    EXPECT_EQ(paidOut(other), "");
}

// ---- Mails ----

class Mails : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::create_directories(folder);
        // Saved mails go below this path, and the IDs keep those of different players apart, so
        // all three must be set before a test saves or loads.
        PGGlobal.ApplicationPersistentDataPath = folder;
        PGGlobal.PlayerID = 1;
        PGGlobal.GameServerID = 2;
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // The process number keeps test runs that go on at the same time out of each other's folder.
    std::string folder = testing::TempDir() + "mails" + std::to_string(::getpid());
    TableFiles files;
    Data_BasicMailCollection table;
};

TEST_F(Mails, OfTheTablesComeBeforeThoseOfTheServer) {
    LogCapture log;
    EXPECT_TRUE(files.load(table, R"({"Mails":[{"id":5,"category":2,"subject":"ours",
                                                "gain_properties":[{"gain_type_code":"14-01-0005","qty":3}]},
                                               {"id":5}]})"));

    // The second mail with ID 5 is reported and the first one stays.
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_EQ(table.GetMail(5, true)->Gains.at(0).TypeCode, 14010005);
    // A gift mail that the table already has is answered with the table's own, so the subject from
    // the server is not used.
    EXPECT_EQ(table.AddCachedMail(ToolMailInfoVo{{.ID = 5, .Category = "2", .Subjet = "theirs"}})->Subject, "ours");
    MailInfoVo letter{.ID = 5, .Subjet = "letter"};  // numbered apart from gifts
    EXPECT_EQ(table.AddCachedMail(letter)->Subject, "letter");

    ToolMailInfoVo tools{{.ID = 6, .Category = "2"}, {{"14-01-0001", 7}}};
    EXPECT_EQ(table.AddCachedMail(tools)->Gains.at(0).Qty, 7);
    tools.ID = 7;
    tools.Category = "1";
    // The attachment is still in the message, but with category 1 it does not become a gain.
    EXPECT_TRUE(table.AddCachedMail(tools)->Gains.empty());
}

TEST_F(Mails, AreKeptForEachPlayerOnEachServer) {
    table.SaveCommonMail({{.ID = 8, .Category = "1", .Subjet = "Hello"}});
    table.SaveToolMail({{{.ID = 9, .Category = "2"}, {{"5", 4}}}});
    // Reads back what the two calls above stored, for the player now set in PGGlobal.
    table.LoadCachedMail();
    EXPECT_EQ(table.GetMail(8, false)->Subject, "Hello");
    EXPECT_EQ(table.GetMail(9, true)->Gains.at(0).Qty, 4);
    PGGlobal.PlayerID = 3;
    // Loading for another player must also clear the mails of the one before from memory.
    table.LoadCachedMail();
    EXPECT_FALSE(table.GetMail(8, false));
    EXPECT_FALSE(table.GetMail(9, true));
}

TEST_F(Mails, KnowWhetherTheyWereRead) {
    Mail common(std::make_shared<MailRecord>()), tools(std::make_shared<MailRecord>());
    common.SetupData(CommonMailInfoVo{8, DateTime(), "202405011000", "x"});
    // An empty date of reading means unread; any real date, even 5 ticks, means read.
    EXPECT_FALSE(common.Readed);
    EXPECT_TRUE(common.ActiveTime.HasValue());
    // The text x is no time, so the mail has no expiry.
    EXPECT_FALSE(common.ExpiredTime.HasValue());
    common.SetupData(CommonMailInfoVo{8, DateTime::of(5), "", ""});
    EXPECT_TRUE(common.Readed);
    tools.SetupData(ToolMailReceivingVo{30, 9, "", ""});
    EXPECT_EQ(tools.ReceivingID, 30);
    EXPECT_FALSE(tools.Readed);
}

// ---- Activities ----

TEST(Activities, HaveAreasAndRewards) {
    TableFiles files;
    LogCapture log;
    ActivityTable table;
    // Point 10 comes twice, and of the four areas one has a type that is no number and one repeats
    // type 1.
    EXPECT_TRUE(files.load(table, R"({"activities":[{"code":"10-00-0001","release_start_time":"08:00:00",
        "step_mine_reward":{"Points":[{"value":10,"gain_properties":[{"type":"5","qty":"2"}]},{"value":10}]},
        "survival_rank_reward":{"Rank_List":[{"start_rank":1,"end_rank":3}]},
        "areas":[{"type":"1","prefab":"img_mine,12-01-0001","lines":[{"code":"1-1","stages":[{"code":"1-1-1"}]}],
                  "step_mine":{"stairs":3,"row":4,"column":5,"gain_properties":[{"type":"10-01-0002","qty":6}]}},
                 {"type":"x"},{"type":"1"},{"type":"2","prefab":"img"}]}]})"));
    EXPECT_EQ(log.lines.size(), 2u);
    auto activity = table.GetActivity(10000001);
    ASSERT_TRUE(activity);
    // A start given as 08:00:00 has a time but no date, and the two are flagged separately.
    EXPECT_TRUE(activity->ReleaseStart.HasTime);
    EXPECT_FALSE(activity->ReleaseStart.HasDate);
    EXPECT_EQ(activity->PointCode, -1);

    auto areas = activity->GetDataActivityAreaList();
    // Types 1 and 2 are left; the repeated type 1 does not replace the first, whose image and mine
    // are checked next.
    ASSERT_EQ(areas.size(), 2u);
    // The prefab is split at the comma into the name of an image and its code.
    EXPECT_EQ(areas[0]->UIImageName, "img_mine");
    EXPECT_EQ(areas[0]->ImageCode, 12010001);
    EXPECT_EQ(areas[0]->StepMine->Items.at(0).ThingsCode, 10010002);
    EXPECT_FALSE(areas[1]->StepMine);
    activity->ApplyStages({{"", "1-1-1", 111, 2}});
    EXPECT_EQ(activity->GetStage(1, 1, 1)->StarCount, 2);

    EXPECT_EQ(activity->SurvivalRankRewardRankList.at(0).EndRank, 3);
    activity->SetRewardPointStatus(10, 3);
    // There is no point 11, and the call must leave point 10 as it is.
    activity->SetRewardPointStatus(11, 3);
    EXPECT_EQ(activity->StepMineRewardPoints.find(10)->Record_Status, 3);
    // The first point 10 has the gains and the second has none, so this shows that the first is
    // kept.
    EXPECT_EQ(activity->StepMineRewardPoints.find(10)->GainPropList.at(0).Qty, 2);
}

TEST(Activities, KnowWhatLiesInAMine) {
    LogCapture log;
    Data_StepMine thing;
    auto row = family({{20000, "10-01-0002"}, {20007, "1,2"}, {20003, "9"}});
    row.Attrs.push_back(listed(20006, {"14010001,5"}));
    // The last part has three digits instead of four. One line is expected in the log for the
    // whole row.
    row.Attrs.push_back({.Code = "10-02-000", .Value = "1"});
    thing.SetupData(row);
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_EQ(thing.Code(), 10010002);
    EXPECT_EQ(thing.GainThingsList().at(0).Value, 5);
}

TEST(Coefficients, AreFoundByTheLastPartOfTheirCode) {
    TableFiles files;
    RoleAttrCoefficientTable table;
    EXPECT_TRUE(files.load(table, R"({"Attrs":[
        {"Coefficients":[{"code":"13-01-900","value":0.5},{"code":"13-01","value":7},{"code":"13-01-x","value":8}]},
        {"Coefficients":[{"code":"13-02-900","value":1.5}]}]})"));
    // Only the last part is the key, so 13-02-900 replaces the 0.5 of 13-01-900.
    EXPECT_EQ(table.Get(900), 1.5);
    EXPECT_EQ(table.Get(901), 0);
    // A code without a third part is filed under -1, and one whose third part is no number under
    // 0.
    EXPECT_EQ(table.Get(-1), 7);
    EXPECT_EQ(table.Get(0), 8);
}

}  // namespace
}  // namespace pelagor
