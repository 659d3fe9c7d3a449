// What a player knows who thinks. Floors are laid out so that this is enough to find everything without a guess.
#pragma once
#include "config/attic/board.h"

namespace pelagor {

// A digit has all its traps, or lacks as many as it has closed planks. Who compares also sets two digits against each other.
enum class Reasoning { EachDigit, ComparesDigits };

Planks surePlanks(const AtticBoard& seen, Reasoning reasoning);      // closed, and no traps: the open planks say so
AtticBoard explore(AtticBoard floor, Reasoning reasoning);          // once all that is sure has been opened

}  // namespace pelagor
