/*
 * Collects triangles after begin(), sorted into squares of the picture, and draws them only in
 * finish(), square by square in parallel. At four places in a pixel the nearest surface wins;
 * their colours are averaged, darkened by shadows and written back. A solid colour's alpha is its
 * share of sunlight, which is what shadows take away, while a veil's alpha blends. begin() keeps a
 * pointer to the picture, which must live and keep its size until finish() is done.
 */
#include "engine/pictures/raster.h"

#include "base/parallel.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

constexpr int side = 32;  // of a square, in pixels

using Four = float __attribute__((vector_size(16)));
using Whole = std::int32_t __attribute__((vector_size(16)));
using Pair = std::int64_t __attribute__((vector_size(16)));

static Four all(float v) { return Four{v, v, v, v}; }
static bool any(Whole mask) { auto pair = reinterpret_cast<Pair>(mask); return pair[0] | pair[1]; }

// No two places share a row or a column, so an upright or level edge that moves across a pixel
// changes its cover in four steps.
constexpr Four lookX{0.375f, 0.875f, 0.125f, 0.625f}, lookY{0.125f, 0.375f, 0.625f, 0.875f};  // the four places in a pixel

void Raster::begin(Pixels& picture, const Box& part) {
    picture_ = &picture;
    left_ = std::max(0, int(std::lround(part.corner.x))), right_ = std::min(picture.width, int(std::lround(part.corner.x + part.size.x)));
    top_ = std::max(0, int(std::lround(part.corner.y))), bottom_ = std::min(picture.height, int(std::lround(part.corner.y + part.size.y)));
    triangles_.clear();
    columns_ = (picture.width + side - 1) / side;
    squares_.resize(size_t(columns_ * ((picture.height + side - 1) / side)));
    for (auto& square : squares_) square.clear();
}

void Raster::triangle(const Corner& a, const Corner& b, const Corner& c) { add(a, b, c, false); }
void Raster::veil(const Corner& a, const Corner& b, const Corner& c) { add(a, b, c, true); }

void Raster::add(const Corner& a, const Corner& b, const Corner& c, bool veils) {
    double abx = b.at.x - a.at.x, aby = b.at.y - a.at.y, acx = c.at.x - a.at.x, acy = c.at.y - a.at.y, area = abx * acy - aby * acx;
    // Swapping two corners turns the triangle round, so that from here on inside is the positive
    // side of each edge.
    if (area < 0) return add(a, c, b, veils);
    Triangle t;
    auto low = [](float p, float q, float r) { return int(std::floor(std::clamp(std::min({p, q, r}), -1e6f, 1e6f))); };
    auto high = [](float p, float q, float r) { return int(std::ceil(std::clamp(std::max({p, q, r}), -1e6f, 1e6f))); };
    t.left = std::max(left_, low(a.at.x, b.at.x, c.at.x)), t.right = std::min(right_, high(a.at.x, b.at.x, c.at.x));
    t.top = std::max(top_, low(a.at.y, b.at.y, c.at.y)), t.bottom = std::min(bottom_, high(a.at.y, b.at.y, c.at.y));
    // Without an area, the divisions below would have nothing to divide by.
    if (!(area > 1e-6) || t.left >= t.right || t.top >= t.bottom) return;

    const Corner* corners[] = {&a, &b, &c, &a};
    for (int i = 0; i < 3; ++i) {
        Vec2 p = corners[i]->at;
        double x = corners[i + 1]->at.x - p.x, y = corners[i + 1]->at.y - p.y, length = std::hypot(x, y);
        // Divided by the length, so that the value is a distance in pixels, which the margin in
        // drawSquare() relies on.
        t.edge[i][0] = -y / length, t.edge[i][1] = x / length, t.edge[i][2] = -(t.edge[i][0] * p.x + t.edge[i][1] * p.y);
    }
    // With corners at (0, 0), (10, 0) and (0, 10) and the values 0, 1 and 0, the area is 100 and
    // plane[0] = 1 * 10 / 100 = 0.1 for each pixel to the right.
    auto slope = [&](auto from, auto toB, auto toC, auto& plane) {  // a value at the three corners, as one over the whole picture
        auto ab = toB - from, ac = toC - from;
        plane[0] = ab * float(acy / area) - ac * float(aby / area);
        plane[1] = ac * float(abx / area) - ab * float(acx / area);
        plane[2] = from - plane[0] * a.at.x - plane[1] * a.at.y;
    };
    slope(double(a.near), double(b.near), double(c.near), t.near);
    auto four = [](Color c) { return Four{c.b, c.g, c.r, c.a} * 255; };
    Four ca = four(a.color), cb = four(b.color), cc = four(c.color);
    slope(ca, cb, cc, t.color);
    auto least = [](Four p, Four q) { return p < q ? p : q; };
    auto most = [](Four p, Four q) { return p > q ? p : q; };
    // A place at the rim may lie a little outside, where the plane runs past the corners' values;
    // unbounded, a part could spill into the next byte.
    t.least = most(least(least(ca, cb), cc), all(0)), t.most = least(most(most(ca, cb), cc), all(255));
    t.veils = veils;

    int index = int(triangles_.size());
    triangles_.push_back(t);
    // Right and bottom are exclusive, hence the - 1. Each square gets its triangles in the order
    // they were added, which veils depend on.
    for (int y = t.top / side; y <= (t.bottom - 1) / side; ++y)
        for (int x = t.left / side; x <= (t.right - 1) / side; ++x) squares_[size_t(y * columns_ + x)].push_back(index);
}

