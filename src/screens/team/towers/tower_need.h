// What a next level needs, as both the tower's panel and the window of its tricks show it: the player's level and a price.
#pragma once
#include "data/growth.h"
#include "engine/screens/controls.h"

namespace pelagor {

void showNeed(const Data_UpgradeNeedAttr& need, const Ref<Text>& playerLevel, const Ref<Image>& icon, const Ref<Text>& amount);

}  // namespace pelagor
