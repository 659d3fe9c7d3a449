#include "config/attic/layout.h"

#include "config/attic/reasoning.h"

namespace pelagor {

namespace {

AtticLayout throwDown(int entrance, int traps, int finds, Random& random) {
    AtticLayout layout{entrance, PickPlank(WallAcross(entrance), random)};
    auto& board = layout.Board;
    board.Things = layout.WayOn;

    for (int i = 0; i < traps; ++i) {
        Planks free = Planks::all() - board.Things - board.Traps - entrance - NeighboursOf(entrance);
        board.Traps |= PickPlank(free, random);
    }
    board.Things |= board.Traps;

    for (int i = 0; i < finds; ++i) {
        Planks free = Planks::all() - board.Things - entrance - WallAcross(entrance);
        board.Things |= PickPlank(free, random);
    }
    return layout;
}

}  // namespace

int FirstEntrance(Random& random) {
    Planks bothWalls = WallAcross(0) | WallAcross(AtticColumns - 1);
    return PickPlank(bothWalls, random);
}

// On the first floor the ladder can be found without comparing digits, which beginners have yet to learn.
bool IsFair(const AtticLayout& layout, bool isFirst) {
    auto shown = layout.Board;
    shown.Press(layout.Entrance);
    for (int plank : shown.Open & NeighboursOf(layout.WayOn))
        if (!shown.Digit(plank)) return false;  // nothing would be left to find out

    auto inTheEnd = OpenAllSure(shown, Reasoning::ComparesDigits);
    if (!inTheEnd.Open.has(shown.Things - shown.Traps)) return false;
    return !isFirst || OpenAllSure(shown, Reasoning::EachDigit).Open.has(layout.WayOn);
}

AtticLayout MakeLayout(int entrance, bool isFirst, int traps, int finds, Random& random) {
    constexpr int patience = 5000;  // 254 attempts are the most that 300,000 floors have taken
    for (int attempt = 1;; ++attempt) {
        auto layout = throwDown(entrance, traps, finds, random);
        if (IsFair(layout, isFirst) || !traps) return layout;
        if (attempt % patience == 0) --traps;
    }
}

}  // namespace pelagor
