#include "screens/team/towers/tower_need.h"

#include "base/numbers.h"
#include "core/number_format.h"
#include "screens/team/troop_rules.h"

namespace pelagor {

constexpr Color red{1, 0, 0};

void showNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const Ref<Image>& icon, const Ref<Text>& amount) {
    auto& cost = need.NeedThingsList;
    auto missing = missingFor(need, playerMeans());
    playerLevel->text = (missing.PlayerLevel ? "LV.<color=#ff0000ff>" : "LV.") + numberText(need.LimitedPlayerLevel);
    icon->object()->setOn(!cost.empty());
    amount->object()->setOn(!cost.empty());
    if (cost.empty()) return;
    icon->sprite = iconOf(cost[0].Code);
    amount->text = groupedText(cost[0].Quantity);
    amount->color = missing.Things.empty() ? Color() : red;
}

}  // namespace pelagor
