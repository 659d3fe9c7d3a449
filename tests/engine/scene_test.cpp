/*
 * Checks the scene in two ways. Questions of geometry, such as which pixel shows a point or what a
 * ray meets, are compared with numbers worked out by hand, while drawing is judged by taking a
 * picture and reading a few pixels. The fixture puts cameras and solids on the stage, and the
 * tests then move, recolour or switch them off and look again. Most colours are compared with each
 * other and not with fixed values, which leaves room for light and shade. The tests that take
 * pictures use a small screen of 160 by 90, whose middle is pixel 80, 45.
 */
#include "base/random.h"
#include "engine/driver/picture.h"
#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/camera_picture.h"
#include "engine/pictures/portrait.h"
#include "engine/pictures/quality.h"
#include "engine/pictures/renderers.h"
#include "engine/screens/backdrop.h"
#include "engine/screens/raw_image.h"
#include "engine/screens/scene_painter.h"
#include "engine/screens/screen_painter.h"
#include "tests/engine/stage_fixture.h"

#include <thread>

using namespace pelagor;

namespace {

struct Space : Engine {
    Space() { registerScene(); }
    Ref<Camera> camera(Vec3 position) {
        auto object = stage().create("camera");
        object->position = position;
        object->tag = "MainCamera";
        object->add<SceneCaster>();
        return object->add<Camera>();
    }
    Ref<Object> thing(const char* solid, Vec3 position) {
        auto object = stage().create(solid);
        object->position = position;
        auto shown = object->add<SolidRenderer>();
        // The text is parsed into a shape that is already in the list, so the list has to be told
        // afterwards that it changed.
        EXPECT_TRUE(Shape::parse(shown->shapes.emplace_back(), solid));
        shown->shapes.changed();
        object->add<Collider>();
        return object;
    }
};

// The limit is for the distance between the two points, not for each coordinate. A result that is
// not a number fails as well, since no comparison with it holds.
void expectNear(Vec3 a, Vec3 b) {
    EXPECT_LT(length(a - b), 0.01f) << a.x << ' ' << a.y << ' ' << a.z << " instead of "
                                    << b.x << ' ' << b.y << ' ' << b.z;
}

}  // namespace

TEST_F(Space, CamerasKnowWhichPixelShowsWhat) {
    auto eye = camera({0, 0, -10});
    eye->fieldOfView = 90;
    // With a field of view of 90 degrees, half the height seen at distance 10 is 10, so a point 10
    // up lies on the upper edge of the screen. The third number is the distance from the camera.
    expectNear(eye->toScreen({0, 10, 0}), {960, 1080, 10});
    expectNear(eye->toViewport({0, -5, 0}), {0.5f, 0.25f, 10});
    expectNear(eye->toWorld({960, 1080, 10}), {0, 10, 0});
    expectNear(eye->rayThrough({960, 1080}).direction, normal({0, 1, 1}));
    EXPECT_LE(eye->toScreen({0, 0, -20}).z, 0);
    EXPECT_FALSE(pixelOf({0, 0, -20}));
    eye->orthographic = true;
    // The size is half the height in units: 1080 pixels for 10.8 units make 100 pixels for each. A
    // step of 1 to the side and up thus leads from 960, 540 to 1060, 640, however far away the
    // point is.
    eye->orthographicSize = 5.4f;
    expectNear(eye->toScreen({1, 1, 90}), {1060, 640, 100});
    expectNear(eye->toWorld({1060, 640, 10}), {1, 1, 0});
    expectNear(eye->rayThroughView({0.5f, 1}).origin, {0, 5.4f, -10});
    eye->object()->tag = "";
    EXPECT_FALSE(mainCamera());
    EXPECT_EQ(currentCamera(), eye);
}

TEST_F(Space, WhatAWideScreenShowsANarrowOneShowsToo) {
    auto eye = camera({0, 0, -10});
    // This point lies 20 pixels from the right edge of a screen of 1920 by 1080. On screens that
    // are no wider in proportion it has to keep its share of the width, 1900 of 1920.
    Vec3 aside = eye->toWorld({1900, 540, 10});
    for (Vec2 screen : {Vec2{1024, 768}, Vec2{1080, 1920}, Vec2{1280, 720}}) {
        stage().input.screen = screen;
        EXPECT_NEAR(eye->toScreen(aside).x, screen.x * 1900 / 1920, 0.1f);
    }
    stage().input.screen = {2340, 1080};
    EXPECT_NEAR(eye->toScreen(aside).x, 1170 + 940, 0.1f) << "the height decides";
}

