/*
 * Paints floating islands over the sky, pixel by pixel and without the graphics card.
 * drawIslands() works from far to near, since each thing covers what was painted before it: small
 * hazy islands, the large one with its trees and town, and clouds at the bottom. Each shape is a
 * function that tells Brush::fill() how deep a point lies inside it, which also gives the smooth
 * edges. All variety comes from noise at places that depend on the seed, so the same seed gives
 * the same picture.
 */
#include "engine/pictures/landscape.h"

#include <cmath>

namespace pelagor {

namespace {

struct Light { Color grass, rock, leaf, wall, roof, window, haze; };
// One row for each Daytime, in the order of that enum, since drawIslands() uses the time as the
// index.
constexpr Light lights[] = {  // as the time of the day colours things
    {{0.42f, 0.56f, 0.40f}, {0.46f, 0.38f, 0.46f}, {0.24f, 0.42f, 0.38f}, {0.93f, 0.80f, 0.70f},
     {0.74f, 0.36f, 0.34f}, {1, 0.86f, 0.52f}, {0.48f, 0.48f, 0.70f}},
    {{0.52f, 0.74f, 0.38f}, {0.62f, 0.54f, 0.48f}, {0.28f, 0.56f, 0.32f}, {1, 0.96f, 0.88f},
     {0.86f, 0.42f, 0.32f}, {0.50f, 0.66f, 0.80f}, {0.62f, 0.78f, 0.92f}},
    {{0.44f, 0.42f, 0.32f}, {0.42f, 0.27f, 0.35f}, {0.30f, 0.26f, 0.32f}, {0.92f, 0.68f, 0.56f},
     {0.58f, 0.24f, 0.30f}, {1, 0.84f, 0.46f}, {0.62f, 0.32f, 0.46f}},
    {{0.16f, 0.28f, 0.34f}, {0.16f, 0.20f, 0.34f}, {0.09f, 0.18f, 0.28f}, {0.38f, 0.44f, 0.62f},
     {0.24f, 0.20f, 0.38f}, {1, 0.84f, 0.50f}, {0.12f, 0.20f, 0.40f}}};

// Paints onto the picture in parts of its height; x runs to the right, y downwards.
class Brush {
public:
    // Keeps references to the picture and the light, so both must outlive the brush. `far` is the
    // share of haze in every colour.
    Brush(Pixels& on, const Light& light, float far) : on_(on), light_(light), far_(far), scale_(float(on.height)) {}

    // `inside` says how deep a point lies in the shape, in parts of the height.
    void fill(float left, float top, float right, float bottom, const auto& inside, const auto& color) {
        // Cut to the picture, so shapes may reach over its edges. The caller's bounds may be too
        // wide, but not too narrow, or the shape is cut off.
        int x0 = std::max(0, int(left * scale_)), x1 = std::min(on_.width, int(right * scale_) + 1);
        int y0 = std::max(0, int(top * scale_)), y1 = std::min(on_.height, int(bottom * scale_) + 1);

        for (int y = y0; y < y1; ++y)
            for (int x = x0; x < x1; ++x) {
                float u = (float(x) + 0.5f) / scale_, v = (float(y) + 0.5f) / scale_;
                // The depth in pixels, plus a half: a pixel whose middle lies on the edge is half
                // covered, one that lies 0.2 pixels inside is covered by 0.7. So edges are smooth
                // over the width of one pixel.
                float cover = std::clamp(inside(u, v) * scale_ + 0.5f, 0.0f, 1.0f);
                if (cover > 0) on_.lay(x, y, blend(color(u, v), light_.haze, far_), cover);
            }
    }

    void box(float x, float top, float width, float height, Color color) {
        float low = top + height;
        auto inside = [&](float u, float v) { return std::min({width / 2 - std::abs(u - x), v - top, low - v}); };
        // The sun stands on the right, so the left half is darker. The spires and the ground keep
        // to the same side.
        auto lit = [&](float u, float) { return blend(color, Color{0.1f, 0.1f, 0.25f}, u < x ? 0.28f : 0.0f); };
        fill(x - width, top, x + width, low, inside, lit);
    }

    void spire(float x, float top, float width, float height, Color color) {  // a roof, or a fir
        float low = top + height;
        auto inside = [&](float u, float v) {
            // The width grows evenly from nothing at the top to all of it at the bottom: halfway
            // down, a quarter of the width lies on each side of the middle.
            return std::min(width / 2 * (v - top) / height - std::abs(u - x), low - v);
        };
        auto lit = [&](float u, float) { return blend(color, Color{0.08f, 0.08f, 0.22f}, u < x ? 0.3f : 0.0f); };
        fill(x - width, top, x + width, low, inside, lit);
    }

