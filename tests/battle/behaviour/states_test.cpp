// What roles do one after the other, and what interrupts them.
#include "battle/skill/events.h"
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

TEST_F(FightTest, BlowsFallWhenTheMotionSaysSo) {
    struct Case {
        const char* strike;
        std::vector<int> blows;  // after 0.2, 0.4, 0.6, … seconds
    };
    const Case cases[] = {
        {"strike", {0, 1, 1, 1, 1, 1, 1, 1, 1, 2}},  // in the second half, and again when it has rested for a second
        {"strike?a0.1", {1, 1, 1}},
        {"strike?a0.1n3", {1, 3, 3}},
        {"strike,strike", {0, 1, 1, 1, 2, 2}},
        {"strike?s2.5", {0, 2}},
        {"!strike", {0, 0, 0, 0}},
    };

    // New rosters for each case keep earlier fighters out of it. Only `two` is updated, so the
    // struck role never acts, and the test has to begin and end the frames itself.
    for (auto& c : cases) {
        BattleRoleRoster two(context, nullptr, 0), one(context, nullptr, 1);
        fighter(two, {}, {}, {{Action::Attack1, c.strike}});
        auto& struck = fighter(one, {1, 0, 0}, peaceful);
        std::vector<int> blows;
        for (std::size_t i = 0; i < c.blows.size(); ++i) {
            // Ten frames of 0.02 seconds make the 0.2 seconds between two entries of `blows`.
            for (int frame = 0; frame < 10; ++frame) {
                context.BeginFrame(0.02f);
                two.UpdateAgainst(one.LiveRoles());
                context.EndFrame();
            }
            // A blow takes 10 of 1000 points: with 970 left, three have fallen.
            blows.push_back((1000 - struck.Life.CurrentHP) / 10);
        }
        EXPECT_EQ(blows, c.blows) << c.strike;
    }
}

TEST_F(FightTest, ABlowHitsAsManyAsItMay) {
    // The last count, 1e10, is more than a 32-bit int can hold. It must still mean everybody in
    // range, here all three, and not wrap round to some small or negative number.
    for (auto [count, hurt] : {std::pair("1", 1), {"2", 2}, {"1e10", 3}}) {
        BattleRoleRoster one(context, nullptr, 0), many(context, nullptr, 1);
        fighter(one, {}, {{RoleAttr::SplashCount, count}, {RoleAttr::SplashRange, "3"}});
        for (int i = 0; i < 3; ++i) fighter(many, {1, 0, float(i)}, peaceful);

        // Half a second holds just one blow: an ordinary strike lands between 0.2 and 0.4 seconds
        // and the next one not before 1.8. So the number of roles hurt is the reach of a single
        // blow.
        for (int frame = 0; frame < 10; ++frame) {
            context.BeginFrame(0.05f);
            one.UpdateAgainst(many.LiveRoles());
            context.EndFrame();
        }
        auto isHurt = [](auto* role) { return role->Life.HPRatio() < 1; };
        EXPECT_EQ(std::ranges::count_if(many.LiveRoles().items(), isHurt), hurt) << count;
    }
}

// A skill that begins at the moment of the blow comes on top of it.
TEST_F(FightTest, SkillsAtTheBlowDontTakeItsPlace) {
    auto &caster = fighter(ours, {}), &struck = fighter(theirs, {1, 0, 0}, peaceful);
    give(caster, {{SkillAttr::TriggerCondition, "@1"}, {SkillAttr::CastKind, "1"}, {SkillAttr::TargetKind, "5"},
                  {SkillAttr::ApplyList, "@2=-100"}});
    frames(0.5f);
    EXPECT_EQ(caster.Controller->CurrentState()->Kind, StateKind::Cast);
    // At this moment the blow has landed, 1000 - 10, and the cast has begun but not yet struck.
    // The skill's 100 follow later and give 890; had the cast replaced the blow, it would be 900.
    EXPECT_EQ(struck.Life.CurrentHP, 990);
    frames(0.5f);
    EXPECT_EQ(struck.Life.CurrentHP, 890);
}

