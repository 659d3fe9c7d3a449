// What players find when they come, and what the servers make of wrong clocks, other versions and a full disk.
#include "base/files.h"
#include "config/all_tables.h"
#include "config/trade/commodities.h"
#include "config/trade/property_tables.h"
#include "config/world/illustrations.h"
#include "core/code_text.h"
#include "servers/letters.h"
#include "tests/servers/asking.h"

#include <filesystem>

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

struct Visits : ServersTest {
    Visits() {  // at noon
        auto& clock = line.world.clock;
        // Seconds since midnight are taken away and twelve hours added. At 15:00 that is 43200 -
        // 54000, three hours back; at 9:00 it is three hours forward. The tests count their hours
        // from this noon.
        clock.later += 12 * 3600 - double(clock.now().ticks() % DateTime::ticksPerDay) / DateTime::ticksPerSecond;
        line.signIn();
    }
    // The thing must already be among the player's stuff, for the search result is used unchecked.
    void spend(int code) { attribute(*std::ranges::find(own().Stuff, code, kindCode), StuffAttr::Amount) = "3"; }
    bool hasLetter(int number) { return std::ranges::count(own().ToolMails, number, &ToolMailReceivingVo::Mail_ID); }
};

TEST_F(Visits, PluckComesWithTheMorningAndADayIsSaved) {
    // The clock runs on from row to row: 13:00 is still the same day, 16 hours later it is 5:00
    // and a morning has passed. The amount is raised to 120 and not added to the 3 left over, and
    // two days or thirty both end at 240.
    for (auto [hours, expected] : {std::pair(1, 3), {16, 120}, {24, 120}, {48, 240}, {24 * 30, 240}}) {
        spend(pluck);
        comeAgain(hours);
        EXPECT_EQ(has(pluck), expected) << "after " << hours << " hours";
    }
    comeAgain(24);
    EXPECT_EQ(has(pluck), 240) << "who has more keeps it";
}

TEST_F(Visits, LettersCountTheDaysOnWhichSomebodyComes) {
    constexpr int letter = 2;  // one that the tables have had from the beginning
    own().ToolMails.clear();
    // Starts at -10. An hour later it is still the same day, the nine days away count as one
    // visit, -9, and the next day makes -8, when the letter comes. If every day counted, it would
    // be there after the nine.
    own().Days = letter - 10 - 2;
    for (auto [hours, hasCome] : {std::pair(1, false), {24 * 9, false}, {24, true}}) {
        comeAgain(hours);
        EXPECT_EQ(hasLetter(letter), hasCome);
    }
}

TEST_F(Visits, LettersAreTakenOnceAndOnlyWithRoom) {
    // With no cells at all the mops can't be taken, and then the gems aren't paid out either,
    // though they need no room.
    int cells = std::exchange(own().BackpackCells, 0);
    writeLetter(own(), {{.Subjet = "Place 1"}, {{"14-01-0005", 100}, {"15-05-0041", 2}}}, line.world.clock.now());
    int letter = own().LastLetter, before = has(gems);
    ask(Get_Multi_Tool_Mail_Info, {});
    EXPECT_EQ(ask(Receive_tool_from_mail, {std::vector{letter}}), Player_bag_full);
    EXPECT_EQ(has(gems), before);
    own().BackpackCells = cells;
    EXPECT_EQ(ask(Receive_tool_from_mail, {std::vector{2, letter}}), Fine);
    EXPECT_EQ(std::pair(has(gems), has(15050041)), std::pair(before + 100, 2));
    EXPECT_EQ(ask(Receive_tool_from_mail, {std::vector{letter}}), Mail_not_found_player_mail);

    writeLetter(own(), {{.Subjet = "Place 2"}, {{"14-01-0005", 50}}}, line.world.clock.now());
    // Asked for alone, an emptied letter is refused; in a list it is passed over and the others
    // still pay, here 50 more.
    EXPECT_EQ(ask(Receive_tool_from_mail, {std::vector{letter, own().LastLetter}}), Fine)
        << "another device has emptied one";
    EXPECT_EQ(has(gems), before + 150);
}

TEST_F(Visits, WhatPlayersLackIsThere) {
    own().Technologies.clear();
    own().Illustrations.clear();
    own().Stages = {{"1-1", "1-1-1", int(ENUM_WorldMap_StageStatus::Pass)}};
    // Two kinds are counted as one sum, so the check holds even if a visit turns the one into the
    // other.
    int timers = has(14030021) + has(15010012);
    give(14030021, 5);
    give(15050043, 3);  // Tom's, never taken out of the backpack
    comeAgain(1);
    EXPECT_EQ(own().Technologies.size(), rules->BasicTechs.GetAllTechs().size());
    ASSERT_EQ(own().Illustrations.size(), 1u);
    EXPECT_EQ(own().Illustrations[0].Atlas.size(), rules->BasicIlluChapters.GetChapter(8010001)->Illus.size());
    EXPECT_EQ(std::ranges::count(own().Soldiers, 3010003, kindCode), 1);
    // One of the three keepsakes was used up to bring him in, the other two stay.
    EXPECT_EQ(has(15050043), 2);
    EXPECT_EQ(has(14030021) + has(15010012), timers + 5);

    // One set for all lists: an ID may not occur twice even among things of different sorts, so
    // whatever a visit adds must get a fresh one.
    std::set<int> ids;
    auto collect = [&](auto& things) {
        for (auto& thing : things) EXPECT_TRUE(ids.insert(thing.ID).second) << thing.TypeCode;
    };
    for (auto list : {&Player::Soldiers, &Player::BattleTowers, &Player::Skills, &Player::Buildings,
                      &Player::Technologies})
        collect(own().*list);
    collect(own().Stuff);
    collect(own().Backpack);
}

