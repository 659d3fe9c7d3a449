// What a next level needs, as both the tower's panel and the window of its tricks show it: the player's level and a price.
#pragma once
#include "engine/screens/controls.h"
#include "screens/team/towers/tower_rules.h"

namespace pelagor {

void showNeed(const TowerNeed& need, const Ref<Text>& playerLevel, const Ref<Image>& icon, const Ref<Text>& amount);

}  // namespace pelagor
