// Puts one of the game's models into a scene, and plays a clip on it. `start` says at which second the clip begins.
//
//     "Nell": { "position": [5, 0, -7],
//               "with": { "Actor": { "model": "12-01-0002@skin", "clip": "cheer", "start": 0.4 } } }
#pragma once
#include "engine/objects/component.h"

#include <string>

namespace pelagor {

class Actor : public Component {
public:
    std::string model, clip;
    float start = 0;
    static const Fields fields;

private:
    void created() override;  // makes the model this early, so that a clip of the scene finds its parts
};

}  // namespace pelagor
