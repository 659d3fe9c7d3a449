// Where the sun doesn't reach: how far its light comes in each direction, as a picture taken from the sun.
#pragma once
#include "engine/objects/geometry.h"

#include <vector>

namespace pelagor {

class Shadows {
public:
    void begin(Vec3 sun, const Bounds& area);       // the direction in which it stands, and what is of interest
    void triangle(Vec3 a, Vec3 b, Vec3 c);          // of a solid thing; only the side away from the sun counts
    Vec3 from(Vec3 world) const;                    // a place of the picture, and how far from the sun it lies
    Vec3 along(Vec3 way) const { return {dot(way, right_), dot(way, up_), -dot(way, sun_) }; }  // the same of a way

    // How much of the light is missing, from 0 to 1: of nine neighbours, so that edges are soft.
    float at(float x, float y, float far) const {
        int u = int(x), v = int(y);
        if (!(x >= 1 && y >= 1) || u >= side - 1 || v >= side - 1) return 0;
        auto* near = &reach_[size_t(v * side + u)];
        float s = x - float(u), t = y - float(v);
        auto row = [&](int i) { return (far > near[i - 1] ? 1 - s : 0) + (far > near[i] ? 1.0f : 0) + (far > near[i + 1] ? s : 0); };
        return (row(-side) * (1 - t) + row(0) + row(side) * t) / 4;
    }

private:
    static constexpr int side = 1024;
    std::vector<float> reach_;
    Vec3 sun_, right_, up_;  // the last two as long as a pixel's number of a unit
    float left_ = 0, bottom_ = 0, slack_ = 0;  // so much further it shines, lest things darken themselves
};

}  // namespace pelagor
