// All that skills can do, one by one: what becomes of the caster and of the one whom the skill reaches.
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

class ActionTest : public FightTest {
protected:
    // A role that has lost half of its life and attacks nobody.
    IRole& hurt(BattleRoleRoster& side, Vec3 place) {
        // The motions are there because several actions put the role into a hit reaction or a
        // repeated hit.
        auto& role = fighter(side, place, peaceful, {{Action::HitReaction2, "dizzy"},
                                                     {Action::HitReaction3, "fly"},
                                                     {Action::RepeatedHit, "whirl?n2"}});
        // Half of 1000 is gone, so that a gain shows as well as a loss.
        role.Life.ChangeHP(-500);
        return role;
    }
    // Makes a skill with the actions in one of its lists and lets the target take it on at once.
    // The hub has to know it too, or its time wouldn't run. The result can be used until the skill
    // is over and its frame has ended.
    ISkill& cast(int list, const std::string& actions, IRole* caster, IRole& target, const Attributes& more = {}) {
        // The code counts up, so casts don't stack with one another by accident. The time is a
        // little over two seconds: room for four steps of 500 ms or two of 1000.
        const Attributes usual{{SkillAttr::Code, std::to_string(++skills_)},
                               {SkillAttr::ForceKeepTime, "2050"},
                               {list, actions}};
        auto data = std::make_shared<Data_Skill>();
        data->SetupData(family(joined(usual, more)));

        auto* skill = context.Make<ISkill>(context, data, caster);
        hub.Skills.AddSkill(*skill);
        target.ReceiveSkill(*skill);
        return *skill;
    }

private:
    int skills_ = 5060000;
};

TEST_F(ActionTest, EachDoesWhatTheTablesSay) {
    constexpr int applied = SkillAttr::ApplyList, accepted = SkillAttr::AcceptList, released = SkillAttr::ReleaseList;
    struct Case {
        int list;
        const char* actions;
        int caster, target;  // their lives, three seconds later
    };
    // Both start with 500 of 1000. 10% is 100 of the full life. Four times -10 leaves 460. A
    // shield of 100 lets 50 of 150 through. @14 gives the caster its share of what the target
    // lost: 40% of 50 is 20, and two steps of 50 at 50% make 50. A plain blow is worth 10, so the
    // three of @11 take 30, and @22 returns 10 and another 100% of it.
    const Case cases[] = {
        {applied, "@0=5;@5=5;@101=5", 500, 500},
        {applied, "@1=-20", 480, 500},
        {applied, "@2=10%", 500, 600},
        {accepted, "@2=-10,500", 500, 460},       // at once, and after each half second, for two
        {accepted, "@3=-30", 500, 470},
        {accepted, "@4=0,1", 500, 1000},
        {accepted, "@4=0,2", 500, 500},
        {applied, "@6=100;@2=-150", 500, 450},
        {applied, "@11=2.5,0", 500, 470},         // three blows
        {applied, "@14=-50,40%", 520, 450},
        {applied, "@14=0,40%", 500, 500},
        {accepted, "@14=-50,50%,1000", 550, 400}, // at once and after a second
        {applied, "@22=0,100%", 520, 490},        // what it dealt, and the share
        {applied, "@20=0.5,1,1,0", 500, 500},
        {applied, "@32=-40", 500, 460},
        {applied, "@48", 500, 0},
        {applied, "@40;@23=0,1;@39;@44;@45", 500, 500},
        {released, "@3=-30", 500, 500},           // that one only works for those who take it on
    };

    for (auto& c : cases) {
        auto &caster = hurt(ours, {}), &target = hurt(theirs, {1, 0, 0});
        cast(c.list, c.actions, &caster, target);
        // Longer than the 2050 ms of the skill, so that whatever it does over time is done.
        frames(3);
        EXPECT_EQ(caster.Life.CurrentHP, c.caster) << c.actions;
        EXPECT_EQ(target.Life.CurrentHP, c.target) << c.actions;
        // Otherwise the next pair would stand among the roles of this one.
        for (auto* role : {&caster, &target}) role->DestroyMe();
    }
}

