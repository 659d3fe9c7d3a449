#include "battle_scene/battle_stage.h"

#include "battle_scene/map/map_handler.h"
#include "core/fixed_texts.h"

namespace pelagor {

BattleStage BattleStage::Open(std::string_view map) {
    auto pools = stage().create("BattlePools");
    auto made = stage().instantiate(std::string(FightMapContainerLeadName).append(map));
    auto handler = made->get<MonoUI3D_BattleMapHandler>();
    return {made, stage().findRoot("CanvasWorld"), pools->add<BattlePoolManager>(), handler->m_FigureScale, handler->m_FigureSpread};
}

BattleStage BattleStage::Of(Object& place, float towardsPlayer) {
    return {&place, stage().findRoot("CanvasWorld"), place.getOrAdd<BattlePoolManager>(), 1, 0, towardsPlayer};
}

}  // namespace pelagor
