// The jobs of the day and the long storm, as the servers judge them.
#include "base/main_thread.h"
#include "requests/activities.h"
#include "tests/servers/asking.h"

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// Fights the daily jobs and the weekly storm against the servers while their clock is moved from
// weekday to weekday. A fight is a Start_Fight whose answer holds the key for the End_Fight, and a
// refusal at the start ends it there. Signing in after the clock has moved is what settles the
// past: it brings the storm's prizes as letters. The tests therefore move the clock and sign in
// together, and look into the player's own record for what has changed.
constexpr int ticket = 15060061;
constexpr int jobs = 10010001, storm = 10010003;

struct ActivitiesTest : ServersTest {
    ActivitiesTest() {
        own().Info.lv = 10;
        comeOn(6);
    }
    void comeOn(int weekday) {  // at noon
        constexpr double day = 86400;
        auto now = line.world.clock.now();
        double sinceMidnight = double(now.ticks() % DateTime::ticksPerDay) / DateTime::ticksPerSecond;
        // From weekday 3 at 18:00 to weekday 6 it is 3 days less 6 hours, and 7 days more: 9.75
        // days. Without the extra week the sum would be negative in the afternoon of the wanted
        // weekday. With it the clock moves on by more than six days, so turns and times of the
        // week before don't count.
        wait((weekday + 7 - now.weekday()) % 7 * day + day / 2 - sinceMidnight + 7 * day);
        line.signIn();
    }
    ErrorMsgCode fight(int stage, bool isWon, int seconds) {
        if (auto refused = ask(Start_Fight, {stage, 300}); refused != Fine) return refused;
        // Both the turn and the key must be read from the answer to Start_Fight, since the next
        // ask() replaces that answer.
        turns = said<int>(2);
        return ask(End_Fight, {said<std::string>(1), isWon, seconds, 0, 0});
    }
    // The turn that the last accepted start was counted as. A refused start leaves it as it was.
    int turns = 0;
};

TEST_F(ActivitiesTest, EachDayHasItsJob) {
    constexpr int dancing = 9010601, sunday = 9010701;
    // The tickets are taken away and one is given back, so that the test can follow that single
    // ticket.
    pay(own(), {{ticket, has(ticket)}}, SYSTEM_ERROR);
    give(ticket, 1);
    EXPECT_EQ(ask(validate_stage_entry_fight, {sunday}), ACTIVITY_NOT_OPEN_DAY_FOR_SUB_ITEM);
    EXPECT_EQ(ask(validate_stage_entry_fight, {dancing + 1}), FIGHT_NOT_ALLOW_ENTRY_STAGE) << "not won so far";
    EXPECT_EQ(ask(validate_stage_entry_fight, {dancing}), Fine);

    int before = has(gems);
    EXPECT_EQ(fight(dancing, true, 60), Fine);
    EXPECT_EQ(turns, 1);
    EXPECT_EQ(has(gems), before + 1);
    // The win brings two stages: the one just won and the next, which was refused a moment ago.
    auto stages = said<std::vector<PlayerStageVo>>(8);
    ASSERT_EQ(stages.size(), 2u);
    EXPECT_EQ(stages[1].Stage_Code, "6-1-2");
    EXPECT_EQ(own().Stages.size(), 1u) << "the map has such codes, too";

    EXPECT_EQ(ask(Start_Fight, {dancing + 1, 300}), Fine);
    EXPECT_EQ(ask(validate_stage_entry_fight, {dancing + 1}), Fine) << "a fight that never began cost nothing";
    EXPECT_EQ(fight(dancing + 1, false, 60), Fine);
    // The lost fight began as turn 2, yet the ticket is still there afterwards. The next fight is
    // turn 2 again, and its win leaves no ticket. A further fight has neither a free turn nor a
    // ticket and is refused.
    EXPECT_EQ(std::pair(turns, has(ticket)), std::pair(2, 1));
    EXPECT_EQ(fight(dancing, true, 60), Fine);
    EXPECT_EQ(std::pair(turns, has(ticket)), std::pair(2, 0));
    EXPECT_EQ(fight(dancing, true, 60), FIGHT_OVER_ACTIVITY_MAX_ENTRY_TIMES);
    comeAgain(24);
    EXPECT_EQ(fight(sunday, true, 60), Fine);
    // A new day starts at turn 1, which needs no ticket; there is none left by now.
    EXPECT_EQ(turns, 1);
    own().Info.lv = 5;
    EXPECT_EQ(fight(sunday, true, 60), ACTIVITY_INSUFFICIENT_PLAYER_LV);
}

