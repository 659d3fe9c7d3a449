/*
 * Places children in a grid or a line, one axis after the other. The passes hand their results on
 * in children_, wish_ and size_, so their order matters: places across come before sizes down, as
 * heights depend on widths. preferred() stops after the sizes down and reports what the group asks
 * for; arrange() starts again with the real size, places down as well and puts each child into its
 * box.
 */
#include "engine/screens/layout_groups.h"

#include "engine/objects/object_files.h"

#include <cmath>

namespace pelagor {

constexpr std::string_view constraints[] = {"flexible", "columns", "rows"};
template <> inline constexpr std::span<const std::string_view> enumValues<GridLayoutGroup::Constraint> = constraints;
const Fields GridLayoutGroup::fields{
    {"padding", &GridLayoutGroup::padding}, {"alignment", &GridLayoutGroup::alignment},
    {"constraint", &GridLayoutGroup::constraint}, {"count", &GridLayoutGroup::constraintCount},
    {"cell", &GridLayoutGroup::cellSize}, {"spacing", &GridLayoutGroup::spacing},
};
const Fields LineLayoutGroup::fields{
    {"padding", &LineLayoutGroup::padding}, {"alignment", &LineLayoutGroup::alignment},
    {"spacing", &LineLayoutGroup::spacing},
};

// ---- the passes ----

void LayoutGroup::collect() {
    children_.clear();
    for (auto& child : object()->children())
        if (takesPart(*child)) children_.push_back({child.get()});
}

Vec2 LayoutGroup::preferred(Vec2 room) {
    collect();
    sizeAcross();
    // A trial width, as places across need one before heights can be asked for. The width that is
    // returned isn't cut to the room.
    size_[Across] = std::min(wish_[Across].preferred, room.x);
    placeAcross();
    sizeDown();
    return {wish_[Across].preferred, wish_[Down].preferred};
}

void LayoutGroup::arrange(Vec2 size) {
    collect();
    size_[Across] = size.x;
    size_[Down] = size.y;

    sizeAcross();
    placeAcross();
    sizeDown();
    placeDown();

    for (auto& child : children_) {
        Vec2 own{child.size[Across], child.size[Down]};
        // Places count down from the upper left corner, but a box counts up from the middle to its
        // lower left corner. In a group of 200 by 100, a child of 50 by 20 at (10, 10) gets the
        // corner (-90, 20).
        Vec2 corner{child.position[Across] - size.x / 2, size.y / 2 - child.position[Down] - own.y};
        stand(*child.object, {corner, own});
    }
}

float LayoutGroup::start(Axis axis, float needed) const {
    float free = size_[axis] - paddingAlong(axis) - needed;
    return axis == Across ? padding->left + free * alignment.x : padding->top + free * alignment.y;
}

// ---- a grid ----

static int linesFor(int cells, int inLine) { return (cells + inLine - 1) / inLine; }

int GridLayoutGroup::countAlong(Axis axis, float room) const {
    int all = int(children_.size());
    if (constraint != Constraint::Flexible) {
        int fixed = std::max(1, constraintCount);
        auto fixedAxis = constraint == Constraint::FixedRowCount ? Down : Across;
        return axis == fixedAxis ? fixed : linesFor(all, fixed);
    }

    constexpr float rounded = 0.001f;
    // One spacing more, because the last cell has none after it, and a little extra so that a
    // rounding error costs no column: without padding, 320 holds 330 / 110 = 3 cells of 100 with
    // spacing 10.
    float free = room - paddingAlong(Across) + spacing->x + rounded;
    int across = std::max(1, int(free / (cellSize->x + spacing->x)));
    return axis == Across ? across : linesFor(all, across);
}

void GridLayoutGroup::size(Axis axis) {
    int most = countAlong(axis, size_[Across]), least = most;
    if (axis == Across && constraint == Constraint::Flexible) {  // anything from one column to about a square
        least = 1;
        most = int(std::ceil(std::sqrt(float(children_.size()))));
    }

    float cell = along(cellSize, axis), gap = along(spacing, axis);
    auto lengthOf = [&](int count) { return paddingAlong(axis) + float(count) * (cell + gap) - gap; };
    wish_[axis] = {lengthOf(least), lengthOf(most), -1};
}

void GridLayoutGroup::place(Axis axis) {
    int all = int(children_.size());
    // With a fixed row count an empty grid has 0 columns, and linesFor() divides by this.
    int across = std::max(1, countAlong(Across, size_[Across]));
    // Two cells where five would fit are aligned as two.
    int used = axis == Across ? std::min(across, all) : linesFor(all, across);

    float cell = along(cellSize, axis), gap = along(spacing, axis);
    float from = start(axis, float(used) * (cell + gap) - gap);
    for (int i = 0; i < all; ++i) {
        auto& child = children_[size_t(i)];
        int before = axis == Across ? i % across : i / across;
        child.position[axis] = from + float(before) * (cell + gap);
        child.size[axis] = cell;
    }
}

// ---- a line ----

void LineLayoutGroup::size(Axis axis) {
    float sum = 0, most = 0;
    for (auto& child : children_) {
        // Across, children are asked without a limit; down, they get the width that placing across
        // has left them.
        Vec2 own = preferredSize(*child.object, {axis == Across ? unbounded : child.size[Across], unbounded});
        child.size[axis] = along(own, axis);
        sum += child.size[axis] + spacing;
        most = std::max(most, child.size[axis]);
    }
    if (!children_.empty()) sum -= spacing;

    float needed = paddingAlong(axis) + (axis == along_ ? sum : most);
    wish_[axis] = {needed, needed, -1};
}

void LineLayoutGroup::place(Axis axis) {
    float needed = -spacing;
    for (auto& child : children_) needed += child.size[axis] + spacing;

    float from = start(axis, needed);
    for (auto& child : children_) {
        if (axis == along_) {
            child.position[axis] = from;
            from += child.size[axis] + spacing;
        } else {
            // Crosswise a child is cut to the room inside the padding; along the line it keeps its
            // size, even when the line gets too long.
            child.size[axis] = std::min(child.size[axis], size_[axis] - paddingAlong(axis));
            child.position[axis] = start(axis, child.size[axis]);
        }
    }
}

}  // namespace pelagor
