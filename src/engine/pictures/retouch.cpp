/*
 * Works on finished pictures pixel by pixel: it lays a soft shadow under somebody's feet, puts a
 * drawn figure with a dark line onto another picture, and fades corners or borders. For the line,
 * isAtEdge() picks the pixels it starts from, outline() turns them into a cover for each pixel,
 * and layOutlined() lays that cover below the figure.
 */
#include "engine/pictures/retouch.h"

#include <cmath>

namespace pelagor {

constexpr Color ink{0.06f, 0.08f, 0.2f};

void layShadow(Pixels& picture, Vec2 feet, float wide) {
    // The shadow is flattened to fit above the lower border: with a height of 100, feet at 95 and
    // `wide` at 40, it is 5 deep instead of 10.
    float deep = std::clamp(float(picture.height) - feet.y, 1.0f, wide / 4);  // never cut off
    int left = std::max(0, int(feet.x - wide)), right = std::min(picture.width, int(feet.x + wide) + 1);
    int top = std::max(0, int(feet.y - deep)), low = std::min(picture.height, int(feet.y + deep) + 1);

    for (int y = top; y < low; ++y)
        for (int x = left; x < right; ++x) {
            float out = std::hypot((float(x) - feet.x) / wide, (float(y) - feet.y) / deep);
            picture.lay(x, y, ink, 0.5f * std::max(0.0f, 1 - out));
        }
}

// Whether the line starts from this pixel: it shows something, and one beside it isn't full.
static bool isAtEdge(const Pixels& picture, int x, int y) {
    int width = picture.width, height = picture.height;
    auto* at = &picture.data[size_t(y * width + x)];
    if (*at >> 24 == 0) return false;

    auto beyond = 0xFF000000u;  // the picture's edge has no line
    auto beside = (x > 0 ? at[-1] : beyond) & (x + 1 < width ? at[1] : beyond);
    // Joined with `&`, the top byte is 255 only if all four neighbours are full, so one test is
    // enough.
    auto around = beside & (y > 0 ? at[-width] : beyond) & (y + 1 < height ? at[width] : beyond);
    return around >> 24 != 255;
}

// How much of each pixel a line around the picture covers, up to 255.
static std::vector<std::uint8_t> outline(const Pixels& picture, float line) {
    // The pen is full up to `line` and fades over one more pixel. A line of 1.5 gives a reach of
    // 2, with 1 at a distance of 1 and 0.5 at a distance of 2.
    int reach = int(line + 1), width = picture.width, height = picture.height;
    std::vector<float> pen;  // what a pixel covers of those around it, row by row
    for (int v = -reach; v <= reach; ++v)
        for (int u = -reach; u <= reach; ++u)
            pen.push_back(std::clamp(line + 1 - std::hypot(float(u), float(v)), 0.0f, 1.0f));

    std::vector<std::uint8_t> cover(picture.data.size());
    auto draw = [&](int x, int y, float alpha) {
        for (int v = std::max(0, y - reach); v <= std::min(height - 1, y + reach); ++v)
            for (int u = std::max(0, x - reach); u <= std::min(width - 1, x + reach); ++u) {
                float part = pen[size_t((v - y + reach) * (2 * reach + 1) + u - x + reach)];
                auto& there = cover[size_t(v * width + u)];
                // Strokes overlap; the strongest counts, as a sum would darken the soft border.
                there = std::max(there, std::uint8_t(part * alpha));
            }
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (isAtEdge(picture, x, y)) draw(x, y, float(picture.at(x, y) >> 24));
    return cover;
}

// Both pictures must have the same size, since one index serves both.
void layOutlined(Pixels& under, const Pixels& drawn, float line) {
    auto around = line > 0 ? outline(drawn, line) : std::vector<std::uint8_t>(drawn.data.size());
    for (size_t i = 0; i < drawn.data.size(); ++i) {
        auto alpha = drawn.data[i] >> 24;
        if (alpha == 255) {
            under.data[i] = drawn.data[i];
            continue;
        }
        if (alpha == 0 && around[i] == 0) continue;

        int x = int(i) % drawn.width, y = int(i) / drawn.width;
        under.lay(x, y, ink, float(around[i]) / 255);
        // The figure comes after its line, so half-clear pixels show ink through them, not the
        // bare ground.
        under.lay(x, y, unpack(drawn.data[i]));
    }
}

static void dim(Pixels& picture, int x, int y, float kept) {
    Color color = unpack(picture.at(x, y));
    picture.at(x, y) = pack(color.with(color.a * kept));
}

void cutCorners(Pixels& picture, float radius) {
    Vec2 half{float(picture.width) / 2, float(picture.height) / 2};
    // Stops at half the size, so the mirrored corners don't meet and no pixel is dimmed twice.
    int side = std::min({int(radius) + 1, picture.width / 2, picture.height / 2});

    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            Vec2 fromMiddle = Vec2{float(x) + 0.5f, float(y) + 0.5f} - half;
            float kept = std::clamp(0.5f - outside(fromMiddle, half, radius), 0.0f, 1.0f);
            if (kept == 1) continue;

            int right = picture.width - 1 - x, low = picture.height - 1 - y;
            for (int u : {x, right})
                for (int v : {y, low}) dim(picture, u, v, kept);
        }
}

void fadeOutwards(Pixels& picture, float part) {
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            float across = float(x) / float(picture.width) - 0.5f, down = float(y) / float(picture.height) - 0.5f;
            float out = 2 * std::hypot(across, down);
            // Full up to half of `part`, then falling evenly: with `part` at 1, three quarters of
            // the way out keeps half.
            dim(picture, x, y, std::clamp(2 * (1 - out / part), 0.0f, 1.0f));
        }
}

}  // namespace pelagor
