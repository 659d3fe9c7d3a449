/*
 * Works out which planks of the attic belong together and what opens when one is pressed. Planks
 * are numbered row by row, so a number is x + y * AtticColumns. Press opens the first plank, and
 * spread goes on from plank to plank.
 */
#include "config/attic/board.h"

#include <array>

namespace pelagor {

namespace {

constexpr bool isOnFloor(int x, int y) { return x >= 0 && x < AtticColumns && y >= 0 && y < AtticRows; }

// Column by column: what opens together shows in this order.
template <class F> constexpr void eachAround(int plank, F call) {
    int x = plank % AtticColumns, y = plank / AtticColumns;
    for (int beside = x - 1; beside <= x + 1; ++beside)
        for (int above = y - 1; above <= y + 1; ++above)
            if (isOnFloor(beside, above) && (beside != x || above != y)) call(beside + above * AtticColumns);
}

constexpr auto allAround = [] {
    std::array<Planks, AtticPlanks> all;
    for (int plank = 0; plank < AtticPlanks; ++plank)
        eachAround(plank, [&](int other) { all[std::size_t(plank)] |= other; });
    return all;
}();

}  // namespace

// The check comes before the index: a number off the floor has no neighbours.
Planks NeighboursOf(int plank) { return Planks::all().has(plank) ? allAround[std::size_t(plank)] : Planks(); }

Planks WallAcross(int plank) {
    Planks wall;
    // Gives the mirrored column in each row. With 6 columns, plank 8 is in column 2, and the rows
    // give 3, 9, 15 and so on: column 3.
    for (int row = 1; row <= AtticRows; ++row) wall |= row * AtticColumns - 1 - plank % AtticColumns;
    return wall;
}

int PickPlank(Planks planks, Random& random) {
    int before = random.below(0, planks.size());
    for (int plank : planks) {
        if (before == 0) return plank;
        --before;
    }
    // Reached when the set is empty.
    return -1;
}

std::vector<int> AtticBoard::Press(int plank) {
    std::vector<int> opened;
    // A plank with a thing opens alone; spread would refuse it.
    if (Things.has(plank) && !Open.has(plank)) {
        Open |= plank;
        opened.push_back(plank);
    } else if (Planks::all().has(plank)) {
        spread(plank, opened);
    }
    return opened;
}

void AtticBoard::spread(int plank, std::vector<int>& opened) {
    // Planks already open end the recursion, so each must be marked open before its neighbours are
    // visited.
    if ((Open | Things).has(plank)) return;
    Open |= plank;
    opened.push_back(plank);

    bool hasTrapsAround = Digit(plank) > 0;
    // A plank with a digit above 0 is opened too, but nothing spreads from it.
    if (!hasTrapsAround) eachAround(plank, [&](int other) { spread(other, opened); });
}

}  // namespace pelagor
