// Buildings, ideas and films, as the servers reckon them.
#include "base/main_thread.h"
#include "config/all_tables.h"
#include "config/trade/ads.h"
#include "config/trade/buildings.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/illustrations.h"
#include "core/codes.h"
#include "requests/island.h"
#include "servers/growth.h"
#include "servers/island.h"
#include "tests/servers/asking.h"

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// Has the servers work out harvests, building, ideas and films, and compares goods, levels and
// times with what the tables say. Most tests first make the player rich or set levels directly, so
// that the one limit they are about is what refuses. Time passes by moving the servers' clock. The
// last test stands apart: it loads the game beside the servers and checks that both reckon the
// same harvest.
struct IslandTest : ServersTest {
    EntityVo& building(int kind) { return thing(&Player::Buildings, 1010000 + kind); }
    void beRich() {
        own().Info.lv = 99;
        for (int code : {rice, stone, timber, gems, shells}) give(code, 10'000'000);
    }
    void setLevel(EntityVo& thing, int level) {
        attribute(thing, BuildingAttr::CurrentLevel) = std::to_string(level);
        // Comes after the new level is written, so that the numbers kept with the building fit
        // that level.
        setNumbers(rules, thing);
    }
};

// What isn't taken stays in the store, and the time that has begun counts for the next unit.
TEST_F(IslandTest, HarvestsTakeWhatTheyAskFor) {
    // The store is full at first. After 5 units are taken, 0.6 of an interval adds none, so asking
    // for 99 gives units - 5. Another 0.5 makes 1.1 intervals, enough for one more unit. With the
    // one asked for slightly early, that is units + 2 in all.
    auto farm = rules->BasicBuildings.GetBuilding(1010002);
    int each = farm->UnitProduceAmount_Basic(), units = farm->UnitProduceCount(), before = has(rice);
    EXPECT_EQ(ask(exec_harvest, {402, 5}), Fine);
    EXPECT_EQ(said<int>(2), 5 * each);
    wait(farm->UnitProduceInterval() * 0.6);
    EXPECT_EQ(ask(exec_harvest, {402, 99}), Fine);
    EXPECT_EQ(said<int>(2), (units - 5) * each);
    EXPECT_EQ(ask(exec_harvest, {402, 1}), HARVEST_ACCU_TIME_INSUFFICIENT);
    wait(farm->UnitProduceInterval() * 0.5);
    EXPECT_EQ(ask(exec_harvest, {402, 1}), Fine);
    auto ripe = dateOf(building(2), BuildingAttr::LastProduceDateTime) + farm->UnitProduceInterval();
    // Half a second before the next unit is ripe, which the servers let pass.
    wait(ripe - line.world.clock.now() - 0.5);
    EXPECT_EQ(ask(exec_harvest, {402, 1}), Fine) << "the game's clock is ahead a little";
    EXPECT_EQ(has(rice), before + (units + 2) * each);
    // 401 and 405 are no fields, and 999 is no building of the player.
    for (int none : {401, 405, 999}) EXPECT_EQ(ask(exec_harvest, {none, 1}), HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD);
}

TEST_F(IslandTest, GrowingHasItsPriceItsLimitsAndItsTime) {
    own().Info.lv = 1;
    EXPECT_EQ(ask(upgrade_player_property, {402}), Upgrade_insufficient_sub_group_lv)
        << "no higher than the lighthouse";

    auto need = rules->BasicBuildingUpgradeNeeds.GetNeedAttr(1010001, 1);
    std::map<int, int> left;
    // What should be left is noted before the goods are taken.
    for (auto& [code, amount] : need->NeedThingsList) left[code] = has(code) - amount;
    EXPECT_EQ(ask(upgrade_player_property, {401}), Fine);
    EXPECT_EQ(numberOf(said<EntityVo>(2), BuildingAttr::CurrentLevel), 2);
    for (auto& [code, amount] : left) EXPECT_EQ(has(code), amount);

    beRich();
    EXPECT_EQ(ask(upgrade_player_property, {401}), Upgrade_not_reach_upgrade_time);
    // Work on one building doesn't hold up another.
    EXPECT_EQ(ask(upgrade_player_property, {402}), Fine);
    // Exactly the time from the table is enough.
    wait(need->UpgradeTime);
    EXPECT_EQ(ask(upgrade_player_property, {401}), Fine);
    for (int kind = 1; kind <= 5; ++kind) setLevel(building(kind), 20);
    // Lets the running work end, so that the refusal is about the level and not about the time.
    wait(1e6);
    EXPECT_EQ(ask(upgrade_player_property, {401}), Upgrade_reach_max_lv);
}

