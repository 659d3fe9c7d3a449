// Where things of the battle stand, which way they look and how large they are.
// Distances are squared and leave heights out.
#pragma once
#include "battle/context.h"
#include "battle/views.h"

#include <limits>

namespace pelagor {

inline constexpr int PlacesAround = 8;  // of a role, for those who attack it
inline constexpr float NoDistance = std::numeric_limits<float>::max();

inline float SquaredDistance(Vec3 a, Vec3 b) { return (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z); }

class BattleTransformProxy {
public:
    explicit BattleTransformProxy(const BattleClock& clock) : clock_(clock) {}

    Vec3 Position;
    Vec3 Forward{0, 0, 1};
    float Radius = 0, Height = 0;
    std::unique_ptr<IBattleObjectView> View;

    Vec3 Center() const { return Position + Vec3(0, Height / 2, 0); }
    Vec3 Top() const { return Position + Vec3(0, Height, 0); }
    Vec3 Size() const { return {Radius, Height / 2, Radius}; }
    Vec3 ToWorld(Vec3 own) const;                          // a point in its own axes, from where it stands
    Vec3 RingPoint(int index, float factor = 0.5f) const;  // one of the PlacesAround, its radius times the factor away
    Vec3 NodePoint(const SkillActionNode& node) const;     // where the node begins, in these axes

    float DistanceTo(Vec3 point) const { return SquaredDistance(Position, point); }
    float BodyDistanceTo(Vec3 point) const { return SquaredDistance(Position, point) - Radius * Radius; }
    // How far the two bodies are apart, or NoDistance without the other one.
    float DistanceTo(const BattleTransformProxy* other) const {
        return other ? BodyDistanceTo(other->Position) - other->Radius * other->Radius : NoDistance;
    }

    void LookAt(Vec3 point);
    // Turns by `speed` radians a second. Once less than `threshold` degrees are left, faces the point and returns true.
    bool TurnTowards(Vec3 point, float speed, float threshold);
    bool TurnTowardsFlat(Vec3 point, float speed, float threshold);
    void Translate(Vec3 own) { Position = ToWorld(own); }
    void MoveForward(float speed) { Position += Forward * (speed * clock_.RestrictedFrame()); }
    void Approach(Vec3 point, float speed, float turnSpeed, bool turnsFirst) {
        if (TurnTowardsFlat(point, turnSpeed, 10) || !turnsFirst) MoveForward(speed);
    }

    void Update() { if (View) View->Update(*this); }

protected:
    const BattleClock& clock_;

private:
    bool turn(Vec3 direction, float speed, float threshold);
};

enum class MotionProgress { None, NoBody, FirstHalf, SecondHalf, Finished };  // of the motion that a role plays
enum class MotionStatus { Nothing, Playing, FirstRepeat, Started };           // what asking for a motion has done

// A role's body also plays motions. The battle counts the time of each motion; the view only shows it.
class RoleBody : public BattleTransformProxy {
public:
    RoleBody(const BattleClock& clock, std::unique_ptr<RoleViewBase> view);
    RoleViewBase& RoleView() const { return static_cast<RoleViewBase&>(*View); }

    MotionStatus Play(const SkillActionNode* motion, float speed);  // goes on while the same one is asked for
    void Restart() { length_ = 0; }                                 // whatever is asked for next begins anew
    void Stop();
    MotionProgress Progress() const;
    void Update();

private:
    const SkillActionNode* motion_ = nullptr;
    MotionStatus status_ = MotionStatus::Nothing;
    float speed_ = 1;
    float length_ = 0;  // seconds that the motion takes; 0 while nothing is played
    float time_ = 0;    // seconds of it that have passed
};

}  // namespace pelagor