TEST_F(ActionTest, WithoutACasterOrItsValuesNothingHappens) {
    auto& target = hurt(theirs, {});
    // Many of these have too few values, and the rest need a caster. They must be passed over
    // without a change: even @81, which elsewhere destroys its target, leaves it standing here.
    cast(SkillAttr::ApplyList,
         "@1=5;@10=5;@11=3,5;@12;@20=1,2;@21;@22=5,5;@23=1;@25=5;@29;@33;@80=1,2;@81=3010001,1;@82=1,2,3",
         nullptr, target);
    cast(SkillAttr::AcceptList, "@2=5;@3;@4=1;@14=5,5;@26=3,5;@30=5;@102=5;@103=1,2", nullptr, target);
    frames(1);
    EXPECT_EQ(target.Life.CurrentHP, 500);
    EXPECT_FALSE(target.Destroyed);
}

TEST_F(ActionTest, SomeChangeWhatComesNext) {
    auto &caster = hurt(ours, {}), &target = hurt(theirs, {1, 0, 0});
    // One row after the other works on the same two roles. The last 10 in each is the plain blow
    // again, which proves that the effect is used up before the next row begins. @21 takes away
    // two blows and @33 one; 10 + 30 makes 40, and 100% more makes 20.
    const std::tuple<const char*, std::vector<int>> blows[] = {
        {"@21=2", {0, 0, 10}}, {"@33=1", {0, 10}}, {"@10=30", {40, 10}}, {"@12=100%", {20, 10}}};
    for (auto& [actions, damages] : blows) {
        cast(SkillAttr::ApplyList, actions, &caster, target);
        for (int damage : damages) {
            int before = target.Life.CurrentHP;
            caster.AttackTarget(target, {}, 1);
            EXPECT_EQ(before - target.Life.CurrentHP, damage) << actions;
        }
    }

    int before = target.Life.CurrentHP;
    cast(SkillAttr::ApplyList, "@25=50%", &caster, target);  // strikes back, but nobody has struck
    EXPECT_EQ(target.Life.CurrentHP, before);
    // Now the target has struck the caster, so there is something to answer: 10 and 50% more make
    // 15.
    target.AttackTarget(caster, {}, 1);
    cast(SkillAttr::ApplyList, "@25=50%", &caster, target);
    EXPECT_EQ(target.Life.CurrentHP, before - 15);
    // The target stands at 1 and is drawn 3 towards the caster at 0, past it to -2.
    cast(SkillAttr::ApplyList, "@29=-3", &caster, target);
    EXPECT_EQ(target.Position(), Vec3(-2, 0, 0));
}

TEST_F(ActionTest, OnlyTheFallenRise) {
    auto &alive = hurt(ours, {}), &attacker = hurt(theirs, {1, 0, 0});
    // If @24 put a living role into the special state of the risen, the blow below would cost
    // nothing.
    cast(SkillAttr::ApplyList, "@24", nullptr, alive);
    attacker.AttackTarget(alive, {}, 1);
    EXPECT_EQ(alive.Life.CurrentHP, 490);  // it can be struck as before
}

TEST_F(ActionTest, OthersMayTakeAShareOfThePain) {
    auto &guardian = hurt(theirs, {}), &ward = hurt(theirs, {1, 0, 0}), &attacker = hurt(ours, {2, 0, 0});
    auto& skill = cast(SkillAttr::AcceptList, "@30=25%", &guardian, ward);
    attacker.AttackTarget(ward, {}, 1);
    // The guardian bears 25% of 10, which is 2.5 and rounds to 2; the ward keeps the other 8.
    // Together they lose exactly the 10 of the blow.
    EXPECT_EQ(ward.Life.CurrentHP, 492);      // 2.5 goes to the even neighbour
    EXPECT_EQ(guardian.Life.CurrentHP, 498);
    guardian.Life.Kill();
    attacker.AttackTarget(ward, {}, 1);
    EXPECT_EQ(ward.Life.CurrentHP, 482) << "the fallen bear nothing";
    skill.Finish();
    attacker.AttackTarget(ward, {}, 1);
    EXPECT_EQ(ward.Life.CurrentHP, 472);
}

