#include "base/text.h"

#include "base/numbers.h"

#include <algorithm>

namespace pelagor {

static char lower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

bool isSameIgnoringCase(std::string_view a, std::string_view b) { return std::ranges::equal(a, b, {}, lower, lower); }

std::string lowerCase(std::string_view text) {
    std::string out(text);
    std::ranges::transform(out, out.begin(), lower);
    return out;
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (std::size_t cut; !separator.empty() && (cut = text.find(separator)) != text.npos; text.remove_prefix(cut + separator.size()))
        pieces.emplace_back(text.substr(0, cut));
    pieces.emplace_back(text);
    return pieces;
}

std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string out;
    for (std::size_t cut; !from.empty() && (cut = text.find(from)) != text.npos; text.remove_prefix(cut + from.size()))
        out.append(text.substr(0, cut)).append(to);
    return out.append(text);
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    auto first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::optional<std::string_view> starOf(std::string_view name, std::string_view pattern) {
    auto star = pattern.find('*');
    if (star == pattern.npos) return name == pattern ? std::optional(std::string_view()) : std::nullopt;
    if (!name.starts_with(pattern.substr(0, star))) return {};
    name.remove_prefix(star);
    pattern.remove_prefix(star + 1);
    for (std::size_t length = 0; length <= name.size(); ++length)
        if (starOf(name.substr(length), pattern)) return name.substr(0, length);
    return {};
}

std::string fill(std::string_view text, const std::vector<std::string>& values) {
    std::string out;
    while (!text.empty()) {
        auto open = text.find('{'), close = text.find('}', open);
        if (close == text.npos) break;
        auto index = parseNumber<std::size_t>(text.substr(open + 1, close - open - 1));
        bool isPlace = index && *index < values.size();
        out.append(text.substr(0, open)).append(isPlace ? values[*index] : "{");
        text.remove_prefix(isPlace ? close + 1 : open + 1);
    }
    return out.append(text);
}

// How many bytes follow the first one of a character. Far too many follow one that can't be the first.
static std::size_t bytesAfter(unsigned char first) {
    if (first < 0x80) return 0;
    if (first >= 0xC2 && first < 0xE0) return 1;
    if (first >= 0xE0 && first < 0xF0) return 2;
    return first >= 0xF0 && first < 0xF5 ? 3 : 9;
}

char32_t nextCharacter(std::string_view& text) {
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    auto first = static_cast<unsigned char>(text.front());
    auto more = bytesAfter(first);
    text.remove_prefix(1);
    if (more == 0) return first;
    char32_t c = first & (0x3F >> more);
    if (more >= std::size(least) || more > text.size()) return U'\uFFFD';
    for (std::size_t i = 0; i < more; ++i) {
        if ((text[i] & 0xC0) != 0x80) return U'\uFFFD';
        c = c << 6 | (text[i] & 0x3F);
    }
    if (c < least[more] || (c >= 0xD800 && c < 0xE000) || c > 0x10FFFF) return U'\uFFFD';
    text.remove_prefix(more);
    return c;
}

void appendUtf8(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
        return;
    }
    if (c < 0x800) text += char(0xC0 | c >> 6);
    else {
        if (c < 0x10000) text += char(0xE0 | c >> 12);
        else text += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F))};
        text += char(0x80 | (c >> 6 & 0x3F));
    }
    text += char(0x80 | (c & 0x3F));
}

std::size_t characterCount(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) nextCharacter(text);
    return count;
}

std::u16string toUtf16(std::string_view text) {
    std::u16string out;
    while (!text.empty()) {
        char32_t c = nextCharacter(text);
        if (c < 0x10000) out += char16_t(c);
        else out += {char16_t(0xD7C0 + (c >> 10)), char16_t(0xDC00 + (c & 0x3FF))};
    }
    return out;
}

std::string fromUtf16(std::u16string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        bool pair = c >= 0xD800 && c < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
        if (pair) c = 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00);
        appendUtf8(out, !pair && c >= 0xD800 && c < 0xE000 ? U'\uFFFD' : c);
    }
    return out;
}

}  // namespace pelagor
