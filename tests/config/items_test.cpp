/*
 * Checks the things of the trade and world tables, such as goods, buildings and commodities, along
 * the two ways they get values: from a configured row and from an entity of the server. SetupData
 * takes both; a configured thing gets a negative ID, an owned one the ID of its entity. AssignAttr
 * ties an owned thing to its configured one before the entity is read, and the tests show what the
 * two then share and what stays apart. Others cover odd values, growth, enhancements and
 * production over time. The fixture supplies one message and captures the log, so reports can be
 * counted.
 */
#include "base/json.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/property_tables.h"
#include "config/world/activities.h"
#include "config/world/illustrations.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"
#include "tests/core/test_clock.h"

namespace pelagor {
namespace {

template <class Thing> struct Read {
    int attr;
    const char* text;
    // A plain function pointer, so a check cannot capture anything and judges by the thing alone.
    // The generic lambdas below convert to it once Thing is known.
    bool (*fits)(const Thing&);
};

// What a table's file says of a thing reads the same as what a server says.
template <class Thing> void expectReads(const char* family, std::vector<Read<Thing>> reads) {
    // All values go in together, so a check may rest on another row, as a description that quotes
    // the price does.
    Attributes attrs;
    for (auto& read : reads) attrs.emplace_back(read.attr, read.text);
    Thing configured, owned, fresh;
    configured.SetupData(fromJson<Family_XML>(rowOf(attrs)));
    owned.SetupData(entity(8, attrs));
    EXPECT_LT(configured.ID, 0);
    EXPECT_EQ(owned.ID, 8);
    for (auto& read : reads) {
        EXPECT_TRUE(read.fits(configured)) << family << " " << read.attr;
        EXPECT_TRUE(read.fits(owned)) << family << " " << read.attr;
        // A thing that was never set up must fail each check. Otherwise a default could pass for a
        // value that was read.
        EXPECT_FALSE(read.fits(fresh)) << family << " " << read.attr;
    }
}

class Items : public testing::Test {
protected:
    // The mark [@99-01-0001] finds this text: the number is the code without its dashes.
    void SetUp() override { PGGameMessage::Add({{99010001, "Rice"}}); }
    // The fixture is built anew for each test, so counts of captured lines start at zero.
    LogCapture log;
};

int monthOf(std::int64_t ticks) { return DateTime::of(ticks).parts().month; }

TEST_F(Items, ReadTheirAttributes) {
    expectReads<Data_Goods>("goods", {
        {20000, "15-01-0001", [](auto& it) { return it.Code() == 15010001; }},
        {20002, "7", [](auto& it) { return it.GoodsType() == ENUM_GoodsType::LuckyBag; }},
        {20004, "3", [](auto& it) { return it.RoleLevel_Min() == 3; }},
        {20006, "1", [](auto& it) { return it.IsStackingValid(); }},
        {20008, "2", [](auto& it) { return it.UseRestriction() == Enum_UseLimit::Task; }},
        {20012, "rice", [](auto& it) { return it.IconCode() == "rice"; }},
        {20013, "-7", [](auto& it) { return it.SellPrice() == -7; }},
        {20030, "[@99-01-0001]", [](auto& it) { return it.Name() == "Rice"; }},
        {30000, "4", [](auto& it) { return it.Amount() == 4; }}});
    expectReads<Data_Stuff>("stuff", {
        {20000, "14-01-0005", [](auto& it) { return it.Code() == 14010005; }},
        {20007, "gem", [](auto& it) { return it.IconCode() == "gem"; }},
        {20010, "60", [](auto& it) { return it.SpeedUpTime() == 60; }},
        {30000, "4", [](auto& it) { return it.Amount() == 4; }}});
    // The time to fill the store is the interval times 20007: 600 * 6 = 3600. The amount 50.9 is
    // cut to 50, not rounded to 51.
    expectReads<Data_Building>("building", {
        {20002, "3", [](auto& it) { return it.Kind() == ENUM_BuildingCategory::Mine; }},
        {20006, "600", [](auto& it) { return it.UnitProduceInterval() == 600; }},
        {20007, "6", [](auto& it) { return it.ResourcTotalCumulativeTime() == 3600; }},
        {30000, "50.9", [](auto& it) { return it.UnitProduceAmount_Basic() == 50; }},
        {40000, "2", [](auto& it) { return it.CurrentLevel() == 2; }},
        {40001, "2024-05-01 10:00:00", [](auto& it) { return monthOf(it.LastProduceDateTimeTick()) == 5; }}});
    expectReads<Data_Tech>("technology", {
        {20001, "1", [](auto& it) { return it.Published(); }},
        {20002, "4", [](auto& it) { return it.ResearchType() == ENUM_TechnologyResearchType::Striker; }},
        {20004, "sword", [](auto& it) { return it.IconCode() == "sword"; }},
        {20006, "9", [](auto& it) { return it.UnlockLevel() == 9; }},
        {40000, "2.9", [](auto& it) { return it.CurrentLevel() == 2; }}});
    // The mark in the description asks the same thing for its attribute 20007, which is why it
    // shows the price 30.
    expectReads<Data_Commodity>("commodity", {
        {20000, "09-01-0002", [](auto& it) { return it.Code() == 9010002 && it.CodeStr() == "09-01-0002"; }},
        {20001, "1", [](auto& it) { return it.Opened(); }},
        {20007, "30", [](auto& it) { return it.Price() == 30; }},
        {20011, "with [#15-02-0007]", [](auto& it) { return it.BonuDesc() == "with 30"; }},
        {30000, "3", [](auto& it) { return it.PurchasedCount() == 3; }},
        {30001, "1", [](auto& it) { return it.FirstStored(); }},
        {30002, "2024-05-01T10:00:00", [](auto& it) { return it.PurchaseDate().parts().year == 2024; }}});
    expectReads<Data_Exchange>("exchange", {
        {20002, "3", [](auto& it) { return it.ExchangeType() == 3; }},
        {20003, "2", [](auto& it) { return it.ExchangeSubType() == 2; }},
        {20007, "[#15-03-0000] times", [](auto& it) { return it.UIPurchaseDesc() == "5 times"; }},
        {30000, "5", [](auto& it) { return it.PurchasedCount() == 5; }}});
    expectReads<Data_Illu>("illustration", {
        {20003, "2", [](auto& it) { return it.StarLevel() == 2; }},
        {20004, "crane_s", [](auto& it) { return it.Icon_Small() == "crane_s"; }},
        {20107, "[@99-01-0001]", [](auto& it) { return it.GetLockInfo(ENUM_IlluLockInfoType::TroubleInfo) == "Rice"; }},
        {20208, "4", [](auto& it) { return it.GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock) == 4; }},
        {40000, "3", [](auto& it) { return it.CurrentLevel() == 3; }},
        {40001, "12.5", [](auto& it) { return it.CurrentResearchProgress() == 12.5; }}});
    // Cell 3 has its star limit in 20004 but its bound ID in 40003, so the two ranges start at
    // different offsets.
    expectReads<Data_IlluAsm>("assembly", {
        {20000, "07-01-0001", [](auto& it) { return it.Code() == 7010001; }},
        {20004, "2", [](auto& it) { return it.GetCellStarLimitedNum(3) == 2; }},
        {40003, "100", [](auto& it) { return it.GetCellBindedIlluID(3) == 100; }}});
    expectReads<Data_StepMine>("step mine", {
        {20001, "[@99-01-0001]", [](auto& it) { return it.Name() == "Rice"; }},
        {20002, "4", [](auto& it) { return it.IconType() == 4; }},
        {20004, "1-1-1", [](auto& it) { return it.ReleatedStage() == "1-1-1"; }}});
    // No attribute used above may be reported as unknown.
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(Items, MakeTheBestOfOddValues) {
    // Numbers outside an enum must end in a fallback value, since callers switch on the result: 11
    // gives Undefine and 9 gives UnableUse.
    Data_Goods goods;
    goods.Attrs.Set(20002, "11");
    goods.Attrs.Set(20008, "9");
    // A flag of 2 counts as no; being other than zero is not enough.
    goods.Attrs.Set(20014, "2");
    goods.Attrs.Set(20013, "x");
    EXPECT_EQ(goods.GoodsType(), ENUM_GoodsType::Undefine);
    EXPECT_EQ(goods.UseRestriction(), Enum_UseLimit::UnableUse);
    EXPECT_FALSE(goods.ForSellValid());
    EXPECT_EQ(goods.SellPrice(), 0);
    Data_Commodity commodity;
    commodity.Attrs.Set(30001, "1.0");  // whole numbers only
    EXPECT_FALSE(commodity.FirstStored());
    commodity.Attrs.Set(30002, "2024-05-01");
    // This text is no date, yet PurchaseDate must still give one whose day can be asked for.
    commodity.Attrs.Set(30002, "soon");
    EXPECT_EQ(commodity.PurchaseDate().parts().day, 1);
}

TEST_F(Items, SomeReportWhatTheyDoNotKnow) {
    // An unknown number, a last part that is a digit short, and one that is not all digits.
    std::vector<AttrVo> odd{{"15-02-5000", "1", {}}, {"15-02-000", "1", {}}, {"15-02-00xx", "1", {}}};
    Data_Goods().Attrs.Read(odd);
    EXPECT_EQ(log.lines.size(), 3u);
    // The count stays at 3, because commodities pass over the same codes without a report.
    Data_Commodity().Attrs.Read(odd);
    EXPECT_EQ(log.lines.size(), 3u);
}

// The player's thing is made from the configured one, then the server's entity is read.
template <class Thing> std::pair<Thing*, Thing*> configuredAndOwned(const Attributes& attrs) {
    // Static, so the returned pointers stay valid after the call. There is one pair for each
    // Thing, which a second call for the same type would set up again.
    static Thing configured, owned;
    configured.SetupData(family(attrs));
    // The link comes first; the entity then sets 30000 to 9 for the owned thing alone.
    owned.AssignAttr(configured);
    owned.SetupData(entity(8, {{30000, "9"}}));
    return {&configured, &owned};
}

TEST_F(Items, OwnedThingsShareWhatIsConfigured) {
    Attributes attrs{{20000, "15-01-0001"},
                     {20030, "[@99-01-0001]"},
                     {20032, "[#15-02-0000], [#15-03-0000] of [#15-02-0030]"},
                     {30000, "4"}};
    auto [goods, ownGoods] = configuredAndOwned<Data_Goods>(attrs);
    EXPECT_EQ(ownGoods->Name(), "Rice");
    EXPECT_EQ(ownGoods->Amount(), 9);
    EXPECT_EQ(goods->Amount(), 4);
    // The amount in the text is the configured 4, although the owned goods have 9, and the mark
    // for the name yields nothing.
    EXPECT_EQ(ownGoods->UIDesc(), "15010001, 4 of ");  // goods share their description whole
    // 20013 is held in common, so a change made through the owned goods shows in the configured
    // ones, unlike 30000.
    ownGoods->Attrs.Set(20013, 40);
    EXPECT_EQ(goods->SellPrice(), 40);

    // Buildings resolve the text for the owned thing, hence 9, and fill in the name. Commodities
    // use 9 as well but leave the name empty.
    EXPECT_EQ(configuredAndOwned<Data_Building>(attrs).second->UIDesc(), "15010001, 9 of Rice");
    EXPECT_EQ(configuredAndOwned<Data_Commodity>(attrs).second->UIDesc(), "15010001, 9 of ");
}

TEST_F(Items, OutliveTheTableThatMadeThem) {
    TableFiles files;
    GoodsTable table;
    files.load(table, tableOf({{{20000, "5"}, {20030, "Rice"}, {20032, "[#15-03-0000] bags"}, {30000, "4"}}}));
    // This handle must keep the old goods intact while the second load puts others under code 5.
    auto shown = table.GetGoods(5);
    Data_Goods owned;
    owned.AssignAttr(*shown);
    files.load(table, tableOf({{{20000, "5"}, {20030, "Corn"}}}));
    EXPECT_EQ(table.GetGoods(5)->Name(), "Corn");
    EXPECT_EQ(shown->Name(), "Rice");
    // From here on only the link made by AssignAttr can keep the old configured values alive.
    shown = nullptr;
    EXPECT_EQ(owned.Name(), "Rice");
    EXPECT_EQ(owned.UIDesc(), "4 bags");
}

TEST_F(Items, ConfiguredIdsCountDown) {
    auto ids = []<class Thing>(Thing first) {
        Thing second;
        // An empty row is enough, since the ID comes from counting down and not from the data.
        first.SetupData(Family_XML());
        second.SetupData(Family_XML());
        EXPECT_EQ(second.ID, first.ID - 1);
        return first.ID;
    };
    // Upper bounds only, because tests that ran earlier in the same process may have used up some
    // IDs.
    EXPECT_LE(ids(Data_Stuff()), -2);
    EXPECT_LE(ids(Data_Tech()), -1);
}

TEST_F(Items, BuildingsProduceMoreWithEnhancements) {
    Data_Building building;
    building.Attrs.Set(30000, 50);
    // The enhancement is what comes on top of the basic amount, so without any it is 0 and not 50.
    EXPECT_EQ(building.UnitProduceAmount_Enhance(), 0);
    building.Enhancements.Add(EnhanceAttr::UnitProduceAmount, {1, 5});
    building.Enhancements.Add(EnhanceAttr::UnitProduceAmount, {1, 7});
    // Kind 1 adds an amount and kind 0 a percentage of the basic 50: 5 + 7 + 10 = 22.
    building.Enhancements.Add(EnhanceAttr::UnitProduceAmount, {0, 20});
    EXPECT_EQ(building.UnitProduceAmount_Enhance(), 22);
}

TEST_F(Items, BuildingsFillTheirStore) {
    TestClock clock;
    clock.realNow = 1000;
    PGGlobal.SetServerTime(DateTime::parse("2026-05-01 12:00:00", LongDateFormat)->ticks());
    Data_Building farm;
    // Without an interval or a last date there is nothing to reckon with, and the store counts as
    // empty.
    EXPECT_EQ(farm.GetCurrentResourcesUnit(), 0);
    // From 11:58:30 to 12:00:00 are 90 seconds, which at 60 seconds a unit make 1.5 units, well
    // below the 10 that fit.
    farm.SetupData(entity(8, {{20006, "60"}, {20007, "10"}, {40001, "2026-05-01 11:58:30"}}));
    EXPECT_FLOAT_EQ(farm.GetCurrentResourcesUnit(), 1.5f);
    farm.Attrs.Set(20007, 20);  // upgraded: a larger store is no fuller
    EXPECT_FLOAT_EQ(farm.GetCurrentResourcesUnit(), 1.5f);
    // 3690 seconds would make 61.5 units, but the store holds no more than 20.
    clock.pass(3600);
    EXPECT_EQ(farm.GetCurrentResourcesUnit(), 20);
    farm.SetLastProduceDateTimeTick(DateTime::parse("2026-05-01 13:00:00", LongDateFormat)->ticks());  // harvested
    EXPECT_EQ(farm.GetCurrentResourcesUnit(), 0);
}

TEST_F(Items, KeepTheFirstGrowthOfAnAttribute) {
    Data_Building building;
    auto growth = growing(30000, "5", {{1, 10, 3, 2}, {1, 10, 0, 100}});  // a step of 0 is refused
    // The growth comes twice and 20003 has none, so a single entry is left in the collection.
    building.SetupData(Family_XML{.Attrs = {growth, growth, {.Code = codeOf(20003)}}});
    ASSERT_EQ(building.RecordAttrUpgradeCollection->size(), 1u);
    // The steps run 1, 4, 7 and so on, each worth 2. Up to level 5 that is 2 + 2 = 4, with nothing
    // from the refused step.
    EXPECT_EQ(building.RecordAttrUpgradeCollection->front().second.SumLevelValues(1, 5), 4);  // at levels 1 and 4
    EXPECT_EQ(log.lines.size(), 2u);
}

TEST_F(Items, ExchangesListWhatTheyNeed) {
    Data_Exchange exchange;
    // An entry needs a code and a whole number. The second and third are dropped, while the last
    // is kept without its surplus part, its code read with or without dashes.
    exchange.SetupData(Family_XML{.Attrs = {listed(20008, {"14010001,5", "bad", "14010003,x", "14-01-0002,7,x"})}});
    auto needs = exchange.GetExchangeNeedGoodsList();
    ASSERT_EQ(needs.size(), 2u);
    EXPECT_EQ(needs[1].Code, 14010002);
    EXPECT_EQ(needs[1].Value, 7);
}

}  // namespace
}  // namespace pelagor
