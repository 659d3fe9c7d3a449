/*
 * Works out sizes and gaps for layout groups. The grids use one method for both axes, and a group
 * that changes its spacing does so before the base class places the children. The row of equal
 * widths places them itself.
 */
#include "ui/parts/spread_layouts.h"

#include <algorithm>

namespace pelagor {

const Fields HorizontalLayoutGroup_Limit::fields{
    FIELDS(HorizontalLayoutGroup_Limit, padding, alignment, spacing, MinSpacing, MaxSpacing)};

void GridLayoutGroup_Auto::countExisting(Axis axis) {
    size(axis);
    auto fixesThisAxis = axis == Across ? Constraint::FixedColumnCount : Constraint::FixedRowCount;
    if (constraint != fixesThisAxis) return;

    float cell = along(cellSize, axis), gap = along(spacing, axis);
    int count = std::min(int(children_.size()), constraintCount);
    // Each cell brings a gap and the last one's is taken off: 3 cells of 100 with gaps of 10 and
    // padding of 20 need 20 + 330 - 10 = 340.
    float needed = paddingAlong(axis) + (cell + gap) * float(count) - gap;
    wish_[axis] = {needed, needed, -1};
}

void GridLayoutGroup_ExpandSpace::spread(Axis axis) {
    if (constraint == Constraint::Flexible || !Spreads(axis)) return;

    int all = int(children_.size());
    int count = std::min(all, constraintCount);
    float padding = paddingAlong(axis);
    if (axis != Constrained()) {
        // Lines, rounded up: 7 children at 3 to a line make (7 + 3 - 1) / 3 = 3. Without children
        // count is 0 and can't divide.
        count = count ? (all + count - 1) / count : 0;
        padding = 0;
    }
    float cells = float(count) * along(cellSize, axis);
    // The outer sides get a gap too, so 3 cells of 100 in a width of 400 leave 100 for 4 gaps of
    // 25.
    float gap = (size_[axis] - cells - padding) / float(count + 1);

    Vec2 gaps = spacing;
    if (axis == Across) gaps.x = gap;
    else gaps.y = gap;
    spacing = gaps;
}

void GridLayoutGroup_ExpandSpace::placeAcross() {
    spread(Across);
    GridLayoutGroup::placeAcross();
}

void GridLayoutGroup_ExpandSpace::placeDown() {
    spread(Down);
    GridLayoutGroup::placeDown();
}

void HorizontalLayoutGroup_Limit::placeAcross() {
    if (children_.size() > 1) {  // one alone has no gaps
        float free = size_[Across] - paddingAlong(Across);
        for (auto& child : children_) free -= child.size[Across];
        spacing = std::clamp(free / float(children_.size() - 1), MinSpacing, MaxSpacing);
    }
    HorizontalLayoutGroup::placeAcross();
}

void HorizontalLayoutGroup_AverageWidth::placeAcross() {
    float count = float(children_.size());
    float width = (size_[Across] - paddingAlong(Across) - spacing * (count - 1)) / count;

    float x = padding->left;
    for (auto& child : children_) {
        child.position[Across] = x;
        child.size[Across] = width;
        x += width + spacing;
    }
}

}  // namespace pelagor
