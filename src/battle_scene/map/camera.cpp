#include "battle_scene/map/camera.h"

#include "engine/pictures/camera.h"

#include <cmath>

namespace pelagor {

const Fields Mono_FightGameCamera::fields{
    FIELDS(Mono_FightGameCamera, m_MinAxisLimitY, m_MaxAxisLimitY, m_MinAxisLimitX, m_MaxAxisLimitX,
           X_MouseSensitivity, Y_MouseSensitivity, MouseWheelSensitivity)};

constexpr float offsetMulti = -3;                // things follow the finger, so the camera goes the other way
constexpr float dragged = 0.1f, gliding = 0.4f;  // seconds until the point is about where it shall be

void Mono_FightGameCamera::RegisterBattleMapHandler(Ref<MonoUI3D_BattleMapHandler> map) {
    map_ = map;
    object()->get<Camera>()->fieldOfView = map->m_CameraFieldView;
    mouseY_ = map->m_Roation.x;
    mouseX_ = map->m_Roation.y;
    distance_ = desiredDistance_ = map->m_Distance;
    point_ = worldPosition(*map->m_CameraPoint);
    moveTo(desiredPosition());

    // What the camera sees of the ground is known only now.
    point_ = desiredPoint_ = checkMapEdge(point_);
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
    bool hasSomethingToShow = map_ && (map_->IsFighting() || showsEnd_);
    bool isFree = hasSomethingToShow && !HandleInput && stage().timeScale > 0;

    bool isTouched = !input.touches.empty() && !input.touches.front().over();
    if (!isFree || !isTouched) underMouseDown_ = false;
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
    if (touches.size() == 1) {
        Vec2 moved = a.movement * pixel * deltaPositionMultiple;
        ControlMove(moved.x, moved.y);
    }
    if (touches.size() != 2) return;

    auto& right = a.position.x > b.position.x ? a : b;
    auto& upper = a.position.y > b.position.y ? a : b;
    ControlZoom((right.movement.x + upper.movement.y) * pixel * zoomMultiple);
}

void Mono_FightGameCamera::ControlMove(float mx, float my) {
    if (mx == 0 && my == 0) return;

    if (pointSmooth_ != dragged) {  // a glide ends where the finger takes hold
        desiredPoint_ = point_;
        desiredDistance_ = distance_;
    }
    Vec3 moved = Quat::euler({0, mouseX_, 0}) * Vec3(mx, 0, my) * offsetMulti;
    followTo(desiredPoint_ + moved);
}

void Mono_FightGameCamera::followTo(Vec3 point) {
    pointSmooth_ = dragged;
    mayLeaveMap_ = false;
    desiredPoint_ = checkMapEdge(point);
}

void Mono_FightGameCamera::ControlZoom(float value) {
    if (std::abs(value) <= 0.01f) return;

    float wanted = distance_ + MouseWheelSensitivity * value * offsetMulti;
    float farthest = std::max(map_->m_Distance, map_->m_DistanceMax);
    desiredDistance_ = std::clamp(wanted, map_->m_DistanceMin, farthest);
}

void Mono_FightGameCamera::ControlRotate(float mx, float my) {
    mouseX_ = std::clamp(std::fmod(mouseX_ + X_MouseSensitivity * mx, 360.0f), m_MinAxisLimitX, m_MaxAxisLimitX);
    mouseY_ = std::clamp(std::fmod(mouseY_ - Y_MouseSensitivity * my, 360.0f), m_MinAxisLimitY, m_MaxAxisLimitY);
}

// ---- where it stands ----

void Mono_FightGameCamera::lateUpdate() {
    if (!map_) return;

    float dt = stage().unscaledFrameTime();  // it settles even while the battle stands still
    if (!mayLeaveMap_) desiredPoint_ = checkMapEdge(desiredPoint_);  // zooming, or another window, shows more ground
    if (length(desiredPoint_ - point_) > 0.2f) {
        Vec3 before = point_;
        point_ = damped(point_, desiredPoint_, pointSpeed_, pointSmooth_, dt);
        position_ += point_ - before;
    }

    distance_ = damped(distance_, desiredDistance_, distanceSpeed_, distanceSmooth_, dt);
    Vec3 to = desiredPosition();
    float x = damped(position_.x, to.x, speed_.x, 0.1f, dt);
    float y = damped(position_.y, to.y, speed_.y, 0.2f, dt);
    float z = damped(position_.z, to.z, speed_.z, 0.1f, dt);
    moveTo({x, y, z});
}

Vec3 Mono_FightGameCamera::desiredPosition() const {
    bool isWide = stage().input.screen.x >= 2 * stage().input.screen.y;
    float away = distance_ * (isWide ? map_->m_WideScreen : 1);
    return point_ - Quat::euler({mouseY_, mouseX_, 0}) * Vec3(0, 0, away);
}

void Mono_FightGameCamera::moveTo(Vec3 position) {
    position_ = position;
    setWorldPosition(*object(), position);
    lookAt(*object(), point_);
}

// The place nearest to `wanted` from which the view stays between two edges. It reaches `seen` to each side.
static float within(float low, float high, float seen, float wanted) {
    float middle = (low + high) / 2;
    float room = std::max((high - low) / 2 - std::abs(seen), 0.0f);
    return std::clamp(wanted, middle - room, middle + room);
}

// The upper part of the view shows the sky, so the lower corner counts for both sides.
Vec3 Mono_FightGameCamera::checkMapEdge(Vec3 target) const {
    Vec3 seen = groundAt({1, 0}) - groundAt({0.5f, 0.5f});
    Vec3 from = worldPosition(*map_->m_LeftTopEdgePoint), to = worldPosition(*map_->m_RightBottomEdgePoint);
    float x = within(from.x, to.x, seen.x, target.x);
    float z = within(from.z, to.z, seen.z, target.z);
    return {x, 0, z};
}

Vec3 Mono_FightGameCamera::groundAt(Vec2 partOfView) const {
    Ray ray = object()->get<Camera>()->rayThroughView(partOfView);
    return ray.at(-ray.origin.y / ray.direction.y);
}

}  // namespace pelagor
