// The camera of a battle. It circles a point on the ground, which the player drags, and glides to wherever it shall be.
// It begins at the player's tower and soon turns to the middle of the map.
#pragma once
#include "battle_scene/map/map_handler.h"
#include "engine/objects/space.h"

namespace pelagor {

class Mono_FightGameCamera : public Component {
public:
    static inline Ref<Mono_FightGameCamera> Instance;

    float m_MinAxisLimitY = 20, m_MaxAxisLimitY = 40;    // of pitch
    float m_MinAxisLimitX = 210, m_MaxAxisLimitX = 330;  // of yaw
    float X_MouseSensitivity = 5, Y_MouseSensitivity = 5;
    float MouseWheelSensitivity = 25;
    static const Fields fields;

    bool HandleInput = false;  // true: the player can't move the camera

    void RegisterBattleMapHandler(Ref<MonoUI3D_BattleMapHandler> map);
    void StartGame() { start(glideToMiddle()); }
    void SetDesiredPosition(Vec3 position) { followTo(position); }
    void ShowEnd(Vec3 onMap);  // from near, even beyond the map's edge, unless the player leads it
    void ControlMove(float mx, float my);
    void ControlZoom(float value);
    void ControlRotate(float mx, float my);

private:
    void created() override { Instance = this; }
    void update() override;
    void lateUpdate() override;
    Routine glideToMiddle();
    void dragOrPinch(const std::vector<Touch>& touches);
    void followTo(Vec3 point);
    Vec3 checkMapEdge(Vec3 target) const;
    Vec3 groundAt(Vec2 partOfView) const;
    Vec3 desiredPosition() const;
    void moveTo(Vec3 position);

    Ref<MonoUI3D_BattleMapHandler> map_;
    Vec3 point_, desiredPoint_;  // at which it looks
    Vec3 position_;
    float distance_ = 0, desiredDistance_ = 0;
    float mouseX_ = 0, mouseY_ = 0;  // its yaw and pitch

    Vec3 pointSpeed_, speed_;
    float distanceSpeed_ = 0;
    float pointSmooth_ = 0, distanceSmooth_ = 0.025f;

    double draggedAt_ = 0;
    bool underMouseDown_ = false;
    bool showsEnd_ = false, mayLeaveMap_ = false;
};

}  // namespace pelagor
