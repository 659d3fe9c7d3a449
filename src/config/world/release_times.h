// When an activity or one of its areas is open, and for whom. Screens and servers ask here, each by the servers' time.
#pragma once
#include "core/date_value.h"

namespace pelagor {

enum class Enum_ActivityFrequency { EveryDay, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday };

struct ReleaseTimes {
    int ReleaseFrequency = 0, LimitedPlayerLevel = 0;
    TimeWindow ReleaseStart, ReleaseEnd;

    template <class Row> void Read(const Row& row) {
        ReleaseFrequency = row.ReleaseFrequency;
        LimitedPlayerLevel = row.LimitedPlayerLevel;
        ReleaseStart.SetDateTime(row.ReleaseStartDate, row.ReleaseStartTime);
        ReleaseEnd.SetDateTime(row.ReleaseEndDate, row.ReleaseEndTime);
    }

    // An argument stays as it was when the table gives no day, or no time of day, for it.
    using Day = std::optional<DateTime>;
    using Time = std::optional<std::int64_t>;  // in ticks
    void GetReleaseStartDateTime(Day& date, Time& timeSpan) const { tell(ReleaseStart, date, timeSpan); }
    void GetReleaseEndDateTime(Day& date, Time& timeSpan) const { tell(ReleaseEnd, date, timeSpan); }

    bool IsMeetPlayerLevel(int level) const { return level >= LimitedPlayerLevel; }
    bool IsMeetTime(DateTime now) const { return CheckDate(now) && CheckFrequency(now) && CheckTime(now); }
    bool IsOpen(int level, DateTime now) const { return IsMeetPlayerLevel(level) && IsMeetTime(now); }

    // The times belong to the first and the last day, and to each day between them.
    bool CheckDate(DateTime now) const;       // false at the end itself
    bool CheckFrequency(DateTime now) const;  // whether it is its day of the week
    bool CheckTime(DateTime now) const;       // true at the end itself. With only one of the two times it never opens

private:
    static void tell(const TimeWindow& end, Day& date, Time& timeSpan) {
        if (end.HasDate) date = end.Date();
        if (end.HasTime) timeSpan = end.TimeOfDay();
    }
};

}  // namespace pelagor
