/*
 * Checks the wording at the edges of units: 86400 seconds are still "24 hours", 90000 are "1 day",
 * and fractions are cut off.
 */
#include "ui/items/time_left.h"

#include "tests/ui/screens.h"

using namespace pelagor;

TEST_F(Screens, TellTimeInTheLargestUnitThatHasPassed) {
    struct {
        float seconds;
        const char* text;
    } cases[] = {{172800, "2 days"}, {90000, "1 day"}, {86400, "24 hours"}, {3600, "1 hour"},
                 {3599.9f, "59:59"}, {61, "1:01"}, {0.5f, "0:00"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(ShortTimeLeftText(seconds), text);
}
