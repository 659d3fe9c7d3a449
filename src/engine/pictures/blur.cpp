#include "engine/pictures/landscape.h"

#include <cmath>

namespace pelagor {

// Blurs along the rows, and turns the picture on its side, so that the next run blurs along the columns.
static Pixels smeared(const Pixels& from, int reach) {
    Pixels to(from.height, from.width);
    float count = float(2 * reach + 1);

    for (int y = 0; y < from.height; ++y) {
        auto at = [&](int x) { return unpack(from.at(std::clamp(x, 0, from.width - 1), y)); };
        Color sum{0, 0, 0, 0};
        for (int x = -reach; x < reach; ++x) sum = sum + at(x);

        for (int x = 0; x < from.width; ++x) {
            sum = sum + at(x + reach);
            to.at(y, x) = pack(sum * (1 / count));
            sum = sum - at(x - reach);
        }
    }
    return to;
}

Pixels blurred(Pixels picture, float reach) {
    constexpr int runs = 4;  // two along the rows, two along the columns
    int reachOfRun = std::max(1, int(std::lround(reach / 2)));

    for (int i = 0; i < runs; ++i) picture = smeared(picture, reachOfRun);
    return picture;
}

}  // namespace pelagor
