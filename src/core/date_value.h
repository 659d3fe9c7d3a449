// Moments that tables and servers give as texts.
#pragma once
#include "base/date_time.h"
#include "base/fields.h"

#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

class ServerDateTimeValue {
public:
    bool HasValue() const { return value_.has_value(); }
    DateTime Value() const { return value_.value_or(DateTime()); }  // the first day of year 1 while there is none
    std::int64_t Ticks() const { return Value().ticks(); }
    DateTime Date() const { return DateTime::of(Ticks() - TimeOfDay(), Value().kind()); }  // at midnight
    std::int64_t TimeOfDay() const { return Ticks() % DateTime::ticksPerDay; }
    float LocalShiftTime() const;  // on the clock of PGTime::RealtimeSinceStartup()
    std::string Text() const;

    void Set(DateTime value) { value_ = value; }
    void Parse(std::string_view text);  // what doesn't fit changes nothing

private:
    std::optional<DateTime> value_;
};

// A moment as some files keep it: ticks of 100 nanoseconds in UTC, since 1601.
struct JsonDateTime {
    static constexpr std::int64_t Start = 584'388 * DateTime::ticksPerDay;
    std::int64_t value = 0;
    static const Fields fields;

    JsonDateTime() = default;
    JsonDateTime(DateTime utc) : value(utc.ticks() - Start) {}
    operator DateTime() const { return DateTime::of(value + Start, DateTime::Kind::Utc); }
};

// One end of a period, as a day, a time of day or both. The servers' today stands in for a missing day.
class TimeWindow : public ServerDateTimeValue {
public:
    bool HasDate = false, HasTime = false;
    void SetDateTime(std::string_view date, std::string_view time);
};

}  // namespace pelagor
