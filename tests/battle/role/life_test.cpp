/*
 * These tests drive a role's Life directly and compare exact numbers: what shields, blocks and
 * special states keep away, how healing is limited, and what a dead or destroyed role still
 * answers. Roles come from the RoleTest fixture with a flat full life, so each expected value can
 * be worked out by hand. The order of calls within a test matters, because later checks build on
 * the life left by earlier ones. The last test stands apart: it uses BattleTest and spawns a role
 * in a context of its own.
 */
#include "battle/spawning.h"
#include "config/heroes/roles.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

class LifeTest : public RoleTest {
protected:
    // Each call makes a new role, so a test can ask twice for a victim and an attacker.
    IRole& fighter(float life = 100) { return role({}, {{EnhanceAttr::FullHP, life}}); }
};

TEST_F(LifeTest, ShieldsGoFirst) {
    struct Case {
        int shield;
        std::vector<int> hits;
        int life, left, size;
    };
    // A blow uses up the shield before life: 80 against 50 leaves 30 for life, so 100 - 30 = 70.
    // The size stays at 50 while something is left, as after 30, and falls to 0 together with the
    // last point, as after 30 and 20.
    const Case cases[] = {
        {0, {30}, 70, 0, 0},
        {50, {30}, 100, 20, 50},
        {50, {30, 20}, 100, 0, 0},
        {50, {80}, 70, 0, 0},
        {50, {0}, 100, 50, 50},
    };

    for (auto& c : cases) {
        auto& hurt = fighter();
        hurt.Life.AddExpHP({1, float(c.shield)}, false);
        for (int hit : c.hits) hurt.Life.ChangeHP(-hit);
        std::tuple is(hurt.Life.CurrentHP, hurt.Life.CurrentExpHP, hurt.Life.FullExpHP);
        EXPECT_EQ(is, std::tuple(c.life, c.left, c.size)) << c.shield << " " << c.hits[0];
    }
}

TEST_F(LifeTest, ShieldsAndBlocksAddUpOnlyWhenTheyMay) {
    auto& shielded = fighter();
    // A kind of 1 is a plain amount and 0 a percentage of full life, so {0, 50} is worth 50 here.
    // Without accumulating, it is refused while a shield of 2 is there; with it, 2 + 50 = 52.
    // Halves go to the even number: 2.5 gives 2, and 52 with 3.5 gives 56. Negative amounts add
    // nothing.
    const std::tuple<TypedValue, bool, int> shields[] = {
        {{1, 0.4f}, false, 0}, {{1, -5}, true, 0},  {{1, 2.5f}, false, 2},
        {{0, 50}, false, 2},   {{0, 50}, true, 52}, {{1, 3.5f}, true, 56}};
    for (auto& [value, accumulates, size] : shields) {
        shielded.Life.AddExpHP(value, accumulates);
        EXPECT_EQ(shielded.Life.FullExpHP, size) << value.Value;
    }

    // The refused 3 leaves the first 2 as they were; it doesn't replace them, even though it is
    // more.
    const std::tuple<int, bool, int> blocks[] = {{2, false, 2}, {3, false, 2}, {3, true, 5}};
    for (auto& [count, accumulates, sum] : blocks) {
        shielded.Life.AddBlockCount(count, accumulates);
        EXPECT_EQ(shielded.Life.BlockCount, sum);
    }
}

TEST_F(LifeTest, HitsHurtUnlessTheyAreBlocked) {
    auto &hurt = fighter(), &attacker = fighter();
    hurt.Life.AddBlockCount(1, false);
    hurt.Life.ReceiveHit(attacker, {.Damage = 30});
    EXPECT_EQ(hurt.Life.CurrentHP, 100);
    // A blocked blow costs no life, but the attacker is remembered all the same.
    EXPECT_EQ(hurt.Life.LastAttacker, &attacker);

    hurt.Life.ReceiveHit(attacker, {.Damage = 30});
    EXPECT_EQ(hurt.Life.CurrentHP, 70);
    hurt.Life.ReceiveHit(attacker, {.Outcome = RoleHitOutcome::Dodge});
    EXPECT_EQ(hurt.Life.CurrentHP, 70);
    hurt.Life.ReceiveHit(attacker, {});  // not dodged: it hurts a little
    EXPECT_EQ(hurt.Life.CurrentHP, 69);

    // 50% on top of 10 makes 15 for the first blow; the second costs the plain 10.
    hurt.Life.NextHitTakenBonus = {0, 50};
    hurt.Life.ReceiveHit(attacker, {.Damage = 10});
    hurt.Life.ReceiveHit(attacker, {.Damage = 10});  // the bonus was for one
    EXPECT_EQ(hurt.Life.CurrentHP, 69 - 15 - 10);

    hurt.Life.BeginSpecialState();
    hurt.Life.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(hurt.Life.CurrentHP, 44);
    hurt.Life.EndSpecialState();
    EXPECT_TRUE(hurt.CanBeAttackTarget());
}

