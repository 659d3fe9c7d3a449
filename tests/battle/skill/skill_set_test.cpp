// Which skill a role casts, when, and at whom.
#include "battle/logic/conditions.h"
#include "battle/skill/events.h"
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

using SkillSetTest = FightTest;

// All three slots wait for the same event and never rest, so only the turn decides between them.
TEST_F(SkillSetTest, SkillsTakeTurns) {
    auto& role = fighter(ours, {});
    std::vector<SkillTargetSelector*> slots;
    for (int i = 0; i < 3; ++i)
        slots.push_back(&give(role, {{SkillAttr::TriggerCondition, "@2"}, {SkillAttr::CoolDownTime, "0"}}));
    auto& alone = give(role, {{SkillAttr::TriggerCondition, "@10"}, {SkillAttr::CoolDownTime, "0"}});

    // Nothing is cast between these calls, so being chosen is enough to pass the turn on. After
    // slot 2 it comes round to slot 0 again.
    for (std::size_t expected : {0, 1, 2, 0, 1})
        EXPECT_EQ(role.SkillSet->ChooseSkill(SkillEvent::Damaged), slots[expected]);
    EXPECT_EQ(role.SkillSet->ChooseSkill(SkillEvent::Attacked), &alone);  // whose turn it is elsewhere doesn't matter
    slots[1]->MarkUsed();
    frames(0.1f);
    // No slot's condition names this event, so the answer is null and not some other slot that
    // happens to be ready.
    EXPECT_EQ(role.SkillSet->ChooseSkill(SkillEvent::Killed), nullptr);
}

// Cooldowns are in milliseconds, frames in seconds. The first skill rests 2000 on its own and may
// be cast twice. The second has no rest of its own, but each cast of it makes the whole set rest
// for 500.
TEST_F(SkillSetTest, SkillsRest) {
    auto& role = fighter(ours, {});
    auto& often = give(role, {{SkillAttr::TriggerCondition, "@2"},
                              {SkillAttr::CoolDownTime, "2000"},
                              {SkillAttr::LimitedExecTimes, "2"}});
    give(role, {{SkillAttr::TriggerCondition, "@10"},
                {SkillAttr::CoolDownTime, "0"},
                {SkillAttr::PublicCoolDownTime, "500"}});
    auto casts = [&](int event) { return role.Controller->TrySkillTrigger(event); };

    frames(0.1f);
    EXPECT_TRUE(casts(SkillEvent::Damaged));
    EXPECT_FALSE(casts(SkillEvent::Damaged));
    EXPECT_TRUE(casts(SkillEvent::Attacked));
    // The cast at 0.1 s makes all rest until 0.6 s. It is 0.5 s now, and 0.7 s after the next
    // frames.
    frames(0.4f);
    EXPECT_FALSE(casts(SkillEvent::Attacked));  // all of them rest
    frames(0.2f);
    EXPECT_TRUE(casts(SkillEvent::Attacked));
    // At 2.3 s both rests are over: the skill's own ended at 2.1 s, the common one of the cast at
    // 0.7 s at 1.2 s.
    frames(1.6f);
    EXPECT_TRUE(casts(SkillEvent::Damaged));
    // At 5.3 s the cooldown that ended at 4.3 s can't be the reason for a refusal, so only the
    // limit of two casts is left.
    frames(3);
    EXPECT_FALSE(casts(SkillEvent::Damaged));   // twice was enough
    // The slot last became ready at about 4.3 s, and this reduction has to bring that down to
    // exactly 0.
    often.ReduceCooldown({0, 500}, 9);
    EXPECT_EQ(often.ReadyAt(), 0);
}

// Towers stand before the first frame.
TEST_F(SkillSetTest, SkillsAreReadyWhenABattleBegins) {
    // A context of its own, in which no frame has run, so the choice below is made at the very
    // start of its time.
    BattleContext begun(tables, views, 1);
    auto* tower = begun.Make<IRole>(begun, record({}));
    tower->SkillSet = std::make_unique<RoleSkillSet>(*tower);
    // Ten billion is more than a 32-bit int holds. The limit must still leave casts over and not
    // turn into a number that is already used up.
    const char* asOftenAsItLikes = "1e10";
    auto& slot = give(*tower, {{SkillAttr::TriggerCondition, "@3"}, {SkillAttr::LimitedExecTimes, asOftenAsItLikes}});
    EXPECT_EQ(tower->SkillSet->ChooseSkill(SkillEvent::Spawned), &slot);
}