TEST_F(Visits, WhatWasThereBeforeIsntNew) {
    give(15050043, 3);
    EXPECT_FALSE(own().Backpack.back().is_new.empty());
    comeAgain(1);
    for (auto& thing : own().Backpack) EXPECT_EQ(thing.is_new, "") << thing.TypeCode;
}

TEST_F(Visits, OffersOfTheDayAndWeekBeginAnew) {
    auto later = [&](const char* code, int days) {
        auto commodity = rules->BasicCommodities.GetCommodity(CodeDataToInt(code));
        // Changes the rules themselves, so the offers begin anew after 1 day, after 7 days or not
        // at all, whatever the tables say.
        commodity->Attrs.Set(CommodityAttr::PurchaseCountDays, days);
        EntityVo bought{.ID = 900 + days, .TypeCode = code, .Attrs = {{.Code = "09-03-0000", .Value = "2"}}};
        own().Commodities.push_back(bought);
    };
    later("09-01-0001", 1);
    later("09-01-0002", 7);
    later("09-01-0003", 0);
    own().Ads = {{.Code = "2", .Played_times = 2, .Played_times_all = 2}};

    // In this order: the ad, then the offers of the day, of the week and without an end.
    auto counts = [&] {
        std::vector<int> all{own().Ads[0].Played_times};
        for (auto& record : own().Commodities) all.push_back(numberOf(record, CommodityAttr::PurchasedCount));
        return all;
    };

    while (line.world.clock.now().weekday() != 3) comeAgain(24);
    // The days spent reaching weekday 3 may have cleared the counts, so they are set again.
    own().Ads[0].Played_times = 2;
    for (auto& record : own().Commodities) attribute(record, CommodityAttr::PurchasedCount) = "2";

    // Midnight changes nothing yet. By the next noon the new day has begun for the ad and the
    // daily offer, and four days later, on weekday 1, the weekly one has begun anew too.
    comeAgain(12);
    EXPECT_EQ(counts(), (std::vector{2, 2, 2, 2}));
    comeAgain(12);
    EXPECT_EQ(counts(), (std::vector{0, 0, 2, 2}));
    comeAgain(24 * 4);
    EXPECT_EQ(counts(), (std::vector{0, 0, 0, 2}));
}

TEST_F(Visits, AClockThatWasOnceAheadKeepsNobodyWaiting) {
    comeAgain(24 * 400);
    // Leaves a record dated 400 days ahead of the clock that the player comes back to.
    ask(exec_harvest, {402, 12});
    wait(-24 * 400 * 3600.0);
    spend(pluck);
    line.signIn();
    comeAgain(24);
    // If the visit in the future were taken at its word, no new morning would come for 400 days.
    EXPECT_EQ(has(pluck), 120);
    EXPECT_EQ(ask(exec_harvest, {402, 1}), Fine);
}

TEST_F(Visits, WhatCantBeWrittenDownIsntPromised) {
    std::filesystem::remove_all(line.folder);
    // A plain file in the folder's place makes every write below it fail, whatever rights the
    // tests run with.
    writeFile(line.folder, "no room for a folder");
    int units = 1, before = has(rice);
    EXPECT_EQ(ask(exec_harvest, {402, units}), SERVER_WAIT_OPEN);
    // A change that couldn't be written must be gone from memory too, so the same request can
    // simply be made again once there is a folder.
    EXPECT_EQ(has(rice), before);
    EXPECT_EQ(line.world.players.add({GameAccountType::guest, "somebody new"}), nullptr);
    std::filesystem::remove(line.folder);
    EXPECT_EQ(ask(exec_harvest, {402, units}), Fine);
    EXPECT_GT(has(rice), before);
}

TEST_F(Visits, ThingsOfOtherVersionsAreRefusedByName) {
    // The codes ending in 9999 stand for kinds that the tables don't know. Signing in must bear
    // them, and each request that names one gets its own refusal.
    own().Skills.push_back({.ID = 901, .TypeCode = "05-01-9999"});
    own().BattleTowers.push_back({.ID = 902, .TypeCode = "02-01-9999"});
    own().Buildings.push_back({.ID = 903, .TypeCode = "01-01-9999"});
    own().Soldiers.push_back({.ID = 904, .TypeCode = "03-01-9999"});
    own().Soldiers.back().Attrs = {{.Code = "03-04-0001", .Vals = {{"1", "301"}}}};
    std::swap(own().Soldiers.front(), own().Soldiers.back());  // whose trick it is now
    line.signIn();

    EXPECT_EQ(ask(upgrade_player_skill, {901}), Upgrade_not_found_player_skill);
    // The trick itself is known; it is refused because the soldier it now belongs to is not.
    EXPECT_EQ(ask(upgrade_player_skill, {301}), Upgrade_not_found_player_soldier);
    for (int id : {902, 903}) EXPECT_EQ(ask(upgrade_player_property, {id}), Upgrade_not_found_player_property);
    EXPECT_EQ(ask(upgrade_soldier_lv, {std::vector<UsePropertyQtyVo>(), 904}), UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID);
    EXPECT_EQ(ask(exec_harvest, {903, 1}), HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD);
}

TEST_F(Visits, AHeroWhoseFileHasLostItsTalentsLearnsThemAnew) {
    auto& hero = own().Soldiers.front();
    hero.Attrs.clear();
    give(15050041, 10);
    give(shells, 200);
    EXPECT_EQ(ask(upgrade_soldier_visual, {hero.ID}), Fine);
    // Looked up again, since the request may have changed the list that the reference points into.
    EXPECT_FALSE(skillsOf(own().Soldiers.front()).empty());
}

}  // namespace
}  // namespace pelagor
