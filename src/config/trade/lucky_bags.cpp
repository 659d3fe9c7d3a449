/*
 * Copies a bag's row into its record, converting the codes to numbers while keeping each gain's
 * code as text too.
 */
#include "config/trade/lucky_bags.h"

#include "config/reading/code_table_load.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<Bag_XML, Data_LuckyBag>;

void Data_LuckyBag::SetupData(const Bag_XML& row) {
    Code = CodeDataToInt(row.Code);
    Name = row.Name;
    Category = ENUM_LuckyBagCategoryType(row.Category);
    // Without this, a repeated setup would list the gains twice.
    GainPropList.clear();
    for (auto& gain : row.GainProps)
        GainPropList.push_back({ValueDataToInt(gain.Code), gain.Code, gain.MinQty, gain.MaxQty, gain.Probability});
}

}  // namespace pelagor
