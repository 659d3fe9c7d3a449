#include "battle_scene/map/camera.h"

#include "engine/pictures/camera.h"

#include <cmath>

namespace pelagor {

const Fields Mono_FightGameCamera::fields{FIELDS(Mono_FightGameCamera, m_MinAxisLimitY, m_MaxAxisLimitY, m_MinAxisLimitX, m_MaxAxisLimitX,
                                                 X_MouseSensitivity, Y_MouseSensitivity, MouseWheelSensitivity)};

constexpr float offsetMulti = -3;                            // things follow the finger, so the camera goes the other way
constexpr float dragged = 0.1f, gliding = 0.4f;              // seconds until the point is about where it shall be

void Mono_FightGameCamera::RegisterBattleMapHandler(Ref<MonoUI3D_BattleMapHandler> map) {
    map_ = map;
    object()->get<Camera>()->fieldOfView = map->m_CameraFieldView;
    mouseY_ = map->m_Roation.x;
    mouseX_ = map->m_Roation.y;
    distance_ = desiredDistance_ = map->m_Distance;
    point_ = worldPosition(*map->m_CameraPoint);
    moveTo(desiredPosition());
    point_ = desiredPoint_ = checkMapEdge(point_);           // what it sees of the ground is known only now
    moveTo(desiredPosition());
}

Routine Mono_FightGameCamera::glideToMiddle() {
    co_await seconds(3);
    pointSmooth_ = gliding;
    desiredPoint_ = checkMapEdge(worldPosition(*map_->m_CameraPointAfterStart));
}

void Mono_FightGameCamera::ShowEnd(Vec3 onMap) {
    constexpr float near = 40, justNow = 1.5f;
    showsEnd_ = true;
    if (stage().realTime() - draggedAt_ < justNow) return;
    mayLeaveMap_ = true;
    pointSmooth_ = distanceSmooth_ = 0.25f;
    desiredPoint_ = toWorld(*map_->object(), onMap);
    desiredDistance_ = near;
}

// ---- the player ----

void Mono_FightGameCamera::update() {
    auto& input = stage().input;
    bool isFree = map_ && (map_->IsFighting() || showsEnd_) && !HandleInput && stage().timeScale > 0;
    if (!isFree || input.touches.empty() || input.touches.front().over()) underMouseDown_ = false;
    else if (input.touches.front().phase == Touch::Began) underMouseDown_ = !input.isOverControl;
    if (underMouseDown_) dragOrPinch(input.touches);
    if (isFree && !input.isOverControl) ControlZoom(input.wheel * 0.5f);
}

// Movements of fingers are measured as on a screen that is 720 pixels high, so that all screens feel alike.
void Mono_FightGameCamera::dragOrPinch(const std::vector<Touch>& touches) {
    constexpr float deltaPositionMultiple = 0.04f, zoomMultiple = 0.02f;
    float pixel = 720 / stage().input.screen.y;
    draggedAt_ = stage().realTime();
    auto &a = touches.front(), &b = touches.back();
    if (touches.size() == 1) ControlMove(a.movement.x * pixel * deltaPositionMultiple, a.movement.y * pixel * deltaPositionMultiple);
    if (touches.size() != 2) return;
    auto& right = a.position.x > b.position.x ? a : b;
    auto& upper = a.position.y > b.position.y ? a : b;
    ControlZoom((right.movement.x + upper.movement.y) * pixel * zoomMultiple);
}

void Mono_FightGameCamera::ControlMove(float mx, float my) {
    if (mx == 0 && my == 0) return;
    if (pointSmooth_ != dragged) {                           // a glide ends where the finger takes hold
        desiredPoint_ = point_;
        desiredDistance_ = distance_;
    }
    followTo(desiredPoint_ + Quat::euler({0, mouseX_, 0}) * Vec3(mx, 0, my) * offsetMulti);
}

void Mono_FightGameCamera::followTo(Vec3 point) {
    pointSmooth_ = dragged;
    mayLeaveMap_ = false;
    desiredPoint_ = checkMapEdge(point);
}

void Mono_FightGameCamera::ControlZoom(float value) {
    if (std::abs(value) <= 0.01f) return;
    desiredDistance_ = std::clamp(distance_ + MouseWheelSensitivity * value * offsetMulti, map_->m_DistanceMin,
                                  std::max(map_->m_Distance, map_->m_DistanceMax));
}

void Mono_FightGameCamera::ControlRotate(float mx, float my) {
    mouseX_ = std::clamp(std::fmod(mouseX_ + X_MouseSensitivity * mx, 360.0f), m_MinAxisLimitX, m_MaxAxisLimitX);
    mouseY_ = std::clamp(std::fmod(mouseY_ - Y_MouseSensitivity * my, 360.0f), m_MinAxisLimitY, m_MaxAxisLimitY);
}

// ---- where it stands ----

void Mono_FightGameCamera::lateUpdate() {
    if (!map_) return;
    float dt = stage().unscaledFrameTime();                  // it settles even while the battle stands still
    if (!mayLeaveMap_) desiredPoint_ = checkMapEdge(desiredPoint_);  // zooming, or another window, shows more of the ground
    if (length(desiredPoint_ - point_) > 0.2f) {
        Vec3 before = std::exchange(point_, damped(point_, desiredPoint_, pointSpeed_, pointSmooth_, dt));
        position_ += point_ - before;
    }
    distance_ = damped(distance_, desiredDistance_, distanceSpeed_, distanceSmooth_, dt);
    Vec3 to = desiredPosition();
    moveTo({damped(position_.x, to.x, speed_.x, 0.1f, dt), damped(position_.y, to.y, speed_.y, 0.2f, dt),
            damped(position_.z, to.z, speed_.z, 0.1f, dt)});
}

Vec3 Mono_FightGameCamera::desiredPosition() const {
    bool isWide = stage().input.screen.x >= 2 * stage().input.screen.y;
    return point_ - Quat::euler({mouseY_, mouseX_, 0}) * Vec3(0, 0, distance_ * (isWide ? map_->m_WideScreen : 1));
}

void Mono_FightGameCamera::moveTo(Vec3 position) {
    position_ = position;
    setWorldPosition(*object(), position);
    lookAt(*object(), point_);
}

// The point nearest to the target from which no ground beyond the map's edges is seen. The upper part of the view shows the sky, so
// the lower corner counts for both sides.
Vec3 Mono_FightGameCamera::checkMapEdge(Vec3 target) const {
    Vec3 seen = groundAt({1, 0}) - groundAt({0.5f, 0.5f});
    auto inside = [](float at, float seen, float low, float high) {
        float middle = (low + high) / 2, room = std::max((high - low) / 2 - std::abs(seen), 0.0f);
        return std::clamp(at, middle - room, middle + room);
    };
    Vec3 from = worldPosition(*map_->m_LeftTopEdgePoint), to = worldPosition(*map_->m_RightBottomEdgePoint);
    return {inside(target.x, seen.x, from.x, to.x), 0, inside(target.z, seen.z, from.z, to.z)};
}

Vec3 Mono_FightGameCamera::groundAt(Vec2 partOfView) const {
    Ray ray = object()->get<Camera>()->rayThroughView(partOfView);
    return ray.at(-ray.origin.y / ray.direction.y);
}

}  // namespace pelagor
