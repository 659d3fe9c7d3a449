#include "battle/barrier.h"

namespace pelagor {

const Fields BattleBarrier::fields{FIELDS(BattleBarrier, At, Size, IsRound)};

namespace {

constexpr float farthest = 50;  // what stands farther away than this is in nobody's way

// entersCircle and entersSquare tell whether the way leads into that shape, which reaches from -1 to 1. Only the first
// part of the way counts: `reach` is 1 for all of it, 0.5 for half.
bool entersCircle(Vec2 start, Vec2 way, float reach) {
    // It meets the circle where a t² + 2 b t + c = 0.
    float a = way.x * way.x + way.y * way.y;
    float b = start.x * way.x + start.y * way.y;
    float c = start.x * start.x + start.y * start.y - 1;

    bool startsInside = c <= 0;
    bool meetsIt = b < 0 && b * b > a * c;
    if (startsInside || !meetsIt) return false;

    float enters = (-b - std::sqrt(b * b - a * c)) / a;
    return enters < reach;
}

bool entersSquare(Vec2 start, Vec2 way, float reach) {
    float enters = 0, leaves = reach;
    Vec2 alongX{start.x, way.x}, alongY{start.y, way.y};
    for (auto [at, step] : {alongX, alongY}) {
        if (step == 0 && std::abs(at) >= 1) return false;
        if (step == 0) continue;

        float one = (-1 - at) / step;
        float other = (1 - at) / step;
        enters = std::max(enters, std::min(one, other));
        leaves = std::min(leaves, std::max(one, other));
    }
    return enters > 0 && enters < leaves;
}

}  // namespace

bool BattleBarrier::IsBetween(Vec3 from, Vec3 to) const {
    if (Size.x <= 0 || Size.y <= 0) return false;

    Vec2 way{to.x - from.x, to.z - from.z};
    float far = length(way);
    if (far == 0) return false;

    Vec2 scale{2 / Size.x, 2 / Size.y};  // so that the barrier reaches from -1 to 1
    Vec2 start = Vec2(from.x - At.x, from.z - At.z) * scale;
    float reach = std::min(1.0f, farthest / far);
    auto enters = IsRound ? entersCircle : entersSquare;
    return enters(start, way * scale, reach);
}

}  // namespace pelagor
