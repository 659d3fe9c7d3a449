// Walls, rocks and houses of a map. Whatever their height, nobody strikes through them.
#pragma once
#include "engine/objects/geometry.h"

namespace pelagor {

struct BattleBarrier {
    Vec3 At;                                     // its middle
    Vec2 Size;                                   // along x and z
    bool IsRound = false;
    static const Fields fields;

    bool IsBetween(Vec3 from, Vec3 to) const;    // false when `from` lies inside it
};

}  // namespace pelagor
