// A stage with canvases and boxes on them, and a finger to press them with.
#pragma once
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

#include <gtest/gtest.h>

namespace pelagor {

struct Screen : testing::Test {
    std::string told;  // before the stage: its last callbacks still write here
    Stage theStage{CONTENT};

    Ref<Object> canvas(const char* name, int order, Object* parent = nullptr) {
        auto object = stage().create(name, parent);
        auto made = object->add<Canvas>();
        made->order = order;
        made->sortsItself = true;
        return object;
    }
    Ref<Object> box(const char* name, Object* parent, Vec2 position, Vec2 size) {  // from the middle of its parent
        auto object = stage().create(name, parent);
        object->add<Image>();
        moveTo(*object, position);
        object->add<Placement>()->size = size;
        return object;
    }

    void touch(Touch::Phase phase, Vec2 fromMiddle, int finger = 1) {
        theStage.input.touch(finger, phase, theStage.input.screen / 2 + fromMiddle);
        theStage.step(0.02f);
    }
    void tap(Vec2 fromMiddle) {
        touch(Touch::Began, fromMiddle);
        touch(Touch::Ended, fromMiddle);
    }
    std::string heard() { return std::exchange(told, ""); }
};

}  // namespace pelagor
