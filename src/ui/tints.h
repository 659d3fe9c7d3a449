// Colours that mean the same on all screens.
#pragma once
#include "engine/objects/geometry.h"

#include <string>

namespace pelagor {

inline constexpr Color DisabledTint{0.5f, 0.5f, 0.5f};   // of what can't be had, or not now
inline constexpr Color LastLevelTint{1, 96 / 255.f, 0};  // of who can't rise any higher

// "3/10" in colours, the last level in percent of the letters' size.
std::string LevelText(int level, int last, int sizeOfLast = 100);

struct Tool_Texture {  // parts of a colour count from 0 to 255
    static Color Color32Alpha(Color target, int alpha) { return target.with(float(alpha) / 255); }
    static Color Color32Value(Color target, int value) { return (target * (float(value) / 255)).with(1); }
};

}  // namespace pelagor
