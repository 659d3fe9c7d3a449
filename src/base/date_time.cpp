#include "base/date_time.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace pelagor {

using namespace std::chrono;

static constexpr sys_days firstDay{year{1} / 1 / 1};

std::optional<DateTime> DateTime::of(const Parts& p, Kind kind) {
    year_month_day date{year{p.year}, month(unsigned(p.month)), day(unsigned(p.day))};
    bool isDay = p.year >= 1 && p.year <= 9999 && p.month > 0 && p.day > 0 && date.ok();
    bool isTime = p.hour >= 0 && p.hour < 24 && p.minute >= 0 && p.minute < 60 && p.second >= 0 && p.second < 60;
    if (!isDay || !isTime) return {};
    auto days = (sys_days{date} - firstDay).count();
    return of(days * ticksPerDay + (p.hour * 3600 + p.minute * 60 + p.second) * ticksPerSecond, kind);
}

DateTime::Parts DateTime::parts() const {
    year_month_day date{firstDay + days(ticks() / ticksPerDay)};
    int second = int(ticks() % ticksPerDay / ticksPerSecond);
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())), second / 3600, second / 60 % 60, second % 60};
}

DateTime DateTime::utcNow() {
    constexpr auto before1970 = seconds(sys_days{} - firstDay).count() * ticksPerSecond;
    return of(before1970 + duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / 100, Kind::Utc);
}

DateTime DateTime::localNow() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return of(utcNow().ticks() + local.tm_gmtoff * ticksPerSecond, Kind::Local);
}

// ---- written forms ----

namespace {

struct Piece { char letter; int length; };  // letter 0: one character that stands for itself

template <class F> bool eachPiece(std::string_view pattern, F use) {
    for (std::size_t i = 0; i < pattern.size();) {
        char c = pattern[i];
        std::size_t end = i;
        while (end < pattern.size() && pattern[end] == c) ++end;
        bool counts = std::string_view("yMdHms").find(c) != std::string_view::npos;
        if (!use(counts ? Piece{c, int(end - i)} : Piece{0, 1}, c)) return false;
        i = counts ? end : i + 1;
    }
    return true;
}

int& slot(DateTime::Parts& p, char letter) {
    switch (letter) {
        case 'y': return p.year;
        case 'M': return p.month;
        case 'd': return p.day;
        case 'H': return p.hour;
        case 'm': return p.minute;
        default: return p.second;
    }
}

}  // namespace

std::string DateTime::text(std::string_view pattern) const {
    auto parts = this->parts();
    std::string out;
    eachPiece(pattern, [&](Piece piece, char c) {
        if (!piece.letter) {
            out += c;
            return true;
        }
        auto digits = std::to_string(slot(parts, piece.letter));
        out.append(std::size_t(std::max(0, piece.length - int(digits.size()))), '0').append(digits);
        return true;
    });
    return out;
}

std::optional<DateTime> DateTime::parse(std::string_view text, std::string_view pattern) {
    Parts parts;
    bool fits = eachPiece(pattern, [&](Piece piece, char c) {
        if (!piece.letter) {
            if (text.empty() || text[0] != c) return false;
            text.remove_prefix(1);
            return true;
        }
        int value = 0, digits = 0;
        int most = piece.length == 1 ? 2 : piece.length;
        while (digits < most && !text.empty() && text[0] >= '0' && text[0] <= '9') {
            value = value * 10 + text[0] - '0';
            text.remove_prefix(1);
            ++digits;
        }
        slot(parts, piece.letter) = value;
        return piece.length == 1 ? digits > 0 : digits == piece.length;
    });
    return fits && text.empty() ? of(parts) : std::nullopt;
}

}  // namespace pelagor
