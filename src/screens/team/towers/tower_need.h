// What a next level needs, as the tower's panel and the window of its tricks show it: the player's level, and a price.
#pragma once
#include "data/growth.h"
#include "engine/screens/controls.h"

namespace pelagor {

struct PriceTag {  // for one kind of thing; hidden where the price has no more
    Ref<Image> Icon;
    Ref<Text> Amount;
};
void ShowNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const std::vector<PriceTag>& tags);

}  // namespace pelagor
