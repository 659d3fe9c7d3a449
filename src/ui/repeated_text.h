// Spare: texts that say one thing several times.
#pragma once
#include <string>
#include <string_view>

namespace pelagor {

struct Tool_String {
    static std::string RepeatedAdd(std::string_view text, int repeated, char separator);  // also behind the last text
};

}  // namespace pelagor
