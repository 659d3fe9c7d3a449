#include "screens/team/towers/tower_need.h"

#include "base/numbers.h"
#include "screens/team/troop_rules.h"

namespace pelagor {

constexpr Color red{1, 0, 0};

void showNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const std::vector<PriceTag>& tags) {
    auto missing = missingFor(need, playerMeans());
    playerLevel->text = (missing.PlayerLevel ? "LV.<color=#ff0000ff>" : "LV.") + numberText(need.LimitedPlayerLevel);
    auto& price = need.NeedThingsList;
    for (std::size_t i = 0; i < tags.size(); ++i) {
        auto& [icon, amount] = tags[i];
        bool isUsed = i < price.size();
        icon->object()->setOn(isUsed);
        amount->object()->setOn(isUsed);
        if (!isUsed) continue;
        icon->sprite = iconOf(price[i].Code);
        amount->text = groupedText(price[i].Quantity);
        amount->color = missingOf({price[i]}).empty() ? Color() : red;
    }
}

}  // namespace pelagor
