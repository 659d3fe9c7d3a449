/*
 * Turns seconds into a text in the largest fitting unit, rounded down; only the texts in minutes
 * are also given the seconds left over.
 */
#include "ui/items/time_left.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"

namespace pelagor {

struct Unit {
    Message one, several;
};

// Each text picks what it needs: a rest of 7 is passed both as "7" and as "07".
static std::string tell(Message text, int count, int rest = 0) {
    auto digits = numberText(rest);
    auto asOnClocks = (rest < 10 ? "0" : "") + digits;
    return PGGameMessage::GetMessage(text, {numberText(count), digits, asOnClocks});
}
static std::string tell(Unit unit, int count) { return tell(count == 1 ? unit.one : unit.several, count); }

static std::string inLargestUnit(float exact, Unit days, Unit hours, Message minutes) {
    constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
    int seconds = saturate<int>(exact);
    // Exactly 86400 seconds still count as 24 hours; 90000 make 1 day. 3547 seconds give 59
    // minutes and a rest of 7.
    if (seconds > day) return tell(days, seconds / day);
    if (seconds >= hour) return tell(hours, seconds / hour);
    return tell(minutes, seconds / minute, seconds % minute);
}

std::string TimeLeftText(float seconds) {
    using enum Message;
    return inLargestUnit(seconds, {DaysLeft, DaysLeft}, {HoursLeft, HoursLeft}, MinutesLeft);
}

std::string ShortTimeLeftText(float seconds) {
    using enum Message;
    return inLargestUnit(seconds, {StaysOneDay, StaysDays}, {StaysOneHour, StaysHours}, StaysMinutes);
}

}  // namespace pelagor
