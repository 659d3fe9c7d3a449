/*
 * Computes the picture of the sky for a time of the day. Colours are worked out on a coarse grid,
 * from a gradient, the sun's glow and a band of noisy clouds; the veil is laid over them, and the
 * pixels between are filled in by steady steps. Stars are added last. Everything follows from the
 * place in the whole picture, not in the strip being drawn, so that strips made one by one fit
 * together.
 */
#include "engine/pictures/landscape.h"

#include <array>
#include <cmath>

namespace pelagor {

// The same place always gives the same value, from 0 to 1 with both ends included. The sums are
// unsigned because they are meant to wrap around, which signed numbers must not do.
float noiseAt(int x, int y) {
    std::uint32_t n = std::uint32_t(x) * 0x27d4eb2du ^ std::uint32_t(y) * 0x165667b1u;
    n = (n ^ n >> 15) * 0x85ebca77u;
    n = (n ^ n >> 13) * 0xc2b2ae3du;
    return float((n ^ n >> 16) & 0xFFFF) / 65535;
}

float smoothNoise(float x, float y) {
    // Floor, not a plain cast, keeps the part between 0 and 1 left of zero as well: -0.3 lies 0.7
    // behind -1.
    float left = std::floor(x), top = std::floor(y);
    float u = x - left, v = y - top;
    // This curve is level at 0 and 1, so no creases show along the grid.
    u = u * u * (3 - 2 * u);
    v = v * v * (3 - 2 * v);

    int i = int(left), k = int(top);
    float above = blend(noiseAt(i, k), noiseAt(i + 1, k), u);
    float below = blend(noiseAt(i, k + 1), noiseAt(i + 1, k + 1), u);
    return blend(above, below, v);
}

// Adds five layers, each about twice as fine and half as strong as the last. Their weights sum to
// 0.97, so the result stays below 1. The shift by 7.3 keeps the layers from lining up.
float fineNoise(float x, float y) {
    float sum = 0, part = 0.5f;
    for (int i = 0; i < 5; ++i) {
        sum += part * smoothNoise(x + float(i) * 7.3f, y);
        x *= 2.03f;
        y *= 2.03f;
        part /= 2;
    }
    return sum;
}

namespace {

struct Look {
    std::array<Color, 6> colors;  // from above to the horizon
    Color glow, cloud;            // of the sun or moon, and of clouds in its light
    float stars;
};
constexpr std::array heights{0.00f, 0.35f, 0.64f, 0.82f, 0.93f, 1.00f};

constexpr Look looks[] = {
    {{{{0.075f, 0.120f, 0.300f}, {0.155f, 0.245f, 0.500f}, {0.310f, 0.405f, 0.690f},
       {0.560f, 0.490f, 0.690f}, {0.810f, 0.560f, 0.560f}, {0.930f, 0.690f, 0.500f}}},
     {1, 0.80f, 0.56f}, {1, 0.80f, 0.68f}, 1},
    {{{{0.130f, 0.330f, 0.650f}, {0.240f, 0.480f, 0.780f}, {0.420f, 0.650f, 0.880f},
       {0.620f, 0.790f, 0.930f}, {0.760f, 0.870f, 0.950f}, {0.860f, 0.930f, 0.960f}}},
     {1, 0.97f, 0.84f}, {1, 1, 1}, 0},
    {{{{0.130f, 0.090f, 0.270f}, {0.290f, 0.160f, 0.410f}, {0.530f, 0.260f, 0.470f},
       {0.780f, 0.370f, 0.430f}, {0.930f, 0.520f, 0.380f}, {0.990f, 0.720f, 0.430f}}},
     {1, 0.84f, 0.52f}, {1, 0.66f, 0.56f}, 0.6f},
    {{{{0.025f, 0.045f, 0.130f}, {0.045f, 0.085f, 0.220f}, {0.085f, 0.150f, 0.330f},
       {0.140f, 0.220f, 0.430f}, {0.200f, 0.290f, 0.500f}, {0.270f, 0.360f, 0.560f}}},
     {0.80f, 0.88f, 1}, {0.62f, 0.70f, 0.90f}, 2}};

Color gradient(const Look& look, float down) {
    // Stops at the last pair of heights, so that above + 1 stays within the list even below the
    // horizon. For 0.5 it stops at 0.35, and the part is 0.15 / 0.29, about 0.52.
    size_t above = 0;
    while (above + 2 < heights.size() && heights[above + 1] < down) ++above;
    float part = (down - heights[above]) / (heights[above + 1] - heights[above]);
    return blend(look.colors[above], look.colors[above + 1], part);
}

// The sky's colour at a place, with long thin clouds that are lit from where the sun stands.
Color colorAt(const Look& look, float across, float down) {
    // Places are measured in picture heights: the glow is centred 1.32 from the left and just
    // under the lower edge, and is wider than it is high.
    float sun = std::exp(-(std::pow((across - 1.32f) * 1.9f, 2.0f) + std::pow((down - 1.02f) * 3.6f, 2.0f)));
    Color sky = blend(gradient(look, down), look.glow, 0.7f * sun);

    float band = std::exp(-std::pow((down - 0.70f) * 4.2f, 2.0f));
    // Noise runs about six times faster downward than across, which draws the clouds out. Below
    // 0.47 the sky is clear, and from 0.72 on the cloud is full.
    float cloud = std::clamp((fineNoise(across * 2.1f, down * 13) - 0.47f) * 4, 0.0f, 1.0f) * band;
    Color shaded = blend(look.colors[3], look.cloud, 0.3f);
    float lit = std::clamp(down * 2.6f - 1.5f + sun, 0.0f, 1.0f);
    return blend(sky, blend(shaded, look.cloud, lit), 0.42f * cloud);
}

constexpr int coarse = 8;  // colours are worked out for every eighth pixel, and blended in between

// Fills up to `coarse` pixels of row y, from x on. Whole numbers are quicker here.
void fillPiece(std::uint32_t* row, int x, int end, int y, Color left, Color step) {
    // The byte stands in the upper bits, with 16 bits of fraction below. With 254 instead of 255,
    // the largest colour plus the largest grain, 65535, still fits into its byte.
    auto fine = [](float part) { return int(part * 254 * 65536); };  // of a colour's byte
    int r = fine(left.r), g = fine(left.g), b = fine(left.b);
    int addR = fine(step.r), addG = fine(step.g), addB = fine(step.b);

    for (; x < end; ++x) {
        std::uint32_t noise = (std::uint32_t(x) * 0x9E3779B9u ^ std::uint32_t(y) * 0x85EBCA6Bu) * 0x2C1B3C6Du;
        // Grain adds less than one step before the fraction is cut off: a value of 63.5 becomes 63
        // in about half of the pixels and 64 in the others.
        int grain = int(noise >> 24) * 257;  // hides the steps between two neighbouring colours
        std::uint32_t red = std::uint32_t((r + grain) & 0xFF0000);
        std::uint32_t green = std::uint32_t((g + grain) >> 8 & 0xFF00);
        std::uint32_t blue = std::uint32_t((b + grain) >> 16);
        row[x] = 0xFF000000u | red | green | blue;
        r += addR;
        g += addG;
        b += addB;
    }
}

void addStars(Pixels& sky, int height, int from, float many) {  // from: the first row that the picture shows
    for (int i = 0; i < int(130 * many); ++i) {
        // The product of two noises crowds the stars towards the top, and none gets below the
        // middle.
        float down = noiseAt(i, 1) * noiseAt(i, 2) * 0.5f;
        float bright = 0.15f + 0.5f * noiseAt(i, 3) * (1 - down * 2);
        int x = int(noiseAt(i, 4) * float(sky.width)), y = int(down * float(height));
        int size = height >= 900 && i % 5 == 0 ? 2 : 1;

        // Stars of other strips get here as well, with rows outside this one, so lay() has to cope
        // with such places.
        for (int k = 0; k < size * size; ++k)
            sky.lay(x + k % size, y - from + k / size, {1, 0.97f, 0.9f, bright});
    }
}

}  // namespace

Pixels drawSky(int width, int height, Daytime time) {
    return drawSkyRows(width, height, time, {0, 0, 0, 0}, 0, height);
}

Pixels drawSkyRows(int width, int height, Daytime time, Color veil, int from, int to) {
    auto& look = looks[size_t(time)];
    // Two more columns than whole steps, since each pixel also reads the grid point to its right,
    // even in an unfinished last step. The rows below have the same margin.
    int columns = width / coarse + 2, first = from / coarse;
    std::vector<Color> grid;
    for (int y = first; y < to / coarse + 2; ++y)
        for (int x = 0; x < columns; ++x) {
            // Both are divided by the height, so a wider picture shows more sky instead of a
            // stretched one.
            Color color = colorAt(look, float(x * coarse) / float(height), float(y * coarse) / float(height));
            grid.push_back(blend(color, veil, veil.a));
        }

    Pixels sky(width, to - from);
    for (int y = from; y < to; ++y) {
        float v = float(y % coarse) / coarse;
        for (int x = 0; x < width; x += coarse) {
            auto* near = &grid[size_t((y / coarse - first) * columns + x / coarse)];
            Color left = blend(near[0], near[columns], v);
            Color right = blend(near[1], near[columns + 1], v);
            // Takes y of the whole picture for the grain, but the row of the strip for the pixels.
            fillPiece(&sky.at(0, y - from), x, std::min(x + coarse, width), y, left, (right - left) * (1.0f / coarse));
        }
    }

    addStars(sky, height, from, look.stars);
    return sky;
}

}  // namespace pelagor