TEST_F(LifeTest, HealsUpToFullLife) {
    auto& hurt = fighter();
    EXPECT_EQ(hurt.Life.ChangeHP(-40), -40);
    // The 10% is taken from the full 100, not from the 60 that are left, which would give 6.
    EXPECT_EQ(hurt.Life.ChangeHPByValue({0, 10}), 10);
    EXPECT_EQ(hurt.Life.CurrentHP, 70);
    // The result is the amount asked for, not the 30 that still fitted in. Callers can't read the
    // real gain from it.
    EXPECT_EQ(hurt.Life.ChangeHP(500), 500);
    EXPECT_EQ(hurt.Life.CurrentHP, 100);
}

// A tower without life could never be struck down, and its battle would never end.
TEST_F(LifeTest, WhoStandsHasSomeLife) {
    EXPECT_EQ(fighter(0).Life.CurrentHP, 1);
    auto& role = fighter();
    // 1e10 is far beyond what a 32-bit int can hold, so the amount has to be limited before it
    // becomes a whole number. The same goes for the loss below.
    role.Life.ChangeHPByValue({1, 1e10f});
    EXPECT_EQ(role.Life.CurrentHP, 100);

    // 100 less 150% would be -50; full life stops at 1 instead, and current life follows it down.
    hold(role, "@4=-150%");
    role.Life.ChangeHP(10);
    EXPECT_EQ(role.Life.CurrentHP, 1);
    role.Life.ChangeHPByValue({1, -1e10f});
    EXPECT_TRUE(role.Life.IsDead);

    // ResetHP isn't called here, so the role rises with 1 life and not with a full one.
    role.Life.Revive();
    role.Life.EndSpecialState();
    EXPECT_EQ(role.Life.CurrentHP, 1);
}

TEST_F(LifeTest, NobodyFallsTwice) {
    auto &falling = fighter(), &attacker = fighter();
    int falls = 0, ends = 0;
    falling.OnDeath += always([&](IRole&) { ++falls; });
    falling.OnDestroy += always([&](IRole&) { ++ends; });
    falling.Life.ChangeHP(-120);
    EXPECT_EQ(falling.Life.CurrentHP, 0);
    falling.Life.Kill();
    falling.Life.ReceiveHit(attacker, {.Damage = 10});
    // A dead role refuses changes in both directions and reports 0; healing doesn't wake it, that
    // takes Revive.
    EXPECT_EQ(falling.Life.ChangeHP(-10), 0);
    EXPECT_EQ(falling.Life.ChangeHP(10), 0);
    EXPECT_EQ(falls, 1);
    EXPECT_FALSE(falling.CanBeAttackTarget());

    falling.Life.Revive();
    // Life is full at once, but the special state begun by Revive lasts until EndSpecialState, and
    // blows in between cost nothing.
    falling.Life.ResetHP();
    falling.Life.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(falling.Life.CurrentHP, 100);  // until it stands again
    falling.Life.EndSpecialState();
    falling.Life.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(falling.Life.CurrentHP, 90);

    falling.DestroyMe();
    falling.DestroyMe();
    EXPECT_EQ(ends, 1);
}

// An arrow in flight outlasts its archer, and sometimes its aim.
TEST_F(LifeTest, WhoIsGoneCanStillBeRead) {
    auto &gone = fighter(), &there = fighter();
    gone.SetPosition({1, 0, 2});
    EXPECT_EQ(gone.Position(), Vec3(1, 0, 2));
    gone.DestroyMe();
    // The frame in which the role was destroyed ends here, and the reference must still be good
    // for everything below.
    context.EndFrame();

    EXPECT_TRUE(gone.Life.IsDead);
    EXPECT_EQ(gone.Position(), Vec3());
    EXPECT_EQ(gone.DistanceToRole(&there), NoDistance);
    EXPECT_EQ(there.DistanceToRole(&gone), NoDistance);
    EXPECT_EQ(gone.PlayMotion(Action::Idle, 1), MotionStatus::Nothing);

    // Blows from and at a destroyed role must be harmless. Its own blow still names it as the last
    // attacker, and its life stays at 100 although it counts as dead.
    gone.AttackTarget(there, {}, 1);
    there.AttackTarget(gone, {}, 1);
    EXPECT_EQ(there.Life.LastAttacker, &gone);
    EXPECT_EQ(gone.Life.CurrentHP, 100);
}

// A model may be missing: the role is there all the same, but nothing comes of it.
TEST_F(BattleTest, WhoHasNoBodyDoesNothing) {
    // The plain base is used in place of InstantViews, so the spawned role gets no body to show.
    IBattleViews unseen;
    BattleContext hidden(tables(), unseen, 1);
    auto kettle = tables().BasicMonsters.GetRole(4010001);
    auto* role = RoleSpawnContext(hidden, nullptr, nullptr).SpawnRole(kettle, 3, 1, {});
    ASSERT_TRUE(role);
    EXPECT_GT(role->Life.CurrentHP, 0);
    RoleList nobody;
    role->UpdateFrame(nobody, nobody);
    EXPECT_EQ(role->Progress(), MotionProgress::NoBody);
    EXPECT_EQ(role->Position(), Vec3());
}

}  // namespace
}  // namespace pelagor
