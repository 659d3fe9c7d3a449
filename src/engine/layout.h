// Automatic placement: what is given no place stands in reading order, so bare names already make a screen.
//
// Objects stand in lines, from top to bottom. Buttons next to each other share a line, so do toggles; a caption or a
// picture begins a line and what follows joins it. Lines that do not fit go on in a further column, and what is still
// too large shrinks. A panel is as large as what it holds. Whatever code or the asset moves leaves the flow.
#pragma once
#include "engine/component.h"
#include "engine/geometry.h"

#include <string>
#include <string_view>

namespace pelagor {

class Place : public Component {
public:
    using BlankWhenNone = Place;
    Vec2 size;         // zero: as large as its content
    bool row = false;  // children side by side
    float top = 32;    // space above the first line
};

void placeAt(Object& object, std::string_view where);  // "fill", "top right", "bottom", …
void moveTo(Object& object, Vec2 position);            // from its anchors
void layOut(Object& root);                             // a root is as large as the screen
void rebuildNow(Object* object);
Vec2 preferredSize(Object& object, float maxWidth);

inline constexpr Vec2 screenSize{1920, 1080};

}  // namespace pelagor
