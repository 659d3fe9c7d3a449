/*
 * Packs colours into pixels and back, lays translucent colours over each other, writes PNG files
 * and measures distances to round-cornered boxes.
 */
#include "engine/pictures/pixels.h"

#include "base/log.h"

#include <png.h>

#include <cmath>
#include <filesystem>

namespace pelagor {

std::uint32_t pack(Color c) {
    // Adding a half rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128.
    auto part = [](float value, int shift) {
        return std::uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f) << shift;
    };
    return part(c.a, 24) | part(c.r, 16) | part(c.g, 8) | part(c.b, 0);
}

Color unpack(std::uint32_t pixel) {
    auto part = [&](int shift) { return float(pixel >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), part(24)};
}

void lay(Color& under, Color over, float cover) {
    float top = over.a * cover;
    if (top <= 0) return;

    // Colours aren't multiplied by their alpha, so the sum is divided by the joint one: half over
    // half gives 0.5 + 0.25 = 0.75, two thirds of it from above.
    float rest = under.a * (1 - top), all = top + rest;
    auto mix = [&](float a, float b) { return (a * top + b * rest) / all; };
    under = {mix(over.r, under.r), mix(over.g, under.g), mix(over.b, under.b), all};
}

void Pixels::lay(int x, int y, Color over, float cover) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;

    Color color = unpack(at(x, y));
    pelagor::lay(color, over, cover);
    at(x, y) = pack(color);
}

bool Pixels::save(const std::string& path) const {
    std::error_code none;
    // A failure here is passed over; if the folder is missing, the write below fails and logs it.
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), none);

    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = png_uint_32(width),
                    .height = png_uint_32(height),
                    .format = PNG_FORMAT_BGRA,
                    .flags = PNG_IMAGE_FLAG_FAST};  // a fifth of the time for a fifth more bytes
    bool saved = png_image_write_to_file(&image, path.c_str(), 0, data.data(), 0, nullptr);
    if (!saved) logError(path + ": " + image.message);
    return saved;
}

float outside(Vec2 p, Vec2 half, float radius) {
    // Counted from the centre of the corner's circle: with half sizes of 10 and radius 4, the
    // point (10, 10) gives (4, 4) and lies 5.66 - 4 = 1.66 outside.
    Vec2 q{std::abs(p.x) - half.x + radius, std::abs(p.y) - half.y + radius};
    bool isBesideCorner = q.x > 0 && q.y > 0;
    float distance = isBesideCorner ? std::sqrt(q.x * q.x + q.y * q.y) : std::max(q.x, q.y);
    return distance - radius;
}

}  // namespace pelagor
