#include "screens.h"

#include "engine/motion/armature.h"
#include "engine/objects/object_files.h"
#include "engine/pictures/material.h"
#include "ui/parts/animation.h"
#include "ui/parts/focus.h"
#include "ui/parts/line_motion.h"
#include "ui/parts/simple_click.h"
#include "ui/rectangles.h"
#include "ui/scene/loading_marks.h"

using namespace pelagor;

TEST(Easing, CurvesMeetTheirEndsAndTheirMiddle) {
    for (int code = 0; code < 32; ++code) {
        auto curve = Easing(code);
        EXPECT_EQ(ease(curve, 2.0f, 5.0f, -1), 2) << code;
        EXPECT_EQ(ease(curve, 2.0f, 5.0f, 1), 5) << code;
        EXPECT_NEAR(easedPart(curve, 0.001f), 0, 0.07f) << code;  // no jump at either end
        EXPECT_NEAR(easedPart(curve, 0.999f), 1, 0.07f) << code;
    }
    struct { Easing curve; float t, part; } known[] = {
        {Easing::QuadIn, 0.5f, 0.25f}, {Easing::QuadOut, 0.5f, 0.75f}, {Easing::QuintIn, 0.5f, 0.03125f}, {Easing::Linear, 0.3f, 0.3f},
        {Easing::SineInOut, 0.5f, 0.5f}, {Easing::CircIn, 0.6f, 0.2f}, {Easing::ExpoOut, 0.1f, 0.5f},
        {Easing::BounceOut, 0.5f, 0.765625f}, {Easing::BackIn, 0.5f, -0.0877f}, {Easing::ElasticOut, 0.5f, 1.0156f}};
    for (auto& row : known) EXPECT_NEAR(easedPart(row.curve, row.t), row.part, 0.0001f) << int(row.curve);
    EXPECT_EQ(easeBack(Easing::BackOut, 1.0f, 3.0f, 0.5f), 3);
    EXPECT_EQ(easeBack(Easing::BackOut, 1.0f, 3.0f, 1), 1);
}

struct Motions : Screens {
    Ref<Object> object = stage().create("panel", rootCanvas());
    Ref<Mono_Animation_Window> panel = object->add<Mono_Animation_Window>();
};

TEST_F(Motions, EndExactlyAndTellOnce) {
    panel->Change_UIPosition({0, 0}, {100, 0}, 1, Easing::QuadIn, tell<>("end "));
    play(0.5f);
    EXPECT_FLOAT_EQ(object->rect.position.x, 25);
    play(2);
    EXPECT_FLOAT_EQ(object->rect.position.x, 100);
    EXPECT_EQ(heard(), "end ");
    panel->Change_UIPosition(Vec2{1, 0}, 0, Easing::Linear, tell<>("end "));      // no time: inside the call
    EXPECT_FLOAT_EQ(object->rect.position.x, 1);
    panel->Change_UIPosition(Vec2{1, 0}, 5, Easing::Linear, tell<>("end "));      // nothing to do: the same
    panel->Change_UIPosition(Vec2{1.000001f, 0}, 5, Easing::Linear, tell<>("end "));
    EXPECT_EQ(heard(), "end end end ");
    panel->WaitTime(0, tell<>("waited"));
    EXPECT_EQ(heard(), "");
    play(0.05f);
    EXPECT_EQ(heard(), "waited");
}

TEST_F(Motions, NeverTellWhenStoppedOrUnableToMove) {
    EXPECT_FALSE(panel->Change_Color_UIImage(Color(), 1, Easing::Linear, tell<>("end ")));  // no image
    EXPECT_FALSE(panel->Change_UIAlphaGroup(0, 1, 1, Easing::Linear, tell<>("end ")));
    panel->Change_Scale({1, 1, 1}, {2, 2, 2}, 1, Easing::Linear, tell<>("end "));
    panel->StopAllAnimation();
    panel->Change_Scale({1, 1, 1}, {2, 2, 2}, 1, Easing::Linear, tell<>("end "));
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
    panel->Add_ScaleAn({1, 1, 1}, {0, 0, 0});
    panel->Add_UIAlphaGroup(1, 0);
    panel->SpendTime = 1;
    panel->HideWindow(tell<>("end "));
    play(0.5f);
    EXPECT_FLOAT_EQ(object->scale.x, 0.5f);
    EXPECT_FLOAT_EQ(group->alpha, 0.5f);
    play(0.6f);
    EXPECT_EQ(heard(), "end ");
    EXPECT_EQ(inner->alpha, 0);
    EXPECT_TRUE(object->isOn());
    panel->ShowWindow_Immediately();
    EXPECT_EQ(object->scale, Vec3(1, 1, 1));
}

