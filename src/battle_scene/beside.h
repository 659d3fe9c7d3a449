// Who fights on one line is seen beside it, each in a place of his own, or archers would stand in each other. The fight knows
// nothing of it.
#pragma once
#include "engine/objects/geometry.h"

namespace pelagor {

class IRole;
struct BattleStage;

Vec3 placeBeside(const BattleStage& stage, const IRole& role);  // on the map, from where the fight has it

}  // namespace pelagor
