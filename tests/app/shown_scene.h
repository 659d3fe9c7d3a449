// A new player on one of the game's scenes, as it is shown and as the local servers judge it, without a line between them.
//
//     TEST_F(ShownScene, …) {
//         enter(makeScene(ENUM_UIScene::TroopConfig));
//         play(1);                 // seconds
//         press("btn_Fight");
#pragma once
#include "app/game.h"
#include "app/scenes.h"
#include "core/engine_clock.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "tests/engine/blemishes.h"
#include "tests/engine/finger.h"
#include "tests/servers/new_player.h"
#include "ui/escape_handler.h"

namespace pelagor {

struct ShownScene : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::shared_ptr<ISceneState> state;

    ShownScene() {
        registerComponents();
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        auto lasting = theStage.create("System");
        lasting->add<MonoUI_System_EscapeHandler>();
        theStage.survive(lasting.get());
    }
    ~ShownScene() override {
        if (state) state->StateEnd();
        PGTime::SetTimeBridge(nullptr);
    }

    void enter(std::shared_ptr<ISceneState> next) {
        ASSERT_TRUE(open(next->SceneName));
        state = std::move(next);
        state->StateBegin();
        play(0.1f);
    }
    void play(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            state->StateUpdate();
            theStage.step(1 / 30.0f);
        }
    }
    void touch(std::string_view name) {  // what the player sees there
        auto control = stage().findAnywhere(name);
        ASSERT_TRUE(control) << name;
        tap(*control);
        play(0.1f);
    }
    static bool sees(std::string_view words) {
        return std::ranges::any_of(elementsOnScreen(), [&](auto& element) {
            auto text = element.object->template get<Text>();
            return element.alpha > 0 && text && text->text->find(words) != std::string::npos;
        });
    }
    std::string read(std::string_view name) { return stage().findAnywhere(name)->get<Text>()->text; }
    void touch(Touch::Phase phase, Vec2 pixel, int finger = 1) {
        theStage.input.touch(finger, phase, pixel);
        play(0.03f);
    }
    static Vec2 middleOf(const Object& element) { return toWorld(element, ownRect(element).center()).xy(); }
};

}  // namespace pelagor