TEST_F(Motions, OnlyOneLineShrinksAtATime) {
    auto line = [&](const char* what) {
        auto motion = stage().create(what, rootCanvas())->add<MonoUI_LineMarquee>();
        motion->OnTimeUp += tell<>(what);
        motion->ShowLineMarquee({0, -100}, {0, 0}, 1, 0);
        return motion->object();
    };
    auto a = line("a "), b = line("b ");
    while (a->scale.x == 1) play(0.05f);
    EXPECT_NEAR(a->rect.position.y, 0, 0.5f);
    EXPECT_EQ(b->scale.x, 1);
    a->setOn(false);  // in the middle of it
    EXPECT_EQ(a->scale.x, 1);
    play(2);
    EXPECT_EQ(heard(), "b ");
    EXPECT_EQ(b->scale, Vec3(1, 1, 1));
}

TEST_F(Motions, APictureCoversTheCanvas) {
    stage().input.screen = {2400, 1080};
    auto picture = stage().create("picture", rootCanvas());
    picture->add<Image>()->sprite = "Loading_Night";  // 1920 x 1080
    picture->add<MonoUI_Image_EnvelopeParent>();
    EXPECT_EQ(picture->scale, Vec3(1.25f, 1.25f, 1));
}

TEST_F(Motions, ASpriteCoversWhatTheMainCameraSees) {
    auto eye = stage().create("eye");
    eye->tag = "MainCamera";
    eye->add<Camera>()->orthographicSize = 5;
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
    object->setOn(false);
    auto logo = object->add<MonoUI_SignIn_Logo>();
    logo->FirstClipName = "come";
    logo->LoopClipName = "live";
    for (int i = 0; i < 2; ++i) {
        object->setOn(true);
        play(0.8f);
        EXPECT_EQ(title->animation(), "come");
        play(9);
        EXPECT_EQ(title->animation(), "live");
        EXPECT_TRUE(title->isPlaying());
        object->setOn(false);
    }
}

TEST_F(Screens, APressedSpriteIsDarker) {
    auto tower = stage().create("tower");
    auto sprite = tower->add<SpriteRenderer>();
    sprite->color = Color{0.8f, 0.5f, 1};
    tower->add<MonoUI_SpriteRender_Click>()->DownColor = {0.5f, 0.5f, 0.5f};
    PointerData finger, mouse{.button = 1};
    sendUp(tower, PointerKind::Down, mouse);
    EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
    sendUp(tower, PointerKind::Down, finger);
    EXPECT_EQ(*sprite->color, (Color{0.4f, 0.25f, 0.5f}));
    sendUp(tower, PointerKind::Down, finger);
    for (auto end : {PointerKind::Exit, PointerKind::Up}) {
        sendUp(tower, end, finger);
        EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
    }
    sendUp(tower, PointerKind::Down, finger);
    tower->setOn(false);  // it hears of no end then
    EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
}

// ---- focus and lock ----

TEST_F(Screens, LooksFollowToggleAndLock) {
    Json json = Json::parse(R"({ "tab": { "with": { "Toggle": {}, "ToggleFocusLockMain": {} },
        "img_Icon": { "with": { "ToggleFocus_ImageColor": { "Focus": "#ff0000", "UnFocus": "#00ff00", "Lock": "#0000ff" } } },
        "img_Mark": { "with": { "ToggleFocus_ChildActive": { "IgnoreLock": true } } },
        "img_Other": { "with": { "ToggleFocus_ImageColor": { "Focus": "#ff0000" } } } } })");
    auto made = stage().enter(makeTree(json.items.at(0), "test"), rootCanvas());
    auto toggle = made->get<Toggle>();
    auto hub = made->get<ToggleFocusLockMain>();
    auto color = [&](const char* name) { return findUi<Image>(made, name, Among::All)->color->text().substr(0, 7); };
    auto mark = findChild(made, "img_Mark", Among::All);
    EXPECT_EQ(color("img_Icon"), "#00ff00");
    toggle->set(true);
    EXPECT_EQ(color("img_Icon"), "#ff0000");
    EXPECT_TRUE(mark->isOn());
    hub->SetIsLock(true);
    EXPECT_EQ(color("img_Icon"), "#0000ff");
    EXPECT_FALSE(toggle->isOn());
    EXPECT_TRUE(mark->isOn());
    toggle->set(false);
    EXPECT_EQ(color("img_Icon"), "#0000ff");
    EXPECT_FALSE(mark->isOn());
    hub->LockCanClcik = true;
    hub->SetIsLock(true);
    EXPECT_TRUE(toggle->isOn());
    EXPECT_EQ(color("img_Other"), "#ffffff");  // it has no look for a lock, so this hub leaves it alone
}

