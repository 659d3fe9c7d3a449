/*
 * Loads the game-wide numbers and times from one table and answers questions about them. Load
 * gathers the rows into local copies and puts these in place after the last row, while the readers
 * take the lock and so can run beside it. The weekly window is kept as two stamps of weekday and
 * time, which IsInWeeklyWindow turns into ticks since Sunday.
 */
#include "config/global_params.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/rows.h"
#include "core/code_text.h"

namespace pelagor {

// On failure the time keeps its former value and the result is false, which lets callers hold back
// what belongs to it.
static bool parseTime(DateTime& time, std::string_view text) {
    auto read = DateTime::parse(text, TimeFormat);
    if (read) time = *read;
    else logError("Not a time of day: " + std::string(text));
    return read.has_value();
}

// "5|20:00:00,0|22:00:00"
static void parseWindow(DateStampParser& start, DateStampParser& end, std::string_view text) {
    auto ends = split(text, ",");
    if (ends.size() < 2) return tellMisfit(text);
    start.Parse(ends[0]);
    end.Parse(ends[1]);
}

void DateStampParser::Parse(std::string_view text) {
    constexpr int saturday = 6;
    auto parts = split(text, "|");
    auto day = parseNumber<int>(trim(parts[0]));
    bool isDay = day && *day >= 0 && *day <= saturday;
    if (parts.size() < 2 || !isDay) return tellMisfit(text);

    // The day is taken only once the time has been read, so a bad time can't leave a new day
    // beside an old hour.
    if (parseTime(Time, parts[1])) DayOfWeek = *day;
}

float GlobalParamTable::GetParam(int code) const {
    std::lock_guard guard(lock_);
    auto number = numbers_.find(code);
    // An unknown code gives 0, just like a parameter that is written as 0.
    return number == numbers_.end() ? 0 : number->second;
}

// All moments are reckoned from the Sunday on which the week of `now` began.
bool GlobalParamTable::IsInWeeklyWindow(DateTime now) const {
    constexpr auto day = DateTime::ticksPerDay, week = 7 * day;
    // The remainder drops the date and leaves the time of day: Friday 20:00 is 5 * 24 + 20 = 140
    // hours into the week.
    auto inWeek = [](int weekday, DateTime time) { return weekday * day + time.ticks() % day; };

    auto [update, first, last] = times();
    auto start = inWeek(first.DayOfWeek, first.Time);
    auto end = inWeek(last.DayOfWeek, last.Time);
    // From Friday 20:00 to Sunday 22:00 the end would be hour 22, before the start at 140; a week
    // more makes it 190.
    if (last.DayOfWeek < first.DayOfWeek) end += week;

    auto present = inWeek(now.weekday(), now);
    auto isInside = [&](std::int64_t moment) { return start <= moment && moment <= end; };
    // Sunday 21:00 is hour 21, outside 140 to 190, but 21 + 168 = 189 lies inside.
    return isInside(present) || isInside(present + week);  // the window may have begun in the week before
}

bool GlobalParamTable::Load(const TableSource& source, const std::string& fileName) {
    Replace(numbers_);
    auto text = source.Read(fileName);
    if (!text) return false;

    std::unordered_map<int, float> numbers;
    // The local variable hides the method of the same name, hence this->.
    auto times = this->times();  // what the file doesn't say, or says wrongly, stays
    auto readParam = [&](const GlobalParam_XML& row) {
        switch (row.ID) {
            case TeamSets:
            case TeamCells:
            case ActionOfDay:
            case StepMineHPCost:
            // The first row with an ID wins here, whereas a later valid row overrides the times
            // below.
            case StepMineHP: numbers.try_emplace(row.ID, ParseFloatValue(row.Value)); break;
            case ActionUpdate: parseTime(times.actionUpdate, row.Value); break;
            case WeeklyWindow: parseWindow(times.windowStart, times.windowEnd, row.Value); break;
        }
    };
    eachRow<GlobalParam_XML>(*text, "Params", readParam);

    Replace(numbers_, std::move(numbers));
    Replace(times_, times);
    return true;
}

}  // namespace pelagor
