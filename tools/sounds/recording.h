// Recordings as the game opens them.
#pragma once
#include "tools/sounds/samples.h"

#include <string>

namespace pelagor {

// An .ogg is small, for music. A .wav needs no unpacking, for what begins often and at once. Throws a DataError.
void writeRecording(const std::string& path, const Samples& heard);

}  // namespace pelagor
