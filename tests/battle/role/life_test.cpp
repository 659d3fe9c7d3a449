#include "battle/spawning.h"
#include "config/heroes/roles.h"
#include "role_fixture.h"
#include "tests/battle/battle_fixture.h"

namespace pelagor {
namespace {

class LifeTest : public RoleTest {
protected:
    IRole& fighter(float life = 100) { return role({}, {{EnhanceAttr::FullHP, life}}); }
};

TEST_F(LifeTest, ShieldsGoFirst) {
    struct Case {
        int shield;
        std::vector<int> hits;
        int life, left, size;
    };
    const Case cases[] = {
        {0, {30}, 70, 0, 0},
        {50, {30}, 100, 20, 50},
        {50, {30, 20}, 100, 0, 0},
        {50, {80}, 70, 0, 0},
        {50, {0}, 100, 50, 50},
    };
    for (auto& c : cases) {
        auto& hurt = fighter();
        hurt.AddExpHP({1, float(c.shield)}, false);
        for (int hit : c.hits) hurt.ChangeHP(-hit);
        std::tuple is(hurt.CurrentHP, hurt.CurrentExpHP, hurt.FullExpHP), expected(c.life, c.left, c.size);
        EXPECT_EQ(is, expected) << c.shield << " " << c.hits[0];
    }
}

TEST_F(LifeTest, ShieldsAndBlocksAddUpOnlyWhenTheyMay) {
    auto& shielded = fighter();
    const std::tuple<TypedValue, bool, int> shields[] = {{{1, 0.4f}, false, 0}, {{1, -5}, true, 0}, {{1, 2.5f}, false, 2},
                                                         {{0, 50}, false, 2},   {{0, 50}, true, 52}, {{1, 3.5f}, true, 56}};
    for (auto& [value, accumulates, size] : shields) {
        shielded.AddExpHP(value, accumulates);
        EXPECT_EQ(shielded.FullExpHP, size) << value.Value;
    }
    const std::tuple<int, bool, int> blocks[] = {{2, false, 2}, {3, false, 2}, {3, true, 5}};
    for (auto& [count, accumulates, sum] : blocks) {
        shielded.AddBlockCount(count, accumulates);
        EXPECT_EQ(shielded.BlockCount, sum);
    }
}

TEST_F(LifeTest, HitsHurtUnlessTheyAreBlocked) {
    auto &hurt = fighter(), &attacker = fighter();
    hurt.AddBlockCount(1, false);
    hurt.ReceiveHit(attacker, {.Damage = 30});
    EXPECT_EQ(hurt.CurrentHP, 100);
    EXPECT_EQ(hurt.LastAttacker, &attacker);

    hurt.ReceiveHit(attacker, {.Damage = 30});
    EXPECT_EQ(hurt.CurrentHP, 70);
    hurt.ReceiveHit(attacker, {.Outcome = RoleHitOutcome::Dodge});
    EXPECT_EQ(hurt.CurrentHP, 70);
    hurt.ReceiveHit(attacker, {});  // not dodged: it hurts a little
    EXPECT_EQ(hurt.CurrentHP, 69);

    hurt.NextHitTakenBonus = {0, 50};
    hurt.ReceiveHit(attacker, {.Damage = 10});
    hurt.ReceiveHit(attacker, {.Damage = 10});  // the bonus was for one
    EXPECT_EQ(hurt.CurrentHP, 69 - 15 - 10);

    hurt.BeginSpecialState();
    hurt.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(hurt.CurrentHP, 44);
    hurt.EndSpecialState();
    EXPECT_TRUE(hurt.CanBeAttackTarget());
}

TEST_F(LifeTest, HealsUpToFullLife) {
    auto& hurt = fighter();
    EXPECT_EQ(hurt.ChangeHP(-40), -40);
    EXPECT_EQ(hurt.ChangeHPByValue({0, 10}), 10);
    EXPECT_EQ(hurt.CurrentHP, 70);
    EXPECT_EQ(hurt.ChangeHP(500), 500);
    EXPECT_EQ(hurt.CurrentHP, 100);
}

// Otherwise nobody could strike it down, and a battle for a tower would never end.
TEST_F(LifeTest, WhoStandsHasSomeLife) {
    EXPECT_EQ(fighter(0).CurrentHP, 1);
    auto& role = fighter();
    role.ChangeHPByValue({1, 1e10f});
    EXPECT_EQ(role.CurrentHP, 100);
    hold(role, "@4=-150%");
    role.ChangeHP(10);
    EXPECT_EQ(role.CurrentHP, 1);
    role.ChangeHPByValue({1, -1e10f});
    EXPECT_TRUE(role.IsDead);
    role.Revive();
    role.EndSpecialState();
    EXPECT_EQ(role.CurrentHP, 1);
}

TEST_F(LifeTest, NobodyFallsTwice) {
    auto &falling = fighter(), &attacker = fighter();
    int falls = 0, ends = 0;
    falling.OnDeath += always([&](IRole&) { ++falls; });
    falling.OnDestroy += always([&](IRole&) { ++ends; });
    falling.ChangeHP(-120);
    EXPECT_EQ(falling.CurrentHP, 0);
    falling.Kill();
    falling.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(falling.ChangeHP(-10), 0);
    EXPECT_EQ(falling.ChangeHP(10), 0);
    EXPECT_EQ(falls, 1);
    EXPECT_FALSE(falling.CanBeAttackTarget());

    falling.Revive();
    falling.ResetHP();
    falling.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(falling.CurrentHP, 100);  // until it stands again
    falling.EndSpecialState();
    falling.ReceiveHit(attacker, {.Damage = 10});
    EXPECT_EQ(falling.CurrentHP, 90);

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
    context.EndFrame();
    EXPECT_TRUE(gone.IsDead);
    EXPECT_EQ(gone.Position(), Vec3());
    EXPECT_EQ(gone.DistanceToRole(&there), noDistance);
    EXPECT_EQ(there.DistanceToRole(&gone), noDistance);
    EXPECT_EQ(gone.PlayMotion(Action::Idle, 1), MotionStatus::Nothing);
    gone.AttackTarget(there, {}, 1);
    there.AttackTarget(gone, {}, 1);
    EXPECT_EQ(there.LastAttacker, &gone);
    EXPECT_EQ(gone.CurrentHP, 100);
}

// A model may be missing: the role is there all the same, but nothing comes of it.
TEST_F(BattleTest, WhoHasNoBodyDoesNothing) {
    IBattleViews unseen;
    BattleContext hidden(tables(), unseen, 1);
    auto* role = RoleSpawnContext(hidden, nullptr, nullptr).SpawnRole(tables().BasicMonsters.GetRole(4010001), 3, 1, {});
    ASSERT_TRUE(role);
    EXPECT_GT(role->CurrentHP, 0);
    RoleList nobody;
    role->UpdateFrame(nobody, nobody);
    EXPECT_EQ(role->Progress(), MotionProgress::NoBody);
    EXPECT_EQ(role->Position(), Vec3());
}

}  // namespace
}  // namespace pelagor
