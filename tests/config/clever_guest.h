// Somebody who thinks, in the attic.
#pragma once
#include "config/attic/go.h"
#include "config/attic/reasoning.h"

#include <cstdlib>

namespace pelagor {

// What lies closed beside an open 0 is worth a press, though nobody knows what it is.
inline Planks findsAround(const AtticBoard& seen) {
    Planks finds;
    for (int plank : seen.Open - seen.Things)
        if (!seen.Digit(plank)) finds |= NeighboursOf(plank) - seen.Open;
    return finds;
}

// Compares digits, too. Takes things along while that is cheap, and else looks for the way on.
inline int pressCleverly(const AtticBoard& seen, const AtticGo& go, Random& random) {
    constexpr int enough = 10;
    auto sure = SurePlanks(seen, Reasoning::ComparesDigits), finds = findsAround(seen) - WallAcross(go.Entrance);
    bool takesAlong = go.Stair == 3 || go.Strength > enough;
    auto wanted = takesAlong && !finds.empty() ? finds : sure - finds;
    if (wanted.empty()) wanted = sure;
    auto distance = [&](int plank) { return std::abs(plank % AtticColumns - WallAcross(go.Entrance).first()); };
    int best = PickPlank(wanted, random);
    for (int plank : wanted)
        if (distance(plank) < distance(best)) best = plank;
    return best;
}

}  // namespace pelagor
