/*
 * Collects how the state attributes of a thing grow with its level, as one constant list that can
 * be shared. The result is null when no row has such growth.
 */
#include "config/reading/items.h"

#include "base/log.h"
#include "core/code_text.h"

namespace pelagor {

static LevelUpgradeItems growthOf(const Attribute_XML& row) {
    LevelUpgradeItems growth;
    for (auto& item : row.UpgradeItems) growth.Add(item.BeginLevel, item.EndLevel, item.LevelInterval, item.UpgardVal);
    return growth;
}

UpgradeItems ReadUpgradeItems(const std::vector<Attribute_XML>& rows) {
    using Growth = std::pair<int, LevelUpgradeItems>;  // of one attribute
    std::vector<Growth> items;
    auto grows = [](const Attribute_XML& row) { return !row.UpgradeItems.empty(); };
    items.reserve(std::size_t(std::ranges::count_if(rows, grows)));

    for (auto& row : rows) {
        // Rows without growth get -1, so the one test below drops them together with attributes
        // under FirstStateAttr.
        int attr = grows(row) ? ParseAttrCode(row.Code) : -1;
        if (attr < FirstStateAttr) continue;  // what a thing is doesn't grow

        // The first row of an attribute counts; a second one is logged and dropped.
        bool isNew = std::ranges::find(items, attr, &Growth::first) == items.end();
        if (isNew) items.emplace_back(attr, growthOf(row));
        else logError("Growth of attribute " + row.Code + " " + row.Name + " is there twice");
    }

    if (items.empty()) return nullptr;
    return std::make_shared<const std::vector<Growth>>(std::move(items));
}

}  // namespace pelagor
