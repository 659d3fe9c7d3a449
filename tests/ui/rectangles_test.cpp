/*
 * Checks the helpers that place rectangles and turn screen, scene and canvas positions into one
 * another. The root canvas measures 1920 x 1080 from its middle, so a screen of 960 x 540 shows
 * whether the sizes are converted at all.
 */
#include "screens.h"

#include "engine/pictures/camera.h"
#include "ui/rectangles.h"

using namespace pelagor;

TEST_F(Screens, EdgesAnchorsAndCanvases) {
    auto outer = stage().create("outer", RootCanvas()), inner = outer->addChild("inner");
    SetAnchor(*outer, AnchorPresets::StretchAll);
    // The order is left, top, right, bottom. Heights count from below, so the corner is 10 and 40,
    // and the size is 1920 - 10 - 30 by 1080 - 20 - 40.
    SetRect(*outer, 10, 20, 30, 40);
    auto box = outer->rect.in({{0, 0}, {1920, 1080}});
    EXPECT_EQ(box.corner, (Vec2{10, 40}));
    EXPECT_EQ(box.size, (Vec2{1880, 1020}));
    SetAnchor(*outer, AnchorPresets::BottomStretch, 5, 6);
    EXPECT_EQ(outer->rect.anchorMax, (Vec2{1, 1}));
    EXPECT_EQ(outer->rect.position, (Vec2{5, 6}));
    outer->add<Canvas>();
    // The outer box has a canvas of its own by now, and the search must go on past it.
    EXPECT_EQ(GetTopmostCanvas(inner), RootCanvas()->get<Canvas>());
    stage().input.screen = {960, 540};
    EXPECT_EQ(ScreenToCanvasPosition(*RootCanvas(), {480, 270}), Vec2());
    EXPECT_EQ(ScreenToCanvasPosition(*RootCanvas(), {0, 0}), (Vec2{-960, -540}));
    SetAnchor(*outer, AnchorPresets::MiddleCenter, 100, 50);
    SetPivot(*outer, PivotPresets::BottomLeft);
    resize(*outer, {40, 20});
    // The middle of the box is meant, not its pivot: 100 + 40 / 2 and 50 + 20 / 2.
    EXPECT_EQ(GetLocalRelativePosition(*outer, *RootCanvas()), (Vec2{120, 60}));
}

TEST_F(Screens, ThingsOfTheSceneHaveTheirPlaceOnACanvas) {
    stage().input.screen = {960, 540};
    auto eye = stage().create("eye")->add<Camera>();
    eye->orthographic = true;
    eye->orthographicSize = 5;
    // The camera sees 5 up and down and 5 * 16 / 9 to each side, so this is the lower left corner
    // of the view.
    Vec3 corner{-5 * 16 / 9.0f, -5, 10};
    EXPECT_LT(length(WorldToCanvasPosition(*RootCanvas(), corner) - Vec2{-960, -540}), 0.01f);
    auto sign = stage().create("sign");  // stands in the scene, and shows in its lower left corner
    sign->position = corner;
    sign->add<Canvas>()->mode = Canvas::Mode::World;
    EXPECT_LT(length(GetLocalRelativePosition(*sign, *RootCanvas()) - Vec2{-960, -540}), 0.01f);
    auto board = sign->addChild("board");
    ChangeLayersRecursively(sign, 7);
    EXPECT_EQ(board->layer, 7);
}
