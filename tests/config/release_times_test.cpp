// When activities are open.
#include "config/world/release_times.h"
#include "core/time_between.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

// Has the fields that Read takes from a record. Their order matters, as the cases fill them by
// place: frequency, level, first day, opening time, last day, closing time.
struct Opening {
    int ReleaseFrequency = 0, LimitedPlayerLevel = 1;
    std::string ReleaseStartDate, ReleaseStartTime, ReleaseEndDate, ReleaseEndTime;
};

}  // namespace

TEST(ReleaseTimes, SayWhenItIsOpen) {
    constexpr auto ten = "10:00:00", noon = "12:00:00", late = "22:00:00", early = "02:00:00";
    constexpr auto first = "2024-06-03", last = "2024-06-05";  // Monday and Wednesday
    // Without days, 22:00 to 02:00 runs over midnight and includes 02:00:00 itself. With days, the
    // times hold on each day between them: the 4th is open at 12:00:00 and closed at 13:00. On the
    // last day the closing moment is already out, and without a closing time that moment is
    // midnight, so the 4th is the last open day. Frequency 1 is Monday and 7 is Sunday, while 8
    // doesn't bar a Saturday.
    struct { Opening opening; std::string_view now; bool isOpen; } cases[] = {
        {{}, "2024-06-03 00:00:00", true},
        {{0, 1, "", late, "", early}, "2024-06-03 02:00:00", true},
        {{0, 1, "", late, "", early}, "2024-06-03 02:00:01", false},
        {{0, 1, "", late, "", early}, "2024-06-03 22:00:00", true},
        {{0, 1, "", ten, "", ten}, "2024-06-03 03:00:00", true},
        {{0, 1, first, ten, last, ""}, "2024-06-04 11:00:00", false},
        {{0, 1, "", "", last, ""}, "2024-06-04 23:59:59", true},
        {{0, 1, "", "", last, ""}, "2024-06-05 00:00:00", false},
        {{0, 1, first, ten, last, noon}, "2024-06-03 09:59:59", false},
        {{0, 1, first, ten, last, noon}, "2024-06-04 12:00:00", true},
        {{0, 1, first, ten, last, noon}, "2024-06-04 13:00:00", false},
        {{0, 1, first, ten, last, noon}, "2024-06-05 11:59:59", true},
        {{0, 1, first, ten, last, noon}, "2024-06-05 12:00:00", false},
        {{1}, "2024-06-03 12:00:00", true},
        {{1}, "2024-06-04 12:00:00", false},
        {{7}, "2024-06-09 12:00:00", true},
        {{7}, "2024-06-08 12:00:00", false},
        {{8}, "2024-06-08 12:00:00", true},
        {{0, 6}, "2024-06-08 12:00:00", false}};
    for (auto& [opening, now, isOpen] : cases) {
        ReleaseTimes times;
        times.Read(opening);
        // The player is at level 5, so the last case, which asks for 6, is closed.
        EXPECT_EQ(times.IsOpen(5, *DateTime::parse(now, "yyyy-MM-dd HH:mm:ss")), isOpen) << now;
    }
}

TEST(ReleaseTimes, TellWhatTheyHave) {
    ReleaseTimes times;
    times.Read(Opening{0, 1, "2024-06-03", "", "", "02:00:00"});
    auto monday = DateTime::parse("2024-06-03", "yyyy-MM-dd");
    // last starts with a value, to show that a missing last day leaves it alone instead of
    // clearing it.
    ReleaseTimes::Day first, last = monday;
    ReleaseTimes::Time opens, closes;
    times.GetReleaseStartDateTime(first, opens);
    times.GetReleaseEndDateTime(last, closes);
    EXPECT_EQ(first->ticks(), monday->ticks());
    EXPECT_FALSE(opens);
    EXPECT_EQ(last->ticks(), monday->ticks()) << "whoever has no last day leaves it to others";
    EXPECT_EQ(closes, 2 * DateTime::ticksPerDay / 24);
}

TEST(DateTimeCalculate, WindowsMayRunOverTheEndOfTheWeek) {
    constexpr auto hour = DateTime::ticksPerDay / 24;
    using Week = DateTimeCalculate::WeekTime;
    constexpr Week monday{1, 8 * hour}, friday{5, 20 * hour};
    // Both ends belong to the window: Monday 08:00 is inside and 08:01 outside. A start later in
    // the week than the end makes it run over the weekend, and with an equal start and end even a
    // Saturday is inside.
    struct { std::string_view now; Week start, end; bool isInside; } cases[] = {
        {"2024-06-07 19:59", friday, monday, false}, {"2024-06-07 20:00", friday, monday, true},
        {"2024-06-09 23:00", friday, monday, true},  {"2024-06-10 08:00", friday, monday, true},
        {"2024-06-10 08:01", friday, monday, false}, {"2024-06-05 12:00", monday, friday, true},
        {"2024-06-08 12:00", monday, friday, false}, {"2024-06-08 12:00", monday, monday, true}};
    for (auto& [text, start, end, isInside] : cases) {
        auto now = *DateTime::parse(text, "yyyy-MM-dd HH:mm");
        EXPECT_EQ(DateTimeCalculate::TimeBetween(now, start, end), isInside) << text;
    }
}

}  // namespace pelagor
