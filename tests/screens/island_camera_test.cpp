/*
 * Drives the camera with scripted fingers and checks the angles and distance it aims for. The
 * fixture sets up a mark and the camera; each finger call feeds one touch and runs one frame, so
 * that touches are taken in one at a time.
 */
#include "screens/home/around_align_camera.h"
#include "screens/home/home_handler.h"
#include "tests/ui/screens.h"

using namespace pelagor;

namespace {

struct IslandCamera : Screens {
    Ref<AroundAlignCamera> camera;
    Input& input = stage().input;

    IslandCamera() {
        registerScene();
        RegisterScreen<MonoUI_HomeHandler>();
        auto mark = stage().create("Mark")->add<AlignMark>();
        // The ranges are offsets from the first view: a pitch of 30 with -10 to 20 may go from 20
        // to 50.
        mark->FirstView = {.angles = {30, 0, 0},
                           .distance = 10,
                           .angleRangeV = {-10, 20},
                           .angleRangeH = {-90, 90},
                           .distanceRange = {-5, 5}};
        camera = stage().create("Camera")->add<AroundAlignCamera>();
        camera->Mark = mark;
        camera->pointerSensitivity = 0.1f;
        camera->wheelSensitivity = 0.01f;
        stage().step(0.02f);
    }
    void finger(int id, Touch::Phase phase, Vec2 at) {
        input.touch(id, phase, at);
        stage().step(0.02f);
    }
};

}  // namespace

TEST_F(IslandCamera, StandsWhereTheMarkSays) {
    EXPECT_EQ(camera->CurrentAngles(), Vec3(30, 0, 0));
    Vec3 at = worldPosition(*camera->object());
    // 10 away at a pitch of 30 degrees: 10 * sin 30 = 5 up and 10 * cos 30 = 8.66 back.
    EXPECT_NEAR(at.y, 5, 0.001f);
    EXPECT_NEAR(at.z, -8.66f, 0.01f);
}

TEST_F(IslandCamera, OneFingerTurnsAndTwoBringItNearer) {
    finger(1, Touch::Began, {500, 500});
    // 200 pixels at a sensitivity of 0.1 turn the view by 20 degrees.
    finger(1, Touch::Moved, {700, 500});
    EXPECT_EQ(camera->TargetAngles(), Vec3(30, -20, 0));
    finger(1, Touch::Moved, {700, 2500});
    EXPECT_EQ(camera->TargetAngles(), Vec3(20, -20, 0));  // as far as it goes
    finger(2, Touch::Began, {900, 2500});
    // The fingers were 200 apart and are now 400: 200 at 0.01 brings the camera 2 nearer, from 10
    // to 8.
    finger(2, Touch::Moved, {1100, 2500});
    finger(1, Touch::Ended, {700, 2500});
    stage().step(0.02f);
    finger(2, Touch::Moved, {1000, 2500});  // goes on from where it is
    EXPECT_EQ(camera->TargetAngles(), Vec3(20, -10, 0));
    play(3);
    EXPECT_NEAR(camera->CurrentDistance(), 8, 0.01f);
    EXPECT_NEAR(camera->CurrentAngles().y, -10, 0.01f);
}

TEST_F(IslandCamera, AFingerOnAControlTurnsNothing) {
    auto canvas = stage().create("Canvas");
    canvas->add<Canvas>();
    auto button = stage().create("btn_Wide", canvas);
    // Centred at 960, 540 and 400 wide, it reaches from 760 to 1160, so the whole drag stays on
    // it.
    button->rect.sizeDelta = {400, 400}, button->rect.placed = true;
    button->add<Image>(), button->add<Button>();
    stage().step(0.02f);
    finger(1, Touch::Began, {960, 540});
    finger(1, Touch::Moved, {1000, 540});
    finger(1, Touch::Moved, {1050, 540});
    EXPECT_EQ(camera->TargetAngles(), Vec3(30, 0, 0));
    finger(1, Touch::Ended, {1050, 540});

    auto opener = stage().create("btn_Open", canvas);
    opener->rect.position = {-600, 0}, opener->rect.sizeDelta = {100, 100}, opener->rect.placed = true;
    opener->add<Image>(), opener->add<Button>()->OnClick = always([&] { button->setOn(true); });
    button->setOn(false);
    stage().step(0.02f);
    // The button is off, so this finger starts on free ground and would turn the view if nothing
    // opened above it.
    finger(1, Touch::Began, {960, 540});
    finger(2, Touch::Began, {360, 540});
    finger(2, Touch::Ended, {360, 540});
    EXPECT_TRUE(button->isOn());
    stage().step(0.02f);
    finger(1, Touch::Moved, {1000, 540});
    finger(1, Touch::Moved, {1050, 540});
    EXPECT_EQ(camera->TargetAngles(), Vec3(30, 0, 0)) << "another finger has opened something over it";
}
