// What screens do with rectangles and canvases: stand an element at an edge, find its canvas, place something beside it.
#pragma once
#include "engine/pictures/camera.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

namespace pelagor {

enum class AnchorPresets {
    TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottonCenter, BottomRight,
    BottomStretch,  // leaves the anchors as they are
    VertStretchLeft, VertStretchRight, VertStretchCenter, HorStretchTop, HorStretchMiddle, HorStretchBottom, StretchAll,
};
enum class PivotPresets { TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter, BottomRight };

void SetAnchor(Object& element, AnchorPresets preset, float offsetX = 0, float offsetY = 0);
void SetPivot(Object& element, PivotPresets preset);
void resize(Object& element, Vec2 size);  // beyond the span of its anchors

// How far its edges lie inside those of its parent, where the anchors are stretched.
void SetLeft(Object& element, float left);
void SetRight(Object& element, float right);
void SetTop(Object& element, float top);
void SetBottom(Object& element, float bottom);
void SetRect(Object& element, float left, float top, float right, float bottom);

Ref<Canvas> GetTopmostCanvas(Object* element);  // the outermost one above it
Vec2 GetLocalRelativePosition(const Object& element, const Object& area);  // its middle, in the area's own units, as the player sees it
void SetBlocksRaycasts(Object* element, bool blocks);  // a whole panel takes the pointer, or lets it through
inline void ResizeContent(Object* element) { rebuildNow(element); }  // so that sizes are right in this very frame

// Places on a canvas, from its middle. On the viewport, (0, 0) is the lower left corner and (1, 1) the upper right one.
Vec2 ViewportToCanvasPosition(const Object& canvas, Vec2 viewport);
Vec2 ScreenToCanvasPosition(const Object& canvas, Vec2 pixel);
Vec2 WorldToCanvasPosition(const Object& canvas, Vec3 world, Ref<Camera> camera = currentCamera());

void ChangeLayersRecursively(Object* object, std::uint8_t layer);  // so that other cameras show it

}  // namespace pelagor
