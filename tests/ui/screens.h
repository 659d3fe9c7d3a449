// A stage with the game's own screens and texts.
#pragma once
#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "config/all_tables.h"
#include "core/engine_clock.h"
#include "core/game_message.h"
#include "data/data_center.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/renderers.h"
#include "engine/screens/controls.h"
#include "engine/screens/scene_painter.h"
#include "tests/config/table_files.h"
#include "tests/engine/finger.h"
#include "ui/components.h"
#include "ui/escape_handler.h"
#include "ui/root_canvas.h"

#include <gtest/gtest.h>

namespace pelagor {

// Base of the screen tests. Callbacks write into told, a test plays time or presses something, and
// heard() hands over what was written since the last call.
struct Screens : testing::Test {
    std::string told;  // before the stage: its last callbacks still write here
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    Ref<MonoUI_System_EscapeHandler> escape;

    Screens() {
        stage().assets.add(std::make_shared<Container>(PACKS));  // with all sounds
        registerControls();
        registerScene();
        RegisterScreenParts();
        PGTime::SetTimeBridge(&clock);
        PGGameMessage::Texts texts;
        for (auto& item : Json::read(CONTENT "/messages.json").items)
            texts[*parseNumber<std::int64_t>(item.name)] = item.text;
        PGGameMessage::Add(std::move(texts));
        // The list is shared by all tests, so names left by an earlier one would fail this one.
        missingChildren().clear();
        escape = stage().create("Hub")->add<MonoUI_System_EscapeHandler>();
        // Without this the hub would go with the scene at the first change.
        stage().survive(escape->object());
    }
    ~Screens() override {
        // The clock is a member and about to go, so the bridge must not point at it any longer.
        PGTime::SetTimeBridge(nullptr);
        PGDataCenter::Release();
        EXPECT_EQ(missingChildren(), std::vector<std::string>()) << "looked up, but not in the asset";
    }

    void play(float seconds, float frame = 0.05f) {
        // Rounds to whole steps: 0.1 seconds are two steps of 0.05, while 0.02 seconds are none.
        for (int i = int(seconds / frame + 0.5f); i > 0; --i) stage().step(frame);
    }
    void back() {
        stage().input.back();
        stage().step(0.05f);
    }
    void press(std::string_view name) {
        auto button = stage().findAnywhere(name);
        // Leaves only this function; the test itself goes on after the failure.
        ASSERT_TRUE(button) << name;
        pelagor::press(button);
    }
    static void load(const ConfigTableBase& table, const std::string& text) {
        TableFiles files;
        ASSERT_TRUE(files.load(const_cast<ConfigTableBase&>(table), text));
    }
    std::string heard() { return std::exchange(told, ""); }
    // The types in A let one note fit callbacks with different parameters, which it ignores.
    template <class... A> auto tell(const char* what) { return always([this, what](A...) { told += what; }); }
};

}  // namespace pelagor
