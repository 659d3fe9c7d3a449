// Moves and sizes screen elements, for files and for code. An element that was put somewhere stays there when its
// surroundings change: automatic placement leaves it alone.
#pragma once
#include "engine/objects/object.h"

#include <string_view>

namespace pelagor {

// The object gives up a place of its own, and stands in line with its neighbours.
void placeInRow(Object& object);
// Puts the object into a strip along an edge of its parent: "top right", "bottom", "left fill", …; or "fill", "center".
void placeAt(Object& object, std::string_view where);
// Lays the object over its parent, so far from the edges: "top right 8 8", "fill 40 150 40 36", …
void lieOver(Object& object, std::string_view where);

void moveTo(Object& object, Vec2 position);  // from its anchors
void resize(Object& object, Vec2 size);      // beyond the span of its anchors

enum class AnchorPresets {
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottonCenter, BottomRight,
    BottomStretch,  // leaves the anchors as they are
    VertStretchLeft, VertStretchRight, VertStretchCenter, HorStretchTop, HorStretchMiddle, HorStretchBottom, StretchAll,
};
enum class PivotPresets {
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
};

void SetAnchor(Object& element, AnchorPresets preset, float offsetX = 0, float offsetY = 0);
void SetPivot(Object& element, PivotPresets preset);

// How far its edges lie inside those of its parent, where the anchors are stretched.
void SetLeft(Object& element, float left);
void SetRight(Object& element, float right);
void SetTop(Object& element, float top);
void SetBottom(Object& element, float bottom);
void SetRect(Object& element, float left, float top, float right, float bottom);

}  // namespace pelagor
