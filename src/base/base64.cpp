/*
 * Turns bytes into Base64 text and back. Both directions share one table, in which a digit's
 * position is its value.
 */
#include "base/base64.h"

#include <algorithm>
#include <cstdint>

namespace pelagor {

static constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Three bytes make four digits of six bits each.
std::string toBase64(std::string_view bytes) {
    std::string text;
    while (!bytes.empty()) {
        auto count = std::min<std::size_t>(3, bytes.size());
        unsigned group = 0;
        for (std::size_t i = 0; i < 3; ++i) group = group << 8 | (i < count ? std::uint8_t(bytes[i]) : 0);
        // With count bytes in the group, count + 1 digits carry data and the rest is padding: "A"
        // gives the group 0x410000 and so "QQ==".
        for (std::size_t i = 0; i < 4; ++i) text += i <= count ? digits[group >> (18 - 6 * i) & 63] : '=';
        bytes.remove_prefix(count);
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    if (text.size() % 4) return {};
    // Padding counts only at the end; an '=' left elsewhere fails the lookup below.
    if (text.ends_with('=')) text.remove_suffix(text.ends_with("==") ? 2 : 1);

    std::string bytes;
    unsigned group = 0, bits = 0;
    for (char c : text) {
        auto digit = digits.find(c);
        if (digit == digits.npos) return {};

        group = group << 6 | unsigned(digit);
        bits += 6;
        if (bits < 8) continue;
        // Bits left over at the end are dropped.
        bits -= 8;
        bytes += char(group >> bits);
    }
    return bytes;
}

}  // namespace pelagor