TEST_F(IslandTest, WorkIsHurriedForGemsOrWithATimer) {
    beRich();
    constexpr int timer = 15010012, fiveMinutes = 300;
    auto work = [&](int kind, double seconds) {
        setDate(building(kind), BuildingAttr::UpgradeCoolDownTime, line.world.clock.now() + seconds);
    };
    // Rounded to ten seconds, because the clock goes on while the test runs: 449.8 still counts as
    // 450.
    auto left = [&](int kind) { return std::lround(workLeft(building(kind), line.world.clock.now()) / 10) * 10; };

    int before = has(gems);
    // 1050 seconds are three and a half times five minutes, and each begun five minutes costs a
    // gem: 4. The second request finds no work left and takes nothing.
    work(1, 3.5 * fiveMinutes);
    EXPECT_EQ(ask(Speedup_building_upgrade_frozon, {401}), Fine);
    EXPECT_EQ(ask(Speedup_building_upgrade_frozon, {401}), Fine) << "the line broke; nothing is paid twice";
    EXPECT_EQ(std::pair(has(gems), left(1)), std::pair(before - 4, 0l));

    before = has(timer);
    int stack = stackOf(timer);
    EXPECT_EQ(ask(player_use_tool, {stack, 1, 0, "", 0}), USE_TOOL_NO_APPLY_TARGET_BUILDING);
    work(2, 1.5 * fiveMinutes);
    work(3, 3.5 * fiveMinutes);
    // With 0 as the last argument no building is named, and both timers go to the one with the
    // longest work: 1050 - 600 = 450.
    EXPECT_EQ(ask(player_use_tool, {stack, 2, 0, "", 0}), Fine);
    EXPECT_EQ(kindCode(said<EntityVo>(8)), 1010003);
    EXPECT_EQ(std::pair(left(2), left(3)), std::pair(450l, 450l));
    // Three timers are offered to the building named here, but 450 seconds take two. With the two
    // before, four are gone.
    EXPECT_EQ(ask(player_use_tool, {stack, 3, 0, "", 402}), Fine);
    EXPECT_EQ(left(2), 0);
    EXPECT_EQ(has(timer), before - 4) << "no more than it takes";
}

TEST_F(IslandTest, IdeasBeginAtNothing) {
    beRich();
    int idea = thing(&Player::Technologies, 16010001).ID;
    EXPECT_EQ(ask(upgrade_player_property, {idea}), Fine);
    EXPECT_EQ(numberOf(said<EntityVo>(2), TechAttr::CurrentLevel), 1);
    // The next level is held back by building 5, so that one is raised before going on.
    EXPECT_EQ(ask(upgrade_player_property, {idea}), Upgrade_insufficient_sub_group_lv);
    setLevel(building(5), 20);
    // Nine more levels, from 1 to 10, without a wait between them. Then the table ends.
    for (int level = 1; level < 10; ++level) EXPECT_EQ(ask(upgrade_player_property, {idea}), Fine);
    EXPECT_EQ(ask(upgrade_player_property, {idea}), Upgrade_reach_max_lv);
}

