#include "engine/pictures/landscape.h"

#include <cmath>

namespace pelagor {

namespace {

struct Light { Color grass, rock, leaf, wall, roof, window, haze; };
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
    Brush(Pixels& on, const Light& light, float far) : on_(on), light_(light), far_(far), scale_(float(on.height)) {}

    // `inside` says how deep a point lies in the shape, in parts of the height.
    void fill(float left, float top, float right, float bottom, const auto& inside, const auto& color) {
        int x0 = std::max(0, int(left * scale_)), x1 = std::min(on_.width, int(right * scale_) + 1);
        int y0 = std::max(0, int(top * scale_)), y1 = std::min(on_.height, int(bottom * scale_) + 1);
        for (int y = y0; y < y1; ++y)
            for (int x = x0; x < x1; ++x) {
                float u = (float(x) + 0.5f) / scale_, v = (float(y) + 0.5f) / scale_;
                float cover = std::clamp(inside(u, v) * scale_ + 0.5f, 0.0f, 1.0f);
                if (cover > 0) on_.lay(x, y, blend(color(u, v), light_.haze, far_), cover);
            }
    }

    void box(float x, float top, float width, float height, Color color) {
        fill(x - width, top, x + width, top + height,
             [&](float u, float v) { return std::min({width / 2 - std::abs(u - x), v - top, top + height - v}); },
             [&](float u, float) { return blend(color, Color{0.1f, 0.1f, 0.25f}, u < x ? 0.28f : 0.0f); });
    }
    void spire(float x, float top, float width, float height, Color color) {  // a roof, or a fir
        fill(x - width, top, x + width, top + height,
             [&](float u, float v) { return std::min(width / 2 * (v - top) / height - std::abs(u - x), top + height - v); },
             [&](float u, float) { return blend(color, Color{0.08f, 0.08f, 0.22f}, u < x ? 0.3f : 0.0f); });
    }
    void crown(float x, float y, float radius, Color color) {  // of a broad tree
        auto inside = [&](float u, float v) { return radius - std::hypot(u - x, v - y); };
        auto lit = [&](float u, float v) {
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

struct Island { float x, y, half; int seed; };  // the middle of its meadow, and half its width

float meadow(const Island& i, float u) {  // its height at u, from -1 to 1
    float hill = 0.16f * std::sqrt(std::max(0.0f, 1 - u * u)) + 0.16f * (smoothNoise(u * 2.3f + float(i.seed), 3) - 0.5f) * (1 - u * u);
    return i.y - hill * i.half;
}

void paint(Brush& brush, const Island& i, const Light& light) {
    auto shape = [&](float x, float y) {
        float u = (x - i.x) / i.half;
        if (std::abs(u) >= 1) return -1.0f;
        float ragged = 0.55f + 0.75f * smoothNoise(u * 4 + float(i.seed), 7) + 0.22f * smoothNoise(u * 13, float(i.seed));
        float deep = (1 - std::pow(std::abs(u), 1.7f)) * ragged;
        return std::min(y - meadow(i, u), i.y + deep * i.half * 0.85f - y);
    };
    brush.fill(i.x - i.half, i.y - i.half * 0.5f, i.x + i.half, i.y + i.half * 1.4f, shape, [&](float x, float y) {
        float u = (x - i.x) / i.half, down = (y - meadow(i, u)) / i.half;
        float edge = 0.10f + 0.08f * smoothNoise(u * 17 + float(i.seed), 1);
        if (down < edge) return blend(light.grass, Color{1, 0.95f, 0.7f}, std::clamp(0.28f + u * 0.3f - down * 3, 0.0f, 0.4f));
        float facet = smoothNoise(u * 11 + float(i.seed), down * 3.5f) * 0.5f + smoothNoise(u * 27, down * 6) * 0.25f;
        Color rock = blend(light.rock, Color{0.06f, 0.06f, 0.2f}, std::clamp(0.12f + down * 0.5f - u * 0.25f, 0.0f, 0.75f));
        return blend(rock, Color{1, 0.86f, 0.74f}, std::clamp((facet - 0.42f) * (0.7f + u * 0.5f), 0.0f, 0.3f));
    });
}

void settle(Brush& brush, const Island& i, const Light& light, bool town) {  // from behind to the front
    for (int k = 0; k < 34; ++k) {
        float u = (noiseAt(k, i.seed) * 2 - 1) * 0.86f, size = i.half * (0.05f + 0.05f * noiseAt(k, i.seed + 1));
        float x = i.x + u * i.half, ground = meadow(i, u) + i.half * 0.02f;
        if (town && std::abs(u) < 0.42f) continue;
        if (k % 3) brush.spire(x, ground - size * 2.6f, size * 1.3f, size * 2.6f, light.leaf);
        else brush.crown(x, ground - size, size, blend(light.leaf, light.grass, 0.35f));
    }
    if (!town) return;
    auto house = [&](float u, float width, float height, float roof) {
        float x = i.x + u * i.half, ground = meadow(i, u) + i.half * 0.03f, w = width * i.half, h = height * i.half, r = roof * i.half;
        brush.box(x, ground - h, w, h, light.wall);
        brush.spire(x, ground - h - r, w * 1.3f, r, light.roof);
        for (float y = ground - h + w * 0.35f; y < ground - w * 0.5f; y += w * 0.9f)
            brush.box(x + w * 0.18f, y, w * 0.16f, w * 0.32f, light.window);
    };
    house(-0.02f, 0.10f, 0.42f, 0.20f);
    house(-0.15f, 0.08f, 0.27f, 0.15f);
    house(0.13f, 0.09f, 0.30f, 0.16f);
    house(-0.29f, 0.13f, 0.11f, 0.09f);
    house(0.29f, 0.12f, 0.13f, 0.10f);
    house(0.04f, 0.14f, 0.13f, 0.10f);
}

}  // namespace

Pixels drawIslands(int width, int height, Daytime time, unsigned seed) {
    auto picture = drawSky(width, height, time);
    auto& light = lights[size_t(time)];
    float wide = float(width) / float(height);
    int s = int(seed % 1000);
    bool left = s % 2;
    for (int k = 0; k < 5; ++k) {  // far ones first
        float far = 0.72f - 0.12f * float(k);
        Island small{wide * (0.08f + 0.84f * noiseAt(k, s)), 0.30f + 0.38f * noiseAt(k, s + 5), 0.05f + 0.022f * float(k), s + k};
        Brush brush(picture, light, far);
        paint(brush, small, light);
        settle(brush, small, light, false);
    }
    Brush brush(picture, light, 0.06f);
    Island home{wide * (left ? 0.37f : 0.62f), 0.56f, 0.36f, s + 20};
    paint(brush, home, light);
    settle(brush, home, light, true);

    constexpr int coarse = 16;
    Color mist = blend(light.haze, Color{1, 0.93f, 0.9f}, time == Daytime::Night ? 0.15f : 0.5f);
    for (int y = height * 3 / 5; y < height; ++y) {  // a sea of clouds below
        float v = float(y) / float(height);
        auto thick = [&](int x) {
            return std::clamp((v - 0.80f) * 5 + (fineNoise(float(x) / float(height) * 2.4f + float(s), v * 7) - 0.5f) * 2.4f, 0.0f, 1.0f);
        };
        for (int x = 0; x < width; x += coarse) {
            float from = thick(x), to = thick(x + coarse);
            for (int i = 0; i < coarse && from + to > 0; ++i) picture.lay(x + i, y, mist, 0.75f * blend(from, to, float(i) / coarse));
        }
    }
    return picture;
}

}  // namespace pelagor
