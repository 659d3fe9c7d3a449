// A stage, and components that tell what happens to them.
#pragma once
#include "base/log.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

namespace pelagor {

struct Engine : testing::Test {
    // Static, so that a Teller reaches it without a pointer, and so that it outlives the stage,
    // whose teardown may still make components speak.
    static inline std::string told;
    Stage theStage{CONTENT};
    // The string is shared by all tests; what the last stage said on its way out must not show up
    // in the next test.
    Engine() { told.clear(); }
    static std::string tell() { return std::exchange(told, ""); }
};

struct Teller : Component {
    std::map<std::string, std::function<void()>> then;  // what it does in the calls below, by their names
    void say(const char* what) {
        Engine::told += object()->name() + "." + what + " ";
        // The line is written first, so whatever the action sets off is told after it. The action
        // runs from a copy, since it may change then or destroy this component.
        if (auto found = then.find(what); found != then.end()) std::function(found->second)();
    }
    void created() override { say("created"); }
    void enabled() override { say("enabled"); }
    void started() override { say("started"); }
    void disabled() override { say("disabled"); }
    void destroyed() override { say("destroyed"); }
    void focusChanged(bool focused) override { say(focused ? "focus" : "blur"); }
    void paused(bool paused) override { say(paused ? "pause" : "resume"); }
    void quitting() override { say("quit"); }
};

}  // namespace pelagor
