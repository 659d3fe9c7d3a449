#include "screens/team/towers/tower_need.h"

#include "base/numbers.h"
#include "screens/team/troop_rules.h"

namespace pelagor {

constexpr Color red{1, 0, 0};

void ShowNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const std::vector<PriceTag>& tags) {
    auto missing = MissingForUpgrade(need, PlayerMeans());
    playerLevel->text = (missing.PlayerLevel ? "LV.<color=#ff0000ff>" : "LV.") + numberText(need.LimitedPlayerLevel);
    auto& price = need.NeedThingsList;
    for (std::size_t i = 0; i < tags.size(); ++i) {
        auto& [icon, amount] = tags[i];
        bool isUsed = i < price.size();
        icon->object()->setOn(isUsed);
        amount->object()->setOn(isUsed);
        if (!isUsed) continue;
        icon->sprite = IconOf(price[i].Code);
        amount->text = groupedText(price[i].Quantity);
        amount->color = MissingOf({price[i]}).empty() ? Color() : red;
    }
}

}  // namespace pelagor
