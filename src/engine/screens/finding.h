// Things by the names that scripts and lessons have for them: "btn_Buy", "uiForm_Store/btn_Buy" for one below the
// other, or "\"Buy\"" for what bears this text. Copies are called as what they were made of.
#pragma once
#include "engine/screens/canvases.h"

#include <string_view>

namespace pelagor {

std::optional<Element> elementCalled(std::string_view name);  // that can be seen, the one in front
Ref<Object> thingCalled(std::string_view name);               // that one, or else the first in the scene

std::optional<Box> pixelsOf(const Object& thing);         // what it covers of the picture; none where it can't be seen
std::optional<Vec2> whereToPress(Object& thing);          // the pixel; none while something else would get the press

bool isBelow(const Object* object, const Object* above);  // or the same

}  // namespace pelagor
