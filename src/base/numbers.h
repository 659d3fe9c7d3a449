// Numbers as texts, and conversions that never overflow.
#pragma once
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace pelagor {

// The number that the text stands for, or none when it holds anything else or the number doesn't fit. "Nan" and
// "Infinity" are words, since a player may be called so.
template <class N> std::optional<N> parseNumber(std::string_view text) {
    N number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};

    if constexpr (std::floating_point<N>)
        if (!std::isfinite(number)) return {};
    return number;
}

// The shortest text that reads back as the same number; the decimal mark is a full stop everywhere.
template <class N> std::string numberText(N number) {
    char digits[32];
    if constexpr (std::floating_point<N>)
        if (!std::isfinite(number)) return "0";
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}
std::string groupedText(std::int64_t number);       // "12,345"
std::string digitsText(double number, int digits);  // at most so many digits, with no zeros behind: 0.1 + 0.2 is "0.3"

// Halves go to the even neighbour.
inline double roundHalfEven(double value) { return std::nearbyint(value); }

// The nearest value that the type can hold; 0 for what is no number.
template <std::integral To, class From> constexpr To saturate(From value) {
    constexpr To least = std::numeric_limits<To>::min(), most = std::numeric_limits<To>::max();
    if constexpr (std::floating_point<From>) {
        if (value != value) return 0;
        if (value >= static_cast<From>(most)) return most;
        if (value <= static_cast<From>(least)) return least;
    } else {
        if (std::cmp_greater(value, most)) return most;
        if (std::cmp_less(value, least)) return least;
    }
    return static_cast<To>(value);
}

inline int wholeHalfEven(double value) { return saturate<int>(roundHalfEven(value)); }

}  // namespace pelagor
