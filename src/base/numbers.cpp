/*
 * Writes numbers as text with thousands commas or a limited count of significant digits.
 */
#include "base/numbers.h"

namespace pelagor {

std::string groupedText(std::int64_t number) {
    auto text = std::to_string(number);
    // Skips the minus sign, so -123456 becomes -123,456 and not -,123,456.
    int firstDigit = number < 0 ? 1 : 0;
    for (int at = int(text.size()) - 3; at > firstDigit; at -= 3) text.insert(std::size_t(at), 1, ',');
    return text;
}

std::string digitsText(double number, int digits) {
    if (!std::isfinite(number)) return "0";
    char text[32];
    auto* end = std::to_chars(text, text + sizeof text, number, std::chars_format::general, digits).ptr;
    return {text, end};
}

}  // namespace pelagor
