/*
 * Writes a level and its limit as one string with colour and size tags.
 */
#include "ui/tints.h"

#include "base/numbers.h"
#include "base/text.h"

namespace pelagor {

std::string LevelText(int level, int last, int sizeOfLast) {
    constexpr Color white, gold{1, 228 / 255.f, 0};
    // Level 9 of 10 is white; 10 of 10 takes LastLevelTint.
    Color own = level < last ? white : LastLevelTint;
    return fill("<color={0}>{1}/<color={2}><size={3}%>{4}",
                {own.text(), numberText(level), gold.text(), numberText(sizeOfLast), numberText(last)});
}

}  // namespace pelagor
