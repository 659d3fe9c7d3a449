/*
 * Decides whether a moment lies within the release days, on the right weekday and within the daily
 * hours; a missing date leaves its side open.
 */
#include "config/world/release_times.h"

#include "core/time_between.h"

namespace pelagor {

bool ReleaseTimes::CheckDate(DateTime now) const {
    bool isEarly = ReleaseStart.HasDate && now < ReleaseStart.Value();
    bool isLate = ReleaseEnd.HasDate && now >= ReleaseEnd.Value();
    return !isEarly && !isLate;
}

bool ReleaseTimes::CheckFrequency(DateTime now) const {
    using enum Enum_ActivityFrequency;
    bool isWeekly = ReleaseFrequency >= int(Monday) && ReleaseFrequency <= int(Sunday);
    // Monday to Saturday are 1 to 6 and stay so; Sunday is 7, and 7 % 7 gives 0, its weekday()
    // number. Other frequencies pass on any day.
    return !isWeekly || ReleaseFrequency % 7 == now.weekday();
}

bool ReleaseTimes::CheckTime(DateTime now) const {
    if (ReleaseStart.HasTime != ReleaseEnd.HasTime) return false;
    if (!ReleaseStart.HasTime) return true;

    auto timeOfDay = now.ticks() % DateTime::ticksPerDay;
    return DateTimeCalculate::TimeBetween(timeOfDay, ReleaseStart.TimeOfDay(), ReleaseEnd.TimeOfDay());
}

}  // namespace pelagor
