/*
 * Checks the arithmetic under movement: turns, smoothing, easing curves and places within places.
 * Most tests compare with numbers that can be worked out by hand, and vectors go through
 * expectNear(), which allows a distance of 0.001 for rounding. Only the last test needs a stage,
 * because places add up along the parents of an object.
 */
#include "engine/motion/easing.h"
#include "engine/objects/space.h"
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

static void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(length(a - b), 0.001f) << a.x << ' ' << a.y << ' ' << a.z; }

TEST(Geometry, TurnsGoAboutZThenXThenY) {
    expectNear(Quat::euler({30, 0, 0}) * Vec3(0, 0, 1), {0, -0.5f, 0.8660f});  // looks down
    expectNear(Quat::euler({0, 90, 0}) * Vec3(0, 0, 1), {1, 0, 0});
    expectNear(Quat::euler({0, 0, 90}) * Vec3(1, 0, 0), {0, 1, 0});
    // With x at 90, y and z turn about the same axis and can't be told apart. The last row has z =
    // 0, so that there is one expected way to read it back.
    for (Vec3 degrees : {Vec3(20, 300, 45), Vec3(340, 10, 200), Vec3(90, 30, 0)})
        expectNear(Quat::euler(degrees).euler(), degrees);

    expectNear(Quat::look({1, 0, 0}) * Vec3(0, 0, 1), {1, 0, 0});
    EXPECT_EQ(Quat::look({}), Quat());
    // A sixth of pi is 30 degrees, the most it may turn of the 90.
    expectNear(Quat::towards({}, Quat::euler({0, 90, 0}), 3.14159265f / 6).euler(), {0, 30, 0});
}

TEST(Geometry, ValuesGetSmoothlyToTheirEnds) {
    float speed = 0;
    EXPECT_NEAR(damped(0.0f, 1.0f, speed, 0.1f, 1.0f / 60), 0.04446f, 0.00001f);
    // The speed is handed back through the reference, and the next call goes on from it; a fresh 0
    // each frame would start the movement anew.
    EXPECT_NEAR(speed, 4.7777f, 0.001f);
    // Up to 2, back to 0, and one more: 5 is 4 for the round trip and 1.
    EXPECT_FLOAT_EQ(pingPong(5, 2), 1);
    EXPECT_FLOAT_EQ(moveTowards(0.0f, -3.0f, 2), -2);
    const Curve curve{{0, 0}, {1, 2}, {2, 0}};
    EXPECT_FLOAT_EQ(valueAt(curve, -1), 0);
    EXPECT_FLOAT_EQ(valueAt(curve, 1), 2);
    // A straight line would give exactly 1 here; the curve bulges above it.
    EXPECT_GT(valueAt(curve, 0.5f), 1);
    EXPECT_FLOAT_EQ(valueAt(curve, 9), 0);
}

TEST(Geometry, CurvesMeetTheirEndsAndTheirMiddle) {
    for (int code = 0; code < 32; ++code) {
        auto curve = Easing(code);
        // Exact, not near: times outside the range are held at the ends, and what is moved must
        // arrive precisely.
        EXPECT_EQ(ease(curve, 2.0f, 5.0f, -1), 2) << code;
        EXPECT_EQ(ease(curve, 2.0f, 5.0f, 1), 5) << code;
        EXPECT_NEAR(easedPart(curve, 0.001f), 0, 0.07f) << code;  // no jump at either end
        // The tolerance leaves room for steep ends: CircIn at 0.999 is about 0.955.
        EXPECT_NEAR(easedPart(curve, 0.999f), 1, 0.07f) << code;
    }

    // Values from the formulas, such as 1 - sqrt(1 - 0.36) = 0.2 for CircIn at 0.6. BackIn is
    // below 0 and ElasticOut above 1 on purpose, so parts must not be clamped in general.
    struct { Easing curve; float t, part; } known[] = {
        {Easing::QuadIn, 0.5f, 0.25f},     {Easing::QuadOut, 0.5f, 0.75f},
        {Easing::QuintIn, 0.5f, 0.03125f}, {Easing::Linear, 0.3f, 0.3f},
        {Easing::SineInOut, 0.5f, 0.5f},   {Easing::CircIn, 0.6f, 0.2f},
        {Easing::ExpoOut, 0.1f, 0.5f},     {Easing::BounceOut, 0.5f, 0.765625f},
        {Easing::BackIn, 0.5f, -0.0877f},  {Easing::ElasticOut, 0.5f, 1.0156f}};
    for (auto& row : known) EXPECT_NEAR(easedPart(row.curve, row.t), row.part, 0.0001f) << int(row.curve);
    // There and back in one run: the far end is reached at half the time, and 1 is the start
    // again.
    EXPECT_EQ(easeBack(Easing::BackOut, 1.0f, 3.0f, 0.5f), 3);
    EXPECT_EQ(easeBack(Easing::BackOut, 1.0f, 3.0f, 1), 1);
}

TEST_F(Engine, PlacesAddUpFromTheRoot) {
    auto cart = stage().create("cart"), wheel = stage().create("wheel", cart);
    cart->position = {10, 0, 0}, cart->rotation = Quat::euler({0, 90, 0}), cart->scale = {2, 2, 2};
    wheel->position = {0, 0, 1};
    // The turned cart leads z along x, and its scale doubles it: 10 + 2 * 1 = 12.
    expectNear(worldPosition(*wheel), {12, 0, 0});
    expectNear(toOwn(*cart, {12, 0, 0}), {0, 0, 1});
    setWorldPosition(*wheel, {10, 4, 0});
    expectNear(wheel->position, {0, 2, 0});
    lookAt(*wheel, {10, 4, 7});
    expectNear(forward(*wheel), {0, 0, 1});
    move(*wheel, {0, 0, 3});
    // 3 units in the world: the doubled scale of the cart doesn't stretch the move to 6.
    expectNear(worldPosition(*wheel), {10, 4, 3});
}
