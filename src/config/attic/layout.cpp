#include "config/attic/layout.h"

#include "config/attic/reasoning.h"

namespace pelagor {

namespace {

AtticLayout throwDown(int entrance, int traps, int finds, Random& random) {
    AtticLayout layout{entrance, anyOf(wallAcross(entrance), random)};
    auto& board = layout.board;
    board.things = layout.wayOn;
    for (int i = 0; i < traps; ++i) board.traps |= anyOf(Planks::all() - board.things - board.traps - entrance - around(entrance), random);
    board.things |= board.traps;
    for (int i = 0; i < finds; ++i) board.things |= anyOf(Planks::all() - board.things - entrance - wallAcross(entrance), random);
    return layout;
}

}  // namespace

int firstEntrance(Random& random) { return anyOf(wallAcross(0) | wallAcross(AtticColumns - 1), random); }

// On the first floor the ladder can be found without comparing digits, which beginners have yet to learn.
bool isFair(const AtticLayout& layout, bool isFirst) {
    auto shown = layout.board;
    shown.press(layout.entrance);
    for (int plank : shown.open & around(layout.wayOn))
        if (!shown.digit(plank)) return false;  // nothing would be left to find out
    return explore(shown, Reasoning::ComparesDigits).open.has(shown.things - shown.traps) &&
           (!isFirst || explore(shown, Reasoning::EachDigit).open.has(layout.wayOn));
}

AtticLayout layOut(int entrance, bool isFirst, int traps, int finds, Random& random) {
    constexpr int patience = 5000;  // 254 attempts are the most that 300,000 floors have taken
    for (int attempt = 1;; ++attempt) {
        auto layout = throwDown(entrance, traps, finds, random);
        if (isFair(layout, isFirst) || !traps) return layout;
        if (attempt % patience == 0) --traps;
    }
}

}  // namespace pelagor
