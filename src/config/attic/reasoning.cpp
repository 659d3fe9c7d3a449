#include "config/attic/reasoning.h"

namespace pelagor {

namespace {

struct Clue {
    Planks closed;  // around an open digit
    int lacks;      // so many of them are traps
};

struct Known {
    Planks sure, traps;  // of the closed ones
    friend bool operator==(const Known&, const Known&) = default;
};

std::vector<Clue> cluesOf(const AtticBoard& seen, const Known& known) {
    std::vector<Clue> clues;
    for (int plank : seen.Open - seen.Things) {
        Planks closed = NeighboursOf(plank) - seen.Open - known.sure - known.traps;
        Planks found = NeighboursOf(plank) & (known.traps | (seen.Open & seen.Traps));
        if (!closed.empty()) clues.push_back({closed, seen.Digit(plank) - found.size()});
    }
    return clues;
}

void readEach(const std::vector<Clue>& clues, Known& known) {
    for (auto& [closed, lacks] : clues) {
        if (lacks == 0) known.sure |= closed;
        if (lacks == closed.size()) known.traps |= closed;
    }
}

// A clue may lack more traps than another by just the number of planks that only it has. Then all of these are traps,
// and the planks that only the other one has are sure.
void compare(const std::vector<Clue>& clues, Known& known) {
    for (auto& more : clues)
        for (auto& less : clues) {
            Planks own = more.closed - less.closed;
            if (more.lacks - less.lacks != own.size()) continue;
            known.traps |= own;
            known.sure |= less.closed - more.closed;
        }
}

}  // namespace

Planks SurePlanks(const AtticBoard& seen, Reasoning reasoning) {
    Known known, before;
    do {
        before = known;
        auto clues = cluesOf(seen, known);
        readEach(clues, known);
        if (reasoning == Reasoning::ComparesDigits) compare(clues, known);
    } while (known != before);
    return known.sure;
}

AtticBoard OpenAllSure(AtticBoard floor, Reasoning reasoning) {
    auto sure = SurePlanks(floor, reasoning);
    while (!sure.empty()) {
        for (int plank : sure) floor.Press(plank);
        sure = SurePlanks(floor, reasoning);
    }
    return floor;
}

}  // namespace pelagor
