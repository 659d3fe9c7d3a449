// A go through the attic, as the servers judge it.
#include "tests/servers/asking.h"

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// Asks the servers for each step of a go through the attic and checks strength, points, goods and
// refusals. startWith() begins a go and lays known things under its planks, press() opens them,
// and go() reaches into the servers' record to set the strength a case needs. Many requests are
// sent twice on purpose: the second must get the same answer without paying or taking again.
constexpr int tin = 10'020'007, piano = 10'020'009, trap = 10'020'002, kettles = 10'020'003, ladder = 10'020'006;
constexpr auto attic = "10-01-0002";
constexpr int atticCode = 10'010'002, points = 14'020'012;

struct AtticServerTest : ServersTest {
    // High enough for the attic, which refuses a player at level 7.
    AtticServerTest() { own().Info.lv = 10; }
    AtticGo& go() { return own().Attic; }

    // Hands out the answer itself, so a test can still read it after later requests have replaced
    // the one in the fixture.
    std::shared_ptr<const Payload> told(OperationCode operation, const Values& args) {
        ask(operation, args);
        return answer;
    }
    // Gives -1 if the start was refused and there is no ID to read.
    int start() { return told(Start_New_Step_Mine_Game, {"1"})->Get<int>(1).value_or(-1); }
    auto press(int plank) { return told(Process_Step_Mine_Cell_Open, {go().ID, plank}); }

    // The entrance is in the top left corner.
    int startWith(std::vector<AtticThing> things) {
        // The go has to be started first, since the lines below overwrite the record of the go
        // that it gives.
        int id = start();
        go().Entrance = 0;
        go().Pressed = {0};
        go().Things = std::move(things);
        return id;
    }
};

}  // namespace

TEST_F(AtticServerTest, AGoWaitsAndCountsOnce) {
    int id = startWith({{8, ladder}, {2, tin}, {1, trap}, {20, trap}});
    int shells = has(14'010'007);
    auto found = press(2);
    // A go begins with 14 strength and a plank costs 1, which leaves 13. The second press of the
    // same plank must not make it 12, nor give the 50 shells again.
    EXPECT_EQ(found->Get<int>(1), 13);
    EXPECT_EQ(found->Get<std::string>(4), codeText(tin));
    EXPECT_EQ(has(14'010'007), shells + 50);
    EXPECT_EQ(has(points), 2);
    EXPECT_EQ(press(2)->Get<int>(1), 13) << "the answer had got lost";
    EXPECT_EQ(has(14'010'007), shells + 50);

    // 13 less 1 for the plank and 6 for the trap.
    EXPECT_EQ(press(1)->Get<int>(1), 6);
    EXPECT_EQ(has(points), 3);
    // Plank 2 is no longer the last one opened, so asking for it again is not taken for a lost
    // answer. Plank 45 doesn't exist.
    for (auto [plank, code] : {std::pair(2, Activity_STEMP_MINE_CELL_HAVE_BEEN_OPENED),
                               {45, Activity_NO_STEMP_MINE_CELL_COORDINATE}})
        EXPECT_EQ(ask(Process_Step_Mine_Cell_Open, {id, plank}), code);
    EXPECT_EQ(ask(Process_Step_Mine_Cell_Open, {id + 1, 5}), Activity_GAME_NOT_FOUND);
    // None of the three refusals has cost strength.
    EXPECT_EQ(go().Strength, 6);

    EXPECT_EQ(told(Get_Step_Mine_Game_Area_ID, {atticCode})->Get<std::string>(1), "1");
    auto again = told(Start_New_Step_Mine_Game, {"1"});
    EXPECT_EQ(again->Get<int>(1), id);
    EXPECT_EQ(again->Get<int>(2), 1) << "free turns taken";
    EXPECT_EQ(again->Get<int>(5), 6);
    // The entrance and the planks 2 and 1.
    EXPECT_EQ(again->Get<PlayerStepMineStairLayoutVo>(3)->OpenedCells.size(), 3u);
    EXPECT_EQ(again->Get<GainedThings>(6)->at(0).Qty, 1);

    EXPECT_EQ(ask(Process_Step_Mine_Down_Stair, {id, 8}), Activity_INVALID_STAIR_CELL) << "still closed";
    press(8);
    // Going down twice from the same ladder leads down one floor, not two, and the strength is
    // raised once.
    for (int i = 0; i < 2; ++i) {
        auto below = told(Process_Step_Mine_Down_Stair, {id, 8});
        EXPECT_EQ(below->Get<PlayerStepMineStairLayoutVo>(2)->Stair, 2);
    }
    EXPECT_EQ(go().Strength, 10);
    start();
    // The next start opens the plank under the ladder. It costs 1 like the others, so 10 becomes
    // 9.
    EXPECT_EQ(go().Pressed, std::vector{8}) << "nobody remembers where the ladder stood";
    EXPECT_EQ(go().Strength, 9);
}

