/*
 * Opens the reward window for each of three codes after a while in a shown battle, and saves eight
 * pictures of each, taken 0.15 of play apart.
 */
#include "engine/pictures/picture.h"
#include "tests/app/shown_battle.h"
#include "ui/rewards.h"
namespace pelagor {
struct Strip : ShownBattle {};
TEST_F(Strip, Hero) {
    enter(); play(4);
    for (auto code : {"03-01-0011", "03-01-0010", "02-01-0001"}) {
        UIWin_ReceiveReward::Instance()->ShowReceiveReward({{code, 1}});
        for (int i = 0; i < 8; ++i) {
            play(0.15f);
            takePicture().save("pictures/strip_" + std::string(code) + "_" + std::to_string(i) + ".png");
        }
        UIWin_ReceiveReward::Instance()->Close();
        play(0.2f);
    }
}
}
