#include "core/number_format.h"

namespace pelagor {

// By itself, since the tool that packs the tables takes nothing else from there.
std::string groupedText(std::int64_t number) {
    auto text = std::to_string(number);
    int first = number < 0;
    for (int at = int(text.size()) - 3; at > first; at -= 3) text.insert(size_t(at), 1, ',');
    return text;
}

}  // namespace pelagor
