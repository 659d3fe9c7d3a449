// Stars, as fights, heroes and pictures have them: those that are won shine, the others are grey.
#pragma once
#include <string>

namespace pelagor {

class Object;

std::string StarSprite(bool shines);
void ShowStars(Object* cell, int stars, bool isPale = false);  // in "img_Star_0", "img_Star_1" and so on

}  // namespace pelagor