TEST_F(Screens, LooksChangeMaterials) {
    Json json = Json::parse(R"({ "cell": { "with": { "FocusMain": {} },
        "img_Card": { "with": { "ToggleFocus_ImageMaterial": { "UnFocus": "UIGrayMaterial" } } },
        "img_Mark": { "with": { "ToggleFocus_ImageHSVColor": { "Focus": 90, "UnFocus": -30 } } } } })");
    auto cell = stage().enter(makeTree(json.items.at(0), "test"), rootCanvas());
    auto card = findUi<Image>(cell, "img_Card"), mark = findUi<Image>(cell, "img_Mark");
    cell->get<FocusMain>()->SetIsFocus(false);
    ASSERT_TRUE(card->material);
    EXPECT_EQ(card->material->shader, "gray");
    EXPECT_EQ(mark->material->get<float>("_Hue"), -30);
    cell->get<FocusMain>()->SetIsFocus(true);
    EXPECT_FALSE(card->material);
    EXPECT_EQ(mark->material->get<float>("_Hue"), 90);
}

// ---- rectangles ----

TEST_F(Screens, EdgesAnchorsAndCanvases) {
    auto outer = stage().create("outer", rootCanvas()), inner = outer->addChild("inner");
    SetAnchor(*outer, AnchorPresets::StretchAll);
    SetRect(*outer, 10, 20, 30, 40);
    auto box = outer->rect.in({{0, 0}, {1920, 1080}});
    EXPECT_EQ(box.corner, (Vec2{10, 40}));
    EXPECT_EQ(box.size, (Vec2{1880, 1020}));
    SetAnchor(*outer, AnchorPresets::BottomStretch, 5, 6);
    EXPECT_EQ(outer->rect.anchorMax, (Vec2{1, 1}));
    EXPECT_EQ(outer->rect.position, (Vec2{5, 6}));
    outer->add<Canvas>();
    EXPECT_EQ(GetTopmostCanvas(inner), rootCanvas()->get<Canvas>());
    stage().input.screen = {960, 540};
    EXPECT_EQ(ScreenToCanvasPosition(*rootCanvas(), {480, 270}), Vec2());
    EXPECT_EQ(ScreenToCanvasPosition(*rootCanvas(), {0, 0}), (Vec2{-960, -540}));
    SetAnchor(*outer, AnchorPresets::MiddleCenter, 100, 50);
    SetPivot(*outer, PivotPresets::BottomLeft);
    resize(*outer, {40, 20});
    EXPECT_EQ(GetLocalRelativePosition(*outer, *rootCanvas()), (Vec2{120, 60}));
}

TEST_F(Screens, ThingsOfTheSceneHaveTheirPlaceOnACanvas) {
    stage().input.screen = {960, 540};
    auto eye = stage().create("eye")->add<Camera>();
    eye->orthographic = true;
    eye->orthographicSize = 5;
    Vec3 corner{-5 * 16 / 9.0f, -5, 10};
    EXPECT_LT(length(WorldToCanvasPosition(*rootCanvas(), corner) - Vec2{-960, -540}), 0.01f);
    auto sign = stage().create("sign");  // stands in the scene, and shows in its lower left corner
    sign->position = corner;
    sign->add<Canvas>()->mode = Canvas::Mode::World;
    EXPECT_LT(length(GetLocalRelativePosition(*sign, *rootCanvas()) - Vec2{-960, -540}), 0.01f);
    auto board = sign->addChild("board");
    ChangeLayersRecursively(sign, 7);
    EXPECT_EQ(board->layer, 7);
}
