// A picture in memory, and the soft shapes that the game's look is made of.
#pragma once
#include "engine/objects/geometry.h"

#include <cstdint>
#include <string>
#include <vector>

namespace pelagor {

// Row by row from above; each pixel is 0xAARRGGBB.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> data;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), data(std::size_t(width) * std::size_t(height)) {}
    std::uint32_t& at(int x, int y) { return data[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
    std::uint32_t at(int x, int y) const { return data[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }

    void lay(int x, int y, Color over, float cover = 1);  // over what is there
    bool save(const std::string& path) const;             // as PNG; false, with a line in the log, when it can't
};

std::uint32_t pack(Color color);
Color unpack(std::uint32_t pixel);

// How far a point lies outside a box with round corners; negative inside. The box stands around (0, 0).
float outside(Vec2 point, Vec2 halfSize, float radius);

}  // namespace pelagor
