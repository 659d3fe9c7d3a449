// The map of a battle as it is seen. The simulation knows its paths and who comes from where;
// this shows it, and says where the camera may look.
#pragma once
#include "battle_scene/battle_info.h"
#include "battle_scene/map/door.h"
#include "battle_scene/map/path_arrows.h"
#include "battle_scene/map/push_on.h"
#include "engine/objects/pointer.h"

namespace pelagor {

class MonoUI3D_BattleMapHandler : public Component, public IDrag {
public:
    float m_CameraFieldView = 30;
    Ref<Object> m_CameraPoint;            // what it looks at
    Ref<Object> m_CameraPointAfterStart;  // once the player has seen his tower
    float m_Distance = 90;
    float m_DistanceMin = 50, m_DistanceMax = 90;
    float m_WideScreen = 1;               // part of the distance that is enough on a phone
    Vec3 m_Roation{30, 270, 0};
    Ref<Object> m_LeftTopEdgePoint, m_RightBottomEdgePoint;  // the ground that the player may see
    float m_FigureScale = 1.7f, m_FigureSpread = 1.2f;
    float m_DoorScale = 1;
    static const Fields fields;

    void SetData(BattleGameInfo& info);
    void ShowSpawnLineSignpost(int line);  // arrows along it; -1: none
    bool IsFighting() const { return info_->Battle->IsFighting(); }
    void OnDrag(PointerData&) override {}  // a drag that moves the camera is no press on a crystal

private:
    void update() override;
    void addDoors();
    void updateDoors();
    Ref<BattleDoor> addDoor(const char* asset, Vec3 position, float yaw);

    BattleGameInfo* info_ = nullptr;
    std::vector<std::vector<Ref<BattleDoor>>> gates_;  // of each line
    std::vector<Ref<BattleDoor>> portals_;
    Ref<Mono3D_PathArrowFollowerController> arrows_;
    Ref<UI3D_BattlePushOnHandler> plants_;
};

void RegisterBattleMap();

}  // namespace pelagor
