#include "config/reading/items.h"

#include "base/log.h"
#include "core/code_text.h"

namespace pelagor {

UpgradeItems ReadUpgradeItems(const std::vector<Attribute_XML>& rows) {
    std::vector<std::pair<int, LevelUpgradeItems>> items;
    items.reserve(std::size_t(std::ranges::count_if(rows, [](auto& row) { return !row.UpgradeItems.empty(); })));
    for (auto& row : rows) {
        int attr = row.UpgradeItems.empty() ? -1 : ParseAttrCode(row.Code);
        if (attr < FirstStateAttr) continue;  // what a thing is doesn't grow
        if (std::ranges::find(items, attr, [](auto& item) { return item.first; }) != items.end()) {
            logError("Growth of attribute " + row.Code + " " + row.Name + " is there twice");
            continue;
        }
        auto& growth = items.emplace_back(attr, LevelUpgradeItems()).second;
        for (auto& item : row.UpgradeItems) growth.Add(item.BeginLevel, item.EndLevel, item.LevelInterval, item.UpgardVal);
    }
    if (items.empty()) return nullptr;
    return std::make_shared<const std::vector<std::pair<int, LevelUpgradeItems>>>(std::move(items));
}

}  // namespace pelagor
