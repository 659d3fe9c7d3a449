#include "tests/engine/screen_fixture.h"

using namespace pelagor;

static std::string names() {
    std::string all;
    for (auto& element : elementsOnScreen()) all += element.object->name() + " ";
    return all;
}

TEST_F(Screen, HigherOrdersAreInFrontAndNestedCanvasesFollowUnlessTheySort) {
    auto high = canvas("high", 2), low = canvas("low", 1);
    auto card = box("card", low, {}, {});
    canvas("copy", 25, card);
    box("icon", card, {}, {});
    canvas("inner", 99, high)->get<Canvas>()->sortsItself = false;
    box("last", high, {}, {});
    EXPECT_EQ(names(), "low card icon high inner last copy ");
}

TEST_F(Screen, AnElementStandsAtItsPixel) {
    stage().input.screen = {960, 540};
    auto root = canvas("canvas", 0);
    auto button = box("button", root, {100, 50}, {200, 80});
    EXPECT_EQ(worldPosition(*root), Vec3(480, 270));
    EXPECT_EQ(ownRect(*root).size, Vec2(1920, 1080));
    EXPECT_EQ(worldPosition(*button), Vec3(530, 295));
    root->add<Mask>();
    auto element = elementsOnScreen().back();
    EXPECT_EQ(element.bounds(), (Box{{480, 275}, {100, 40}}));
    EXPECT_EQ(element.toOwn({530, 300}), Vec2(0, 10));
    EXPECT_EQ(element.clip, (Box{{0, 0}, {960, 540}}));
}
