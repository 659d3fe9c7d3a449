// A new player on one of the game's scenes, as it is shown and as the local servers judge it, without a line between
// them.
//
//     TEST_F(ShownScene, …) {
//         enter(MakeScene(ENUM_UIScene::TroopConfig));
//         play(1);                 // seconds
//         press("btn_Fight");
#pragma once
#include "app/scenes.h"
#include "core/engine_clock.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/objects/space.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "tests/app/blemishes.h"
#include "tests/engine/finger.h"
#include "tests/servers/new_player.h"

#include <gtest/gtest.h>

namespace pelagor {

struct ShownScene : testing::Test {
    Stage theStage;
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::shared_ptr<ISceneState> state;

    ShownScene();
    ~ShownScene() override;

    void enter(std::shared_ptr<ISceneState> next);
    void play(float seconds);
    void touch(std::string_view name);  // what the player sees there
    void touch(Touch::Phase phase, Vec2 pixel, int finger = 1);
    static bool sees(std::string_view words);
    static bool shows(std::string_view name);  // an object that is active
    static bool hears(std::string_view sound);
    static std::string read(std::string_view name);
    static Vec2 middleOf(const Object& element);
};

}  // namespace pelagor