TEST_F(Space, RaysMeetTheNearestThingAsItStandsNow) {
    auto near = thing("box 2 2 2", {0, 0, 5}), far = thing("ball 2", {0, 0, 9});
    // Turned by 45 degrees, the box points an edge at the ray. That edge is half a diagonal, the
    // root of 2, in front of the middle at 5.
    near->rotation = Quat::euler({0, 45, 0});
    // The direction is 2 long on purpose: the distance must come out in units of the world and not
    // in lengths of the direction.
    auto hit = ray({0, 1, 0}, {0, 0, 2});
    EXPECT_EQ(hit.object, near);
    EXPECT_NEAR(hit.distance, 5 - std::sqrt(2.0f), 0.001f);
    near->position.x = 10;
    EXPECT_EQ(ray({0, 1, 0}, {0, 0, 1}).object, far);
    // The ball is 2 across and its middle is 9 away, so its surface begins at 8, just beyond this
    // reach.
    EXPECT_FALSE(ray({0, 1, 0}, {0, 0, 1}, 7.5f).object) << "too far away";
    EXPECT_FALSE(ray({0, 1, 0}, {0, 0, 1}, INFINITY, 1 << 11).object) << "on another layer";
    far->get<Collider>()->setOn(false);
    EXPECT_FALSE(ray({0, 1, 0}, {0, 0, 1}).object);
}

TEST_F(Space, CollidersHaveShapesOfTheirOwn) {
    auto object = stage().create("area");
    object->position = {10, 0, 0};
    object->scale = {2, 2, 2};
    auto collider = object->add<Collider>();
    // Scale and position apply to the points: the corners come to lie at 10, 0 and 12, 0 and 10,
    // 2. On the slanted side the offsets from 10, 0 add up to 2, so 0.9 + 0.9 is inside and 1.1 +
    // 1.1 is outside.
    collider->points = {{0, 0}, {1, 0}, {0, 1}};
    EXPECT_TRUE(collider->has({10.9f, 0.9f}));
    EXPECT_FALSE(collider->has({11.1f, 1.1f}));
    collider->points.clear();
    // The scale doubles the radius to 2, so the ray from -9 meets the ball at -2, after 7.
    collider->radius = 1;
    EXPECT_NEAR(ray({10, 0, -9}, {0, 0, 1}).distance, 7, 0.001f);
    collider->radius = 0;
    // The centre is scaled too: it moves to 6, and the box, now 2 deep, begins at 5. From -9 that
    // is 14.
    collider->center = {0, 0, 3};
    collider->size = {1, 1, 1};
    EXPECT_NEAR(ray({10, 0, -9}, {0, 0, 1}).distance, 14, 0.001f);
}

TEST_F(Space, OfTwoSurfacesInOnePlaceTheLaterOneShows) {
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -10});
    auto first = thing("box 1 1 1 #ff0000", {});
    thing("box 1 1 1 #0000ff", {});
    auto middle = [] { return unpack(takePicture().at(80, 45)); };
    EXPECT_GT(middle().b, 2 * middle().r);
    // The order on the stage decides between surfaces at the same depth, so moving the older box
    // lets it show without making anything anew.
    first->moveToFront();
    EXPECT_GT(middle().r, 2 * middle().b);
}

TEST_F(Space, TheFingerReachesWhatTheCameraShows) {
    camera({0, 1, -10});
    auto house = thing("box 2 2 2", {0, 0, 0});
    int clicks = 0;
    (*house->add<EventTrigger>())[PointerKind::Click] += always([&](PointerData& data) {
        ++clicks;
        expectNear(data.hit.point, {0, 1, -1});
    });
    // A click needs both the press and the release, each seen by a step of its own. The finger is
    // in the middle of the screen, where the camera looks straight at the front of the box, at
    // height 1 and depth -1.
    for (auto phase : {Touch::Began, Touch::Ended}) {
        stage().input.touch(1, phase, {960, 540});
        stage().step(0.02f);
    }
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(stage().input.isOverControl);
}

TEST_F(Space, WhoAsksForMaterialsGetsItsOwn) {
    auto first = thing("box 1 1 1 gold", {});
    auto second = stage().instantiate(first)->get<SolidRenderer>();
    // The copy shares its material with the first box until this call, which gives it one of its
    // own. From then on it shows that one, while its shared materials are still those of the first
    // box, which stays gold.
    auto gold = second->materials().front();
    gold->set("_BaseColor", Color());
    EXPECT_EQ(second->shownMaterials().front(), gold);
    EXPECT_EQ(second->sharedMaterials(), first->get<Renderer>()->shownMaterials());
    EXPECT_EQ(first->get<Renderer>()->shownMaterials().front()->get<Color>("_BaseColor"), Color::named("gold"));
}