TEST_F(FightTest, WhoCastsOnArrivalDoesSoBeforeItWalks) {
    auto& caster = fighter(ours, {});
    give(caster, {{SkillAttr::TriggerCondition, "@3"}, {SkillAttr::CastKind, "1"}, {SkillAttr::TargetKind, "3"},
                  {SkillAttr::ApplyList, "@6:1=50"}});
    caster.Controller->ChangeToSpawn();
    // Checked before any frame has passed: the spawn itself must lead into the cast, with no step
    // in between.
    EXPECT_EQ(caster.Controller->CurrentState()->Kind, StateKind::Cast);
    frames(1);
    EXPECT_EQ(caster.Life.CurrentExpHP, 50);
}

// Towers stand there long before the fight.
TEST_F(FightTest, SkillsForTheArrivalWaitForTheFight) {
    auto &tower = fighter(ours, {}, {{RoleAttr::RoleClass, "100"}}), &enemy = fighter(theirs, {5, 0, 0}, peaceful);
    for (auto& [whom, does] : {std::pair("3", "@6=50"), {"2", "@2=-100"}})
        give(tower, {{SkillAttr::TriggerCondition, "@3"}, {SkillAttr::TargetKind, whom}, {SkillAttr::ApplyList, does}});
    tower.Controller->ChangeToSpawn();
    // One frame of eight seconds in which the tower meets no opponents. Its arrival skills must
    // neither be spent nor run out during this wait.
    context.BeginFrame(8);
    tower.UpdateAI();
    context.EndFrame();

    frames(0.2f);
    // Exactly 50 also shows that the skill ran once, not a first time at the spawn and again when
    // the fight began.
    EXPECT_EQ(tower.Life.CurrentExpHP, 50);
    EXPECT_EQ(enemy.Life.CurrentHP, 900);
}

TEST_F(FightTest, EverySkillForTheArrivalHasItsTurn) {
    auto& caster = fighter(ours, {});
    // Skills with and without a cast motion are mixed, so that one with a motion can't swallow
    // those that wait behind it. Four times 50 makes the 200 below.
    for (const char* motion : {"0", "1", "1", "0"})
        give(caster, {{SkillAttr::TriggerCondition, "@3"}, {SkillAttr::CastKind, motion},
                      {SkillAttr::CoolDownTime, "0"}, {SkillAttr::TargetKind, "3"}, {SkillAttr::ApplyList, "@6=50"}});
    caster.Controller->ChangeToSpawn();
    frames(2);
    EXPECT_EQ(caster.Life.CurrentExpHP, 200);
    // With a cooldown of 0 nothing but the arrival being over keeps the skills from starting
    // again, hence two more seconds.
    frames(2);
    EXPECT_EQ(caster.Life.CurrentExpHP, 200) << "and only one";
}

TEST_F(FightTest, NobodyStrikesMoreOftenForBeingShocked) {
    using Mind = RoleBehaviourController;
    using Reaction = void (Mind::*)();
    const Attributes staggers{{Action::HitReaction1, "back"},
                              {Action::HitReaction2, "dizzy"},
                              {Action::HitReaction3, "thrown"}};
    // Counts the blows of 30 seconds while `reaction` interrupts the striker at intervals of
    // `every`. A null reaction gives the undisturbed run that the others are measured against.
    auto blows = [&](Reaction reaction, float every, const Attributes& motions) {
        BattleRoleRoster two(context, nullptr, 0), one(context, nullptr, 1);
        auto &striker = fighter(two, {}, {}, motions), &struck = fighter(one, {1, 0, 0}, peaceful);

        float next = every;
        for (float time = 0; time < 30; time += 0.05f) {
            context.BeginFrame(0.05f);
            two.UpdateAgainst(one.LiveRoles());
            context.EndFrame();
            if (!reaction || time < next) continue;
            // Counted on from the planned moment and not from the current time, so that the frame
            // length doesn't stretch the intervals.
            next += every;
            (striker.Controller.get()->*reaction)();
        }
        return (1000 - struck.Life.CurrentHP) / 10;
    };

    int usual = blows(nullptr, 0, {});
    // The first blow falls by 0.4 seconds and the second by 2.0, which makes about 18 in 30
    // seconds. The lower bound keeps the comparison from passing just because the striker hardly
    // strikes.
    EXPECT_GT(usual, 15);
    for (Reaction reaction : {&Mind::ChangeToHitReaction1, &Mind::ChangeToHitReaction2, &Mind::ChangeToHitReaction3})
        for (float every : {0.7f, 1.1f, 1.9f})
            for (auto& motions : {Attributes(), staggers}) EXPECT_LE(blows(reaction, every, motions), usual) << every;
}

