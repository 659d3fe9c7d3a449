#include "battle_scene/map/map_handler.h"

#include "battle_scene/map/camera.h"

namespace pelagor {

const Fields MonoUI3D_BattleMapHandler::fields{FIELDS(MonoUI3D_BattleMapHandler, m_CameraFieldView, m_CameraPoint, m_CameraPointAfterStart, m_Distance,
                                                      m_DistanceMin, m_DistanceMax, m_WideScreen, m_Roation, m_LeftTopEdgePoint, m_RightBottomEdgePoint)};

void MonoUI3D_BattleMapHandler::SetData(BattleGameInfo& info) {
    info_ = &info;
    Mono_FightGameCamera::Instance->RegisterBattleMapHandler(this);
}

void registerBattleMap() {
    registerComponent<MonoUI3D_BattleMapHandler>("MonoUI3D_BattleMapHandler");
    registerComponent<Mono_FightGameCamera>("Mono_FightGameCamera");
}

}  // namespace pelagor
