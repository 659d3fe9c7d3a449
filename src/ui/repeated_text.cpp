/*
 * Strings copies of a text together, each followed by the separator: "ab" twice with a comma gives
 * "ab,ab,", and a count of 0 or less gives an empty text.
 */
#include "ui/repeated_text.h"

namespace pelagor {

std::string Tool_String::RepeatedAdd(std::string_view text, int repeated, char separator) {
    std::string all;
    for (; repeated > 0; --repeated) {
        all += text;
        all += separator;
    }
    return all;
}

}  // namespace pelagor
