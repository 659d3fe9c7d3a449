// Numbers in the texts of tables and servers. "-" parts the digits of a code and, in front, is a minus.
#pragma once
#include "core/fixed_texts.h"

#include <cstddef>
#include <string>

namespace pelagor {

// "14-01-0005" is 14010005. The first `start` characters are left out, the separators not counted.
int CodeDataToInt(std::string_view code, std::size_t start = 0, int fallback = -1);
std::int64_t ParseLong(std::string_view code, std::size_t start = 0, std::int64_t fallback = -1);

// "15-02-0013" is attribute 20013. -1 for anything shorter.
int ParseAttrCode(std::string_view code);

// One part of "3-2-14": -1 when there is no such part, 0 when it is no number.
int SplitCodeDataToInt(std::string_view code, char separator, std::size_t index);

// Values are 0 when they are no numbers.
int ValueDataToInt(std::string_view value);
float ParseFloatValue(std::string_view value);

std::string CvrtBase64ToString(std::string_view name);  // a player's name as it is shown

}  // namespace pelagor