TEST_F(Space, SolidThingsShowWhatIsNearest) {
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -4});
    thing("box 1 1 1 leaf", {0, 0, 1});
    auto red = thing("box 1 1 1 red", {0, 0, 0});
    auto middle = [] { return unpack(takePicture().at(80, 45)); };
    EXPECT_GT(middle().r, middle().g);
    // This box has the material to itself, so the new colour shows in the next picture and the
    // other box isn't touched.
    red->get<Renderer>()->materials().front()->set("_BaseColor", Color::named("leaf"));
    EXPECT_LT(middle().r, middle().g);
    red->setOn(false);
    EXPECT_LT(middle().r, middle().g);
}

TEST_F(Space, ScenesMayBeDrawnCoarserOrFinerThanTheScreen) {
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -4});
    thing("box 1 1 1 red", {0, 0, 0});
    // Whatever the scale, the picture is read at the pixels of the screen: the box in the middle
    // and the sky in a corner. The last round leaves the scale at 1.
    for (float scale : {0.7f, 1.5f, 1.0f}) {
        quality.renderScale = scale;
        auto& picture = takePicture();
        EXPECT_GT(unpack(picture.at(80, 45)).r, 2 * unpack(picture.at(80, 45)).b) << scale;
        EXPECT_LT(unpack(picture.at(158, 2)).r, unpack(picture.at(158, 2)).b) << "the sky, " << scale;
    }
}

TEST_F(Space, CamerasDrawIntoPicturesThatImagesShow) {
    stage().input.screen = {160, 90};
    auto eye = camera({0, 0.5f, -4});
    auto screen = stage().create("screen");
    screen->add<Canvas>();
    auto image = screen->addChild("image")->add<RawImage>();
    image->object()->rect.sizeDelta = {1920, 1080};
    image->object()->rect.placed = true;
    // One picture serves as the target of the camera and as the source of the image. The image
    // covers the whole canvas, so the box appears on the screen only by way of it.
    eye->texture = image->texture = std::make_shared<CameraPicture>(40, 40);
    auto box = thing("box 1 1 1 red", {0, 0, 0});
    // The order matters here: taking the picture of the screen also fills the camera's own
    // picture, which is read after that.
    auto picture = takePicture(), seen = image->texture->read();
    EXPECT_EQ(seen.at(0, 0) >> 24, 0u) << "nothing there";
    EXPECT_GT(unpack(seen.at(20, 20)).r, 0.5f);
    EXPECT_GT(unpack(picture.at(80, 45)).r, 0.5f);
    EXPECT_TRUE(castAll({80, 45}).front().object == image->object());
    // A camera with a picture of its own counts in the pixels of that picture, so its middle is
    // 20, 20 and not 80, 45.
    EXPECT_EQ(eye->object()->get<SceneCaster>()->hitsAt({20, 20}).front().object, box);
}

TEST_F(Space, ACameraMayBringItsOwnLight) {
    stage().input.screen = {160, 90};
    stage().create("night")->add<Scenery>()->time = Daytime::Night;
    auto eye = camera({0, 0.5f, -4});
    thing("box 1 1 1 red", {});
    auto red = [&] {
        // Each measurement gets a fresh picture, so nothing drawn in an earlier light can be read
        // again.
        eye->texture = std::make_shared<CameraPicture>(40, 40);
        takePicture();
        return unpack(eye->texture->read().at(20, 20)).r;
    };
    float dark = red();
    eye->object()->add<Scenery>()->time = Daytime::Noon;
    EXPECT_GT(red(), 1.5f * dark);
    // Without a texture the camera draws to the screen again, and without its own scenery it falls
    // back on that of the stage. The red must then match the first measurement to within 0.02.
    eye->texture = nullptr;
    eye->object()->get<Scenery>()->remove();
    EXPECT_NEAR(unpack(takePicture().at(80, 45)).r, dark, 0.02f) << "the night is still there";
}

TEST_F(Space, WhatAStackShowsIsInFront) {
    stage().input.screen = {160, 90};
    auto eye = camera({0, 0.5f, -4});
    thing("box 1 1 1 red", {0, 0, 0});
    auto behind = thing("box 3 3 1 leaf", {0, -1, 2});
    behind->layer = 11;
    // The mask has one bit for each layer. This camera sees layer 0 alone, and the second one sees
    // layer 11 alone, so neither draws the other's box.
    eye->cullingMask = 1;
    auto second = stage().create("second");
    second->position = {0, 0.5f, -4};
    auto over = second->add<Camera>();
    over->overlay = true;
    over->cullingMask = 1 << 11;
    auto middle = [] { return unpack(takePicture().at(80, 45)); };
    EXPECT_GT(middle().r, middle().g);
    // Until now the overlay camera added nothing to the picture. In the stack it is drawn over the
    // first, so the green box covers the red one though it stands farther away.
    eye->stack = {over};
    EXPECT_LT(middle().r, middle().g);
}

