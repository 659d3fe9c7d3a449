/*
 * Checks the movement and the motion clock of a single body, without roles or a battle around it.
 * The tests of turning, walking and measuring set up a BattleClock with a chosen frame length and
 * compare the BattleTransformProxy with results worked out by hand. The last test adds a view with
 * made-up motion lengths and follows a RoleBody through a motion, where Play reports the status
 * and Update then moves the time on. The body refers to the clock it was given, so the clock has
 * to be declared first.
 */
#include "battle/body.h"

#include "config/heroes/action_nodes.h"
#include "config/heroes/models.h"

#include <gtest/gtest.h>

#include <numbers>

namespace pelagor {
namespace {

constexpr float degrees = std::numbers::pi_v<float> / 180;

void expectNear(Vec3 a, Vec3 b, const char* what = "") {
    EXPECT_LT(length(a - b), 1e-4f) << what << ": " << a.x << " " << a.y << " " << a.z;
}

TEST(Body, TurnsTowardsItsAim) {
    struct Case {
        const char* what;
        Vec3 aim;
        float speed, threshold;
        bool faces;
        float turned;  // to the right, in degrees
    };
    // In a frame of 0.1 seconds, speed 1 allows 0.1 radians, about 5.7 degrees. The threshold is
    // in degrees and is compared with the angle before the turn: an aim 10 degrees off is fully
    // reached at speed 100, yet the answer is still false.
    const Case cases[] = {
        {"nearly there", {std::sin(3 * degrees), 0, std::cos(3 * degrees)}, 1, 5, true, 3},
        {"as far as it can", {1, 0, 0}, 1, 5, false, 0.1f / degrees},
        {"not further than the aim", {std::sin(10 * degrees), 0, std::cos(10 * degrees)}, 100, 5, false, 10},
        {"to the left", {-1, 0, 0}, 1, 5, false, -0.1f / degrees},
        {"uphill: heights don't count", {0, 5, 1}, 1, 5, true, 0},
        {"it stands there already", {0, 0, 0}, 1, 5, true, 0},
    };

    for (auto& c : cases) {
        BattleClock clock{.Frame = 0.1f};
        BattleTransformProxy body(clock);
        EXPECT_EQ(body.TurnTowardsFlat(c.aim, c.speed, c.threshold), c.faces) << c.what;
        expectNear(body.Forward, {std::sin(c.turned * degrees), 0, std::cos(c.turned * degrees)}, c.what);
    }

    BattleClock clock{.Frame = 0.1f};
    BattleTransformProxy body(clock);
    body.TurnTowardsFlat({0, 0, -1}, 10, 5);  // straight behind: to either side, but it turns
    // Speed 10 for 0.1 seconds turns it by one radian. Only z is compared, because left and right
    // are equally good here.
    EXPECT_NEAR(body.Forward.z, std::cos(1.0f), 1e-4);
    EXPECT_NEAR(length(body.Forward), 1, 1e-4);
}

TEST(Body, WalksInShortSteps) {
    // A very long frame counts as a tenth of a second.
    for (auto [frame, way] : {std::pair(0.05f, 0.1f), {0.15f, 0.3f}, {0.2f, 0.2f}}) {
        // At speed 2, frames of 0.05 and 0.15 seconds count in full. The one of 0.2 is cut to 0.1,
        // so it covers less ground than the one of 0.15.
        BattleClock clock{.Frame = frame};
        BattleTransformProxy body(clock);
        body.MoveForward(2);
        expectNear(body.Position, {0, 0, way});
    }

    BattleClock clock{.Frame = 0.05f};
    BattleTransformProxy turning(clock);
    // The aim lies 90 degrees to the right and one frame turns the body by only 0.05 radians. With
    // true it has to face the aim before it walks, with false it walks while turning.
    turning.Approach({5, 0, 0}, 2, 1, true);
    EXPECT_EQ(turning.Position, Vec3());
    turning.Approach({5, 0, 0}, 2, 1, false);
    EXPECT_NE(turning.Position, Vec3());
}

TEST(Body, MeasuresBetweenBodies) {
    BattleClock clock;
    BattleTransformProxy a(clock), b(clock);
    a.Radius = 1;
    b.Radius = 2;
    b.Position = {3, 50, 4};

    // Distances are squares and leave out the height: 3² + 4² = 25. The radii are subtracted as
    // squares too, 25 - 1 = 24 and 25 - 1 - 4 = 20, so the result is not the square of the gap.
    EXPECT_EQ(a.DistanceTo(b.Position), 25);
    EXPECT_EQ(a.BodyDistanceTo(b.Position), 24);
    EXPECT_EQ(a.DistanceTo(&b), 20);
    EXPECT_EQ(a.DistanceTo(nullptr), NoDistance);

    b.Radius = 3;
    // The points lie on a square and not on a circle: this corner is 3 away along both axes.
    // Without the second argument the distance is half the radius.
    expectNear(b.RingPoint(4, 1), b.Position + Vec3(3, 0, 3));
    expectNear(b.RingPoint(7), b.Position + Vec3(0, 0, -1.5f));
}

struct Second : RoleViewBase {
    float MotionLength(const SkillActionNode& motion) const override { return motion.NodeName == "idle" ? 1 : 0; }
};

TEST(Body, KnowsHowFarItsMotionIs) {
    BattleClock clock{.Frame = 0.3f};
    RoleBody body(clock, std::make_unique<Second>());
    SkillActionNode idle(Action::Idle, "idle"), unknown(Action::Idle, "somersault");
    EXPECT_EQ(body.Progress(), MotionProgress::None);

    std::vector<std::pair<MotionStatus, MotionProgress>> course;
    for (int i = 0; i < 5; ++i) {
        // Play comes before Update, so the motion is seen at 0, 0.3, 0.6, 0.9 and 1.2 seconds of
        // its one second. FirstRepeat marks just the second call; later calls give Playing, even
        // once the motion is over.
        auto status = body.Play(&idle, 1);
        course.emplace_back(status, body.Progress());
        body.Update();
    }
    using enum MotionStatus;
    using enum MotionProgress;
    EXPECT_EQ(course, (std::vector<std::pair<MotionStatus, MotionProgress>>{
                          {Started, FirstHalf}, {FirstRepeat, FirstHalf}, {Playing, SecondHalf}, {Playing, SecondHalf},
                          {Playing, Finished}}));
    body.Restart();
    EXPECT_EQ(body.Play(&idle, 1), Started);
    EXPECT_EQ(body.Progress(), FirstHalf);

    EXPECT_EQ(body.Play(&idle, 0), Started);  // frozen, from the first moment on
    for (int i = 0; i < 9; ++i) body.Update();
    EXPECT_EQ(body.Progress(), FirstHalf);

    EXPECT_EQ(body.Play(&unknown, 1), Nothing);
    EXPECT_EQ(body.Play(&unknown, 1), Nothing);
    // A motion of length 0 is none at all, and it also clears the progress that the idle motion
    // had left.
    EXPECT_EQ(body.Progress(), None);
    body.Play(&idle, 1);
    body.Stop();
    EXPECT_EQ(body.Progress(), None);
}

}  // namespace
}  // namespace pelagor
