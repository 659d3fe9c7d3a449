#include "battle_scene/battle_stage.h"

#include "battle_scene/map/map_handler.h"
#include "core/fixed_texts.h"

namespace pelagor {

BattleStage BattleStage::Open(std::string_view map) {
    auto pools = stage().create("BattlePools");
    auto made = stage().instantiate(std::string(FightMapContainerLeadName).append(map));
    return {made, stage().findRoot("CanvasWorld"), pools->add<BattlePoolManager>(), made->get<MonoUI3D_BattleMapHandler>()->m_FigureScale};
}

BattleStage BattleStage::Of(Object& place, float towardsPlayer) {
    return {&place, stage().findRoot("CanvasWorld"), place.getOrAdd<BattlePoolManager>(), 1, towardsPlayer};
}

}  // namespace pelagor
