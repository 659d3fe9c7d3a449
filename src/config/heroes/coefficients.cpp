/*
 * Reads the coefficients into a fresh map, keyed by the last part of each code, and puts it in
 * place once all groups are read.
 */
#include "config/heroes/coefficients.h"

#include "base/json.h"
#include "config/reading/rows.h"
#include "core/code_text.h"

namespace pelagor {

bool RoleAttrCoefficientTable::Load(const TableSource& source, const std::string& fileName) {
    Replace(values_);
    auto text = source.Read(fileName);
    if (!text) return false;

    std::unordered_map<int, float> read;
    auto readGroup = [&](const Coefficients_XML& group) {
        for (auto& item : group.Items) {
            int code = SplitCodeDataToInt(item.Code, CodeSeparator, 2);  // "13-01-900": the last part counts
            if (code == -1) tellMisfit(item.Code);
            // If a code occurs twice, even in different groups, the later value stays.
            read[code] = item.Value;
        }
    };
    eachRow<Coefficients_XML>(*text, "Attrs", readGroup);

    Replace(values_, std::move(read));
    return true;
}

}  // namespace pelagor
