/*
 * Checks the ways that roles walk, how far a line is held, the gates where soldiers enter and
 * whether a barrier is in the way. It works on maps and path handlers directly, with no battle
 * running. Rates go from 0 at the soldiers' tower to 1 at the monsters', whichever camp is
 * walking.
 */
#include "battle/paths.h"

#include "battle/body.h"
#include "tests/battle/battle_fixture.h"

namespace pelagor {
namespace {

// Walks as roles do, until its path ends.
float secondsToWalk(BattleContext& context, ICharacter_PathHandler& path, Vec3 position, float speed, float frame) {
    // The starting waypoint is looked up once; after that the path itself tells when its end is
    // reached.
    path.LocateClosestWaypoint(position);
    float time = 0;
    // The limit of 60 seconds lets a walk that never arrives fail the test instead of hanging it.
    for (bool isAtEnd = false; !isAtEnd && time < 60; time += frame) {
        context.BeginFrame(frame);
        Vec3 next = path.GetCurrentBatterWaypointPosition(position, speed, isAtEnd);
        position += normal(next - position) * (speed * context.Clock.RestrictedFrame());
    }
    return time;
}

TEST_F(BattleTest, RolesWalkFromOneTowerToTheOtherAtEveryFrameRate) {
    for (int camp : {0, 1}) {
        for (float rate : {20.0f, 60.0f, 144.0f}) {
            auto path = map.CreatePathHandler(0, camp);
            float seconds = secondsToWalk(context, *path, path->SpawnerPos(), 4, 1 / rate);
            // The way is 50 long, so it takes 12.5 seconds at speed 4.
            EXPECT_NEAR(seconds, 50.0f / 4, 0.6f) << camp << " " << rate;
            // A soldier ends at 1 and a monster at 0, as both are measured from the soldiers'
            // side.
            EXPECT_NEAR(path->CurrentRateOnPath(), 1 - camp, 0.07f);
        }
    }
}

TEST_F(BattleTest, EveryMapOfTheGameLeadsFromTowerToTower) {
    for (auto& plan : mapPlans().Maps) {
        BattleMap map(context, plan);
        for (int camp : {0, 1}) {
            for (int spawner : {0, 1, 2}) {
                // Every map needs these three spawners for monsters, but it may have fewer for
                // soldiers.
                if (camp == 0 && spawner >= int(map.SoldierSpawerNumbers().size())) continue;
                auto path = map.CreatePathHandler(spawner, camp);
                ASSERT_TRUE(path) << plan.Name << " " << spawner;

                Vec3 begin = path->SpawnerPos(), ahead = path->SpawnerForwardPos() - begin;
                EXPECT_GT(ahead.x * (camp == 0 ? 1.0f : -1.0f), 0.5f);

                // A shift far longer than the way stops at its end, which must lie within 5 of the
                // opposing tower, 25 when squared.
                Vec3 end = path->GetClosestShiftPositionWaypoint(begin, 1000);
                Vec3 tower = camp == 0 ? plan.MonsterTower : plan.SoldierTower;
                EXPECT_LT(SquaredDistance(end, tower), 25) << plan.Name << " " << spawner;
            }
        }
        EXPECT_FALSE(map.CreatePathHandler(7, 0));
    }
}

TEST(BattlePushLineCalculator, MonstersPushSoldiersBack) {
    BattlePushLineCalculator line;
    line.UpdateReversePushRate(0.9f);
    EXPECT_EQ(line.PushRate(), 0) << "no soldier yet";
    line.ResetReversePushRate();
    line.UpdateForwardPushRate(0.4f);
    EXPECT_EQ(line.PushRate(), 0.4f);
    line.UpdateReversePushRate(0.25f);
    EXPECT_EQ(line.PushRate(), 0.25f);
    line.ResetReversePushRate();  // it has fallen
    EXPECT_EQ(line.PushRate(), 0.25f) << "lost is lost, until a soldier comes further";
}

TEST_F(BattleTest, SoldiersEnterAtTheLastGateThatTheFightHasOpened) {
    auto plan = straightMap;
    plan.Lines[0].Gates = {{.At = {-10, 0, 5}},                      // at 0.3 of the way
                           {.At = {5, 0, 5}},                        // at 0.6
                           {.At = {10, 0, 5}, .RateOnPath = 0.9f}};  // at 0.7, but it waits for more
    BattleMap map(context, plan);
    auto path = map.CreatePathHandler(0, 0);
    struct { float held, entersAt; } cases[] = {{0.2f, -25}, {0.45f, -10}, {0.8f, 5},
                                                {0.95f, 10}, {0.5f, -10}, {0.25f, -25}};

    // The cases build on each other, as the line keeps its rate. The forward update raises it and
    // the reverse one lowers it, so 0.5 after 0.95 closes the last two gates again: 0.3 is still
    // held, 0.6 isn't.
    for (auto [held, entersAt] : cases) {
        map.Lines[0].Rate.UpdateForwardPushRate(held);
        map.Lines[0].Rate.UpdateReversePushRate(held);
        map.CalcSoldierSpawnerPoint();
        map.ResetSoldierPushPercent();
        EXPECT_FLOAT_EQ(path->SpawnerPos().x, entersAt) << held;
    }
}

// The barrier is 4 by 2 around the origin, so the box reaches to 2 in x and 1 in z. A way that
// starts inside it or too far off isn't blocked, even if it crosses. The short slanted one passes
// (-2, 0.8), which touches the corner of the box but misses the round shape.
TEST(BattleBarrier, IsBetweenOnlyWhereItCrossesTheWay) {
    struct { const char* what; Vec3 from, to; bool box, circle; } cases[] = {
        {"straight through", {-5, 0, 0}, {5, 0, 0}, true, true},
        {"ends before it", {-5, 0, 0}, {-3, 0, 0}, false, false},
        {"beside it", {-5, 0, 1.2f}, {5, 0, 1.2f}, false, false},
        {"across a corner", {-5, 0, 0.9f}, {5, 0, 0.9f}, true, true},
        {"only the corner of the box", {-2.5f, 0, 0.5f}, {-1.5f, 0, 1.1f}, true, false},
        {"away from it", {-5, 0, 0}, {-9, 0, 0}, false, false},
        {"from inside", {0, 0, 0}, {5, 0, 0}, false, false},
        {"too far away to matter", {-60, 0, 0}, {5, 0, 0}, false, false}};

    for (auto& c : cases) {
        EXPECT_EQ((BattleBarrier{{0, 0, 0}, {4, 2}, false}.IsBetween(c.from, c.to)), c.box) << c.what;
        EXPECT_EQ((BattleBarrier{{0, 0, 0}, {4, 2}, true}.IsBetween(c.from, c.to)), c.circle) << c.what;
    }
}

}  // namespace
}  // namespace pelagor