TEST_F(FightTest, WhoIsGettingUpWhenTheFightEndsCheersToo) {
    auto& phoenix = fighter(ours, {});
    give(phoenix, {{SkillAttr::TriggerCondition, "@4"},
                   {SkillAttr::DeathAvailable, "1"},
                   {SkillAttr::ApplyList, "@24;@2=50%"}});
    frames(0.2f);

    phoenix.Life.Kill();
    // Short enough that the phoenix is still on the ground when the victory is announced; the
    // state it is in must not lose the announcement.
    frames(0.3f);
    ours.EnterWinningState();
    // Three seconds in which only the winners are updated, without opponents: time to finish
    // rising and then to cheer.
    for (int i = 0; i < 60; ++i) {
        context.BeginFrame(0.05f);
        ours.Update();
        context.EndFrame();
    }
    EXPECT_EQ(phoenix.Controller->CurrentState()->Kind, StateKind::Victory);
}

TEST_F(FightTest, NothingIsCastAtWhoHasGone) {
    // The bystander stands at the origin, 5 from the caster and 6 from the target, both beyond the
    // skill's range of 2. It can only be hurt if the place of the vanished target is taken for {0,
    // 0, 0}.
    auto &caster = fighter(ours, {5, 0, 0}), &gone = fighter(theirs, {6, 0, 0}),
        &inTheMiddle = fighter(theirs, {}, {{RoleAttr::TargetMask, "0"}});
    give(caster, {{SkillAttr::TriggerCondition, "@0"}, {SkillAttr::CastKind, "1"}, {SkillAttr::TargetKind, "5"},
                  {SkillAttr::DeathAvailable, "1"},
                  {SkillAttr::ValidRange, "2"}, {SkillAttr::ValidCount, "5"}, {SkillAttr::ApplyList, "@2=-100"}});
    frames(0.15f);
    // Makes sure that the target goes in the middle of the cast; otherwise the test would prove
    // nothing.
    ASSERT_EQ(caster.Controller->CurrentState()->Kind, StateKind::Cast);
    gone.DestroyMe();
    frames(0.5f);
    EXPECT_EQ(inTheMiddle.Life.CurrentHP, 1000);
}

TEST_F(FightTest, EveryCastIsSeenFromItsBeginning) {
    auto& caster = fighter(ours, {});
    fighter(theirs, {1, 0, 0}, peaceful);
    for (int i = 0; i < 2; ++i)
        give(caster, {{SkillAttr::TriggerCondition, "@0"}, {SkillAttr::CastKind, "1"}, {SkillAttr::ApplyList, "@6=1"}});
    frames(1.3f);
    // The same motion runs twice in succession. It must be started anew for the second cast, not
    // simply carry on from the first.
    EXPECT_EQ(std::ranges::count(views.motions, "cast"), 2);
}

TEST_F(FightTest, WhoIsHeldDoesNothing) {
    auto &held = fighter(ours, {}, {}, {{Action::HitReaction2, "dizzy"}}),
        &struck = fighter(theirs, {1, 0, 0}, peaceful);
    frames(0.1f);

    // Both effects hold at once and the frozen state has precedence. When the ice ends, the role
    // must fall back to what the other effect demands, not to fighting.
    auto &ice = hold(held, "@42"), &spell = hold(held, "@41");
    EXPECT_EQ(held.Controller->CurrentState()->Kind, StateKind::Frozen);
    frames(2);
    ice.Finish();
    frames(0.1f);
    EXPECT_EQ(held.Controller->CurrentState()->Kind, StateKind::Controlled);
    frames(2);
    EXPECT_EQ(struck.Life.CurrentHP, 1000);

    spell.Finish();
    // Long enough for a strike begun after the release, which lands by 0.4 seconds.
    frames(0.6f);
    EXPECT_LT(struck.Life.CurrentHP, 1000);
}

