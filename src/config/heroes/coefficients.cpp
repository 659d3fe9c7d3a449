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
    eachRow<Coefficients_XML>(*text, "Attrs", [&](const Coefficients_XML& group) {
        for (auto& item : group.Items)
            read[SplitCodeDataToInt(item.Code, CodeSeparator, 2)] = item.Value;  // "13-01-900": the last part counts
    });
    Replace(values_, std::move(read));
    return true;
}

}  // namespace pelagor
