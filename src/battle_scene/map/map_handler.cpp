/*
 * Builds the seen side of the battle's map from the simulation's spawners and then keeps it in
 * step with them. SetData() comes first: it makes the doors and arrows, finds the plants and hands
 * the map to the camera. From then on update() reads the lines and spawners, and passes on how far
 * the fight is pushed and which doors stand open. Doors are found again by their index, so the
 * spawner lists must keep their order and size.
 */
#include "battle_scene/map/map_handler.h"

#include "battle_scene/map/camera.h"

namespace pelagor {

const Fields MonoUI3D_BattleMapHandler::fields{
    FIELDS(MonoUI3D_BattleMapHandler, m_CameraFieldView, m_CameraPoint, m_CameraPointAfterStart, m_Distance,
           m_DistanceMin, m_DistanceMax, m_WideScreen, m_Roation, m_LeftTopEdgePoint, m_RightBottomEdgePoint,
           m_FigureScale, m_FigureSpread, m_DoorScale)};

void MonoUI3D_BattleMapHandler::SetData(BattleGameInfo& info) {
    // Set before addDoors(), which reads it. While it is null, update() does nothing.
    info_ = &info;
    addDoors();
    if (auto plants = findChild(object().get(), "PushOnPlants")) plants_ = plants->add<UI3D_BattlePushOnHandler>();
    arrows_ = stage().create("Arrows", object())->add<Mono3D_PathArrowFollowerController>();
    Mono_FightGameCamera::Instance->RegisterBattleMapHandler(this);
}

void MonoUI3D_BattleMapHandler::addDoors() {
    for (auto& spawner : info_->Map->SoldierSpawners) {
        auto& gates = gates_.emplace_back();
        for (auto& point : spawner.PushOnSpawnerPoints) {
            // Gates turn with their place across the map: one at x = 10 is turned by 11, one at x
            // = -10 by -11.
            float yaw = point.Position.x * 1.1f;
            gates.push_back(addDoor("battle_gate", point.Position, yaw));
        }
    }

    for (auto& spawner : info_->Map->MonsterSpawners)
        portals_.push_back(addDoor("battle_portal_foe", spawner.Self.Position, 64));
}

Ref<BattleDoor> MonoUI3D_BattleMapHandler::addDoor(const char* asset, Vec3 position, float yaw) {
    auto door = stage().instantiate(asset, object());
    door->position = position;
    door->rotation = Quat::euler({0, yaw, 0});
    door->scale = Vec3(m_DoorScale);
    return door->get<BattleDoor>();
}

void MonoUI3D_BattleMapHandler::update() {
    if (!info_) return;

    // Only the line pushed furthest counts. Starting from 0 keeps a negative rate from reaching
    // the plants.
    float pushed = 0;
    for (auto& line : info_->Map->Lines) pushed = std::max(pushed, line.Rate.PushRate());
    plants_->ShowPushOnStage(pushed);
    updateDoors();
}

void MonoUI3D_BattleMapHandler::updateDoors() {
    auto& map = *info_->Map;
    for (std::size_t line = 0; line < gates_.size(); ++line) {
        auto& spawner = map.SoldierSpawners[line];
        // Compares addresses, not positions, so at most one gate of a line is open, and none if no
        // point of this spawner is active.
        for (std::size_t i = 0; i < gates_[line].size(); ++i)
            gates_[line][i]->SetOpened(spawner.ActivePushSpawnerPoint() == &spawner.PushOnSpawnerPoints[i]);
    }

    // Portals were added in the order of MonsterSpawners, so the same index fits both. They also
    // shut when the fighting ends, even if the spawner still has its portal open.
    for (std::size_t i = 0; i < portals_.size(); ++i)
        portals_[i]->SetOpened(map.MonsterSpawners[i].IsPortalOpen && IsFighting());
}

void MonoUI3D_BattleMapHandler::ShowSpawnLineSignpost(int line) {
    // Must come before the cast below, which would turn -1 into a huge index.
    if (line < 0) return arrows_->Show(nullptr);

    auto& spawner = info_->Map->SoldierSpawners[std::size_t(line)];
    arrows_->Show(spawner.PushLine->GeneratePathInMiddle());
}

void RegisterBattleMap() {
    REGISTER(MonoUI3D_BattleMapHandler, Mono_FightGameCamera, BattleDoor);
}

}  // namespace pelagor
