// Whatever flies: when it hits, whom it hits, and what becomes of it when somebody goes in the meantime.
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

class ShotTest : public FightTest {
protected:
    // Keeps the tables until the test ends, since the chains handed to a shot belong to them and
    // are still read in flight. The pointers leave the tables where they are when the vector
    // grows.
    std::vector<std::unique_ptr<SkillActionNodeTable>> flights;

    IRole& target(Vec3 place) { return fighter(theirs, place, peaceful); }
    IRole& archer(Vec3 place = {}) { return fighter(ours, place, peaceful); }
    ShotNodes nodes(const std::string& flight) {
        auto table = std::make_unique<SkillActionNodeTable>(int(Action::SpecialAttack1), flight);
        auto& read = *flights.emplace_back(std::move(table));
        return {read.GetChain(ActionSection::Motion),
                read.GetChain(ActionSection::HitEffect),
                read.GetChain(ActionSection::HitSound)};
    }
    // Without a skill the shot does the archer's ordinary damage, 10 points, which is what `blows`
    // counts.
    void shoot(const std::string& flight, IRole& caster, IRole& target) {
        hub.Shots.Launch(nodes(flight), nullptr, caster, target);
    }
    // The entries in `attrs` are meant to take precedence over the usual ones, as when a case
    // brings its own ApplyList.
    ISkill& cast(const std::string& flight, const Attributes& attrs, IRole& caster, IRole& target) {
        const Attributes usual{{SkillAttr::Code, "5040001"},
                               {SkillAttr::ApplyList, "@2=-100"},
                               {SkillAttr::ForceKeepTime, "3000"}};
        auto data = std::make_shared<Data_Skill>();
        data->SetupData(family(joined(usual, attrs)));

        auto* skill = context.Make<ISkill>(context, data, &caster);
        hub.Shots.Launch(nodes(flight), skill, caster, target);
        hub.Skills.AddSkill(*skill);
        return *skill;
    }
    static int blows(const IRole& role) { return (1000 - role.Life.CurrentHP) / 10; }
};

TEST_F(ShotTest, EachKindHitsInItsWay) {
    struct Case {
        const char* flight;
        int least, most;  // blows, in five seconds
    };
    // Repeated hits follow from the interval after b and the duration after t: b1 with t3.5
    // strikes at 0, 1, 2 and 3 seconds, b0.3 with t1 at 0, 0.3, 0.6 and 0.9. Both make four.
    const Case cases[] = {
        {"bolt?m0h10", 1, 1},
        {"spark?m1h10t3", 1, 6},    // whenever it comes by
        {"wave?m2h5t3", 1, 2},      // each second, whoever is near
        {"stone?m3h10", 1, 1},
        {"blast?m4h10", 1, 1},
        {"arrow?m5h20", 1, 1},
        {"mole?m6h10", 1, 1},
        {"hook?m10h10", 1, 1},
        {"glow?m100", 1, 1},
        {"rain?m101b1t3.5", 4, 4},  // at once, then each second
        {"saw?m102h10", 0, 2},      // on its way round
        {"beam?m103t1b0.3", 4, 4},
        {"!bolt?m0h10", 0, 0},      // a show
        {"bolt?m7h10", 0, 0},       // of no kind
        {"bolt?m0h10a1", 1, 1},
    };

    for (auto& c : cases) {
        // `beside` stands 4 units to the side of the target and must stay unhurt by every kind,
        // including those that strike whoever is near.
        auto &by = archer(), &struck = target({9, 0, 0}), &beside = target({9, 0, 4});
        shoot(c.flight, by, struck);
        frames(5.2f, 0.02f);
        EXPECT_GE(blows(struck), c.least) << c.flight;
        EXPECT_LE(blows(struck), c.most) << c.flight;
        EXPECT_EQ(blows(beside), 0) << c.flight;
        EXPECT_EQ(views.shots, 0) << c.flight;
        // The next flight must not meet the roles of this one.
        for (auto* role : {&by, &struck, &beside}) role->DestroyMe();
    }
}

TEST_F(ShotTest, ThoseThatHurtNobodyFlyLikeOthers) {
    auto &by = archer(), &admired = target({9, 0, 0});
    shoot("!bolt?m0h10t0.8", by, admired);
    frames(0.6f);
    // Ten units a second for 0.6 seconds. The flight ends after 0.8, before it could cover the 9
    // units.
    EXPECT_NEAR(views.lastPlace.x, 6, 0.6f);
    frames(0.3f);
    EXPECT_EQ(views.shots, 0);
}

