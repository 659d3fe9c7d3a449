/*
 * Checks the motions of panels, lines, covering pictures and the title by playing time and
 * comparing positions, scales and alphas. A motion tells its end through a callback that writes
 * into the record heard() reads and empties, so a missing or doubled end shows up as a wrong
 * string. The panel starts bare, and a test adds the parts that its motion needs.
 */
#include "screens.h"

#include "engine/motion/armature.h"
#include "engine/pictures/camera.h"
#include "engine/screens/sprite_renderer.h"
#include "ui/parts/animation.h"
#include "ui/parts/line_motion.h"
#include "ui/scene/loading_marks.h"

using namespace pelagor;

struct Motions : Screens {
    Ref<Object> object = stage().create("panel", RootCanvas());
    Ref<Mono_Animation_Window> panel = object->add<Mono_Animation_Window>();
};

TEST_F(Motions, EndExactlyAndTellOnce) {
    panel->Change_UIPosition({0, 0}, {100, 0}, 1, Easing::QuadIn, tell<>("end "));
    play(0.5f);
    // QuadIn squares the time that has passed: half a second of one gives 0.25, and 0.25 of 100 is
    // 25.
    EXPECT_FLOAT_EQ(object->rect.position.x, 25);
    play(2);
    // Time ran on well past the end, yet the place is exactly the target and the end is told once.
    EXPECT_FLOAT_EQ(object->rect.position.x, 100);
    EXPECT_EQ(heard(), "end ");
    panel->Change_UIPosition(Vec2{1, 0}, 0, Easing::Linear, tell<>("end "));      // no time: inside the call
    EXPECT_FLOAT_EQ(object->rect.position.x, 1);
    panel->Change_UIPosition(Vec2{1, 0}, 5, Easing::Linear, tell<>("end "));      // nothing to do: the same
    // A millionth away counts as there already, so this too ends inside the call instead of taking
    // 5 seconds.
    panel->Change_UIPosition(Vec2{1.000001f, 0}, 5, Easing::Linear, tell<>("end "));
    EXPECT_EQ(heard(), "end end end ");
    // A wait differs from a move: even with no time it tells at the next step, never inside the
    // call.
    panel->WaitTime(0, tell<>("waited"));
    EXPECT_EQ(heard(), "");
    play(0.05f);
    EXPECT_EQ(heard(), "waited");
}

TEST_F(Motions, NeverTellWhenStoppedOrUnableToMove) {
    EXPECT_FALSE(panel->Change_Color_UIImage(Color(), 1, Easing::Linear, tell<>("end ")));  // no image
    // There is no CanvasGroup either. A motion that can't start returns false and drops its
    // callback.
    EXPECT_FALSE(panel->Change_UIAlphaGroup(0, 1, 1, Easing::Linear, tell<>("end ")));
    panel->Change_Scale({1, 1, 1}, {2, 2, 2}, 1, Easing::Linear, tell<>("end "));
    panel->StopAllAnimation();
    panel->Change_Scale({1, 1, 1}, {2, 2, 2}, 1, Easing::Linear, tell<>("end "));
    // Turning the object off ends the motion for good; it does not go on when the object is turned
    // on again below.
    object->setOn(false);
    EXPECT_FALSE(panel->Change_Scale({2, 2, 2}, 0, Easing::Linear, tell<>("end ")));
    object->setOn(true);
    play(2);
    EXPECT_EQ(heard(), "");
}

TEST_F(Motions, AWindowMovesBetweenItsPoses) {
    object->setOn(false);
    panel->ShowWindow(tell<>("start "), tell<>("end "));
    EXPECT_TRUE(object->isOn());
    play(1);
    EXPECT_EQ(heard(), "start ");  // without a pose there is no end to tell
    auto group = object->add<CanvasGroup>(), inner = object->addChild("inner")->add<CanvasGroup>();
    // The first value is the pose when shown, the second when hidden. HideWindow goes from first
    // to second, so halfway through its one second both scale and alpha are 0.5.
    panel->Add_ScaleAn({1, 1, 1}, {0, 0, 0});
    panel->Add_UIAlphaGroup(1, 0);
    panel->SpendTime = 1;
    panel->HideWindow(tell<>("end "));
    play(0.5f);
    EXPECT_FLOAT_EQ(object->scale.x, 0.5f);
    EXPECT_FLOAT_EQ(group->alpha, 0.5f);
    play(0.6f);
    EXPECT_EQ(heard(), "end ");
    // The alpha pose reaches groups further down as well, not just the panel's own.
    EXPECT_EQ(inner->alpha, 0);
    // Hiding moves the window to its pose but leaves the object on.
    EXPECT_TRUE(object->isOn());
    panel->ShowWindow_Immediately();
    EXPECT_EQ(object->scale, Vec3(1, 1, 1));
}