// Between players both towers are of the same kind.
TEST_F(SkillSetTest, SkillsWatchOnlyThePlayersTower) {
    // A share of life up to 100% holds however hurt the tower is, so the count of casts shows only
    // whose changes reach the skill.
    give(fighter(ours, {}), {{SkillAttr::TriggerCondition, "@17 <= 100%"}, {SkillAttr::CoolDownTime, "0"}});
    auto tower = [&](BattleRoleRoster& side) -> IRole& { return fighter(side, {}, {{RoleAttr::RoleClass, "99"}}); };
    auto &own = tower(ours), &other = tower(theirs);
    // The totals run on from case to case. Loss and healing of the own tower each add one cast,
    // giving 1 and then 2, and the other tower leaves it at 2.
    const std::tuple<IRole*, int, int> cases[] = {{&own, -20, 1}, {&own, 10, 2}, {&other, -20, 2}, {&other, 10, 2}};
    for (auto& [hurt, change, casts] : cases) {
        frames(0.05f);
        hurt->Life.ChangeHP(change);
        EXPECT_EQ(hub.Skills.CastTotal(CastBy::Teammates), casts) << change;
    }
}

TEST_F(SkillSetTest, EachFindsItsTarget) {
    // Seen from the caster, the enemies stand 1, 2 and 5 away and the friends 4 and 6. The nearest
    // enemy is the one behind the fence, so the cases can tell distance from sight.
    auto &caster = fighter(ours, {}), &near = fighter(theirs, {2, 0, 0}), &far = fighter(theirs, {5, 0, 0});
    auto& behindTheFence = fighter(theirs, {0, 0, -1});
    auto &friendly = fighter(ours, {0, 0, 4}), &injured = fighter(ours, {0, 0, 6});
    // The friend who is hurt most is also the farthest, so choosing by distance would give a
    // different answer.
    injured.Life.ChangeHP(-500);
    friendly.Life.ChangeHP(-100);
    static_cast<Meadow&>(*caster.PathHandler).hasFence = true;

    struct Case {
        const char *what, *kind;
        Attributes more;
        IRole *lastAttacker, *struck, *expected;
    };
    // Kind 2 shows the order of preference: the last attacker, then the one being struck, then the
    // nearest. Kinds 4 and 5 stop at their one candidate and give null without it, or when it is
    // out of reach: far stands 5 away where only 4 is valid.
    const Case cases[] = {
        {"nobody", "0", {}, &near, &near, nullptr},
        {"the nearest friend, itself too", "1", {}, &far, &near, &caster},
        {"who suffers most", "1", {{SkillAttr::ApplyList, "@32=5"}}, &far, &near, &injured},
        {"nobody suffers there", "2", {{SkillAttr::ApplyList, "@33=1"}}, &far, &near, nullptr},
        {"whoever attacked", "2", {}, &far, &near, &far},
        {"whom it attacks", "2", {}, nullptr, &far, &far},
        {"the nearest enemy", "2", {}, nullptr, nullptr, &behindTheFence},
        {"the nearest that it sees", "2", {{SkillAttr::ChecksBarrier, "1"}}, nullptr, nullptr, &near},
        {"the nearest, as the player says", "2", {{SkillAttr::TriggerCondition, "@100"}}, &far, &far, &behindTheFence},
        {"itself", "3", {}, &far, &near, &caster},
        {"only whoever attacked", "4", {}, nullptr, &near, nullptr},
        {"too far away", "5", {{SkillAttr::ValidDistance, "4"}}, nullptr, &far, nullptr},
        {"only whom it attacks", "5", {}, &near, &far, &far},
    };

    for (auto& c : cases) {
        const Attributes usual{{SkillAttr::TriggerCondition, "@2"}, {SkillAttr::TargetKind, c.kind}};
        auto& slot = give(caster, joined(usual, c.more));
        // Set for each case, null too, or the attacker of the case before would still be
        // preferred.
        caster.Life.LastAttacker = c.lastAttacker;
        EXPECT_EQ(slot.SelectTarget(c.struck, theirs.LiveRoles(), ours.LiveRoles()), c.expected) << c.what;
    }
}