TEST_F(Space, ACameraKeepsItsThingsWhenTheNextOneHasMany) {
    stage().input.screen = {160, 90};
    // Each camera has a layer to itself, and the second has the greater depth. What the first one
    // draws must outlast the growth of the room that the second one needs.
    for (int layer : {0, 11}) {
        auto eye = camera({0, 0.5f, -4});
        eye->cullingMask = 1 << layer;
        eye->depth = float(layer);
    }
    thing("box 1 1 1 red", {});

    std::string many = "ball 1 leaf sides 28";  // more corners than there is room for at first
    for (int i = 0; i < 1000; ++i) many += " at 0 0 " + std::to_string(2 * i);
    thing(many.c_str(), {0, 0, 2})->layer = 11;

    auto picture = takePicture();
    EXPECT_GT(unpack(picture.at(70, 45)).r, 0.5f);
}

TEST_F(Space, ParticlesAreLightsSparksStarsOrRings) {
    chance() = Random(1);  // always the same spark: one that flies straight at the eye would look short
    auto seen = [](auto&& change) {  // the size of what is woven after a tenth of a second
        auto object = stage().create("burst");
        auto particles = object->add<ParticleSystem>();
        particles->playsAtStart = false;
        particles->count = 1;
        particles->speed = 10;
        particles->size = 2;
        // The change comes before play, and playing at the start is off, so the one particle is
        // born with the changed settings.
        change(*particles);
        particles->play();
        stage().step(0.1f);
        Veil::Cloth cloth;
        particles->weave(cloth, {}, {1, 0, 0}, {0, 1, 0});
        // A particle may be woven as corners or as sparks, so both go into one box. A spark
        // reaches from its middle both ways along two directions, which makes four ends.
        Bounds all;
        for (auto& vertex : cloth.vertices) all.add(vertex.at);
        for (auto& spark : cloth.sparks)
            for (float end : {-1.0f, 1.0f}) {
                all.add(spark.at + spark.along * end);
                all.add(spark.at + spark.aside * end);
            }
        stage().destroy(object);
        return all.size();
    };
    // The border of 3 lies just above 2.83, the diagonal of a square with sides of 2. A light or a
    // star stays below it, and only a stretched spark is longer.
    EXPECT_LT(length(seen([](auto&) {})), 3);
    EXPECT_GT(length(seen([](auto& p) { p.stretch = 1; })), 3);
    EXPECT_LT(length(seen([](auto& p) { p.spikes = 5; })), 3);
    Vec3 ring = seen([](auto& p) { p.ring = true; });
    EXPECT_EQ(ring.y, 0) << "it lies on the ground";
    EXPECT_GT(ring.x, 0.1f);
}

TEST_F(Space, SparksGoOnInPausesIfTheyAreToldTo) {
    auto goesOn = [](bool inPauses) {
        auto particles = stage().create("sparks")->add<ParticleSystem>();
        particles->inPauses = inPauses;
        stage().step(0.1f);
        // With game time standing still, three steps of a second pass in real time alone.
        // Particles that go on in pauses have ended by then, the others still play.
        stage().timeScale = 0;
        for (int i = 0; i < 3; ++i) stage().step(1);
        stage().timeScale = 1;
        return !particles->isPlaying();
    };
    EXPECT_TRUE(goesOn(true));
    EXPECT_FALSE(goesOn(false));
}

TEST_F(Space, WhatClipsMakeTinyIsLeftOutWithItsOutline) {
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -4});
    // This has to be a copy, because later pictures are compared with it down to the last byte.
    auto before = takePicture().data;
    auto ball = thing("ball 1 red", {});
    outline(*ball);
    EXPECT_NE(takePicture().data, before);
    ball->scale = Vec3(0.001f);
    EXPECT_EQ(takePicture().data, before);
}

TEST_F(Space, APictureWaitsForMeshesThatAnotherThreadMakes) {
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -4});
    thing("ball 1 red", {});
    Painter painter(Painter::Shows::Motion);
    // What is lacking is known only for the painting just made, so each try takes a step and
    // paints everything again.
    auto isShown = [&] {
        stage().step(0.01f);
        painter.begin(stage().input.screen);
        paintStage(painter);
        return !painter.lacks();
    };
    EXPECT_FALSE(isShown());
    while (!isShown()) std::this_thread::yield();
}

