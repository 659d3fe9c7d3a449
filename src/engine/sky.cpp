/*
 * Paints an evening sky with a sunset glow, thin clouds and stars. paintSky asks the painter for a
 * picture kept under its size, and hands over drawSky to make it. That works out the colours on a
 * coarse grid, blends between its points, adds grain to each pixel and lays the stars on top. The
 * randomness is hashed from positions and indexes, so the same size gives the same sky.
 */
#include "engine/screen_painter.h"

#include <cmath>

namespace pelagor {

namespace {

constexpr struct { float down; Color color; } evening[] = {
    {0.00f, {0.075f, 0.120f, 0.300f}}, {0.35f, {0.155f, 0.245f, 0.500f}}, {0.64f, {0.310f, 0.405f, 0.690f}},
    {0.82f, {0.560f, 0.490f, 0.690f}}, {0.93f, {0.810f, 0.560f, 0.560f}}, {1.00f, {0.930f, 0.690f, 0.500f}}};

Color skyAt(float down) {
    // The entries must rise in down. Stopping at the last pair keeps above[1] in the list. A down
    // of 0.5 falls between 0.35 and 0.64, about 0.52 of the way.
    auto above = std::begin(evening);
    while (above + 2 < std::end(evening) && above[1].down < down) ++above;
    return blend(above[0].color, above[1].color, (down - above[0].down) / (above[1].down - above[0].down));
}

float random(int x, int y) {
    std::uint32_t n = std::uint32_t(x) * 0x27d4eb2du ^ std::uint32_t(y) * 0x165667b1u;
    n = (n ^ n >> 15) * 0x85ebca77u;
    n = (n ^ n >> 13) * 0xc2b2ae3du;
    return float((n ^ n >> 16) & 0xFFFF) / 65535;
}

float smooth(float x, float y) {
    float left = std::floor(x), top = std::floor(y), u = x - left, v = y - top;
    // This curve is flat at both ends, so that neighbouring squares join without a crease.
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    int i = int(left), k = int(top);
    return blend(blend(random(i, k), random(i + 1, k), u), blend(random(i, k + 1), random(i + 1, k + 1), u), v);
}

float clouds(float x, float y) {
    float sum = 0, part = 0.5f;
    // Each layer is about twice as fine and half as strong as the one before; the sum stays below
    // 0.97.
    for (int i = 0; i < 5; ++i, x *= 2.03f, y *= 2.03f, part /= 2) sum += part * smooth(x + float(i) * 7.3f, y);
    return sum;
}

// Long thin clouds, lit from where the sun went down.
Color colorAt(float across, float down) {
    Color sky = skyAt(down);
    float sun = std::exp(-(std::pow((across - 1.32f) * 1.6f, 2.0f) + std::pow((down - 1.02f) * 3.2f, 2.0f)));
    sky = blend(sky, {1, 0.80f, 0.56f}, 0.75f * sun);
    float band = std::exp(-std::pow((down - 0.70f) * 4.2f, 2.0f));
    float cloud = std::clamp((clouds(across * 2.1f, down * 13) - 0.47f) * 4, 0.0f, 1.0f) * band;
    Color lit = blend(Color{0.66f, 0.60f, 0.80f}, Color{1, 0.80f, 0.68f}, std::clamp(down * 2.6f - 1.5f + sun, 0.0f, 1.0f));
    return blend(sky, lit, 0.42f * cloud);
}

constexpr int coarse = 8;  // what changes slowly is worked out for every eighth pixel, and runs smoothly between

Pixels drawSky(int width, int height) {
    // One extra for the point after the last, one for a remainder: 1921 pixels need the points 0
    // to 241.
    int columns = width / coarse + 2, rows = height / coarse + 2;
    std::vector<Color> grid;
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) grid.push_back(colorAt(float(x * coarse) / float(height), float(y * coarse) / float(height)));
    Pixels sky(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; x += coarse) {
            auto* from = &grid[size_t(y / coarse * columns + x / coarse)];
            float v = float(y % coarse) / coarse;
            Color left = blend(from[0], from[columns], v), right = blend(from[1], from[columns + 1], v), step = (right - left) * (1.0f / coarse);
            for (int i = x; i < std::min(x + coarse, width); ++i, left = left + step) {
                std::uint32_t n = (std::uint32_t(i) * 0x9E3779B9u ^ std::uint32_t(y) * 0x85EBCA6Bu) * 0x2C1B3C6Du;
                float grain = float(n >> 24) / 255;  // hides the steps between two neighbouring colours
                // A value of 100.3 becomes 101 in about three pixels of ten. With 254 instead of
                // 255, even full colour and full grain stay within 8 bits.
                auto part = [&](float c) { return std::uint32_t(c * 254 + grain); };
                sky.at(i, y) = 0xFF000000u | part(left.r) << 16 | part(left.g) << 8 | part(left.b);
            }
        }
    for (int i = 0; i < 130; ++i) {
        // The product of two random numbers is mostly small, so the stars crowd towards the top;
        // they get fainter towards half the height.
        float down = random(i, 1) * random(i, 2) * 0.5f, bright = 0.15f + 0.5f * random(i, 3) * (1 - down * 2);
        int x = int(random(i, 4) * float(width)), y = int(down * float(height)), size = height >= 900 && i % 5 == 0 ? 2 : 1;
        for (int k = 0; k < size * size; ++k) sky.lay(x + k % size, y + k / size, {1, 0.97f, 0.9f, bright});
    }
    return sky;
}

}  // namespace

void paintSky(Painter& painter) {
    Vec2 size = painter.size();
    auto& sky = painter.kept("sky " + std::to_string(int(size.x)) + "x" + std::to_string(int(size.y)), [&] { return drawSky(int(size.x), int(size.y)); });
    painter.copy(sky, {{}, size}, {{}, size}, {}, Painter::Blend::Replace);
}

}  // namespace pelagor
