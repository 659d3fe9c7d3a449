// One role of several: they are claimed, they come, they are one. Or somebody falls on the way.
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

// Members are initialised in the order they are declared, so leader, left and right already stand
// on the field when the constructor hooks up the event. A new field that needs one of them must
// come after it.
class MergeTest : public FightTest {
protected:
    IRole& leader = enter(0, "03-01-0001");
    IRole &left = member(-4), &right = member(5);
    std::vector<std::tuple<int, int, int>> became;  // role, level, camp

    MergeTest() {
        leader.OnDestroyedByEffect += always([&](IRole&, int role, int level, int camp) {
            became.emplace_back(role, level, camp);
        });
        frames(0.1f);
    }
    IRole& enter(float x, const char* code) {
        return fighter(ours, {x, 0, 0}, {{RoleAttr::Code, code}}, {{Action::HitReaction1, "stumble"}});
    }
    IRole& member(float x) { return enter(x, "03-01-0002"); }
    // Entries in `more` have to win over those given here: WithoutTheSkillAllGoOn shortens the
    // 20000 ms to 300 this way.
    void merge(const Attributes& more = {}) {
        give(leader, joined({{SkillAttr::TriggerCondition, "@5<100%"}, {SkillAttr::ForceKeepTime, "20000"},
                             {SkillAttr::ApplyList, "@82=6,3010009,4,3010002,3010002"}}, more));
        // One point lost puts the leader below 100% and starts the skill. The 0.2 seconds after it
        // are enough to claim the members, but too short for them to arrive from 4 and 5 units
        // away.
        leader.Life.ChangeHP(-1);
        frames(0.2f);
    }
    bool isFree(const IRole& role) const { return role.CanBeAttackTarget() && !role.Controller->Merge.IsLocked; }
};

TEST_F(MergeTest, AllComeAndAreOne) {
    merge();
    EXPECT_TRUE(left.Controller->IsReserved());
    frames(1);
    // The new role is only reported through the event with its role, level and camp. Nothing here
    // creates it, so the roster ends up empty.
    EXPECT_EQ(became, (std::vector<std::tuple<int, int, int>>{{3010009, 4, 0}}));
    EXPECT_TRUE(ours.AllRoles().empty());
}

TEST_F(MergeTest, ASoulStoneCanLeadToo) {
    auto& stone = fighter(ours, {}, {{RoleAttr::RoleClass, "101"}});
    int replaced = 0;
    stone.OnDestroyedByEffect += always([&](IRole&, int, int, int) { ++replaced; });
    // Names one member, though left and right both carry that code; one of them is enough.
    give(stone, {{SkillAttr::TriggerCondition, "@3"}, {SkillAttr::ApplyList, "@82=6,3010009,4,3010002"}});
    stone.Controller->ChangeToSpawn();
    frames(2);
    EXPECT_EQ(replaced, 1);
}

TEST_F(MergeTest, NobodyWaitsForWhoHasFallen) {
    merge();
    // Falls after it has been claimed, so the leader must drop it and finish with left alone.
    right.Life.Kill();
    frames(2);
    EXPECT_EQ(became.size(), 1u);
}

TEST_F(MergeTest, WithoutALeaderAllGoOn) {
    merge();
    leader.Life.Kill();
    frames(2);
    EXPECT_TRUE(became.empty());
    EXPECT_TRUE(isFree(left) && isFree(right));
    EXPECT_EQ(ours.AllRoles().size(), 2u);
}

TEST_F(MergeTest, WithoutTheSkillAllGoOn) {
    merge({{SkillAttr::AcceptList, "@9=1"}, {SkillAttr::ForceKeepTime, "300"}});
    EXPECT_TRUE(leader.Controller->Merge.IsLocked);
    // Put 30 units away, neither can arrive in the 0.1 seconds or so that the skill has left. It
    // runs out first, and its end must unlock the leader as well as the members.
    left.SetPosition({-30, 0, 0});
    right.SetPosition({30, 0, 0});
    frames(2);
    EXPECT_TRUE(isFree(leader) && isFree(left) && isFree(right));
    EXPECT_TRUE(became.empty());
}

TEST_F(MergeTest, WhoHasNoAimClaimsNobody) {
    merge({{SkillAttr::TargetKind, "4"}});  // its last attacker: there is none
    EXPECT_TRUE(isFree(left) && isFree(right));
}

TEST_F(MergeTest, NobodyIsTakenTwice) {
    auto& other = fighter(ours, {1, 0, 0}, {{RoleAttr::Code, "03-01-0001"}}, {{Action::HitReaction1, "stumble"}});
    int others = 0;
    other.OnDestroyedByEffect += always([&](IRole&, int, int, int) { ++others; });
    give(other, {{SkillAttr::TriggerCondition, "@5<100%"}, {SkillAttr::ForceKeepTime, "20000"},
                 {SkillAttr::ApplyList, "@82=6,3010009,4,3010001"}});  // wants the leader
    frames(0.1f);
    other.Life.ChangeHP(-1);
    merge();  // who has been claimed itself
    frames(3);
    // Both skills may start, but the leader can't be a member of one merge and the head of
    // another, so exactly one of the two is completed.
    EXPECT_EQ(others + int(became.size()), 1);
    // Whoever is left over must not stay locked by the merge that failed.
    for (auto* role : ours.AllRoles().items()) EXPECT_TRUE(isFree(*role)) << role->Position().x;
}

// A member that takes three units in a frame must not run in circles around its leader.
struct FastMerge : FightTest {
    // Lets a plain TEST create the fixture itself, one fresh field for each case. GoogleTest runs
    // no SetUp or TearDown for such an object, so its constructor has to prepare everything.
    void TestBody() override {}
    bool comes(Vec3 from, Vec3 facing) {
        const Attributes fast{{RoleAttr::Code, "03-01-0002"}, {RoleAttr::MoveInterval, "100"}};
        auto &leader = fighter(ours, {}), &member = fighter(ours, from, fast, {{Action::HitReaction1, "stumble"}});
        member.BodyProxy->Forward = facing;
        frames(0.1f);

        give(leader, {{SkillAttr::TriggerCondition, "@5<100%"}, {SkillAttr::ApplyList, "@82=9,3010009,4,3010002"}});
        leader.Life.ChangeHP(-1);
        // Long frames are the point: three units in 0.1 seconds can carry the member past a leader
        // that is nearer than that.
        frames(5, 0.1f);
        return member.Destroyed;
    }
};
TEST(Merge, TheFastComeToo) {
    for (float x : {-6.0f, -3.0f, -1.5f, 0.0f, 1.6f, 4.0f})
        for (float z : {-3.0f, -1.2f, 0.0f, 2.0f})
            for (Vec3 facing : {Vec3(1, 0, 0), Vec3(0, 0, 1), Vec3(-1, 0, 0)})
                EXPECT_TRUE(FastMerge().comes({x, 0, z}, facing)) << x << " " << z;
}

}  // namespace
}  // namespace pelagor
