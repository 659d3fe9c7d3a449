// How much care goes into pictures of scenes: what the player chose.
#pragma once
#include <map>
#include <string>

namespace pelagor {

struct Quality {
    int level = 3;
    int antiAliasing = 2;              // kept only: edges are always smooth
    float renderScale = 1;             // below 1, scenes are drawn in fewer pixels
    std::map<std::string, bool> features;  // of the picture, by name; kept only
};
inline Quality quality;

}  // namespace pelagor
