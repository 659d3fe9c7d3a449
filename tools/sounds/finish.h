// What is done to a sound once it is played.
#pragma once
#include "tools/sounds/book.h"
#include "tools/sounds/samples.h"

namespace pelagor {

void brighten(Samples& heard);                      // small speakers swallow the lows, and the instruments are dark
void closeLoop(Samples& heard, std::size_t frames); // what rings on behind the end sounds into the beginning
void letFade(Samples& heard, float longest);        // ends when nothing is heard, or after so many seconds; 0: no limit
void level(Samples& heard, const Score& score);     // makes it as loud as everything else of its kind

}  // namespace pelagor