TEST_F(ActivitiesTest, TheStormCountsTheBestOfTheWeek) {
    constexpr int stage = 9030101;
    SurvivalRanks ranks;
    auto keep = [&](DMServerResultStatus, const SurvivalRanks& answer) { ranks = answer; };
    auto rank = [&] {
        DMServerHandler::GetSurvivalRankList(storm, always(keep));
        // The answer comes through a posted call, so ranks is filled once the posted calls have
        // run, not when the request returns.
        runPosted(0);
        return std::pair(ranks.PlayerRank, ranks.PlayerSurvivalTime);
    };

    give(ticket, 5);
    // Without a time of their own, players get rank -1, while the list already holds twelve
    // others.
    EXPECT_EQ(rank(), std::pair(-1, 0));
    EXPECT_EQ(ranks.List.size(), 12u);

    // The fights are lost, but their seconds count. 130 gives place 12 and 345 gives place 3; the
    // later 200 is worse than the best and changes nothing.
    for (auto [seconds, expected] : {std::pair(130, std::pair(12, 130)), {345, {3, 345}}, {200, {3, 345}}}) {
        EXPECT_EQ(fight(stage, false, seconds), Fine);
        EXPECT_EQ(rank(), expected);
    }
    EXPECT_EQ(ranks.List.at(2).Player_ID, own().Info.ID);
    // Twelve others and the player make thirteen places.
    EXPECT_EQ(ranks.List.back().Rank, 13);
    EXPECT_EQ(ask(Get_Survival_Rank_List, {std::to_string(jobs)}), Activity_NOT_FOUND_ID);

    auto& friendly = *line.world.players.add({});
    // The week is read from the player's own entry, so that the friend's 400 seconds can be put
    // into the week before, where they don't count, and then into this one, where they push 345
    // down to place 4.
    int week = own().Storms[0].Week;
    friendly.Storms = {{week - 1, 400}};
    EXPECT_EQ(rank(), std::pair(3, 345)) << "that was in another week";
    friendly.Storms = {{week, 400}};
    EXPECT_EQ(rank(), std::pair(4, 345));

    own().Storms.clear();
    // This form has no week with it. The next sign-in must still find the place and pay for it:
    // 345 seconds are 5:45, and the friend's 400 make it place 4.
    own().StormTime = 345;  // as older versions kept it
    comeOn(2);
    EXPECT_EQ(rank(), std::pair(-1, 0));
    ASSERT_EQ(own().MailTexts.size(), 1u);
    auto& letter = own().MailTexts[0];
    EXPECT_EQ(letter.Subjet, "Place 4");
    EXPECT_EQ(letter.Content, "You stood for 5:45. We counted twice, the second time indoors.");
    EXPECT_EQ(letter.ToolInfo.at(0).Qty, 40);
    EXPECT_EQ(fight(stage, false, 100), ACTIVITY_NOT_OPEN_DAY) << "it rests";

    own().StormTime = 345;
    own().StormWeek = week;  // older versions kept a time that had its prize, too
    comeOn(2);
    // With its week noted, the old time counts as paid, so no second letter comes.
    EXPECT_EQ(own().MailTexts.size(), 1u);
}

TEST_F(ActivitiesTest, FriendsGetTheirPlacesInWhateverOrderTheyCome) {
    constexpr int stage = 9030101;
    // Two of the listed others stood longer than 400, hence place 3. 350 comes right behind 400,
    // at place 4. Before 320 there are those four and one more of the list, which makes it place
    // 6.
    constexpr std::pair<int, const char*> standing[] = {{400, "Place 3"}, {350, "Place 4"}, {320, "Place 6"}};
    std::vector<std::string> friends{line.clientId};
    while (friends.size() < 3) friends.push_back(line.world.players.add({})->ClientID);
    std::map<std::string, std::vector<std::string>> places;

    for (int weekend = 1; weekend <= 4; ++weekend) {
        line.clientId = friends[0];
        comeOn(6);
        for (std::size_t i = 0; i < friends.size(); ++i) {
            auto [seconds, place] = standing[i];
            line.clientId = friends[i];
            line.signIn();
            own().Info.lv = 10;
            EXPECT_EQ(fight(stage, false, seconds), Fine);
            // The place belongs to the turn in the order, not to the friend, so the letters
            // expected are gathered for each friend as the order changes.
            places[friends[i]].push_back(place);
        }
        // The last friend to play signs in a week earlier and then at the right time again.
        // Neither may lose a prize or pay it twice, which the letters at the end would show.
        for (double days : {-7, 7}) comeAgain(days * 24);  // the machine's clock is set back, and right again
        // Three friends have six orders, and the four weekends use four different ones.
        std::ranges::next_permutation(friends);
    }

    comeOn(2);
    for (auto& id : friends) {
        line.clientId = id;
        // Each friend signs in now, a week back and now again. The four letters must be there once
        // each, in the order of the weekends.
        for (double days : {0, -7, 7}) comeAgain(days * 24);
        std::vector<std::string> letters;
        for (auto& letter : own().MailTexts) letters.push_back(letter.Subjet);
        EXPECT_EQ(letters, places[id]);
    }
}

}  // namespace
}  // namespace pelagor
