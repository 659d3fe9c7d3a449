// Recordings as the game opens them.
#pragma once
#include "tools/sounds/samples.h"

#include <string>

namespace pelagor {

void writeRecording(const std::string& path, const Samples& heard, double quality);  // 0 to 1. Throws a DataError

}  // namespace pelagor
