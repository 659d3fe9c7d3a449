// A sound as it is heard: left and right in turn, from -1 to 1.
#pragma once
#include <cstddef>
#include <vector>

namespace pelagor {

constexpr int rate = 44100;

using Samples = std::vector<float>;
inline std::size_t framesIn(float seconds) { return std::size_t(seconds * rate); }

}  // namespace pelagor
