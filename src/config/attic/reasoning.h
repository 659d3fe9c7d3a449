// What a careful player can tell from the open planks. Floors are laid out so that nobody has to guess.
#pragma once
#include "config/attic/board.h"

namespace pelagor {

// One digit alone tells something once all its traps are known, or once all its closed planks must be traps.
// Two of them next to each other may tell more.
enum class Reasoning { EachDigit, ComparesDigits };

Planks SurePlanks(const AtticBoard& seen, Reasoning reasoning);  // closed, and no traps: the open planks say so
AtticBoard OpenAllSure(AtticBoard floor, Reasoning reasoning);   // once all that is sure has been opened

}  // namespace pelagor
