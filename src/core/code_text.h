// Numbers in the tables' texts: codes such as "14-01-0005", and values.
#pragma once
#include <algorithm>
#include <charconv>
#include <string>
#include <string_view>

namespace pelagor {

inline constexpr char CodeSeparator = '-';

template <class N>
N parseNumber(std::string_view text, N fallback) {
    N number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : fallback;
}

// "14-01-0005" is 14010005. `start` leading digits are left out.
template <class N = int>
N codeToInt(std::string_view text, std::size_t start = 0, N fallback = -1) {
    std::string digits(text);
    std::erase(digits, CodeSeparator);
    return parseNumber(std::string_view(digits).substr(start < digits.size() ? start : 0), fallback);
}

// "15-02-0013", an attribute of group 15, is attribute 20013. -1 for anything shorter.
inline int attrCode(std::string_view text) { return text.size() < 10 ? -1 : codeToInt(text, 2); }

// A value: 0 for what is no number.
template <class N = int>
N valueTo(std::string_view text) {
    std::string digits(text);
    std::erase(digits, CodeSeparator);
    if (text.starts_with(CodeSeparator)) digits.insert(0, 1, CodeSeparator);
    return parseNumber(digits, N());
}

}  // namespace pelagor
