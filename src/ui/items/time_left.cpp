#include "ui/items/time_left.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game_message.h"
#include "core/messages.h"

namespace pelagor {

static std::string timeLeftText(float exact, const std::string& inDays, const std::string& inHours, const std::string& inMinutes) {
    constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
    int seconds = saturate<int>(exact);
    if (seconds > day) return fill(inDays, {numberText(seconds / day)});
    if (seconds >= hour) return fill(inHours, {numberText(seconds / hour)});
    return fill(inMinutes, {numberText(seconds / minute), numberText(seconds % minute)});
}

std::string timeLeftText(float seconds) {
    auto text = [](Message message) { return PGGameMessage::GetMessage(message); };
    return timeLeftText(seconds, text(Message::DaysLeft), text(Message::HoursLeft), text(Message::MinutesLeft));
}

std::string shortTimeLeftText(float seconds) { return timeLeftText(seconds, "{0}Days", "{0}Hours", "{0}:{1}"); }

}  // namespace pelagor
