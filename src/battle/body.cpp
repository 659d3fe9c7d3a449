/*
 * Places and turns a body in the battle and keeps the time of its motion. Play sets the motion's
 * length and sets its time to zero, Update moves that time on by the frame, and Progress compares
 * the two, so it tells nothing new until Update has run.
 */
#include "battle/body.h"

#include "config/heroes/action_nodes.h"

#include <numbers>

namespace pelagor {

Vec3 BattleTransformProxy::ToWorld(Vec3 own) const {
    Vec3 right = normal(cross({0, 1, 0}, Forward));
    // A Forward that points straight up or down has no sideways direction, so the x axis stands
    // in.
    if (right == Vec3()) right = {1, 0, 0};
    return Position + right * own.x + cross(Forward, right) * own.y + Forward * own.z;
}

Vec3 BattleTransformProxy::RingPoint(int index, float factor) const {
    constexpr Vec3 ways[PlacesAround] = {
        {-1, 0, -1}, {-1, 0, 0}, {-1, 0, 1}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}, {1, 0, -1}, {0, 0, -1}};
    // Corners lie farther out than sides: with a reach of 2, index 0 is 2 away on both axes, about
    // 2.83 in all. Any other index gives the centre.
    bool isAround = index >= 0 && index < PlacesAround;
    return isAround ? Position + ways[index] * (Radius * factor) : Position;
}

Vec3 BattleTransformProxy::NodePoint(const SkillActionNode& node) const {
    return ToWorld({node.Param(NodeParam::X), node.Param(NodeParam::Y), node.Param(NodeParam::Z)});
}

void BattleTransformProxy::LookAt(Vec3 point) {
    Vec3 direction = normal(point - Position);
    if (direction != Vec3()) Forward = direction;
}

bool BattleTransformProxy::TurnTowards(Vec3 point, float speed, float threshold) {
    return turn(point - Position, speed, threshold);
}
bool BattleTransformProxy::TurnTowardsFlat(Vec3 point, float speed, float threshold) {
    return turn({point.x - Position.x, 0, point.z - Position.z}, speed, threshold);
}

bool BattleTransformProxy::turn(Vec3 direction, float speed, float threshold) {
    direction = normal(direction);
    if (direction == Vec3()) return true;

    // Rounding can push the product just past 1, where acos has no result.
    float cosine = std::clamp(dot(direction, Forward), -1.0f, 1.0f);
    bool isNear = cosine > std::cos(threshold * std::numbers::pi_v<float> / 180);
    if (isNear) {
        Forward = direction;
        return true;
    }

    Vec3 aside = normal(direction - Forward * cosine);
    if (aside == Vec3()) aside = normal(cross({0, 1, 0}, Forward));  // straight behind: it turns about the upright axis

    // Speed counts in radians, the threshold in degrees. At 90 degrees off, speed 2 and a frame of
    // 0.1 turn it by 0.2; the minimum prevents overshooting. Even a step that arrives returns
    // false.
    float angle = std::min(std::acos(cosine), speed * clock_.Frame);
    Forward = normal(Forward * std::cos(angle) + aside * std::sin(angle));
    return false;
}

// ---- motions ----

RoleBody::RoleBody(const BattleClock& clock, std::unique_ptr<RoleViewBase> view) : BattleTransformProxy(clock) {
    View = std::move(view);
}

// A motion that is asked for in every frame goes on; another one, or the same at another speed, starts anew.
MotionStatus RoleBody::Play(const SkillActionNode* motion, float speed) {
    if (speed < 0) speed = 1;
    // Time isn't looked at, so a finished motion isn't started again by asking for it; Stop must
    // come between, as it sets the length to 0.
    bool goesOn = length_ > 0 && motion == motion_ && speed == speed_;
    if (goesOn) {
        bool isFirst = status_ == MotionStatus::Started;
        status_ = isFirst ? MotionStatus::FirstRepeat : MotionStatus::Playing;
        return status_;
    }

    motion_ = motion;
    speed_ = speed;
    time_ = 0;
    length_ = motion ? RoleView().MotionLength(*motion) : 0;

    if (length_ <= 0) {
        RoleView().StopMotion();
        status_ = MotionStatus::Nothing;
    } else {
        RoleView().PlayMotion(*motion, speed_);
        status_ = MotionStatus::Started;
    }
    return status_;
}

void RoleBody::Stop() { Play(nullptr, 1); }

MotionProgress RoleBody::Progress() const {
    if (length_ <= 0) return MotionProgress::None;
    // With a length of 2, time 1 is still the first half, 1.5 the second, and 2 is finished.
    if (time_ >= length_) return MotionProgress::Finished;
    return time_ > length_ / 2 ? MotionProgress::SecondHalf : MotionProgress::FirstHalf;
}

void RoleBody::Update() {
    // Time runs in the motion's own measure: at speed 2 a length of 1 is over after 0.5 on the
    // clock.
    time_ += clock_.Frame * speed_;
    BattleTransformProxy::Update();
}

}  // namespace pelagor
