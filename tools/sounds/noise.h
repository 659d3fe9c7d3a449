// Wind, whooshes and splashes, which no sound font has.
#pragma once
#include "tools/sounds/samples.h"
#include "tools/sounds/voices.h"

namespace pelagor {

void addNoise(Samples& heard, const Score& score, const Voice& voice);

}  // namespace pelagor
