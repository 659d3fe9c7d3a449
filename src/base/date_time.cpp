/*
 * Converts between tick counts, calendar parts and written text. Parts are the meeting point: text
 * is printed from them and parsed into them, and the checked factory turns them back into ticks.
 * Printing and parsing split the pattern with the same function, so both read it alike.
 */
#include "base/date_time.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

namespace pelagor {

using namespace std::chrono;

static constexpr sys_days firstDay{year{1} / 1 / 1};

std::optional<DateTime> DateTime::of(const Parts& p, Kind kind) {
    year_month_day date{year{p.year}, month(unsigned(p.month)), day(unsigned(p.day))};
    // The calendar check refuses days such as 30 February; the year range keeps to four digits.
    bool isDay = p.year >= 1 && p.year <= 9999 && p.month > 0 && p.day > 0 && date.ok();
    bool isTime = p.hour >= 0 && p.hour < 24 && p.minute >= 0 && p.minute < 60 && p.second >= 0 && p.second < 60;
    if (!isDay || !isTime) return {};

    auto days = (sys_days{date} - firstDay).count();
    int second = p.hour * 3600 + p.minute * 60 + p.second;  // of the day
    // 2 January of year 1 at 00:00:01 is one day and one second: 864,010,000,000 ticks.
    return of(days * ticksPerDay + second * ticksPerSecond, kind);
}

DateTime::Parts DateTime::parts() const {
    // Whole days give the date and the remainder the time; fractions of a second are lost here.
    year_month_day date{firstDay + days(ticks() / ticksPerDay)};
    int second = int(ticks() % ticksPerDay / ticksPerSecond);
    return {
        int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())),
        second / 3600, second / 60 % 60, second % 60,
    };
}

DateTime DateTime::utcNow() {
    // The system clock counts from 1970, ticks from year 1, so the distance between the two is
    // added.
    constexpr auto before1970 = seconds(sys_days{} - firstDay).count() * ticksPerSecond;
    constexpr auto nanosecondsPerTick = 100;
    auto since1970 = duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / nanosecondsPerTick;
    return of(before1970 + since1970, Kind::Utc);
}

DateTime DateTime::localNow() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // The offset from UTC is in seconds, daylight saving included. Adding it to the UTC ticks
    // keeps the fraction of a second that std::time lacks.
    return of(utcNow().ticks() + local.tm_gmtoff * ticksPerSecond, Kind::Local);
}

// ---- written forms ----

namespace {

struct Piece {
    char letter;
    int length;  // of a number; 0 for a character that stands for itself
};

// A run of the same letter becomes one number: "yyyy-MM" gives y with 4, '-' with 0 and M with 2.
std::vector<Piece> piecesOf(std::string_view pattern) {
    constexpr std::string_view lettersOfNumbers = "yMdHms";
    std::vector<Piece> pieces;
    while (!pattern.empty()) {
        char letter = pattern.front();
        bool isNumber = lettersOfNumbers.find(letter) != lettersOfNumbers.npos;
        auto length = isNumber ? std::min(pattern.find_first_not_of(letter), pattern.size()) : 1;
        pieces.push_back({letter, isNumber ? int(length) : 0});
        pattern.remove_prefix(length);
    }
    return pieces;
}

int& partFor(DateTime::Parts& p, char letter) {
    switch (letter) {
        case 'y': return p.year;
        case 'M': return p.month;
        case 'd': return p.day;
        case 'H': return p.hour;
        case 'm': return p.minute;
        default: return p.second;
    }
}

// Takes a number off the front of the text. A single letter of the pattern stands for one digit or two.
std::optional<int> takeNumber(std::string_view& text, int length) {
    // A longer run wants exactly its length in digits. For "Hm", the text "123" gives hour 12 and
    // minute 3, since the first number takes all it may.
    int least = length, most = length == 1 ? 2 : length;
    int value = 0, digits = 0;
    while (digits < most && !text.empty() && text[0] >= '0' && text[0] <= '9') {
        value = value * 10 + text[0] - '0';
        text.remove_prefix(1);
        ++digits;
    }
    return digits >= least ? std::optional(value) : std::nullopt;
}

}  // namespace

std::string DateTime::text(std::string_view pattern) const {
    auto parts = this->parts();
    std::string out;
    for (auto [letter, length] : piecesOf(pattern)) {
        if (!length) {
            out += letter;
            continue;
        }

        auto digits = std::to_string(partFor(parts, letter));
        // Zeros only fill up; a longer number is never cut, so "yy" prints 2024 in full.
        int zeros = std::max(0, length - int(digits.size()));
        out.append(std::size_t(zeros), '0').append(digits);
    }
    return out;
}

std::optional<DateTime> DateTime::parse(std::string_view text, std::string_view pattern) {
    // Parts that the pattern leaves out keep their defaults: "08:30" read with "HH:mm" falls on 1
    // January of year 1.
    Parts parts;
    for (auto [letter, length] : piecesOf(pattern)) {
        if (!length) {
            if (!text.starts_with(letter)) return {};
            text.remove_prefix(1);
            continue;
        }

        auto number = takeNumber(text, length);
        if (!number) return {};
        partFor(parts, letter) = *number;
    }

    // Text beyond the pattern is an error. The ranges of the numbers are checked only by the
    // factory below.
    if (!text.empty()) return {};
    return of(parts);
}

}  // namespace pelagor