void Raster::finish(const Sunlight& light) {
    inParallel(int(squares_.size()), [&](int i) { if (!squares_[size_t(i)].empty()) drawSquare(i % columns_, i / columns_, light); });
}

static std::uint32_t mix(std::uint32_t under, Four over) {
    float part = over[3] / 255;
    auto one = [&](int shift, float value) { return std::uint32_t(float(under >> shift & 0xFF) * (1 - part) + value * part + 0.5f) << shift; };
    // The upper byte stays: it is the sunlight on the surface behind, which can still lie in
    // shadow under a veil.
    return (under & 0xFF000000u) | one(16, over[2]) | one(8, over[1]) | one(0, over[0]);
}

void Raster::drawSquare(int column, int row, const Sunlight& light) {
    struct Looks { Four near; Whole color; };
    static thread_local Looks looks[side * side];
    int left = column * side, top = row * side, right = std::min(left + side, picture_->width), bottom = std::min(top + side, picture_->height);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            // No sunlight and near 0: the background takes no shadow, and a surface needs a near
            // above 0 to show.
            int behind = int(picture_->at(x, y) & 0xFFFFFF);
            looks[(y - top) * side + x - left] = {all(0), Whole{behind, behind, behind, behind}};
        }

    for (int index : squares_[size_t(row * columns_ + column)]) {
        const Triangle& t = triangles_[size_t(index)];
        int x0 = std::max(left, t.left), x1 = std::min(right, t.right), y0 = std::max(top, t.top), y1 = std::min(bottom, t.bottom);
        float start[3], stepX[3], stepY[3];
        // Moved to the square's corner while still double; after that, the floats count only up to
        // 32 pixels and lose little.
        for (int i = 0; i < 3; ++i)
            start[i] = float(t.edge[i][0] * left + t.edge[i][1] * top + t.edge[i][2]), stepX[i] = float(t.edge[i][0]), stepY[i] = float(t.edge[i][1]);
        float near = float(t.near[0] * left + t.near[1] * top + t.near[2]), nearX = float(t.near[0]), nearY = float(t.near[1]);
        Four color = t.color[0] * (float(left) + 0.5f) + t.color[1] * (float(top) + 0.5f) + t.color[2];
        for (int y = y0; y < y1; ++y) {
            float v = float(y - top), from = float(x0 - left), to = float(x1 - left);
            for (int i = 0; i < 3; ++i) {  // the part of the row that can lie inside
                // The edge's slopes form a unit vector, so a place within the pixel adds at most
                // 0.875 * 1.414 = 1.24, and the margin of 1.5 cuts off no hit.
                float here = start[i] + stepY[i] * v + 1.5f;
                if (stepX[i] > 1e-6f) from = std::max(from, -here / stepX[i]);
                else if (stepX[i] < -1e-6f) to = std::min(to, -here / stepX[i] + 1);
                else if (here < 0) to = from;
            }
            if (!(from < to)) continue;
            int u = int(from), end = int(std::ceil(to));
            Four along = lookX + float(u), down = lookY + v;
            Four e0 = stepX[0] * along + stepY[0] * down + start[0], e1 = stepX[1] * along + stepY[1] * down + start[1],
                 e2 = stepX[2] * along + stepY[2] * down + start[2], n = nearX * along + nearY * down + near;
            Four c = color + t.color[0] * float(u) + t.color[1] * v;
            auto* at = &looks[(y - top) * side + u];
            for (; u < end; ++u, ++at, e0 += stepX[0], e1 += stepX[1], e2 += stepX[2], n += nearX, c += t.color[0]) {
                constexpr float slack = -1e-4f;  // neighbours overlap by a hair, so that nothing shines through
                // Of two equally near surfaces, the one added first stays.
                Whole hit = (e0 >= slack) & (e1 >= slack) & (e2 >= slack) & (n > at->near);
                if (!any(hit)) continue;
                Four inside = c < t.least ? t.least : c;
                inside = inside > t.most ? t.most : inside;
                if (t.veils) {
                    // Leaves near alone, so that veils don't hide each other but blend in the
                    // order they came.
                    for (int i = 0; i < 4; ++i) if (hit[i]) at->color[i] = int(mix(std::uint32_t(at->color[i]), inside));
                    continue;
                }
                Whole parts = __builtin_convertvector(inside, Whole);
                int packed = parts[3] << 24 | parts[2] << 16 | parts[1] << 8 | parts[0];
                at->near = hit ? n : at->near;
                at->color = hit ? Whole{packed, packed, packed, packed} : at->color;
            }
        }
    }

    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            auto& look = looks[(y - top) * side + x - left];
            Whole redBlue = look.color & 0xFF00FF, rest = look.color >> 8 & 0xFF00FF;
            // Two parts at a time: four bytes add up to at most 1020, which fits the free bits
            // above each, and the 2 added to each part rounds the average.
            auto sum = [](Whole w) { return std::uint32_t(w[0] + w[1] + w[2] + w[3] + 0x20002) >> 2 & 0xFF00FF; };
            std::uint32_t rb = sum(redBlue), ag = sum(rest), sunlit = ag >> 16;
            if (sunlit > 4 && light.shadows) {
                float near = std::max({look.near[0], look.near[1], look.near[2], look.near[3]});
                Vec3 way = light.corner + light.x * (float(x) + 0.5f) + light.y * (float(y) + 0.5f);
                // near is above 0 here, as only drawn places carry sunlight. If not deep, it falls
                // evenly with distance: 0.25 with a farthest of 100 lies 75 along.
                Vec3 at = light.deep ? light.eye + way / near : way + light.eye * ((1 - near) * light.farthest);
                if (float missing = light.shadows->at(at.x, at.y, at.z) * float(sunlit); missing > 0) {
                    // A missing of 255 leaves no red, 6% of the green and 20% of the blue, so
                    // shadows turn bluish.
                    auto dim = [&](std::uint32_t part, float by) { return std::uint32_t(float(part) * (1 - missing * by / 255)); };
                    rb = dim(rb >> 16, 1) << 16 | dim(rb & 0xFF, 0.8f), ag = dim(ag & 0xFF, 0.94f);
                }
            }
            std::uint32_t cover = 255;
            if (picture_->at(x, y) >> 24 == 0) {  // what was drawn counts, and not the nothing behind it
                Whole drawn = look.near > 0;
                if (!any(drawn)) continue;
                auto parts = std::uint32_t(-(drawn[0] + drawn[1] + drawn[2] + drawn[3]));
                // The average was taken over all four places, so it is scaled up to the drawn
                // ones: a single 255 over black averages to 64, and 64 * 4 = 256 is cut to 255,
                // while cover becomes 63.
                auto whole = [&](std::uint32_t part) { return std::min(part * 4 / parts, 255u); };
                cover = 255 * parts / 4, rb = whole(rb >> 16) << 16 | whole(rb & 0xFF), ag = whole(ag & 0xFF);
            }
            picture_->at(x, y) = cover << 24 | rb | (ag & 0xFF) << 8;
        }
}

}  // namespace pelagor
