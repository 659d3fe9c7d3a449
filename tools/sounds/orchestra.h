// Plays voices on the sampled instruments of a sound font.
#pragma once
#include "tools/sounds/samples.h"
#include "tools/sounds/voices.h"

namespace pelagor {

Samples play(const Score& score, const std::vector<Voice>& voices);

}  // namespace pelagor
