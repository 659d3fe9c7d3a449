/*
 * Writes a need into a panel's own controls, with red for what the player lacks.
 */
#include "screens/team/towers/tower_need.h"

#include "base/numbers.h"
#include "screens/team/troop_rules.h"

namespace pelagor {

constexpr Color red{1, 0, 0};

void ShowNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const std::vector<PriceTag>& tags) {
    bool isTooLow = MissingForUpgrade(need, PlayerMeans()).PlayerLevel;
    playerLevel->text = (isTooLow ? "LV.<color=#ff0000ff>" : "LV.") + numberText(need.LimitedPlayerLevel);

    auto& price = need.NeedThingsList;
    // Goes by the tags, not the price: things beyond the last tag aren't shown, and spare tags are
    // hidden.
    for (std::size_t i = 0; i < tags.size(); ++i) {
        auto& [icon, amount] = tags[i];
        bool isUsed = i < price.size();
        icon->object()->setOn(isUsed);
        amount->object()->setOn(isUsed);
        if (!isUsed) continue;

        auto& thing = price[i];
        // Asked for each thing alone, so only the amount that is short turns red.
        bool isThere = MissingOf({thing}).empty();
        icon->sprite = IconOf(thing.Code);
        amount->text = groupedText(thing.Quantity);
        amount->color = isThere ? Color() : red;
    }
}

}  // namespace pelagor