TEST_F(Motions, OnlyOneLineShrinksAtATime) {
    auto line = [&](const char* what) {
        auto motion = stage().create(what, RootCanvas())->add<MonoUI_LineMarquee>();
        motion->OnTimeUp += tell<>(what);
        motion->ShowLineMarquee({0, -100}, {0, 0}, 1, 0);
        return motion->object();
    };
    auto a = line("a "), b = line("b ");
    while (a->scale.x == 1) play(0.05f);
    // The line has finished its rise before it begins to shrink, and "b", just as old, has to wait
    // for it.
    EXPECT_NEAR(a->rect.position.y, 0, 0.5f);
    EXPECT_EQ(b->scale.x, 1);
    // Turning "a" off gives its scale back, drops its OnTimeUp and passes the turn on. If the turn
    // stayed with "a", "b" would never shrink.
    a->setOn(false);  // in the middle of it
    EXPECT_EQ(a->scale.x, 1);
    play(2);
    EXPECT_EQ(heard(), "b ");
    EXPECT_EQ(b->scale, Vec3(1, 1, 1));
}

TEST_F(Motions, APictureCoversTheCanvas) {
    stage().input.screen = {2400, 1080};
    auto picture = stage().create("picture", RootCanvas());
    picture->add<Image>()->sprite = "Loading_Night";  // 1920 x 1080
    picture->add<MonoUI_Image_EnvelopeParent>();
    // The larger ratio wins: 2400 / 1920 is 1.25, while 1080 / 1080 is 1 and would leave bare
    // strips at the sides.
    EXPECT_EQ(picture->scale, Vec3(1.25f, 1.25f, 1));
}

TEST_F(Motions, ASpriteCoversWhatTheMainCameraSees) {
    auto eye = stage().create("eye");
    eye->tag = "MainCamera";
    eye->add<Camera>()->orthographicSize = 5;
    // A size of 5 is half the height, so the camera sees 10 units up and down. At 1000 x 500 it
    // sees 20 across, and 20 / 5 = 4 beats 10 / 4 = 2.5. At 500 x 500 it sees 10 across, and 2.5
    // beats 2.
    struct { Vec2 screen; float size; } cases[] = {{{1000, 500}, 4}, {{500, 500}, 2.5f}};  // the sprite is 5 by 4
    for (auto& row : cases) {
        stage().input.screen = row.screen;
        auto sky = stage().create("sky");
        sky->add<SpriteRenderer>()->size = {5, 4};
        sky->add<SpriteRenderer_EnvelopeParent>();
        play(0.05f);
        EXPECT_EQ(sky->scale, Vec3(row.size, row.size, 1));
    }
}

TEST_F(Motions, TheTitleComesOnceAndThenLives) {
    auto title = object->add<Armature>();
    title->clips = {{.name = "come", .length = 1}, {.name = "live", .length = 1}};
    // Off while the logo is added, so that the clip names are set before it first comes on.
    object->setOn(false);
    auto logo = object->add<MonoUI_SignIn_Logo>();
    logo->FirstClipName = "come";
    logo->LoopClipName = "live";
    // Opened a second time, the title has to come again before it lives.
    for (int i = 0; i < 2; ++i) {
        object->setOn(true);
        play(0.8f);
        EXPECT_EQ(title->animation(), "come");
        // The clip is one second long, so still playing after this means that it repeats.
        play(9);
        EXPECT_EQ(title->animation(), "live");
        EXPECT_TRUE(title->isPlaying());
        object->setOn(false);
    }
}
