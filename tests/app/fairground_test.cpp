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

}  // namespace
}  // namespace pelagor
