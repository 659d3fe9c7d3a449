#include "config/attic/layout.h"

#include "config/attic/reasoning.h"

namespace pelagor {

namespace {

AtticLayout throwDown(int entrance, int traps, int finds, Random& random) {
    AtticLayout layout{entrance, PickPlank(WallAcross(entrance), random)};
    auto& board = layout.board;
    board.things = layout.wayOn;
    for (int i = 0; i < traps; ++i)
        board.traps |= PickPlank(Planks::all() - board.things - board.traps - entrance - NeighboursOf(entrance), random);
    board.things |= board.traps;
    for (int i = 0; i < finds; ++i) board.things |= PickPlank(Planks::all() - board.things - entrance - WallAcross(entrance), random);
    return layout;
}

}  // namespace

int FirstEntrance(Random& random) { return PickPlank(WallAcross(0) | WallAcross(AtticColumns - 1), random); }

// On the first floor the ladder can be found without comparing digits, which beginners have yet to learn.
bool IsFair(const AtticLayout& layout, bool isFirst) {
    auto shown = layout.board;
    shown.press(layout.entrance);
    for (int plank : shown.open & NeighboursOf(layout.wayOn))
        if (!shown.digit(plank)) return false;  // nothing would be left to find out
    return OpenAllSure(shown, Reasoning::ComparesDigits).open.has(shown.things - shown.traps) &&
           (!isFirst || OpenAllSure(shown, Reasoning::EachDigit).open.has(layout.wayOn));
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
