/*
 * Builds a list of codes with levels, from a text or from bare codes. Both ways empty the list
 * first and then go through add(), which drops codes of zero or less and those already present.
 */
#include "config/reading/code_levels.h"

#include "base/json.h"
#include "base/text.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

void Data_CodeLevelList::SetupData(std::string_view text) {
    clear();
    for (auto& item : split(text, ";")) {
        auto parts = split(trim(item), ",");
        if (parts.size() > 1) add(CodeDataToInt(parts[0]), ValueDataToInt(parts[1]));
        else if (!item.empty()) tellMisfit(item);
    }
}

void Data_CodeLevelList::SetupDefaultData(const std::vector<int>& codes) {
    clear();
    for (int code : codes) add(code, 0);
}

void Data_CodeLevelList::add(int code, int level) {
    bool isNew = std::ranges::find(*this, code, &Data_CodeLevel::Code) == end();
    if (code > 0 && isNew) push_back({code, level});
}

}  // namespace pelagor
