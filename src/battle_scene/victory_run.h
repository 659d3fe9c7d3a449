// The way of a winner to the place where he cheers. The fight is over, so only the picture knows of it.
#pragma once
#include "engine/objects/geometry.h"

namespace pelagor {

class VictoryRun {
public:
    VictoryRun(Vec3 from, Vec3 to) : Position(from), to_(to) {}
    Vec3 Position, Forward;
    bool IsThere() const { return Position == to_; }

    void Go(float seconds) {
        constexpr float pace = 15;  // units a second
        Vec3 rest = to_ - Position;
        float step = pace * seconds;
        Forward = normal(rest);
        Position = length(rest) > step ? Position + Forward * step : to_;
    }

private:
    Vec3 to_;
};

}  // namespace pelagor
