// Small things one does with texts. All texts are UTF-8.
#pragma once
#include <cstddef>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

bool isSameIgnoringCase(std::string_view a, std::string_view b);  // letters a to z only
std::string lowerCase(std::string_view text);
std::vector<std::string> split(std::string_view text, std::string_view separator);  // n separators give n + 1 pieces
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);
std::string_view trim(std::string_view text);

// The part of the name that the pattern's first star stands for; none when the name doesn't fit.
std::optional<std::string_view> starOf(std::string_view name, std::string_view pattern);

// "{0} of {1}" with its places filled. Texts come from tables: a place without a value stays as it stands.
std::string fill(std::string_view text, const std::vector<std::string>& values);

char32_t nextCharacter(std::string_view& text);  // takes it off the front; U+FFFD for a byte that fits nowhere
void appendUtf8(std::string& text, char32_t character);
void eraseLastCharacter(std::string& text);
std::size_t characterCount(std::string_view text);
std::u16string toUtf16(std::string_view text);
std::string fromUtf16(std::u16string_view text);

}  // namespace pelagor
