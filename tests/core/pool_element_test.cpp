/*
 * Checks objects that are reused through a pool: how they return to a home object with their first
 * looks restored, and how the visible kind turns to the camera when shown. Each test builds a
 * small stage and calls the elements directly.
 */
#include "core/pool_element.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"

#include <gtest/gtest.h>

using namespace pelagor;

TEST(PoolElements, GoHomeAsTheyWereOrStayWhereTheyAre) {
    Stage theStage{CONTENT};
    auto home = stage().create("home"), away = stage().create("away");
    away->addChild("arrow")->scale = {2, 2, 2};
    auto trail = childAt(away, 0)->add<TrailRenderer>();
    trail->startWidth = 0.3f;
    // The element remembers scale and trail width from the moment it is added, 2 and 0.3. The
    // later 5 and 1 are undone on return.
    auto arrow = childAt(away, 0)->add<PoolElement>();
    arrow->object()->scale = {5, 5, 5};
    trail->startWidth = 1;
    home->setOn(false);
    // A home that is switched off takes nothing back, and the arrow keeps its parent.
    EXPECT_FALSE(arrow->ReturnTo(home));
    EXPECT_EQ(arrow->object()->parent(), away);
    home->setOn(true);
    arrow->Pool = always([&](PoolElement& element) { element.ReturnTo(home); });
    arrow->Release();
    EXPECT_EQ(arrow->object()->parent(), home);
    EXPECT_EQ(arrow->object()->scale, Vec3(2, 2, 2));
    EXPECT_EQ(trail->startWidth, 0.3f);
    EXPECT_FALSE(arrow->object()->isOn());
    // Without a pool to go to, a released object is destroyed, and the handle turns empty.
    arrow->Pool = {};
    arrow->Release();
    EXPECT_FALSE(arrow);
}

TEST(PoolElements, FaceTheCameraWhenTheyAppear) {
    Stage theStage{CONTENT};
    auto camera = stage().create("camera");
    camera->add<Camera>();
    camera->rotation = Quat::euler({30, 90, 0});
    auto text = stage().create("text")->add<Mono_PoolElement>();
    text->Show();  // it is visible from the start
    EXPECT_EQ(text->object()->rotation, Quat());
    // Turning to the camera happens on the change from hidden to visible, so it takes a Hide
    // first.
    text->Hide();
    text->Show();
    EXPECT_EQ(text->object()->rotation, camera->rotation);
    EXPECT_TRUE(text->ReturnTo(stage().create("home")) && !text->IsVisible);
}
