// What skills change while they hold a role.
#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

using Calc = RoleCalcAttrType;

TEST_F(RoleTest, SkillsChangeNumbersWhileTheyLast) {
    struct Case {
        const char* skill;
        // A plain function pointer is enough, because the lambdas below capture nothing.
        float (*number)(const IRole& role);
        float before, with;
    };
    // Speed is 1000 / interval: 250 gives 4, and 100% more gives 500 and so 2. With -200 the
    // interval of 50 would give 20, but speed stops at 10. An attack interval of 2000 less 150%
    // would be -1000 and stops at 0.
    const Case cases[] = {
        {"@7=100%", [](auto& role) { return role.MoveSpeed(); }, 4, 2},
        {"@7=-200", [](auto& role) { return role.MoveSpeed(); }, 4, 10},
        {"@8=-25%", [](auto& role) { return role.Properties.AttackInterval(); }, 2000, 1500},
        {"@8=-150%", [](auto& role) { return role.Properties.AttackInterval(); }, 2000, 0},
        {"@4=50%", [](auto& role) { return float(role.CalcAttrs_FullHP()); }, 100, 150},
        {"@64=-5", [](auto& role) { return role.BasicAttrs.ModifiedTotal(Calc::AgainstDamage); }, 20, 15},
        {"@27=2", [](auto& role) { return role.Properties.SplashCount(); }, 1, 3},
    };

    for (auto& c : cases) {
        auto& held = role(
            {{RoleAttr::MoveInterval, "250"}, {RoleAttr::AttackInterval, "2000"}, {RoleAttr::SplashCount, "1"}},
            {{EnhanceAttr::FullHP, 100}, {EnhanceAttr::AgainstDamage, 20}});
        EXPECT_EQ(c.number(held), c.before) << c.skill;
        auto& skill = hold(held, c.skill);
        EXPECT_EQ(c.number(held), c.with) << c.skill;
        // Once the skill is over, the number must be exactly what it was; nothing of the change
        // may stay in the role.
        skill.Finish();
        EXPECT_EQ(c.number(held), c.before) << c.skill;
    }
}

TEST_F(RoleTest, SkillsAddToBlows) {
    auto& soldier = role({{RoleAttr::PhysicalProp, "2"}, {RoleAttr::RoleClass, "3"}});
    auto& tower = role({{RoleAttr::RoleClass, "99"}});
    struct Case {
        const char* skill;
        float onSoldier, onTower;
    };
    // Blows are worth 100, so 50% adds 50 to either. The 7 of @28 is for the tower alone. The
    // lists of @35 and @37 are read by position: 8 stands second and 9 fourth, and both fit the
    // soldier but not the tower.
    for (auto& c : {Case{"@9=50%", 50, 50}, {"@28=7", 0, 7}, {"@35=0,8", 8, 0}, {"@37=0,0,0,9", 9, 0}}) {
        auto& attacker = role();
        hold(attacker, c.skill);
        EXPECT_EQ(attacker.BasicAttrs.DamageBonus(soldier, 100, {}, {}), c.onSoldier) << c.skill;
        EXPECT_EQ(attacker.BasicAttrs.DamageBonus(tower, 100, {}, {}), c.onTower) << c.skill;
    }

    auto& raging = role();
    auto& rage = hold(raging, "@13=10");
    // Asking for the bonus is itself a step: each call while @13 holds raises it by 10. An
    // additional call anywhere here would shift the numbers that follow.
    for (float bonus : {10, 20, 30}) EXPECT_EQ(raging.BasicAttrs.DamageBonus(soldier, 100, {}, {}), bonus);
    rage.Finish();
    EXPECT_EQ(raging.BasicAttrs.DamageBonus(soldier, 100, {}, {}), 0);
    hold(raging, "@13=10");
    EXPECT_EQ(raging.BasicAttrs.DamageBonus(soldier, 100, {}, {}), 10);  // from the beginning
}

TEST_F(RoleTest, SkillsChangeWhatHurts) {
    struct Case {
        const char* skill;
        int life;  // of 100, after a blow of 20
    };
    // The blow of 20 becomes 30 with 50% more, and 25 with 5 more. With 20 less nothing would be
    // left, but a blow that isn't warded off costs at least 1, hence 99. Only @46 keeps it away
    // entirely.
    for (auto& c : {Case{"@46", 100}, {"@12=50%", 70}, {"@36=0,5", 75}, {"@38=0,0,0,-20", 99}}) {
        auto& hurt = role({}, {{EnhanceAttr::FullHP, 100}});
        auto& attacker = role({{RoleAttr::PhysicalProp, "2"}, {RoleAttr::RoleClass, "3"}});
        hold(hurt, c.skill);
        hurt.Life.ReceiveHit(attacker, {.Damage = 20});
        EXPECT_EQ(hurt.Life.CurrentHP, c.life) << c.skill;
        EXPECT_EQ(hurt.Life.LastAttacker, &attacker);
    }

    auto& mending = role({}, {{EnhanceAttr::FullHP, 100}});
    hold(mending, "@15=100%;@16=50%");
    // The two shares work in different directions: a loss of 40 grows by 50% to 60, a gain of 10
    // by 100% to 20.
    EXPECT_EQ(mending.Life.ChangeHPByValue({1, -40}), -60);
    EXPECT_EQ(mending.Life.ChangeHPByValue({1, 10}), 20);
}

TEST_F(RoleTest, WhoFallsIsFree) {
    auto& held = role({}, {{EnhanceAttr::FullHP, 100}});
    auto& skill = hold(held, "@42;@8=50%");
    EXPECT_TRUE(held.IsForceSkillNoReaction);
    EXPECT_EQ(skill.ForcedRoles().size(), 1u);
    // Death must let go on both sides, in the role's registry and in the skill's list of those it
    // holds.
    held.Life.Kill();
    EXPECT_TRUE(skill.ForcedRoles().empty());
    hold(held, "@8=50%");
    EXPECT_FALSE(held.SkillRegistry->Has(SkillAction::AttackInterval));  // nor does anything reach the dead
}

}  // namespace
}  // namespace pelagor
