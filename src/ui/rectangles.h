// What screens ask of rectangles and canvases: which canvas an element is on, and where it is on another one.
#pragma once
#include "engine/pictures/camera.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

namespace pelagor {

Ref<Canvas> GetTopmostCanvas(Object* element);  // the outermost one above it
Vec2 GetLocalRelativePosition(const Object& element, const Object& area);  // its middle, in units of the area, as seen
void SetBlocksRaycasts(Object* element, bool blocks);  // a whole panel takes the pointer, or lets it through
inline void ResizeContent(Object* element) { rebuildNow(element); }  // so that sizes are right in this very frame

// Places on a canvas, from its middle. On the viewport, (0, 0) is the lower left corner and (1, 1) the upper right one.
Vec2 ViewportToCanvasPosition(const Object& canvas, Vec2 viewport);
Vec2 ScreenToCanvasPosition(const Object& canvas, Vec2 pixel);
Vec2 WorldToCanvasPosition(const Object& canvas, Vec3 world, Ref<Camera> camera = currentCamera());

void ChangeLayersRecursively(Object* object, std::uint8_t layer);  // so that other cameras show it

struct Tool_Txt { static void TextMargins(Ref<Text> text, Margins range) { text->margins = range; } };
struct Tool_Screen { static Box ScreenCut(int proportionalCut); };

}  // namespace pelagor