TEST_F(ActionTest, PainPaysOff) {
    auto& hero = hurt(ours, {});
    std::vector<std::pair<float, int>> supplies;
    hero.OnDamageThreshold += always([&](IRole&, float rate, int times) { supplies.emplace_back(rate, times); });
    auto& slot = give(hero, {{SkillAttr::TriggerCondition, "@100"}, {SkillAttr::CoolDownTime, "10000"}});
    // The slot must be cooling down, or there would be no waiting time to shorten.
    slot.MarkUsed();
    double ready = slot.ReadyAt();

    // Both count what was lost in steps of 100, and 10% of the full 1000 is the same step. 250
    // makes two steps and leaves 50 over; 40 brings that to 90, which isn't enough, and 10
    // completes the third. Each step takes 20% of the 10 seconds off the waiting time, so 3 * 2 =
    // 6.
    cast(SkillAttr::AcceptList, "@102=10%,0.5;@103=100,20%,100", nullptr, hero);
    hero.Life.ChangeHP(-250);
    hero.Life.ChangeHP(-40);
    hero.Life.ChangeHP(-10);
    EXPECT_EQ(supplies, (std::vector<std::pair<float, int>>{{0.5f, 2}, {0.5f, 1}}));
    EXPECT_NEAR(slot.ReadyAt(), ready - 6, 0.01);
}

TEST_F(ActionTest, RolesComeAndChange) {
    auto &caster = hurt(ours, {}), &target = hurt(theirs, {1, 0, 0});
    using Notes = std::vector<std::tuple<int, int, int>>;
    Notes summoned, became;
    // Both events have the same form, but their last number means different things. The handler
    // keeps a reference to the notes, which therefore have to outlast it.
    auto noteIn = [](Notes& notes) {
        return always([&](IRole&, int role, int level, int last) { notes.emplace_back(role, level, last); });
    };
    target.OnSkillNotify += noteIn(summoned);      // role, level, how many
    target.OnDestroyedByEffect += noteIn(became);  // role, level, camp

    // The level of 3.9 is cut to 3, not rounded to 4.
    cast(SkillAttr::ApplyList, "@80=4010001,3.9,2", &caster, target);
    frames(0.2f);
    EXPECT_EQ(summoned, (Notes{{4010001, 3, 2}}));

    cast(SkillAttr::ApplyList, "@81=4010002,5", &caster, target);
    frames(0.2f);
    EXPECT_EQ(became, (Notes{{4010002, 5, 0}}));
    EXPECT_TRUE(target.Destroyed);
}

TEST_F(ActionTest, MindsAreTurned) {
    struct Case {
        int list;
        const char* actions;
        StateKind state;
    };
    const Case cases[] = {
        {SkillAttr::ApplyList, "@40", StateKind::HitReaction3},
        {SkillAttr::AcceptList, "@41", StateKind::Controlled},
        {SkillAttr::AcceptList, "@42", StateKind::Frozen},
        {SkillAttr::ApplyList, "@20=1,3,2,5", StateKind::RepeatedHit},
    };

    for (auto& c : cases) {
        auto &caster = hurt(ours, {}), &target = hurt(theirs, {1, 0, 0});
        cast(c.list, c.actions, &caster, target);
        // The state must change with the cast itself, before a frame has run.
        EXPECT_EQ(target.Controller->CurrentState()->Kind, c.state) << c.actions;
        // The skill ends after 2.05 seconds; the rest is time to find back to idling.
        frames(2.6f);
        EXPECT_EQ(target.Controller->CurrentState()->Kind, StateKind::Idle) << c.actions;
        for (auto* role : {&caster, &target}) role->DestroyMe();
    }
}

// ---- what holds a role, and what it refuses ----

TEST_F(ActionTest, SkillsStackAsTheySay) {
    struct Case {
        const char *stacking, *actions;
        float faster;                         // after two casts, and a frame later
        std::size_t first, second;            // whom they hold then
    };
    // The interval starts at 1000. With 0 the second cast is refused, with 1 both hold and their
    // 100s add up, and with 2 the second takes the place of the first. "@8:1" lets both hold, but
    // their changes don't add up.
    for (auto& c : {Case{"0", "@8=-100", 100, 1, 0}, Case{"1", "@8=-100", 200, 1, 1}, Case{"1", "@8:1=-100", 100, 1, 1},
                    Case{"2", "@8=-100", 100, 0, 1}}) {
        auto& role = hurt(ours, {});
        // Both skills share one record and so one code, which makes them the same skill for
        // stacking. The cast helper can't do this, since it gives each a new code.
        auto data = std::make_shared<Data_Skill>();
        data->SetupData(family({{SkillAttr::Code, "5050001"}, {SkillAttr::AcceptList, c.actions},
                                {SkillAttr::Stacking, c.stacking}, {SkillAttr::ForceKeepTime, "9000"}}));

        ISkill* skills[2];
        for (auto& skill : skills) {
            skill = context.Make<ISkill>(context, data, nullptr);
            hub.Skills.AddSkill(*skill);
            role.ReceiveSkill(*skill);
        }

        context.BeginFrame(0.05f);
        hub.Update();
        EXPECT_EQ(1000 - role.Properties.AttackInterval(), c.faster) << c.stacking << c.actions;
        // A skill that is over isn't asked whom it holds and counts as holding nobody. This is
        // read before EndFrame, while both can still be asked.
        bool isFirstOver = skills[0]->IsFinished();
        EXPECT_EQ(isFirstOver ? 0 : skills[0]->ForcedRoles().size(), c.first) << c.stacking;
        EXPECT_EQ(skills[1]->ForcedRoles().size(), c.second) << c.stacking;
        context.EndFrame();
        role.DestroyMe();
    }
}

