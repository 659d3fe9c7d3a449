// Whether a moment lies in a window that comes each day, or each week. Both ends belong to it, and it may run over
// midnight or over the end of the week. With equal ends it never closes.
//
//     DateTimeCalculate::TimeBetween(now, {5, evening}, {1, morning});
#pragma once
#include "base/date_time.h"

namespace pelagor {

struct DateTimeCalculate {
    struct WeekTime {
        int Week = 0;           // 0 is Sunday
        std::int64_t Time = 0;  // ticks since midnight
        auto operator<=>(const WeekTime&) const = default;
    };

    template <class T> static bool IsBetween(const T& mid, const T& start, const T& end) {
        return start < end ? start <= mid && mid <= end : mid <= end || start <= mid;
    }
    static bool TimeBetween(std::int64_t mid, std::int64_t start, std::int64_t end) {
        return IsBetween(mid, start, end);
    }
    static bool TimeBetween(DateTime mid, WeekTime start, WeekTime end) {
        return IsBetween({mid.weekday(), mid.ticks() % DateTime::ticksPerDay}, start, end);
    }
};

}  // namespace pelagor
