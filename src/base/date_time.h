// A point in time as the servers count it: 100-nanosecond ticks since the start of year 1, with a kind.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

struct DateTime {
    enum class Kind : std::uint8_t { None, Utc, Local };
    struct Parts { int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0; };
    static constexpr std::int64_t ticksPerSecond = 10'000'000, ticksPerDay = 86'400 * ticksPerSecond;

    std::uint64_t bits = 0;  // kind in the top two bits

    static constexpr DateTime of(std::int64_t ticks, Kind kind = Kind::None) {
        return {(std::uint64_t(kind) << 62) | (std::uint64_t(ticks) & tickBits)};
    }
    // None for a day or time that does not exist.
    static std::optional<DateTime> of(const Parts& parts, Kind kind = Kind::None);
    static DateTime utcNow();
    static DateTime localNow();

    constexpr std::int64_t ticks() const { return std::int64_t(bits & tickBits); }
    constexpr Kind kind() const { return Kind(bits >> 62); }
    Parts parts() const;
    int weekday() const { return int((ticks() / ticksPerDay + 1) % 7); }  // 0 is Sunday

    // Sums and differences are in seconds.
    DateTime operator+(double seconds) const {
        return of(ticks() + std::int64_t(seconds * double(ticksPerSecond)), kind());
    }
    double operator-(DateTime other) const { return double(ticks() - other.ticks()) / double(ticksPerSecond); }

    bool operator==(const DateTime&) const = default;
    auto operator<=>(const DateTime& other) const { return ticks() <=> other.ticks(); }

    // Patterns hold yyyy, MM, dd, HH, mm, ss (two digits) or H, M, d, m, s (as many as needed); the rest stands as it
    // is.
    std::string text(std::string_view pattern) const;
    static std::optional<DateTime> parse(std::string_view text, std::string_view pattern);

private:
    static constexpr std::uint64_t tickBits = (1ull << 62) - 1;
};

}  // namespace pelagor
