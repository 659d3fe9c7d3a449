// Everybody against everybody, with skills that nobody would think of: any event, any action, any flight. Nobody is
// stuck in the end, and nothing stays behind.
//
//     BRAWLS=2000 build/release/test_battle --gtest_filter='Brawl*'
#include "tests/battle/fight_fixture.h"

#include <cstdlib>

namespace pelagor {
namespace {

// Used for triggers and for cast conditions alike, so a skill may well ask for a pair that hardly
// ever meets.
constexpr const char* events[] = {
    "@0", "@1", "@2", "@3", "@4", "@5 < 60%", "@6", "@7", "@8", "@9", "@10", "@11", "@14", "@15",
    "@16 > 1", "@18 > 0", "@19"};
constexpr const char* actions[] = {
    "", "@1=-5%", "@2=-10%", "@2=20,300", "@3=30", "@4=10%,1", "@6=100", "@7=-20%", "@8=-30%", "@9=50%",
    "@10=20", "@11=3,5", "@12=20%", "@13=2", "@14=-30,50%,300", "@15=20%", "@16=20%",
    "@20=1,3,3,5", "@21=2", "@22=3,20%", "@23=1,2", "@24;@2=50%", "@25=20", "@26=3,9", "@27=2", "@28=5", "@29=-2",
    "@30=30%", "@31", "@32=50", "@33=1", "@34=2",
    "@40", "@41", "@42", "@43", "@46", "@47", "@48",
    "@80=3010001,1,2", "@81=3010001,1", "@82=6,3010009,4,3010002,3010003", "@102=10%,0.5", "@103=10%,50%,0"};
// They serve both the roles' own motions and the skills given to them.
constexpr const char* flights[] = {
    "a?m0h10", "a?m1h10t2", "a?m2h5t2", "a?m3h10", "a?m4h10", "a?m5h10", "a?m6h10", "a?m10h10",
    "a?m100", "a?m101t2b0.3", "a?m102h10t3", "a?m103t1",
    "a?m0h10,b?m101t1b0.2|c?m2h3t1", "!a?t1"};

// One whole battle, decided by its seed. Each second it fills up both sides, lets time run and
// checks every role; at the end it releases everything and looks for views that stayed.
class Brawl : public FightTest {
public:
    // All that this class chooses at random comes from this one source, in a fixed order. A new
    // draw anywhere changes everything after it, and with it what a known seed does.
    explicit Brawl(int seed) : random_(std::uint64_t(seed)) {}
    void TestBody() override {
        for (int second = 0; second < 30 && !HasFailure(); ++second) {
            // The fallen are replaced each second, so the fight goes on for its full length.
            for (auto* side : {&ours, &theirs})
                while (side->LiveRoles().size() < 12) enter(*side);
            // Long and short frames take turns at random, because some mistakes show only when
            // several things fall into one frame.
            frames(1, random_.flip() ? 0.016f : 0.05f);
            for (auto* side : {&ours, &theirs}) check(*side);
        }
        // The sides go first, then the hub, and the frame is ended before the views are counted,
        // so that whatever waits for the end of a frame is gone too.
        for (auto* side : {&ours, &theirs}) side->Release();
        hub.Release();
        context.EndFrame();
        // Neither count can make up for the other, as both are 0 or more; a single sum is enough.
        EXPECT_EQ(views.shots + views.effects, 0);
    }

private:
    template <std::size_t Count> std::string any(const char* const (&texts)[Count]) {
        // The result is used as an index, so it must stay below Count, which the compiler takes
        // from the table itself.
        return texts[random_.below(0, int(Count))];
    }
    std::string below(int end) { return std::to_string(random_.below(0, end)); }

    void enter(BattleRoleRoster& side) {
        Vec3 place(float(random_.below(-8, 8)), 0, float(random_.below(-3, 3)));
        auto& role = fighter(side, place,
                             {{RoleAttr::Code, "03-01-000" + below(5)}, {RoleAttr::AttackDistance, below(8)},
                              {RoleAttr::SplashCount, below(4)}, {RoleAttr::SplashRange, "3"}},
                             {{Action::HitReaction1, "a"}, {Action::HitReaction2, "b"}, {Action::HitReaction3, "c"},
                              {Action::RepeatedHit, "whirl?n3"},
                              {Action::Attack1, "strike;glow?e,glow?t0.3;swing;spark;clang"},
                              {random_.flip() ? Action::SpecialAttack1 : Action::Victory, any(flights)}});
        role.Life.ChangeHP(-random_.below(0, 900));

        // From none to three skills each, with conditions, times and lists drawn independently of
        // one another.
        for (int i = random_.below(0, 4); i > 0; --i)
            give(role, {{SkillAttr::TriggerCondition, any(events)}, {SkillAttr::CastCondition, any(events)},
                        {SkillAttr::TargetKind, below(6)}, {SkillAttr::CastKind, below(2)},
                        {SkillAttr::DeathAvailable, below(2)}, {SkillAttr::Stacking, below(3)},
                        {SkillAttr::Group, below(4)}, {SkillAttr::CoolDownTime, below(3000)},
                        {SkillAttr::ForceKeepTime, below(3000)}, {SkillAttr::ForceInterval, below(2)},
                        {SkillAttr::ValidRange, below(5)}, {SkillAttr::ValidCount, below(5)},
                        {SkillAttr::ApplyList, any(actions) + ";" + any(actions)},
                        {SkillAttr::AcceptList, any(actions) + ";" + any(actions)},
                        {SkillAttr::ReleaseList, any(actions)}},
                 any(flights) + ";;;spark;clang");
    }

    void check(const BattleRoleRoster& side) {
        for (auto* role : side.AllRoles().items()) {
            // The live list must agree with the role's own state in both directions: the dead and
            // those still rising are absent, everybody else is in it.
            EXPECT_EQ(side.LiveRoles().has(*role), !role->Life.IsDead && role->Life.Special != SpecialState::Revived);
            // These states are allowed, but they have to pass.
            bool isWaiting = role->Life.IsDead || role->Life.InSpecialState() || role->Controller->Merge.IsLocked;
            int& seconds = waiting_[role];
            // Checked once a second, so this counts seconds in a row; one check that finds the
            // role free starts it again from 0. Twelve in a row count as stuck.
            seconds = isWaiting ? seconds + 1 : 0;
            EXPECT_LT(seconds, 12) << "in state " << int(role->Controller->CurrentState()->Kind);
        }
    }

    Random random_;
    std::map<IRole*, int> waiting_;
};

TEST(BrawlTest, NobodyIsStuckAndNothingStays) {
    const char* wanted = std::getenv("BRAWLS");
    // Without the variable there are 20 brawls. A text that isn't a number gives 0, and then none
    // is run.
    int count = wanted ? std::atoi(wanted) : 20;
    for (int seed = 0; seed < count && !HasFailure(); ++seed) {
        // Adds the seed to any failure message, so that the same brawl can be found again.
        SCOPED_TRACE(seed);
        // The body is called by hand, because TEST_F has no way to pass a seed to the constructor.
        // googletest doesn't run SetUp or TearDown for such an object, so preparation belongs in
        // constructors. The brawl is destroyed with the statement, and the next one starts afresh.
        Brawl(seed).TestBody();
    }
}

}  // namespace
}  // namespace pelagor
