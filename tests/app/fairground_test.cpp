// The fairground, as a player goes there: what is open, the jobs of the day and the long storm. What one sees and what the
// servers allow is the same.
#include "data/player_activities.h"
#include "servers/things.h"
#include "tests/app/voyage.h"
#include "ui/parts/toggle_strip.h"

namespace pelagor {
namespace {

enum Day { Sunday, Monday, Saturday = 6 };

struct Fairground : Voyage {
    void come(Day day, double hour = 12) {
        constexpr double days = 86400;
        auto now = player.line.world.clock.now();
        double sinceMidnight = double(now.ticks() % DateTime::TicksPerDay) / DateTime::TicksPerSecond;
        player.line.world.clock.later += (day + 7 - now.weekday()) % 7 * days + hour * 3600 - sinceMidnight + 7 * days;
        player.line.signIn();
        player.judged().Info.lv = 12;
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        player.load();
        scenes->SetState(makeScene(ENUM_UIScene::Activity));
        ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
        play(1);
    }
    void choose(int tab) {
        getBelow<ToggleStrip>(stage().findAnywhere("uiMenu_Activity_Menu"))->Select(tab);
        play(1);
    }
};

TEST_F(Fairground, HasATabForEachActivity) {
    come(Saturday);
    lookAt("fair_jobs");
    choose(1);
    lookAt("fair_attic");
    choose(2);
    lookAt("fair_storm");
    press("btn_Start");
    play(1);
    lookAt("fair_ranks");
    press("btn_RankReward");
    play(1);
    lookAt("fair_rank_prizes");
}

// What stands in a corner of the bar: free goes, and tickets.
std::string goes() { return *findChild(stage().findAnywhere("uiTool_Resources"), "txt_Count")->get<Text>()->text; }

TEST_F(Fairground, AJobIsDoneAndLeadsBackHere) {
    come(Saturday);
    EXPECT_EQ(goes(), "2<size=80%>/2");
    press("btn_Start");
    play(1);
    lookAt("fair_difficulty");
    press("btn_Confirm");
    ASSERT_TRUE(untilTheyFight());
    fight(true);
    press("btn_ConfirmationReward");
    ASSERT_TRUE(untilShows("btn_Return"));
    EXPECT_FALSE(shows("btn_Next")) << "that would be the world map's";
    EXPECT_FALSE(shows("btn_ReStart"));
    press("btn_Return");
    ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
    play(1);
    EXPECT_EQ(goes(), "1<size=80%>/2");
    press("btn_Start");
    play(0.5f);
    auto winds = allBelow<Toggle>(stage().findAnywhere("obj_Difficult"));
    ASSERT_EQ(winds.size(), 4u);
    EXPECT_TRUE(winds[1]->interactable) << "a fresh wind comes after a light breeze";
    EXPECT_FALSE(winds[2]->interactable);
}

TEST_F(Fairground, WhoeverStoodInTheStormIsCheered) {
    come(Saturday);
    choose(2);
    press("btn_Start");
    press("btn_Challenge");
    ASSERT_TRUE(untilTheyFight());
    play(30, 0.1f);
    fight(false);
    ASSERT_TRUE(untilShows("monoUIForm_Battle_Storm(copy)"));
    play(3);
    lookAt("fair_storm_over");
    press("btn_Return");
    ASSERT_TRUE(untilShows("uiMenu_Activity_Rank(copy)"));
    play(1);
    EXPECT_EQ(read("txt_PlayerRank"), "13");
    press("btn_Challenge");
    EXPECT_TRUE(sees("One more takes")) << "a ticket, now";
}

}  // namespace
}  // namespace pelagor
