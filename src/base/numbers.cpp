#include "base/numbers.h"

namespace pelagor {

std::string digitsText(double number, int digits) {
    if (!std::isfinite(number)) return "0";
    char text[32];
    auto* end = std::to_chars(text, text + sizeof text, number, std::chars_format::general, digits).ptr;
    return {text, end};
}

}  // namespace pelagor
