// What is seen and heard, and when it ends.
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

class EffectTest : public FightTest {
protected:
    IRole& role = fighter(ours, {}, {}, {{Action::Victory, "cheer;confetti?e|flag?t1,smoke?t1;=tune?t1,=echo"},
                                         {Action::Defeat, "sulk;cloud?t0"}});
    const RoleActionTable& table = role.ModelInfo->ActionTable;

    EffectTest() { frames(0.1f); }
};

TEST_F(EffectTest, EachHasItsTime) {
    hub.PlayAction(table, Action::Victory, role);
    EXPECT_EQ(views.effects, 2);
    frames(1.1f);  // the flag has gone; nothing comes after what only goes with another
    EXPECT_EQ(views.effects, 1);
    frames(4);     // five seconds where nobody says
    EXPECT_EQ(views.effects, 1);
    frames(1.1f);  // and the smoke that came after
    EXPECT_EQ(views.effects, 0);

    hub.PlayAction(table, Action::Defeat, role);
    frames(60, 0.5f);
    EXPECT_EQ(views.effects, 1);
    role.DestroyMe();
    EXPECT_EQ(views.effects, 0);
    hub.PlayAction(table, Action::Defeat, role);
    hub.Release();
    EXPECT_EQ(views.effects, 0);
}

TEST_F(EffectTest, SomeEndWithTheirAction) {
    hub.PlayAction(table, Action::Victory, role);
    role.UpdateEffects();
    EXPECT_EQ(views.effects, 1);
    frames(0.2f);
    EXPECT_EQ(views.effects, 1);  // and begin nothing
}

TEST_F(EffectTest, OneSoundIsHeardOnceInHalfASecond) {
    auto& other = fighter(ours, {1, 0, 0});
    auto play = [&] {
        hub.PlayAction(table, Action::Victory, role);
        hub.PlayAction(table, Action::Victory, other);
    };

    play();
    frames(0.3f);
    play();
    EXPECT_EQ(views.sounds, std::vector<std::string>{"tune"});
    frames(0.3f);
    play();
    EXPECT_EQ(std::ranges::count(views.sounds, "tune"), 2);
    frames(0.6f);
    EXPECT_EQ(std::ranges::count(views.sounds, "echo"), 1);
}

}  // namespace
}  // namespace pelagor
