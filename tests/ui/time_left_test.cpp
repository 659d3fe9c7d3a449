#include "ui/items/time_left.h"

#include <gtest/gtest.h>

using namespace pelagor;

TEST(TimeLeft, IsToldInTheLargestUnitThatHasPassed) {
    struct {
        float seconds;
        const char* text;
    } cases[] = {{90000, "1Days"}, {86400, "24Hours"}, {3600, "1Hours"}, {3599.9f, "59:59"}, {61, "1:1"}, {0.5f, "0:0"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(shortTimeLeftText(seconds), text);
}
