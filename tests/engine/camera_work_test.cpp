// Camera work that is written down, and slow motion with it.
#include "engine/motion/camera_work.h"

#include "engine/screens/scene_painter.h"
#include "tests/engine/stage_fixture.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace pelagor {
namespace {

// Half a second, then a quarter, then the end; the rail leads along x, and somebody stands at z = 10.
struct CameraWork : Engine {
    // The process number keeps test programs that run at the same time out of each other's folder.
    std::filesystem::path folder = testing::TempDir() + "camera_work" + std::to_string(getpid());
    std::shared_ptr<Container> files;
    Ref<Object> drive, target = theStage.create("Target");
    Ref<LoadCameraAnimator> camera;
    Ref<LoadTimeScale> time;

    CameraWork() {
        registerScene();
        std::filesystem::create_directories(folder / "data");
        std::ofstream(folder / "data/Drive.json") << R"({
            "AnimatorCamera": [
                { "FrameTime": 0.5, "Easing": "Linear", "CameraSlideRailSpeed": 4, "CameraDistanceTarget": 1,
                  "Spawns": [{ "Template": "idle", "ModelWorldAt": true }] },
                { "FrameTime": 0.25, "Easing": "BackOut", "CameraSlideRailSpeed": 4, "CameraDistanceTarget": 1 },
                { "FrameTime": 9, "CameraSlideRailSpeed": 4, "CameraDistanceTarget": 0.5,
                  "Spawns": [{ "Template": "idle" }] }],
            "PlayTimeScale": [
                { "FrameTime": 0.5, "Easing": "Linear", "TimeScale": 1 },
                { "FrameTime": 0.5, "Easing": "Linear", "TimeScale": 0.2 },
                { "TimeScale": 1 }] })";

        files = std::make_shared<Container>(folder.string());
        theStage.assets.add(files);
        target->position = {0, 0, 10};

        auto file = Json::parse(R"({ "Drive": {
            "with": { "PathCurve": { "points": [[0, 0, 0], [100, 0, 0]] },
                      "LoadCameraAnimator": {
                          "LoadAnimatorData": "Drive", "PathFollower": "Rail", "AnimatorCamera": "Eye" },
                      "LoadTimeScale": { "LoadAnimatorData": "Drive" } },
            "Rail": { "with": { "CameraPathFollower": { "pathCreator": "Drive", "endOfPathInstruction": 2 } } },
            "Eye": {} } })");
        drive = theStage.enter(makeTree(file.items.front(), "test"));
        camera = drive->get<LoadCameraAnimator>();
        time = drive->get<LoadTimeScale>();
        // The target is no part of the tree above, so no name in there could lead to it; it is
        // handed over by code.
        camera->traget = target;
    }
    ~CameraWork() override { std::filesystem::remove_all(folder); }
    // The margin of 0.001 absorbs rounding in the sum: play(0.4f) makes eight steps of 0.05, even
    // if they add up to a little less than 0.4.
    void play(float seconds) { for (float past = 0; past < seconds - 0.001f; past += 0.05f) theStage.step(0.05f); }
    Object& eye() { return *camera->AnimatorCamera; }
    int appeared() {
        auto isIdle = [](auto& root) { return root->name().starts_with("idle"); };
        return int(std::ranges::count_if(theStage.activeScene()->roots, isIdle));
    }
};

}  // namespace

TEST_F(CameraWork, GoesFromKeyframeToKeyframeAndLooksAtSomebody) {
    // 1 is what the first two rows of PlayTimeScale add up to, 0.5 + 0.5; the camera's rows before
    // the last give only 0.75.
    EXPECT_FLOAT_EQ(loadTime(*camera->loadWork()), 1);
    camera->GetAnumator();
    play(0.4f);
    // 0.4 s at a rail speed of 4 leads to x = 1.6. One step is worth 0.2, so the tolerance
    // forgives a step more or less.
    EXPECT_NEAR(eye().position.x, 1.6f, 0.25f);
    // CameraDistanceTarget is a share of the way from the target to the rail: 1 leaves the eye on
    // the rail at z = 0, and 0.5 brings it halfway to z = 10, which is the 5 below.
    EXPECT_NEAR(eye().position.z, 0, 0.001f);
    EXPECT_NEAR(dot(forward(eye()), normal(target->position - eye().position)), 1, 0.001f);
    play(0.3f);
    // After 0.7 s the second stretch is about 0.8 done, where BackOut is already near 1.05.
    // Unchecked, that would put the eye at about z = 5.23.
    EXPECT_LE(eye().position.z, 5.001f);  // a curve that swings beyond its end doesn't lead there
    play(0.2f);
    EXPECT_NEAR(eye().position.z, 5, 0.01f);
    // It ends after 0.5 + 0.25 s; the 9 seconds of the last keyframe are not waited for.
    EXPECT_FALSE(camera->isPlaying());
    EXPECT_FALSE(camera->PathFollower->isOn());
    EXPECT_EQ(appeared(), 1);             // the last keyframe is only where it ends
    camera->GetAnumator();
    // The first run ended near x = 3, so a small x shows that the way along the rail was reset
    // too.
    EXPECT_LT(eye().position.x, 0.5f);    // from the start
}

TEST_F(CameraWork, SlowsTheGameAndNeverLeavesItSlow) {
    time->GetTimeScale();
    play(0.5f);
    // The first stretch leads from the 1 of its own row to the 0.2 of the next.
    EXPECT_LT(theStage.timeScale, 0.5f);
    play(3);
    // Compared exactly, because a scale that is only nearly 1 would leave the game slow for good.
    EXPECT_EQ(theStage.timeScale, 1);

    time->GetTimeScale();
    play(0.4f);
    time->StopTimeScale();
    // No step lies between the stop and this check: stopping halfway has to give the speed back at
    // once.
    EXPECT_EQ(theStage.timeScale, 1);
    time->GetTimeScale();
    play(0.4f);
    // Makes sure that the game is slow at this moment; otherwise the check after the destruction
    // would prove nothing.
    EXPECT_LT(theStage.timeScale, 1);
    theStage.destroy(drive);              // its scene is closed, say
    EXPECT_EQ(theStage.timeScale, 1);
}

}  // namespace pelagor