TEST_F(IslandTest, FilmsPayOnceAndNotTooOften) {
    auto film = rules->BasicAds.GetAds(2);
    // Two of this film are allowed, and the third must be refused by this limit, since the other
    // one is set higher.
    film->LimitPlayTimes = 2;
    film->AllLimitPlayTimes = 3;
    auto watch = [&](const char* code) {
        auto refusal = ask(Init_Play_Ads, {code, 0});
        // The key for the end is read from the answer to the beginning, so a refused film is not
        // finished.
        return refusal == Fine ? ask(Finish_Play_Ads, {said<std::string>(1), 0}) : refusal;
    };
    int scrap = film->BaseItems[0].GoodsStuffCode, quantity = film->BaseItems[0].Qty;
    EXPECT_EQ(ask(Finish_Play_Ads, {"", 0}), ADS_NOT_FOUND_PLAY_RECORD);
    ask(Init_Play_Ads, {"2", 0});
    auto key = said<std::string>(1);
    // The same key is finished twice, but the count stays at 1 and the goods come once.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Finish_Play_Ads, {key, 0}), Fine);
    EXPECT_EQ(has(scrap), quantity);
    EXPECT_EQ(std::pair(said<int>(2), said<int>(5)), std::pair(1, 1));
    // Too soon after the first. This try doesn't count against the limit, since the film after the
    // wait is still accepted.
    EXPECT_EQ(watch("2"), ADS_NOT_SUFFICIENT_WAIT_TIME_BETWEEN_2_PLAY);
    wait(film->WaitNext + 1);
    EXPECT_EQ(watch("2"), Fine);
    wait(film->WaitNext + 1);
    EXPECT_EQ(watch("2"), ADS_OVER_PLAY_TIMES_LIMIT);
    EXPECT_EQ(watch("7"), ADS_INVALID_ADS_TYPE);
}

// What the screens show, the servers pay: at every level, with ideas and pictures.
TEST(IslandNumbers, AreThoseOfTheScreens) {
    LogCapture log;
    NewPlayer player;
    auto& world = player.line.world;
    auto& own = player.judged();
    own.Stages[0].Status = int(ENUM_WorldMap_StageStatus::Pass);  // which opens a chapter of pictures
    // The sign-in must come before the loop, which reads the first chapter of pictures.
    player.line.signIn();

    for (int level : {1, 2, 11, 20}) {
        for (auto& building : own.Buildings) {
            attribute(building, BuildingAttr::CurrentLevel) = std::to_string(level);
            setNumbers(world.rules, building);
        }
        // The levels 1, 2, 11 and 20 give ideas 0, 1, 5 and 10, so both no idea at all and the
        // highest level are covered. Pictures, rounded up, get 1, 1, 6 and 10.
        for (auto& idea : own.Technologies) attribute(idea, TechAttr::CurrentLevel) = std::to_string(level / 2);
        for (auto& picture : own.Illustrations[0].Atlas)
            attribute(picture, IlluAttr::CurrentLevel) = std::to_string((level + 1) / 2);

        // The game must load again, as it would otherwise reckon with the levels of the round
        // before.
        PGDataCenter::Release();
        player.load();
        for (auto type : {ENUM_BuildingCodeType::Farm, ENUM_BuildingCodeType::Mine, ENUM_BuildingCodeType::Sawmill}) {
            auto building = Data().GetPlayerBuildingByCodeType(type);
            int shown = building->UnitProduceAmount_Basic() + building->UnitProduceAmount_Enhance(), paid = 0;
            // Long enough for three units to be in store at each level.
            world.clock.later += 1e6;
            auto harvested = [&](DMServerResultStatus, const DMServerHandler::Harvested& gain) { paid = gain.Amount; };
            DMServerHandler::DoHarvest(building, 3, always(harvested));
            // The harvest's answer is posted; paid stays 0 until this has run.
            runPosted(0);
            EXPECT_EQ(paid, 3 * shown) << building->Name() << " at level " << level;
        }
    }
}

}  // namespace
}  // namespace pelagor
