/*
 * Searches, cuts and fills texts, and converts between UTF-8 and UTF-16. The searching functions
 * work on bytes and walk through a view whose front they cut off as they go. Everything that reads
 * UTF-8 by character goes through nextCharacter, which takes at least one byte each time, so that
 * loops over broken text end too. What can't be decoded becomes U+FFFD instead of an error.
 */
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

// Where the part begins in the text. An empty part stands nowhere.
static std::size_t placeOf(std::string_view part, std::string_view text) {
    // A plain find would place an empty part at 0, and the loops in split and replaceAll, cutting
    // nothing off, would never end.
    return part.empty() ? text.npos : text.find(part);
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (auto cut = placeOf(separator, text); cut != text.npos; cut = placeOf(separator, text)) {
        pieces.emplace_back(text.substr(0, cut));
        text.remove_prefix(cut + separator.size());
    }
    // The rest counts as a piece even when it is empty: "a," cut at "," gives "a" and "", and an
    // empty text gives one empty piece.
    pieces.emplace_back(text);
    return pieces;
}

// What was put in isn't searched again, so `to` may contain `from`.
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string out;
    for (auto cut = placeOf(from, text); cut != text.npos; cut = placeOf(from, text)) {
        out.append(text.substr(0, cut)).append(to);
        text.remove_prefix(cut + from.size());
    }
    return out.append(text);
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    auto first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::optional<std::string_view> starOf(std::string_view name, std::string_view pattern) {
    auto star = pattern.find('*');
    // Without a star, a fitting name gives an empty text, which is not the same as none.
    if (star == pattern.npos) return name == pattern ? std::optional(std::string_view()) : std::nullopt;
    if (!name.starts_with(pattern.substr(0, star))) return {};

    name.remove_prefix(star);
    pattern.remove_prefix(star + 1);
    // Tries the shortest part first and lets the rest of the pattern, further stars included,
    // decide. "a*b" on "axbyb" gives "xby", since only the last "b" leaves nothing over; "*_*" on
    // "a_b_c" gives "a".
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
        bool isPlace = index && *index < values.size();  // or else the brace is a letter like others
        out.append(text.substr(0, open)).append(isPlace ? values[*index] : "{");
        // Only the brace is taken when it opens no place, so a place right behind it still counts:
        // "{{0}" with the value 5 becomes "{5".
        text.remove_prefix(isPlace ? close + 1 : open + 1);
    }
    return out.append(text);
}

// ---- UTF-8 ----

constexpr char32_t unknown = U'\uFFFD';

// A letter beyond the first 65,536 takes a pair in UTF-16. Half a pair is no letter.
constexpr char32_t firstHalves = 0xD800, secondHalves = 0xDC00, endOfHalves = 0xE000, firstPair = 0x10000;
static bool isFirstHalf(char32_t c) { return c >= firstHalves && c < secondHalves; }
static bool isSecondHalf(char32_t c) { return c >= secondHalves && c < endOfHalves; }
static bool isHalf(char32_t c) { return isFirstHalf(c) || isSecondHalf(c); }

// Behind the first byte of a character, each one holds six bits of it.
static bool isFollowing(char byte) { return (byte & 0xC0) == 0x80; }

// How many bytes follow the first one of a character: 9, more than there ever are, when it can't be a first one.
static std::size_t bytesAfter(unsigned char first) {
    if (first < 0x80) return 0;
    // 0xC0 and 0xC1 could only begin characters that fit into one byte, and from 0xF5 on the
    // number would pass 0x10FFFF.
    if (first >= 0xC2 && first < 0xE0) return 1;
    if (first >= 0xE0 && first < 0xF0) return 2;
    return first >= 0xF0 && first < 0xF5 ? 3 : 9;
}

// The text must not be empty. Only the first byte goes before the checks, the others once the
// whole character is good, so a broken character costs one byte and reading resumes right behind
// it.
char32_t nextCharacter(std::string_view& text) {
    auto first = static_cast<unsigned char>(text.front());
    auto more = bytesAfter(first);
    text.remove_prefix(1);
    if (more == 0) return first;

    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};  // less would have been written with fewer bytes
    // Catches the 9 of bytesAfter before it is used as an index, and characters cut short by the
    // text's end.
    if (more >= std::size(least) || more > text.size()) return unknown;

    // Keeps the first byte's own bits: five, four or three of them for one, two or three bytes
    // behind it.
    char32_t c = first & (0x3F >> more);
    for (char byte : text.substr(0, more)) {
        if (!isFollowing(byte)) return unknown;
        c = c << 6 | (byte & 0x3F);
    }
    if (c < least[more] || isHalf(c) || c > 0x10FFFF) return unknown;

    text.remove_prefix(more);
    return c;
}

void appendUtf8(std::string& text, char32_t c) {
    // Makes a following byte from the six bits that start at `from`. U+20AC becomes E2 82 AC: the
    // top four bits, then twice six.
    auto sixBits = [c](int from) { return char(0x80 | (c >> from & 0x3F)); };
    if (c < 0x80) text += char(c);
    else if (c < 0x800) text += {char(0xC0 | c >> 6), sixBits(0)};
    else if (c < 0x10000) text += {char(0xE0 | c >> 12), sixBits(6), sixBits(0)};
    else text += {char(0xF0 | c >> 18), sixBits(12), sixBits(6), sixBits(0)};
}

void eraseLastCharacter(std::string& text) {
    while (!text.empty() && isFollowing(text.back())) text.pop_back();
    // The bytes that follow are gone by now; this one is the character's first.
    if (!text.empty()) text.pop_back();
}

// A byte that fits nowhere counts as one character.
std::size_t characterCount(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) nextCharacter(text);
    return count;
}

// ---- UTF-16 ----

std::u16string toUtf16(std::string_view text) {
    std::u16string out;
    while (!text.empty()) {
        char32_t c = nextCharacter(text);
        if (c < firstPair) {
            out += char16_t(c);
            continue;
        }

        // The 20 bits left are shared between the halves: U+1F600 leaves 0xF600, which gives
        // 0xD83D and 0xDE00.
        c -= firstPair;
        out += {char16_t(firstHalves + (c >> 10)), char16_t(secondHalves + (c & 0x3FF))};
    }
    return out;
}

std::string fromUtf16(std::u16string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        bool isPair = isFirstHalf(c) && i + 1 < text.size() && isSecondHalf(text[i + 1]);
        if (isPair) {
            ++i;
            c = firstPair + ((c - firstHalves) << 10) + (text[i] - secondHalves);
        }

        // A half without its partner would make invalid UTF-8, so U+FFFD takes its place.
        appendUtf8(out, isHalf(c) ? unknown : c);
    }
    return out;
}

}  // namespace pelagor
