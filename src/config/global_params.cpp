#include "config/global_params.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/rows.h"
#include "core/code_text.h"

namespace pelagor {

namespace {

bool parseTime(DateTime& time, std::string_view text) {
    auto read = DateTime::parse(text, TimeFormat);
    if (read) time = *read;
    else logError("Not a time of day: " + std::string(text));
    return read.has_value();
}

}  // namespace

void DateStampParser::Parse(std::string_view text) {
    auto parts = split(text, "|");
    auto day = parseNumber<int>(trim(parts[0]));
    if (parts.size() < 2 || !day || *day < 0 || *day > 6) return;
    if (parseTime(Time, parts[1])) DayOfWeek = *day;
}

float GlobalParamTable::GetParam(int code) const {
    std::lock_guard guard(lock_);
    auto number = numbers_.find(code);
    return number == numbers_.end() ? 0 : number->second;
}

// The window begins in the week of `now`, which starts on Sunday, or began in the one before.
bool GlobalParamTable::IsInWeeklyWindow(DateTime now) const {
    constexpr auto day = DateTime::ticksPerDay;
    auto window = times();
    auto [startDay, startTime] = window.windowStart;
    auto [endDay, endTime] = window.windowEnd;
    auto startDate = now.ticks() / day + startDay - now.weekday();
    auto endDate = startDate + endDay - startDay + (endDay < startDay ? 7 : 0);
    auto start = startDate * day + startTime.ticks() % day, end = endDate * day + endTime.ticks() % day;
    auto isInside = [&](std::int64_t ticks) { return start <= ticks && ticks <= end; };
    return isInside(now.ticks()) || isInside(now.ticks() + 7 * day);
}

bool GlobalParamTable::Load(const TableSource& source, const std::string& fileName) {
    Replace(numbers_);
    auto text = source.Read(fileName);
    if (!text) return false;
    std::unordered_map<int, float> numbers;
    auto times = this->times();  // what the file doesn't say, or says wrongly, stays
    eachRow<GlobalParam_XML>(*text, "Params", [&](const GlobalParam_XML& row) {
        switch (row.ID) {
            case TeamSets:
            case TeamCells:
            case ActionOfDay:
            case StepMineHPCost:
            case StepMineHP:
                numbers.try_emplace(row.ID, ParseFloatValue(row.Value));
                break;
            case ActionUpdate:
                parseTime(times.actionUpdate, row.Value);
                break;
            case WeeklyWindow:
                if (auto ends = split(row.Value, ","); ends.size() > 1) {
                    times.windowStart.Parse(ends[0]);
                    times.windowEnd.Parse(ends[1]);
                }
                break;
        }
    });
    Replace(numbers_, std::move(numbers));
    Replace(times_, times);
    return true;
}

}  // namespace pelagor
