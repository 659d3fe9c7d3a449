// The servers' time: always that of the place where they were first started, also when the machine travels or summer
// time begins.
#pragma once
#include "base/date_time.h"

#include <ctime>

namespace pelagor {

struct ServerClock {
    double zone = 0;   // seconds ahead of UTC
    double later = 0;  // seconds that a test has let pass

    DateTime now() const { return DateTime::of((DateTime::utcNow() + (zone + later)).ticks()); }
    double running() const {  // seconds, by a clock that nobody sets, and that goes on while the machine sleeps
        timespec now{};
        clock_gettime(CLOCK_BOOTTIME, &now);
        return later + double(now.tv_sec) + double(now.tv_nsec) / 1e9;
    }
};

}  // namespace pelagor
