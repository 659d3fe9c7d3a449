// The way that players go again and again: island, map, battle, map, island.
#include "engine/driver/driver.h"
#include "tests/app/played_game.h"

#include <malloc.h>

#include <cmath>

namespace pelagor {

constexpr auto onceRound = R"(
    wait 0.5
    touch Ship
    release
    until btn_Return_Far
    wait 0.5
    touch Stage_1_1
    release
    until btn_Confirm
    wait 0.3
    press btn_Confirm
    until uiForm_Battle
    wait 3.4
    until no txt_Countdown
    wait 0.2
    back
    until btn_BackToScreen
    press btn_BackToScreen
    until btn_Return_Far
    wait 0.5
    back
    until ui_Home_MenuItem_Mail
)";

TEST_F(PlayedGame, GoingRoundLeavesMemoryAsItWas) {
    game.emplace(GameSettings{.Content = CONTENT, .Packs = PACKS, .Bundles = BUNDLES,
                              .Saves = folder, .IsHurried = true, .Teaches = false});
    game->Begin();
    auto goRound = [&](int times) {
        for (int i = 0; i < times && !HasFailure(); ++i) EXPECT_TRUE(drive(folder + "/round.play", nullptr));
        return double(mallinfo2().uordblks);
    };
    writeFile(folder + "/begin.play", toTheIsland);
    writeFile(folder + "/round.play", onceRound);
    ASSERT_TRUE(drive(folder + "/begin.play", nullptr));

    constexpr int times = 6;  // more would take more pluck than there is
    // The first times fill what is kept. That then grows now and then; a leak always does.
    double used = goRound(4), growth = INFINITY;
    for (int part = 0; part < 3; ++part) {
        double before = std::exchange(used, goRound(times));
        growth = std::min(growth, used - before);
    }
    EXPECT_LT(growth, times * 100'000) << "a round leaves as much behind as a small screen takes";
}

}  // namespace pelagor
