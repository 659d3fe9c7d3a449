/*
 * Starts a battle from a plank of the attic and follows it to its end, to see that the servers
 * learn which plank it was about and the attic gets its strength back.
 */
#include "data/player_activities.h"
#include "requests/attic.h"
#include "tests/app/shown_battle.h"

namespace pelagor {

TEST_F(ShownBattle, AFightInTheAtticCountsThere) {
    constexpr int attic = 10'010'002, kettles = 10'020'003, plank = 5, strength = 3;
    player.judged().Info.lv = 10;
    DMServerHandler::StartNewStepMineGame(attic, "1", {});
    auto& go = player.judged().Attic;
    go.Things = {{plank, kettles}};
    go.Pressed = {0, plank};
    go.Strength = strength;

    auto stage = Data().PlayerActivities.GetActivity(attic)->GetStage(1, 2, 1);
    BattleStageLauncher::Prepare({{stage, -1, attic, go.ID, plank}, {ENUM_BattleType::Activity}});
    ShownScene::enter(MakeScene(ENUM_UIScene::Battle));
    play(4.5f);
    EXPECT_TRUE(info().Battle->IsFighting());
    EXPECT_EQ(player.judged().LastFight.plank, plank);
    // Counts as fought from the beginning, before there is a result.
    EXPECT_TRUE(go.Things[0].IsFought);

    info().Battle->InformServerGameOver();
    play(0.5f);
    EXPECT_TRUE(player.judged().LastFight.answer);
    // Ending the battle this way costs no strength: 3 went in, 3 comes back.
    EXPECT_EQ(info().Entry->StepMineHP, strength);
}

}  // namespace pelagor
