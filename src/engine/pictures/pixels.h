// A picture in memory, and the soft shapes that the game's look is made of.
#pragma once
#include "engine/objects/geometry.h"

#include <cstdint>
#include <string>
#include <vector>

namespace pelagor {

template <class Pixel> struct Raster {  // row by row from above
    int width = 0, height = 0;
    std::vector<Pixel> data;

    Raster() = default;
    Raster(int width, int height) : width(width), height(height), data(std::size_t(width) * std::size_t(height)) {}
    Pixel& at(int x, int y) { return data[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
    Pixel at(int x, int y) const { return data[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
};

using Cover = Raster<std::uint8_t>;  // how much of each pixel belongs to a shape

struct Pixels : Raster<std::uint32_t> {  // each is 0xAARRGGBB
    using Raster::Raster;
    void lay(int x, int y, Color over, float cover = 1);  // over what is there
    bool save(const std::string& path) const;             // as PNG; false, with a line in the log, when it can't
};

std::uint32_t pack(Color color);
Color unpack(std::uint32_t pixel);
void lay(Color& under, Color over, float cover = 1);

// How far a point lies outside a box with round corners; negative inside. The box stands around (0, 0).
float outside(Vec2 point, Vec2 halfSize, float radius);

}  // namespace pelagor