TEST_F(AtticServerTest, WhatHasEndedIsOver) {
    constexpr int tickets = 15'060'061;
    int id = startWith({{5, piano}});
    // With one strength left, the piano ends the go: item 5 of the answer says so, further planks
    // are refused and no area waits.
    go().Strength = 1;
    EXPECT_EQ(press(5)->Get<bool>(5), true);
    EXPECT_EQ(ask(Process_Step_Mine_Cell_Open, {id, 7}), Activity_STEMP_MINE_CELL_ENTRY_FORBID);
    EXPECT_EQ(told(Get_Step_Mine_Game_Area_ID, {atticCode})->Get<std::string>(1), "0");

    // The free turn is used up, so without tickets a new go is refused. One ticket then buys the
    // go with the next ID.
    pay(own(), {{tickets, has(tickets)}}, SYSTEM_ERROR);
    EXPECT_EQ(ask(Start_New_Step_Mine_Game, {"1"}), FIGHT_OVER_ACTIVITY_MAX_ENTRY_TIMES);
    give(tickets, 1);
    EXPECT_EQ(start(), id + 1);
    EXPECT_EQ(has(tickets), 0);
    EXPECT_EQ(ask(Exit_Step_Mine_Game, {id}), Activity_GAME_NOT_FOUND);
    // Leaving a go twice is accepted, but the one before it is no longer known.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Exit_Step_Mine_Game, {id + 1}), Fine);
    EXPECT_EQ(ask(Start_New_Step_Mine_Game, {"9"}), Activity_NO_FOUND_AREA_ID);
    own().Info.lv = 7;
    EXPECT_EQ(ask(Start_New_Step_Mine_Game, {"1"}), ACTIVITY_INSUFFICIENT_PLAYER_LV);
}

TEST_F(AtticServerTest, MonstersAreFoughtOnce) {
    int id = startWith({{5, kettles}, {7, kettles}});
    // Plank 5 is won and plank 7 lost, and both must be closed to further fights afterwards.
    for (bool isWon : {true, false}) {
        int plank = isWon ? 5 : 7;
        EXPECT_EQ(ask(Start_Fight_Step_Mine_Monster_Stage, {id, plank, 100}), Activity_INVALID_STAIR_CELL)
            << "nobody has seen it";

        press(plank);
        // A low strength makes the gain plain: a win makes it 3 + 8 = 11, a loss leaves 3. Ending
        // the same fight twice must not make it 19.
        go().Strength = 3;
        EXPECT_EQ(ask(validate_stage_entry_fight, {9020102, id, plank}), Fine);

        auto key = told(Start_Fight_Step_Mine_Monster_Stage, {id, plank, 100})->Get<std::string>(1).value_or("");
        for (int i = 0; i < 2; ++i) {
            auto end = told(End_Fight, {key, isWon, 60, 0, 0});
            EXPECT_EQ(end->Get<int>(12), isWon ? 11 : 3);
            EXPECT_EQ(end->Get<bool>(14), false);
        }

        EXPECT_EQ(ask(validate_stage_entry_fight, {9020102, id, plank}), Activity_STEMP_MINE_CELL_DUPLICATE_FIGHT);
        EXPECT_EQ(ask(Start_Fight_Step_Mine_Monster_Stage, {id, plank, 100}), Activity_STEMP_MINE_CELL_DUPLICATE_FIGHT);
    }
}

TEST_F(AtticServerTest, ItsFightsForgetNoneThatWasPaidFor) {
    constexpr int pluck = 14'010'001;
    int id = startWith({{5, kettles}}), before = has(pluck);
    press(5);
    ask(Start_Fight, {10101, 100});  // the answer got lost
    EXPECT_LT(has(pluck), before);
    // Checking the entry of the attic's fight also clears away the map fight that was paid for but
    // not ended, and gives its pluck back.
    EXPECT_EQ(ask(validate_stage_entry_fight, {9020102, id, 5}), Fine);
    EXPECT_EQ(has(pluck), before);
}

TEST_F(AtticServerTest, AFilmGivesNewStrengthOnceADay) {
    int id = startWith({{1, trap}});
    // A film is refused while there is strength left.
    EXPECT_EQ(ask(Init_Play_Ads, {"1", id}), ADS_STEP_MINE_GAME_HP_NON_ZERO);
    // Too little for the trap, so the press leaves 0.
    go().Strength = 2;
    press(1);
    EXPECT_EQ(ask(Revival_Step_Mine_Game, {id}), ADS_NOT_FOUND_PLAY_RECORD);
    auto key = told(Init_Play_Ads, {"1", id})->Get<std::string>(1).value_or("");
    // Beginning the film gives nothing yet. Finishing it brings the strength to 14, and finishing
    // it twice doesn't add another 14.
    EXPECT_EQ(go().Strength, 0);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Finish_Play_Ads, {key, id}), Fine);
    EXPECT_EQ(go().Strength, 14);
    EXPECT_EQ(ask(Revival_Step_Mine_Game, {id}), Fine);
    go().Strength = 0;
    // The strength is 0 again, so what refuses this film is the day's limit.
    EXPECT_EQ(ask(Init_Play_Ads, {"1", id}), ADS_OVER_PLAY_TIMES_LIMIT);
}

TEST_F(AtticServerTest, PrizesComeByLetterToWhoForgetsThem) {
    start();
    give(points, 130);
    // 200 is more than the 130 points there are. 41 is within them, but there is no gift at that
    // number.
    EXPECT_EQ(ask(Receive_Step_Mine_Point_Reward, {attic, 200}), Activity_RECYCLE_POINT_NOT_ENOUGH);
    EXPECT_EQ(ask(Receive_Step_Mine_Point_Reward, {attic, 41}), Activity_NO_SET_RECYCLE_POINT_REWARD);
    int stories = has(15'010'000);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Receive_Step_Mine_Point_Reward, {attic, 40}), Fine);
    // Fetched twice, given once.
    EXPECT_EQ(has(15'010'000), stories + 20);

    constexpr double week = 7 * 86400;
    wait(week);
    // The sign-in in the new week takes the points away and sends a gift that was not fetched by
    // letter.
    line.signIn();
    EXPECT_EQ(has(points), 0);
    ASSERT_EQ(own().MailTexts.size(), 1u);
    EXPECT_EQ(own().MailTexts[0].ToolInfo.at(0).Type_Code, "15-04-0033");
    EXPECT_EQ(told(Start_New_Step_Mine_Game, {"1"})->Get<int>(2), 0) << "it still waits, and the free turn is back";
}

}  // namespace pelagor