    void crown(float x, float y, float radius, Color color) {  // of a broad tree
        auto inside = [&](float u, float v) { return radius - std::hypot(u - x, v - y); };
        auto lit = [&](float u, float v) {
            // Brightest towards the upper right, since v runs downwards. The left and lower half
            // gets no light.
            float light = std::clamp((u - x - (v - y)) / radius * 0.22f, 0.0f, 0.3f);
            return blend(color, Color{1, 0.94f, 0.75f}, light);
        };
        fill(x - radius, y - radius, x + radius, y + radius, inside, lit);
    }

private:
    Pixels& on_;
    const Light& light_;
    float far_, scale_;
};

struct Island {
    float x, y, half;  // the middle of its meadow, and half its width
    int seed;
    float across(float at) const { return (at - x) / half; }  // from -1 to 1
};

// At the rims `round` is 0, so the meadow ends exactly at island.y, whatever the noise says. In
// the middle it rises above that by 0.08 to 0.24 of the half width.
float meadow(const Island& island, float across) {  // its height there
    float round = 1 - across * across;
    float dome = 0.16f * std::sqrt(std::max(0.0f, round));
    float humps = 0.16f * (smoothNoise(across * 2.3f + float(island.seed), 3) - 0.5f) * round;
    return island.y - (dome + humps) * island.half;
}

// The smaller of two upright distances: down from the meadow, and up from the ragged underside.
// Below 0 means outside.
float depthIn(const Island& island, float x, float y) {
    float across = island.across(x), seed = float(island.seed);
    if (std::abs(across) >= 1) return -1;

    float ragged = 0.55f + 0.75f * smoothNoise(across * 4 + seed, 7) + 0.22f * smoothNoise(across * 13, seed);
    // 1 in the middle and 0 at the rims, so the rock narrows to a point on both sides, where it
    // meets the meadow.
    float deep = (1 - std::pow(std::abs(across), 1.7f)) * ragged;
    return std::min(y - meadow(island, across), island.y + deep * island.half * 0.85f - y);
}

Color groundAt(const Island& island, float x, float y, const Light& light) {  // grass on rock, in the sun
    float across = island.across(x), seed = float(island.seed);
    float down = (y - meadow(island, across)) / island.half;
    // The grass is between 0.10 and 0.18 of the half width thick, so its lower edge is uneven.
    float turf = 0.10f + 0.08f * smoothNoise(across * 17 + seed, 1);
    if (down < turf) {
        float sunny = std::clamp(0.28f + across * 0.3f - down * 3, 0.0f, 0.4f);
        return blend(light.grass, Color{1, 0.95f, 0.7f}, sunny);
    }

    // Darker further down and towards the left: in the middle at a depth of 0.8 it is 0.12 + 0.4 =
    // 0.52.
    float dark = std::clamp(0.12f + down * 0.5f - across * 0.25f, 0.0f, 0.75f);
    Color rock = blend(light.rock, Color{0.06f, 0.06f, 0.2f}, dark);
    // The noise changes faster across than downwards, which gives upright ridges. Only what is
    // above 0.42 catches light, and more of it on the right.
    float facet = smoothNoise(across * 11 + seed, down * 3.5f) * 0.5f + smoothNoise(across * 27, down * 6) * 0.25f;
    float bright = std::clamp((facet - 0.42f) * (0.7f + across * 0.5f), 0.0f, 0.3f);
    return blend(rock, Color{1, 0.86f, 0.74f}, bright);
}

void paintGround(Brush& brush, const Island& island, const Light& light) {
    auto& [x, y, half, seed] = island;
    auto inside = [&](float u, float v) { return depthIn(island, u, v); };
    auto color = [&](float u, float v) { return groundAt(island, u, v, light); };
    // Wide enough for what depthIn() can give: the meadow rises by at most 0.24 of the half width,
    // and the underside hangs down by at most 1.52 * 0.85, about 1.29.
    brush.fill(x - half, y - half * 0.5f, x + half, y + half * 1.4f, inside, color);
}

void paintTrees(Brush& brush, const Island& island, const Light& light, bool hasTown) {
    for (int i = 0; i < 34; ++i) {
        float across = (noiseAt(i, island.seed) * 2 - 1) * 0.86f;
        // Keeps the middle free for the town, whose outermost eaves reach to about 0.37. These
        // trees are left out, not moved.
        if (hasTown && std::abs(across) < 0.42f) continue;

        float size = island.half * (0.05f + 0.05f * noiseAt(i, island.seed + 1));
        // A little below the meadow, so that no gap shows under a tree on a slope.
        float x = island.x + across * island.half, ground = meadow(island, across) + island.half * 0.02f;
        if (i % 3) brush.spire(x, ground - size * 2.6f, size * 1.3f, size * 2.6f, light.leaf);
        else brush.crown(x, ground - size, size, blend(light.leaf, light.grass, 0.35f));
    }
}

struct House { float across, width, height, roof; };  // in halves of the island
// Paint order: a later house covers an earlier one, so the tall ones stand first.
constexpr House town[] = {  // from behind to the front
    {-0.02f, 0.10f, 0.42f, 0.20f}, {-0.15f, 0.08f, 0.27f, 0.15f}, {0.13f, 0.09f, 0.30f, 0.16f},
    {-0.29f, 0.13f, 0.11f, 0.09f}, {0.29f, 0.12f, 0.13f, 0.10f},  {0.04f, 0.14f, 0.13f, 0.10f}};

void paintTown(Brush& brush, const Island& island, const Light& light) {
    float half = island.half;
    for (auto& house : town) {
        float x = island.x + house.across * half, ground = meadow(island, house.across) + half * 0.03f;
        float width = house.width * half, height = house.height * half, roof = house.roof * half;
        brush.box(x, ground - height, width, height, light.wall);
        brush.spire(x, ground - height - roof, width * 1.3f, roof, light.roof);

        // Windows from the top down, on the sunny side. The first house, 0.10 wide and 0.42 high,
        // gets four; a house no higher than 0.85 of its width gets none.
        for (float y = ground - height + width * 0.35f; y < ground - width * 0.5f; y += width * 0.9f)
            brush.box(x + width * 0.18f, y, width * 0.16f, width * 0.32f, light.window);
    }
}

void paintSeaOfClouds(Pixels& picture, Color mist, int seed) {
    constexpr int coarse = 16;  // its thickness is worked out for every sixteenth pixel, and blended in between
    int width = picture.width, height = picture.height;

    for (int y = height * 3 / 5; y < height; ++y) {
        float v = float(y) / float(height);
        auto thick = [&](int x) {
            // Both directions are measured in heights, so the billows keep their form at any size.
            // They change more slowly along x, and so lie flat.
            float billows = fineNoise(float(x) / float(height) * 2.4f + float(seed), v * 7) - 0.5f;
            return std::clamp((v - 0.80f) * 5 + billows * 2.4f, 0.0f, 1.0f);
        };
        for (int x = 0; x < width; x += coarse) {
            // The end of one strip is worked out just as the start of the next, so no seam shows
            // between them.
            float from = thick(x), to = thick(x + coarse);
            if (from + to <= 0) continue;

            for (int i = 0; i < coarse; ++i)
                picture.lay(x + i, y, mist, 0.75f * blend(from, to, float(i) / coarse));
        }
    }
}

}  // namespace

Pixels drawIslands(int width, int height, Daytime time, unsigned seed) {
    auto picture = drawSky(width, height, time);
    auto& light = lights[size_t(time)];
    float wide = float(width) / float(height);
    // Small numbers leave a float enough digits for the noise between whole places. Seeds 7 and
    // 1007 therefore give the same islands.
    int s = int(seed % 1000);

    // With k from 0 to 4 the half width grows from 0.05 to 0.138 of the height, and the haze falls
    // from 0.72 to 0.24.
    for (int k = 0; k < 5; ++k) {  // far ones first
        float x = wide * (0.08f + 0.84f * noiseAt(k, s)), y = 0.30f + 0.38f * noiseAt(k, s + 5);
        Island small{x, y, 0.05f + 0.022f * float(k), s + k};
        Brush brush(picture, light, 0.72f - 0.12f * float(k));
        paintGround(brush, small, light);
        paintTrees(brush, small, light, false);
    }

    bool isLeft = s % 2;
    // Odd seeds put it on the left. Adding 20 keeps its seed apart from those of the small
    // islands, s to s + 4.
    Island home{wide * (isLeft ? 0.37f : 0.62f), 0.56f, 0.36f, s + 20};
    Brush brush(picture, light, 0.06f);
    paintGround(brush, home, light);
    paintTrees(brush, home, light, true);
    paintTown(brush, home, light);

    Color mist = blend(light.haze, Color{1, 0.93f, 0.9f}, time == Daytime::Night ? 0.15f : 0.5f);
    // Comes last, so that the clouds lie in front of the islands' undersides.
    paintSeaOfClouds(picture, mist, s);
    return picture;
}

}  // namespace pelagor
