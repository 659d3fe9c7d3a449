// The map of a battle as it is seen. The simulation knows its paths; this shows them, and says where the camera may look.
#pragma once
#include "battle_scene/battle_info.h"
#include "engine/objects/geometry.h"

namespace pelagor {

class MonoUI3D_BattleMapHandler : public Component {
public:
    float m_CameraFieldView = 30;
    Ref<Object> m_CameraPoint, m_CameraPointAfterStart;             // what it looks at; the second one once the player has seen his tower
    float m_Distance = 90, m_DistanceMin = 50, m_DistanceMax = 90;
    float m_WideScreen = 1;                                          // part of the distance that is enough on a phone
    Vec3 m_Roation{30, 270, 0};
    Ref<Object> m_LeftTopEdgePoint, m_RightBottomEdgePoint;         // the ground that the player may see
    static const Fields fields;

    void SetData(BattleGameInfo& info);
    bool IsFighting() const { return info_->Battle->IsFighting(); }

private:
    BattleGameInfo* info_ = nullptr;
};

void registerBattleMap();

}  // namespace pelagor