TEST_F(ShotTest, WhoeverGoesInFlightChangesNothingForOthers) {
    // The bystander is half a unit from the origin, so a burst that took the missing target's
    // place for {0, 0, 0} would hit it.
    auto &by = archer(), &fallen = target({9, 0, 0}), &inTheMiddle = target({0.5f, 0, 0});
    shoot("bolt?m0h10t2,burst?m2t1", by, fallen);  // what comes after it needs somebody
    frames(0.2f);
    fallen.DestroyMe();
    frames(4);
    EXPECT_EQ(blows(inTheMiddle), 0);  // nothing falls on the middle of the map
    EXPECT_EQ(views.shots, 0);

    auto& struck = target({9, 0, 0});
    by.SetPosition({6, 0, 0});
    // Forgets the shots of the first half, so that index 1 below is the second bolt of this chain.
    views.shotsFrom.clear();
    shoot("bolt?m0h3,bolt?m0h3", by, struck);
    by.DestroyMe();
    frames(4);
    // At 3 units a second each bolt needs about one second from 6 to 9. The archer is gone before
    // the first arrives, and the second must still start and hit.
    EXPECT_EQ(blows(struck), 2);  // an arrow outlasts its archer
    ASSERT_EQ(views.shotsFrom.size(), 2u);
    // The second bolt starts where the archer last stood, at 6, and not at the origin.
    EXPECT_GT(views.shotsFrom[1].x, 5);
}

TEST_F(ShotTest, ShotsOfASkillEndWithIt) {
    auto &by = archer(), &struck = target({9, 0, 0});
    auto& skill = cast("bolt?m0h3,bolt?m0h10", {}, by, struck);
    frames(0.5f);
    EXPECT_EQ(views.shots, 1);
    // The bolt needs three seconds for its 9 units, so it is still on its way. The end of the
    // skill must remove it and also keep the second bolt of the chain from starting.
    skill.RequestFinish();
    frames(0.1f);
    EXPECT_EQ(views.shots, 0);
    frames(3);
    EXPECT_EQ(struck.Life.CurrentHP, 1000);
}

TEST_F(ShotTest, SkillsHitAsManyAsTheySay) {
    struct Case {
        const char* what;
        Attributes skill;
        std::vector<int> hurt;  // of those at 9, 10, 11 and 13
    };
    // The roles begin with 1000, 900, 800 and 700 points. The one at 13 is 4 away from the target
    // and so outside the range of 3, although it has the least life. In the last case the two
    // weakest within range are hurt, and the target itself is passed over.
    const Case cases[] = {
        {"its target", {{SkillAttr::ValidCount, "1"}, {SkillAttr::ValidRange, "3"}}, {100, 0, 0, 0}},
        {"those near it", {{SkillAttr::ValidCount, "9"}, {SkillAttr::ValidRange, "3"}}, {100, 100, 100, 0}},
        {"everybody there", {{SkillAttr::ValidCount, "1e10"}, {SkillAttr::ValidRange, "3"}}, {100, 100, 100, 0}},
        {"no more than it says", {{SkillAttr::ValidCount, "2"}, {SkillAttr::ValidRange, "3"}}, {100, 100, 0, 0}},
        {"without a range a little around", {{SkillAttr::ValidCount, "9"}}, {100, 100, 0, 0}},
        {"who suffers most",
         {{SkillAttr::ValidCount, "2"}, {SkillAttr::ValidRange, "3"}, {SkillAttr::ApplyList, "@32=-100"}},
         {0, 100, 100, 0}},
    };
    auto& by = archer();
    for (auto& c : cases) {
        std::vector<IRole*> roles;
        for (float x : {9, 10, 11, 13}) roles.push_back(&target({x, 0, 0}));
        for (std::size_t i = 1; i < roles.size(); ++i) roles[i]->Life.ChangeHP(-100 * int(i));

        cast("glow?m100", c.skill, by, *roles[0]);
        frames(0.2f);

        std::vector<int> hurt;
        // Measured against what each role had before the skill: the third began with 800, so 700
        // left counts as 100.
        for (std::size_t i = 0; i < roles.size(); ++i) hurt.push_back(1000 - 100 * int(i) - roles[i]->Life.CurrentHP);
        EXPECT_EQ(hurt, c.hurt) << c.what;
        for (auto* role : roles) role->DestroyMe();
    }
}

// A bolt follows whom it was thrown at, and hurts where it strikes.
TEST_F(ShotTest, SpellsFindThoseWhoWalk) {
    auto &by = archer(), &walking = target({12, 0, 0});
    cast("bolt?m0h12", {{SkillAttr::ValidCount, "1"}}, by, walking);
    for (int i = 0; i < 60; ++i) {
        // Four units a second sideways, a third of the bolt's speed. After a second the target is
        // well off the line of the throw, so a bolt that flew straight on would miss it.
        walking.SetPosition(walking.Position() + Vec3(0, 0, 0.2f));
        frames(0.05f);
    }
    EXPECT_EQ(walking.Life.CurrentHP, 900);
}

// Archers hit who stands and who comes; who runs past may get away.
TEST_F(ShotTest, ArrowsFindThoseWhoWalk) {
    auto &by = archer(), &coming = target({12, 0, 0});
    shoot("arrow?m5h20", by, coming);
    for (int i = 0; i < 40; ++i) {
        // Two units a second towards the archer. The arrow meets the target earlier than its first
        // place suggests and must neither pass through it nor hit it twice.
        coming.SetPosition(coming.Position() - Vec3(0.1f, 0, 0));
        frames(0.05f);
    }
    EXPECT_EQ(blows(coming), 1);
}

}  // namespace
}  // namespace pelagor
