#include "engine/screens/placing.h"

#include "base/text.h"
#include "engine/screens/layout.h"

#include <cstdlib>
#include <iterator>

namespace pelagor {

// ---- as files say it ----

void placeInRow(Object& o) {
    o.getOrAdd<Placement>()->edge = {};
    o.rect = {};
    o.touch();
}

void placeAt(Object& o, std::string_view where) {
    auto edge = Placement::Edge::of(where);
    if (!edge.x && !edge.y) return lieOver(o, where);
    placeInRow(o);
    o.get<Placement>()->edge = edge;
}

static std::vector<float> numbersIn(std::string_view text) {
    std::vector<float> numbers;
    for (auto& word : split(text, " ")) {
        bool isNumber = isdigit(word[0]) || word[0] == '-';
        if (isNumber) numbers.push_back(std::strtof(word.c_str(), nullptr));
    }
    return numbers;
}

// From edge to edge of its parent, so far inside.
static void stretch(Rect& rect, float Vec2::*axis, float low, float high) {
    rect.anchorMin.*axis = 0;
    rect.anchorMax.*axis = 1;
    rect.position.*axis = (low - high) / 2;
    rect.sizeDelta.*axis = -low - high;
}

// So far from one side: -1 is left and bottom, 0 the middle.
static void stick(Rect& rect, float Vec2::*axis, float side, float distance) {
    rect.anchorMin.*axis = rect.anchorMax.*axis = rect.pivot.*axis = (side + 1) / 2;
    rect.position.*axis = side ? -side * distance : distance;
}

// What the numbers mean, one after the other:
//     "top right 8 8"        from the right, from the top
//     "top fill 30 8 560"    left, from the top, right
//     "left fill 0 20 20"    from the left, top, bottom
//     "fill 40 150 40 36"    left, top, right, bottom
void lieOver(Object& o, std::string_view where) {
    auto edge = Placement::Edge::of(where);
    auto numbers = numbersIn(where);
    auto number = [&](size_t i, float otherwise) { return i < numbers.size() ? numbers[i] : otherwise; };
    float left = number(0, 0), top = number(1, edge.x || edge.y ? 0 : left);

    placeInRow(o);
    o.rect.placed = true;
    if (edge.along && !edge.x) stretch(o.rect, &Vec2::x, left, number(2, left));
    else stick(o.rect, &Vec2::x, edge.x, left);
    if (edge.along && !edge.y) stretch(o.rect, &Vec2::y, number(edge.x ? 2 : 3, top), top);
    else stick(o.rect, &Vec2::y, edge.y, top);
    o.rect.laid.size = o.rect.sizeDelta;
}

// ---- as code does ----

void moveTo(Object& o, Vec2 position) {
    o.rect.placed = true;
    o.rect.position = position;
}

void resize(Object& o, Vec2 size) {
    o.rect.placed = true;
    o.rect.sizeDelta = size;
    o.touch();
}

// ---- anchors ----

struct Anchors { Vec2 min, max; };
constexpr Anchors anchors[] = {  // in the order of AnchorPresets; the first nine are the pivots too
    {{0, 1}, {0, 1}}, {{0.5f, 1}, {0.5f, 1}}, {{1, 1}, {1, 1}},
    {{0, 0.5f}, {0, 0.5f}}, {{0.5f, 0.5f}, {0.5f, 0.5f}}, {{1, 0.5f}, {1, 0.5f}},
    {{0, 0}, {0, 0}}, {{0.5f, 0}, {0.5f, 0}}, {{1, 0}, {1, 0}}, {},
    {{0, 0}, {0, 1}}, {{1, 0}, {1, 1}}, {{0.5f, 0}, {0.5f, 1}}, {{0, 1}, {1, 1}}, {{0, 0.5f}, {1, 0.5f}},
    {{0, 0}, {1, 0}}, {{0, 0}, {1, 1}},
};

void SetAnchor(Object& o, AnchorPresets preset, float offsetX, float offsetY) {
    auto at = size_t(preset);
    if (preset != AnchorPresets::BottomStretch && at < std::size(anchors)) {
        o.rect.anchorMin = anchors[at].min;
        o.rect.anchorMax = anchors[at].max;
    }
    moveTo(o, {offsetX, offsetY});
}

void SetPivot(Object& o, PivotPresets preset) {
    auto at = size_t(preset);
    if (at <= size_t(PivotPresets::BottomRight)) o.rect.pivot = anchors[at].min;
}

// ---- edges ----

// Moves one edge along one axis and leaves the other edge where it is.
static void setEdge(Object& o, float Vec2::*axis, bool high, float offset) {
    auto& rect = o.rect;
    float low = rect.position.*axis - rect.sizeDelta.*axis * rect.pivot.*axis;
    float top = low + rect.sizeDelta.*axis;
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
    SetLeft(o, left);
    SetBottom(o, bottom);
    SetRight(o, right);
    SetTop(o, top);
}

}  // namespace pelagor
