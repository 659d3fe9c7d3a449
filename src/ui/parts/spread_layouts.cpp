#include "ui/parts/spread_layouts.h"

#include <algorithm>

namespace pelagor {

const Fields HorizontalLayoutGroup_Limit::fields{
    {"padding", &HorizontalLayoutGroup_Limit::padding}, {"alignment", &HorizontalLayoutGroup_Limit::alignment},
    {"spacing", &HorizontalLayoutGroup_Limit::spacing}, FIELDS(HorizontalLayoutGroup_Limit, MinSpacing, MaxSpacing)};

void GridLayoutGroup_Auto::countExisting(Axis axis) {
    size(axis);
    if (constraint != (axis == Across ? Constraint::FixedColumnCount : Constraint::FixedRowCount)) return;
    float cell = along(cellSize, axis), gap = along(spacing, axis);
    float needed = paddingAlong(axis) + (cell + gap) * float(std::min(int(children_.size()), constraintCount)) - gap;
    wish_[axis] = {needed, needed, -1};
}

void GridLayoutGroup_ExpandSpace::spread(Axis axis) {
    if (constraint == Constraint::Flexible || !Spreads(axis)) return;
    int all = int(children_.size()), count = std::min(all, constraintCount);
    float padding = paddingAlong(axis);
    if (axis != Constrained()) {
        count = count ? (all + count - 1) / count : 0;
        padding = 0;
    }
    float gap = (size_[axis] - float(count) * along(cellSize, axis) - padding) / float(count + 1);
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
    float count = float(children_.size()), x = padding->left;
    float width = (size_[Across] - paddingAlong(Across) - spacing * (count - 1)) / count;
    for (auto& child : children_) {
        child.position[Across] = x;
        child.size[Across] = width;
        x += width + spacing;
    }
}

}  // namespace pelagor