TEST_F(FightTest, WhoFallsMayRiseOnce) {
    auto& phoenix = fighter(ours, {});
    auto& hunter = fighter(theirs, {1, 0, 0});
    int ends = 0;
    phoenix.OnDestroy += always([&](IRole&) { ++ends; });
    // With no cooldown, the limit of one execution is the only thing that can prevent a second
    // return.
    give(phoenix, {{SkillAttr::TriggerCondition, "@4"}, {SkillAttr::DeathAvailable, "1"},
                   {SkillAttr::LimitedExecTimes, "1"}, {SkillAttr::CoolDownTime, "0"},
                   {SkillAttr::ApplyList, "@24;@2=50%"}});
    frames(0.2f);

    phoenix.Life.Kill();
    // The fallen role leaves the live ones at once, although it is going to rise.
    EXPECT_TRUE(ours.LiveRoles().empty());
    frames(0.3f);
    EXPECT_EQ(phoenix.Life.CurrentHP, 500);
    // While it is getting up, neither damage nor a hit reaction may get through: the first would
    // change the 500, the second could break off the rising.
    phoenix.Life.ReceiveHit(hunter, {.Damage = 10});
    phoenix.Controller->ChangeToHitReaction3();
    EXPECT_EQ(phoenix.Life.CurrentHP, 500);  // it lies there still

    frames(1);
    EXPECT_TRUE(ours.LiveRoles().has(phoenix));
    EXPECT_FALSE(phoenix.Life.InSpecialState());
    frames(1);
    EXPECT_LT(hunter.Life.CurrentHP, 1000);
    // The phoenix attacked the hunter before it fell and does so again. A 2 here would mean that
    // its first claim was never given back.
    EXPECT_EQ(hunter.Controller->AttackerCount(), 1);

    phoenix.Life.Kill();
    frames(2);
    // The first fall must not raise the event, since the role came back; only the final one does.
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(ours.AllRoles().empty());
}

TEST_F(FightTest, OthersActOnlyThroughTheirSkills) {
    auto &stone = fighter(ours, {}, {{RoleAttr::RoleClass, "101"}}),
         &statue = fighter(ours, {1, 0, 0}, {{RoleAttr::BehaviorMode, "2048"}}),
         &tower = fighter(ours, {0, 0, 1}, {{RoleAttr::RoleClass, "100"}}),
         &enemy = fighter(theirs, {2, 0, 0}, {{RoleAttr::TargetMask, "0"}});
    give(stone, {{SkillAttr::TriggerCondition, "@20"}, {SkillAttr::TargetKind, "2"}, {SkillAttr::CoolDownTime, "900"},
                 {SkillAttr::ApplyList, "@2=-100"}});
    frames(2.4f);
    // The skill starts at about 0, 0.9 and 1.8 seconds, and the next turn would come at 2.7. Three
    // times 100 leaves 700.
    EXPECT_EQ(enemy.Life.CurrentHP, 700);
    EXPECT_EQ(statue.Position(), Vec3(1, 0, 0));
    EXPECT_EQ(tower.Controller->AttackTarget(), nullptr);
}

TEST_F(FightTest, ShownAttacksBeginAnewWhenAskedFor) {
    auto& shown = fighter(ours, {}, {}, {{Action::Attack2, "kick"}});
    // The third argument sets up a controller that shows attacks on request, as asked for through
    // ChangeToAttackCode.
    shown.Controller = std::make_unique<RoleBehaviourController>(shown, &hub, true);
    auto ask = [&](int code) {
        // Emptied first, so that the answer holds only the motions begun by this request. A second
        // "kick" therefore proves a new start, not the old motion still running.
        views.motions.clear();
        shown.Controller->ChangeToAttackCode(code);
        frames(0.2f);
        return views.motions;
    };

    EXPECT_EQ(ask(Action::Attack2), std::vector<std::string>{"kick"});
    EXPECT_EQ(ask(Action::Attack2), std::vector<std::string>{"kick"});
    // No motion was given for this attack, so the ordinary strike is shown in its place.
    EXPECT_EQ(ask(Action::Attack3), std::vector<std::string>{"strike"});
    frames(0.6f);
    EXPECT_EQ(shown.Controller->CurrentState()->Kind, StateKind::QuietIdle);
}

}  // namespace
}  // namespace pelagor
