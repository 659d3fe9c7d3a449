#include "battle_scene/beside.h"

#include "battle/role.h"
#include "battle_scene/battle_stage.h"

#include <cmath>

namespace pelagor {

// Multiples of `along` and `across` spread evenly over the width, be they few or many.
Vec3 PlaceBeside(const BattleStage& ground, const IRole& role) {
    constexpr double along = 0.7549, across = 0.5698;
    if (!role.IsUnitKind) return {};
    auto part = [&](double step) { return 2 * float(std::remainder(role.InstanceID * step, 1)); };  // from -1 to 1
    return Vec3(0.67f * part(along), 0, part(across)) * ground.FigureSpread;
}

}  // namespace pelagor
