// Lays out a floor so that a player who thinks finds everything on it without a guess.
#pragma once
#include "config/attic/board.h"

namespace pelagor {

struct AtticLayout {
    int Entrance = 0;
    int WayOn = 0;     // by the wall across: a ladder, or what ends the go
    AtticBoard Board;  // the entrance is still closed
};

int FirstEntrance(Random& random);  // of the first floor. Below, it is the plank under the ladder
bool IsFair(const AtticLayout& layout, bool isFirst);
AtticLayout MakeLayout(int entrance, bool isFirst, int traps, int finds, Random& random);  // the way on isn't counted

}  // namespace pelagor
