// A battle as a player has it: from the count to its end.
#include "tests/app/shown_battle.h"

namespace pelagor {

TEST_F(ShownBattle, ACountComesFirstAndAPauseStopsTheFight) {
    enter();
    play(3);
    EXPECT_FALSE(info().Battle->IsFighting());
    lookAt("countdown");
    play(1.5f);
    EXPECT_TRUE(info().Battle->IsFighting());
    play(8);
    lookAt("fight");

    stage().input.back();
    play(0.2f);
    float time = info().Battle->GameTime();
    play(2);
    EXPECT_EQ(info().Battle->GameTime(), time);
    lookAt("pause");
    press(stage().findAnywhere("btn_Continue"));
    play(1);
    EXPECT_GT(info().Battle->GameTime(), time);
}

}  // namespace pelagor
