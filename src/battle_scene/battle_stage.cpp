/*
 * Both functions gather what views need to show models, either on a fight map that is made anew or
 * on an object already there.
 */
#include "battle_scene/battle_stage.h"

#include "battle_scene/map/map_handler.h"
#include "core/fixed_texts.h"

namespace pelagor {

BattleStage BattleStage::Open(std::string_view map) {
    auto pools = stage().create("BattlePools");
    auto made = stage().instantiate(std::string(FightMapContainerLeadName).append(map));
    auto handler = made->get<MonoUI3D_BattleMapHandler>();
    return {.Map = made,
            .Overhead = stage().findRoot("CanvasWorld"),
            .Pools = pools->add<BattlePoolManager>(),
            .ModelScale = handler->m_FigureScale,
            .FigureSpread = handler->m_FigureSpread};
}

// A place that is used again keeps its pool manager. With a spread of 0, PlaceBeside moves nobody
// off their spot.
BattleStage BattleStage::Of(Object& place, float towardsPlayer) {
    return {.Map = &place,
            .Overhead = stage().findRoot("CanvasWorld"),
            .Pools = place.getOrAdd<BattlePoolManager>(),
            .ModelScale = 1,
            .FigureSpread = 0,
            .TowardsPlayer = towardsPlayer};
}

}  // namespace pelagor
