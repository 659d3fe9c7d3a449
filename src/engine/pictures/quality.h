// How much care goes into pictures of scenes: what the player chose. Whatever that is, no card draws more than it can,
// and one that the processor imitates goes without smooth edges in the window.
#pragma once
#include "engine/objects/geometry.h"

#include <map>
#include <optional>
#include <string>

namespace pelagor {

struct Quality {
    int level = 3;                         // from 0 to 5; shadows are finer from 3 on
    int antiAliasing = 2;                  // in so many places each pixel is looked at
    float renderScale = 1;                 // so many pixels, to the side and up, are drawn for each that is seen
    float outlineWidth = 1.2f;             // around figures, in pixels of a picture whose short side has 720
    std::optional<Color> outlineColor;     // for all figures, in place of their own
    std::map<std::string, bool> features;  // of the picture, by name: "Outline"; on, unless they are switched off

    bool has(const std::string& feature) const {
        auto found = features.find(feature);
        return found == features.end() || found->second;
    }
};
inline Quality quality;

}  // namespace pelagor