TEST_F(Space, StandsStillBehindAWindow) {
    registerControls();
    stage().input.screen = {160, 90};
    camera({0, 0.5f, -4});
    auto ball = thing("ball 1 red", {});
    auto screen = stage().create("screen");
    screen->add<Canvas>();
    auto backdrop = screen->addChild("backdrop");
    backdrop->add<Backdrop>();
    backdrop->rect.placed = true;
    RenderTarget target(160, 90, 1, false);
    Painter painter(Painter::Shows::Motion);
    auto changes = [&] {  // whether the picture changes when the ball moves
        ball->position.x += 0.1f;
        bool drawn = false;
        // Meshes may still be missing in the first rounds, so it paints until the picture is
        // whole. The answer is that of the last round.
        do {
            stage().step(0.01f);
            painter.begin(stage().input.screen);
            paintStage(painter);
            target.begin();
            drawn = painter.end();
        } while (!painter.isWhole());
        return drawn;
    };
    changes();
    backdrop->rect.sizeDelta = {900, 1080};
    EXPECT_TRUE(changes()) << "beside a narrow one it can be seen well";
    backdrop->rect.sizeDelta = {1920, 1080};
    // One picture is let through after the window has grown to cover the screen. From then on a
    // moving ball must not cause another.
    changes();
    EXPECT_FALSE(changes());
    backdrop->setOn(false);
    EXPECT_TRUE(changes());
}

TEST_F(Space, PortraitsShowOneThingAloneInItsOwnLight) {
    // This reference points into the shapes of an object that stays on the stage, so it remains
    // valid after the handle used here is gone.
    auto& ball = thing("ball 2 red", {})->get<SolidRenderer>()->shapes.mesh();
    Solid things[] = {{&ball, &ball.materials, {}}};
    // At 20 pixels for a unit, a ball 2 across is 40 pixels high, which is the whole picture. It
    // covers 20 to 60 from left to right, so the corners stay empty.
    View view{.eye = {0, 1, -2}, .right = {1, 0, 0}, .up = {0, 1, 0}, .forward = {0, 0, 1},
              .middle = {40, 20}, .zoom = 20, .perspective = false};
    auto picture = drawPortrait(things, view, {80, 40});
    EXPECT_EQ(picture.at(2, 2), 0u) << "nothing there";
    EXPECT_EQ(picture.at(40, 20) >> 24, 255u);
    EXPECT_EQ(picture.at(40, 2) >> 24, 255u) << "it fills the height";
    // Both points are equally far from the middle on opposite sides, so only the direction of the
    // light can make them differ.
    EXPECT_GT(unpack(picture.at(33, 13)).r, unpack(picture.at(47, 27)).r) << "lit from the upper left";
}

TEST_F(Space, CopiesAreScatteredAlikeInEachBox) {
    Shape rain;
    ASSERT_TRUE(Shape::parse(rain, "ball 0.1 scatter 30 10 8 6 1 at 0 0 0 at 1 8 0"));
    // Two places with 30 copies each make 60. The second half repeats the first in the same order,
    // shifted by the second place.
    ASSERT_EQ(rain.at.size(), 60u);
    Bounds box;
    for (int i = 0; i < 30; ++i) {
        expectNear(rain.at[i + 30] - rain.at[i], {1, 8, 0});
        box.add(rain.at[i]);
    }
    // Thirty random points seldom reach the walls, so the size and the centre of their box are
    // only roughly those that the text asks for. The box stands on its place, hence a centre at
    // half of 8.
    EXPECT_LT(length(box.size() - Vec3{10, 8, 6}), 2);
    EXPECT_LT(length(box.center() - Vec3{0, 4, 0}), 1);
}

TEST_F(Space, AllModelsOfTheGameHaveTheirShapes) {
    for (auto& file : stage().assets.builtIn.names("models")) {
        // The name is what lies between the first slash and the last dot: models/boat.txt would
        // become boat.
        auto name = file.substr(file.find('/') + 1, file.rfind('.') - file.find('/') - 1);
        auto model = stage().assets.load<Object>(name);
        ASSERT_TRUE(model) << name;
        eachBelow(model, Among::All, [&](Object& o) {
            if (auto shown = o.get<SolidRenderer>())
                for (auto& shape : shown->shapes) {
                    // Each shape gets a mesh of its own, or an empty one would go unnoticed among
                    // its neighbours.
                    Shapes alone;
                    alone.push_back(shape);
                    EXPECT_FALSE(alone.mesh().triangles.empty()) << name << ": " << o.name() << ": " << shape.text;
                }
        });
    }
}