// Rain that falls on somebody again doesn't stop for that.
TEST_F(ActionTest, ASkillDoesntTakeItsOwnPlace) {
    auto& role = hurt(ours, {});
    auto& rain = cast(SkillAttr::AcceptList, "@8=-100", nullptr, role, {{SkillAttr::Stacking, "2"}});
    // With stacking 2 a newcomer ends the one before it. Here both are the same object, which must
    // neither finish itself nor count twice: 900, not 800.
    role.ReceiveSkill(rain);
    frames(0.2f);
    EXPECT_FALSE(rain.IsFinished());
    EXPECT_EQ(role.Properties.AttackInterval(), 900);
}

TEST_F(ActionTest, WardsKeepGroupsAway) {
    auto& role = hurt(ours, {});
    // Names the groups 2 and 3. The skill of group 2 leaves the interval at 1000, while that of
    // group 1 gets through and takes its 100.
    cast(SkillAttr::AcceptList, "@34=2,3", nullptr, role);
    cast(SkillAttr::AcceptList, "@8=-100", nullptr, role, {{SkillAttr::Group, "2"}});
    EXPECT_EQ(role.Properties.AttackInterval(), 1000);
    cast(SkillAttr::AcceptList, "@8=-100", nullptr, role, {{SkillAttr::Group, "1"}});
    EXPECT_EQ(role.Properties.AttackInterval(), 900);
}

TEST_F(ActionTest, DispelsTakeSomeOfAGroup) {
    auto& role = hurt(ours, {});
    // Releasing one of these would kill the role. As it lives to the end, a dispelled skill goes
    // without its release list.
    const Attributes ofGroup2{{SkillAttr::Group, "2"}, {SkillAttr::ReleaseList, "@48"}};
    for (int i = 0; i < 5; ++i) cast(SkillAttr::AcceptList, "@8=-100", nullptr, role, ofGroup2);
    cast(SkillAttr::AcceptList, "@8=-50;@2=-1,100", nullptr, role, {{SkillAttr::Group, "1"}});

    // Five times 100 and once 50 leave 450. The first value is the group, the second how many go.
    // Group 0 and group 3 have nobody; two of group 2 give back 200; a count of 0 takes the
    // remaining three, which gives 950; the last one belongs to group 1.
    const std::pair<const char*, float> steps[] = {
        {"@23=0,1", 450}, {"@23=2,2", 650}, {"@23=3,1", 650}, {"@23=2,0", 950}, {"@23=1,1", 1000}};
    for (auto& [actions, interval] : steps) {
        cast(SkillAttr::ApplyList, actions, nullptr, role);
        EXPECT_EQ(role.Properties.AttackInterval(), interval) << actions;
    }
    // Long enough for the -1 of each 100 ms to show, had the dispelled skill gone on.
    frames(1);
    EXPECT_EQ(role.Life.CurrentHP, 500);  // nothing is left of it, and nothing was released
}

TEST_F(ActionTest, ANewGroupIsNoticedOnce) {
    auto& role = hurt(ours, {});
    // With no cooldown, it isn't waiting time that holds the skill back. Group 2 doesn't match,
    // the first 3 costs 100, and the second 3 isn't new while the first still holds; otherwise 300
    // would be left.
    give(role, {{SkillAttr::TriggerCondition, "@18 = 3"},
                {SkillAttr::CoolDownTime, "0"},
                {SkillAttr::ApplyList, "@2=-100"}});
    frames(0.1f);
    for (const char* group : {"2", "3", "3"}) {
        cast(SkillAttr::AcceptList, "@8=-100", nullptr, role, {{SkillAttr::Group, group}});
        frames(0.1f);
    }
    EXPECT_EQ(role.Life.CurrentHP, 400);
}

}  // namespace
}  // namespace pelagor
