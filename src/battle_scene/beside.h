// Those who fight on the same line are shown beside it, each in a place of its own, or they would stand in each other.
// The simulation knows nothing of this.
#pragma once
#include "engine/objects/geometry.h"

namespace pelagor {

class IRole;
struct BattleStage;

Vec3 PlaceBeside(const BattleStage& ground, const IRole& role);  // on the map, from where the fight has it

}  // namespace pelagor
