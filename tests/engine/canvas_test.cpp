/*
 * Checks where elements land on the screen: in which order they are drawn, which pixels they cover
 * and which one a finger meets first. The tests build small trees with canvas() and box() of the
 * fixture, then ask elementsOnScreen(), which lists from back to front, or castAll(), which begins
 * with the foremost. The last test paints a picture instead and looks at its pixels.
 */
#include "engine/driver/picture.h"
#include "engine/pictures/camera.h"
#include "engine/screens/mesh_graphic.h"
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
    // "copy" sorts itself, so its 25 lifts it out of "low" and in front of everything. "inner"
    // doesn't, so its 99 counts for nothing and it keeps its place among the children of "high".
    EXPECT_EQ(names(), "low card icon high inner last copy ");
}

TEST_F(Screen, AnElementStandsAtItsPixel) {
    stage().input.screen = {960, 540};
    auto root = canvas("canvas", 0);
    auto button = box("button", root, {100, 50}, {200, 80});
    EXPECT_EQ(worldPosition(*root), Vec3(480, 270));
    EXPECT_EQ(ownRect(*root).size, Vec2(1920, 1080));
    // The canvas stays 1920 units wide on 960 pixels, so a unit is half a pixel: {100, 50} becomes
    // {50, 25}, added to the middle at {480, 270}.
    EXPECT_EQ(worldPosition(*button), Vec3(530, 295));
    root->add<Mask>();
    auto element = elementsOnScreen().back();
    EXPECT_EQ(element.bounds(), (Box{{480, 275}, {100, 40}}));
    // Five pixels above the middle of the button are ten of its own units.
    EXPECT_EQ(element.toOwn({530, 300}), Vec2(0, 10));
    EXPECT_EQ(element.clip, (Box{{0, 0}, {960, 540}}));
}

TEST_F(Screen, ACanvasInTheWorldStandsWhereTheCameraShowsIt) {
    auto camera = stage().create("camera");
    camera->position = {46, 24, 0};
    camera->add<Camera>()->orthographic = true;
    camera->get<Camera>()->orthographicSize = 54;  // ten pixels a unit
    auto sign = canvas("sign", 99);
    sign->get<Canvas>()->mode = Canvas::Mode::World;
    sign->position = {20, 0, 5};
    sign->scale = {0.1f, 0.1f, 0.1f};
    sign->rect.sizeDelta = {200, 100};
    auto button = box("button", sign, {50, 0}, {40, 40});
    box("front", canvas("screen", 0), {}, {});
    // A canvas in the world comes before those of the screen, whatever their orders: 99 is still
    // behind 0.
    EXPECT_EQ(names(), "sign button screen front ");
    // The button's middle is at x = 20 + 50 * 0.1 = 25, which is 21 units left of the camera: 960
    // - 210 = 750. In height it is 540 - 240 = 300. Its 40 units shrink to 4 in the world, which
    // are 40 pixels again.
    EXPECT_EQ(elementOf(*button)->bounds(), (Box{{730, 280}, {40, 40}}));
    EXPECT_EQ(castAll({750, 300}).front().object, button);
    sign->position.z = -5;  // behind the camera
    EXPECT_EQ(names(), "screen front ");
}

TEST_F(Screen, AShapeOfItsOwnIsDrawn) {
    struct Triangle : MeshGraphic {
        void Rebuild(Mesh& mesh, const Box& rect) const override {
            mesh.vertices = {rect.corner, rect.corner + Vec2{rect.size.x, 0}, rect.corner + Vec2{0, rect.size.y}};
            mesh.triangles = {0, 1, 2};
        }
    };
    stage().input.screen = {320, 180};
    auto object = stage().create("triangle", canvas("canvas", 0));
    moveTo(*object, {1, 0});
    object->add<Placement>()->size = {600, 600};
    object->add<Triangle>()->color = Color{1, 0, 0};
    auto picture = takePicture();
    EXPECT_EQ(picture.at(150, 100) & 0xFFFFFF, 0xFF0000u);
    // Six units make a pixel here, so the rect is 100 pixels wide around the middle. Both points
    // lie within it, but this one is beyond the long side of the triangle; a plain filled box
    // would fail.
    EXPECT_NE(picture.at(180, 60) & 0xFFFFFF, 0xFF0000u);
}
