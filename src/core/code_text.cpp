/*
 * Reads numbers out of codes and values as they stand in data texts, and decodes marked Base64
 * names. The number readers don't fail: they fall back to a given number and report a text that
 * can't be read, while an empty text falls back quietly.
 */
#include "core/code_text.h"

#include "base/base64.h"
#include "base/json.h"
#include "base/numbers.h"
#include "base/text.h"

namespace pelagor {
namespace {

std::string withoutSeparators(std::string_view text) {
    std::string digits(trim(text));
    std::erase(digits, CodeSeparator);
    return digits;
}

template <class N> N numberOr(N fallback, std::string_view digits, std::string_view written) {
    auto number = parseNumber<N>(digits);
    bool isLost = !number && !written.empty();
    if (isLost) tellMisfit(written);
    return number.value_or(fallback);
}

template <class N> N code(std::string_view text, std::size_t start, N fallback) {
    auto digits = withoutSeparators(text);
    // `start` counts characters after the separators are gone: the digits 1002003 from 2 on give
    // 2003. A start at or past the end reads the whole code.
    auto counted = std::string_view(digits).substr(start < digits.size() ? start : 0);
    return numberOr(fallback, counted, text);
}

template <class N> N value(std::string_view text) {
    auto digits = withoutSeparators(text);
    // A minus in front is a sign here, so it is put in again after the separators went.
    if (trim(text).starts_with('-')) digits.insert(0, 1, '-');
    return numberOr<N>(0, digits, text);
}

}  // namespace

int CodeDataToInt(std::string_view text, std::size_t start, int fallback) { return code(text, start, fallback); }
std::int64_t ParseLong(std::string_view text, std::size_t start, std::int64_t fallback) {
    return code(text, start, fallback);
}
int ParseAttrCode(std::string_view text) { return text.size() < 10 ? -1 : code(text, 2, -1); }

// Fields count from 0: in "5,7,9" index 1 drops "5," and reads 7. A field that isn't there gives
// -1, an empty or unreadable one 0.
int SplitCodeDataToInt(std::string_view text, char separator, std::size_t index) {
    if (text.empty()) return -1;
    for (; index > 0; --index) {
        auto end = text.find(separator);
        if (end == text.npos) return -1;
        text.remove_prefix(end + 1);
    }

    auto part = text.substr(0, text.find(separator));
    return numberOr(0, trim(part), part);
}

int ValueDataToInt(std::string_view text) { return value<int>(text); }

float ParseFloatValue(std::string_view text) { return value<float>(text); }

std::string CvrtBase64ToString(std::string_view name) {
    if (!name.starts_with(Base64Marker)) return std::string(name);
    auto bytes = fromBase64(replaceAll(name, Base64Marker, ""));
    // Units of UTF-16 take two bytes each, so an odd count can't be text, and the name stays as it
    // was written.
    if (!bytes || bytes->empty() || bytes->size() % 2) return std::string(name);

    std::u16string text(bytes->size() / 2, 0);
    // The low byte comes first: 41 00 is "A". Without the casts to unsigned, a byte from 0x80 up
    // could turn negative and spoil the high half.
    for (std::size_t i = 0; i < text.size(); ++i)
        text[i] = char16_t(std::uint8_t((*bytes)[2 * i]) | std::uint8_t((*bytes)[2 * i + 1]) << 8);
    return fromUtf16(text);
}

}  // namespace pelagor
