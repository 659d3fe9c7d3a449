#include "core/level_growth.h"

#include "base/log.h"

#include <algorithm>
#include <cstdint>

namespace pelagor {

void LevelUpgradeItems::Add(int minlv, int maxlv, int lvint, float val) {
    if (lvint > 0) records_.push_back({minlv, maxlv, lvint, val});
    else logError("Growth from level " + std::to_string(minlv) + " with a step of " + std::to_string(lvint));
}

float LevelUpgradeItems::SumLevelValues(int fromLevel, int toLevel) const {
    float sum = 0;
    for (auto [begin, end, step, value] : records_) {
        // In 64 bits: tables write "without end" as the largest int.
        auto stepsUpTo = [&](std::int64_t level) { return level < begin ? 0 : (level - begin) / step + 1; };

        auto steps = stepsUpTo(std::min(toLevel, end)) - stepsUpTo(std::int64_t(fromLevel) - 1);
        if (steps > 0) sum += float(steps) * value;
    }
    return sum;
}

}  // namespace pelagor
