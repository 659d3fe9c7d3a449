// Painted backgrounds: the sky at four times of the day, and islands that float in it.
#pragma once
#include "engine/pictures/pixels.h"

#include <string_view>

namespace pelagor {

enum class Daytime { Evening, Noon, Dusk, Night };
inline constexpr std::string_view daytimes[] = {"evening", "noon", "dusk", "night"};
template <> inline constexpr std::span<const std::string_view> enumValues<Daytime> = daytimes;

Pixels drawSky(int width, int height, Daytime time);
// The rows of the sky from `from` up to `to`, counted from above. The veil lies over them by its alpha.
Pixels drawSkyRows(int width, int height, Daytime time, Color veil, int from, int to);
Pixels drawIslands(int width, int height, Daytime time, unsigned seed);  // each seed gives other ones

Pixels blurred(Pixels picture, float reach);  // in pixels

// Even noise from 0 to 1: at whole places, running smoothly between them, and in finer and finer waves.
float noiseAt(int x, int y);
float smoothNoise(float x, float y);
float fineNoise(float x, float y);

}  // namespace pelagor
