/*
 * Converts places between the screen, the world and a canvas, and applies settings to whole trees
 * of objects. The screen and world conversions both go through the viewport, so
 * ViewportToCanvasPosition alone decides where a canvas has its origin.
 */
#include "ui/rectangles.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

namespace pelagor {

Ref<Canvas> GetTopmostCanvas(Object* o) {
    auto all = allAbove<Canvas>(o);
    // The list runs from the inside outwards, so its last entry is the outermost canvas.
    return all.empty() ? Ref<Canvas>() : all.back();
}

Vec2 GetLocalRelativePosition(const Object& o, const Object& area) {
    auto from = elementOf(o), to = elementOf(area);
    // An object without a screen element gives (0, 0), which can't be told from a real result
    // there.
    if (!from || !to) return {};
    // Pixels are the measure both elements share, so they may lie on different canvases.
    Vec2 middle = from->toPixels(from->rect.center());
    return to->toOwn(middle);
}

void SetBlocksRaycasts(Object* element, bool blocks) {
    if (!element) return;
    element->getOrAdd<CanvasGroup>()->blocksPointers = blocks;
    for (auto& canvas : allBelow<Canvas>(element)) canvas->object()->getOrAdd<CanvasGroup>()->blocksPointers = blocks;
}

Vec2 ViewportToCanvasPosition(const Object& canvas, Vec2 viewport) {
    // The middle becomes the origin: on a canvas of 1920 by 1080, the viewport point (0.75, 0.5)
    // lands at (480, 0).
    return (viewport - Vec2{0.5f, 0.5f}) * ownRect(canvas).size;
}

Vec2 ScreenToCanvasPosition(const Object& canvas, Vec2 pixel) {
    Vec2 screen = stage().input.screen;
    return ViewportToCanvasPosition(canvas, {pixel.x / screen.x, pixel.y / screen.y});
}

Vec2 WorldToCanvasPosition(const Object& canvas, Vec3 world, Ref<Camera> camera) {
    return ViewportToCanvasPosition(canvas, camera->toViewport(world).xy());
}

void ChangeLayersRecursively(Object* object, std::uint8_t layer) {
    eachBelow(object, Among::All, [&](Object& o) { o.layer = layer; });
}

Box Tool_Screen::ScreenCut(int proportionalCut) {
    Vec2 screen = stage().input.screen;
    // The size is cut to a whole number and then divided without a remainder, so 1085 by 10 gives
    // 108. The divisor must not be 0.
    auto part = [=](float size) { return float(int(size) / proportionalCut); };
    // The divisor is also the corner: 10 on a screen of 1920 by 1080 makes a box of (10, 10) and
    // (192, 108).
    float corner = float(proportionalCut);
    return {{corner, corner}, {part(screen.x), part(screen.y)}};
}

}  // namespace pelagor
