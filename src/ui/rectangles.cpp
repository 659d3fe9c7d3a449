#include "ui/rectangles.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

#include <iterator>

namespace pelagor {

// ---- anchors ----

struct Anchors { Vec2 min, max; };
constexpr Anchors anchors[] = {  // in the order of AnchorPresets; the first nine are the pivots too
    {{0, 1}, {0, 1}}, {{0.5f, 1}, {0.5f, 1}}, {{1, 1}, {1, 1}}, {{0, 0.5f}, {0, 0.5f}}, {{0.5f, 0.5f}, {0.5f, 0.5f}}, {{1, 0.5f}, {1, 0.5f}},
    {{0, 0}, {0, 0}}, {{0.5f, 0}, {0.5f, 0}}, {{1, 0}, {1, 0}}, {},
    {{0, 0}, {0, 1}}, {{1, 0}, {1, 1}}, {{0.5f, 0}, {0.5f, 1}}, {{0, 1}, {1, 1}}, {{0, 0.5f}, {1, 0.5f}}, {{0, 0}, {1, 0}}, {{0, 0}, {1, 1}},
};

void SetAnchor(Object& o, AnchorPresets preset, float offsetX, float offsetY) {
    auto at = static_cast<size_t>(preset);
    if (preset != AnchorPresets::BottomStretch && at < std::size(anchors)) o.rect.anchorMin = anchors[at].min, o.rect.anchorMax = anchors[at].max;
    moveTo(o, {offsetX, offsetY});
}

void SetPivot(Object& o, PivotPresets preset) {
    if (auto at = static_cast<size_t>(preset); at <= size_t(PivotPresets::BottomRight)) o.rect.pivot = anchors[at].min;
}

// ---- edges ----

// Moves one edge along one axis and leaves the other edge where it is.
static void setEdge(Object& o, float Vec2::*axis, bool high, float offset) {
    auto& rect = o.rect;
    float low = rect.position.*axis - rect.sizeDelta.*axis * rect.pivot.*axis, top = low + rect.sizeDelta.*axis;
    (high ? top : low) = offset;
    rect.sizeDelta.*axis = top - low;
    rect.position.*axis = low + (top - low) * rect.pivot.*axis;
    moveTo(o, rect.position);
}

void SetLeft(Object& o, float left) { setEdge(o, &Vec2::x, false, left); }
void SetRight(Object& o, float right) { setEdge(o, &Vec2::x, true, -right); }
void SetTop(Object& o, float top) { setEdge(o, &Vec2::y, true, -top); }
void SetBottom(Object& o, float bottom) { setEdge(o, &Vec2::y, false, bottom); }
void SetRect(Object& o, float left, float top, float right, float bottom) {
    SetLeft(o, left), SetBottom(o, bottom), SetRight(o, right), SetTop(o, top);
}

void resize(Object& o, Vec2 size) {
    o.rect.placed = true;
    o.rect.sizeDelta = size;
    o.touch();
}

// ---- canvases ----

Ref<Canvas> GetTopmostCanvas(Object* o) {
    auto all = allAbove<Canvas>(o);
    return all.empty() ? Ref<Canvas>() : all.back();
}

Vec2 GetLocalRelativePosition(const Object& o, const Object& area) {
    auto from = elementOf(o), to = elementOf(area);
    return from && to ? to->toOwn(from->toPixels(from->rect.center())) : Vec2();
}

void SetBlocksRaycasts(Object* element, bool blocks) {
    if (!element) return;
    element->getOrAdd<CanvasGroup>()->blocksPointers = blocks;
    for (auto& canvas : allBelow<Canvas>(element)) canvas->object()->getOrAdd<CanvasGroup>()->blocksPointers = blocks;
}

Vec2 ViewportToCanvasPosition(const Object& canvas, Vec2 viewport) { return (viewport - Vec2{0.5f, 0.5f}) * ownRect(canvas).size; }
Vec2 ScreenToCanvasPosition(const Object& canvas, Vec2 pixel) {
    Vec2 screen = stage().input.screen;
    return ViewportToCanvasPosition(canvas, {pixel.x / screen.x, pixel.y / screen.y});
}
Vec2 WorldToCanvasPosition(const Object& canvas, Vec3 world, Ref<Camera> camera) {
    return ViewportToCanvasPosition(canvas, camera->toViewport(world).xy());
}

void ChangeLayersRecursively(Object* object, std::uint8_t layer) { eachBelow(object, Among::All, [&](Object& o) { o.layer = layer; }); }

}  // namespace pelagor
