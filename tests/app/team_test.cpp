// The player's teams, as a player sets them up.
#include "tests/app/shown_scene.h"

namespace pelagor {

namespace {

struct Team : ShownScene {
    Team() {
        PGGlobal.PlayerLevel = 8;
        enter(SceneState_TroopConfigUI());
        play(1);
    }
};

}  // namespace

TEST_F(Team, HasAPageForEachKindOfHelp) {
    lookAt("team", "img_MenuBg");
    press(stage().findAnywhere("toggle_Tower"));
    play(1);
    EXPECT_FALSE(stage().findAnywhere("obj_Troop_Down")->active());
    press(stage().findAnywhere("toggle_Skill"));
    play(1);
    EXPECT_TRUE(stage().findAnywhere("obj_Troop_Down")->active());
}

}  // namespace pelagor