TEST_F(SkillSetTest, ConditionsAskAboutWhatHappened) {
    auto &half = fighter(ours, {}), &attacker = fighter(theirs, {1, 0, 0});
    // This leaves less than half of the life but no less than 400, so a limit in percent and one
    // in plain numbers give different answers.
    half.Life.ChangeHP(-600);
    frames(0.1f);

    struct Case {
        const char* condition;
        int event;
        const IRole* about;
        std::optional<int> number;
        bool holds;
    };
    // The right event is not enough: a condition with a comparison also fails when the role or the
    // number it compares is absent.
    const Case cases[] = {
        {"@2", 2, nullptr, {}, true},
        {"@2", 3, nullptr, {}, false},
        {"@1000", 3, nullptr, {}, true},
        {"@21", 21, nullptr, {}, true},
        {"@5 < 50%", 5, &half, {}, true},
        {"@5 < 400", 5, &half, {}, false},
        {"@5 < 50%", 5, &attacker, {}, false},
        {"@5 < 50%", 6, &half, {}, false},
        {"@16 > 0", 16, &half, {}, true},
        {"@16 > 1", 16, &half, {}, false},
        {"@16 > 0", 16, nullptr, {}, false},
        {"@18 = 3", 18, nullptr, 3, true},
        {"@18 = 3", 18, nullptr, 2, false},
        {"@18 = 3", 18, nullptr, {}, false},
        {"@17 < 50%", 17, &half, {}, true},
    };

    for (auto& c : cases)
        EXPECT_EQ(BooleanExpressionParser(c.condition).Evaluate(SkillJudge(c.event, c.about, c.number)), c.holds)
            << c.condition << " " << c.event;
}

TEST_F(SkillSetTest, AttacksAreChosenByDistanceAndChance) {
    struct Case {
        const char *weights, *first, *second, *third;
        std::vector<float> sums;
    };
    // Weights of zero share what is missing to 100: 50,0,0 becomes 50, 25 and 25, summed up as it
    // goes. A ranged attack is left out of the sums, so 30,20,10 with the second ranged gives 30
    // and 40, and the total need not be 100.
    const Case cases[] = {
        {"50,0,0", "a", "b", "c", {50, 75, 100}},
        {"0,0,0", "a", "b", "c", {100 / 3.0f, 200 / 3.0f, 100}},
        {"30,20,10", "a", "b?r5", "c", {30, 40}},
    };
    for (auto& c : cases) {
        RoleModelRecord record;
        record.SetModel(model({{ModelAttr::AttackWeights, c.weights}, {Action::Attack1, c.first},
                               {Action::Attack2, c.second}, {Action::Attack3, c.third}}));
        auto& table = record.ActionTable;
        std::vector<float> sums;
        for (auto& [code, sum] : table.AttackWeights()) sums.push_back(sum);
        ASSERT_EQ(sums.size(), c.sums.size()) << c.weights;
        for (std::size_t i = 0; i < sums.size(); ++i) EXPECT_NEAR(sums[i], c.sums[i], 0.001) << c.weights;
        EXPECT_EQ(table.RangedAttacks().size(), 3 - c.sums.size());
    }

    RoleModelRecord record;
    // Two nodes in a row. Advancing past the last one answers false and goes back to the first,
    // and an action that the model lacks answers false as well.
    record.SetModel(model({{Action::Attack1, "a,b"}}));
    auto& table = record.ActionTable;
    EXPECT_TRUE(table.TryAdvance(Action::Attack1));
    EXPECT_EQ(table.Node(Action::Attack1)->NodeName, "b");
    EXPECT_FALSE(table.TryAdvance(Action::Attack1));
    EXPECT_EQ(table.Node(Action::Attack1)->NodeName, "a");
    EXPECT_FALSE(table.TryAdvance(Action::Attack2));
}

}  // namespace
}  // namespace pelagor
