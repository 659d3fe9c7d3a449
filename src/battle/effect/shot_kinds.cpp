/*
 * Defines how each kind of shot aims, flies and hits, as small functions joined in one table that
 * is searched by code. Aim runs once at launch; after that each frame asks Hit first and then Fly.
 * The falling kinds work out their Speed in Aim and only add weight to it while they fly, so their
 * Aim and Fly have to use the same gravity.
 */
#include "battle/effect/shot_kinds.h"

#include "battle/effect/shots.h"
#include "battle/role.h"

#include <algorithm>

namespace pelagor {

namespace {

using Shot = ShootMotionState;
using Shots = BattleProjectileSystem;

// At least 1, because the falling kinds divide by it. Straight flight takes the raw speed instead.
float speedOf(const Shot& shot) { return std::max(shot.FlightSpeed(), 1.0f); }

// ---- how they fly ----

constexpr float nearly = 2;  // so many degrees beside its aim a shot still flies straight on

void moveOn(Shot& shot) { shot.Place.MoveForward(shot.FlightSpeed()); }

template <int TurnSpeed> void flyTo(Shot& shot, Vec3 point) {
    // With a live target the shot turns on the spot until it faces the point closely enough, and
    // only then moves. Without one it skips the turn and keeps its last heading.
    if (!shot.HasLiveTarget() || shot.Place.TurnTowards(point, TurnSpeed, nearly)) moveOn(shot);
}
template <int TurnSpeed> void follow(Shot& shot) { flyTo<TurnSpeed>(shot, shot.TargetPosition()); }
void followOnGround(Shot& shot) { flyTo<50>(shot, {shot.TargetPosition().x, 0, shot.TargetPosition().z}); }

void spin(Shot& shot) {
    // Drawn anew in each frame from the battle's shared random numbers, so these shots shift what
    // later draws return. The shot moves even while it is still turning, which bends its path.
    auto turnSpeed = float(shot.Context.Chance.below(6, 10));
    shot.Place.TurnTowards(shot.TargetPosition(), turnSpeed, nearly);
    moveOn(shot);
}

void cut(Shot& shot) {
    // Aims beside the target, so that the shot passes the spot where cutTwice looks for it.
    shot.Place.TurnTowards(shot.TargetPosition() + Vec3(4, 0, 2), 5, nearly);
    moveOn(shot);
}

void lookAhead(Shot& shot) {
    Vec3 target = shot.TargetPosition();
    shot.Place.LookAt({target.x, shot.Place.Position.y, target.z});
}
void standAtAim(Shot& shot) { shot.Place.Position = {shot.AimPoint().x, 0, shot.AimPoint().z}; }

// ---- how they fall: Speed has what they fly with, and weight pulls them down ----

void fall(Shot& shot, float gravity) {
    // Takes the whole frame, while MoveForward cuts a long one short. Speed changes before the
    // position does, and the shot then looks along its path.
    shot.Speed.y -= gravity * shot.Context.Clock.Frame;
    shot.Place.Position += shot.Speed * shot.Context.Clock.Frame;
    shot.Place.LookAt(shot.Place.Position + shot.Speed);
}

// An arrow flies over a point above both ends.
void drawBow(Shot& shot) {
    Vec3 from = shot.Place.Position;
    Vec3 to = shot.TargetPosition();
    Vec3 way{to.x - from.x, 0, to.z - from.z};

    float above = to.y > from.y + 1 ? 1 : to.y + 1;
    float top = std::max(to.y + above, from.y);
    // The node's speed serves as gravity here. From height 1 to height 1 the top is 3; with
    // gravity 4 the arrow rises for 1 second and falls for 1. Over a distance of 10 it flies (10 -
    // 0.5) / 2 = 4.75 a second sideways and starts upwards with 4.
    float gravity = speedOf(shot);
    float rises = std::sqrt(2 * (top - from.y) / gravity);
    float falls = std::sqrt(2 * (top - to.y) / gravity);

    shot.Speed = normal(way) * ((length(way) - 0.5f) / (rises + falls));
    shot.Speed.y = std::sqrt(2 * gravity * (top - from.y));
    shot.Place.LookAt(from + shot.Speed);
}
void flyArrow(Shot& shot) { fall(shot, speedOf(shot)); }

// A thrown thing lands where the target stands when it is thrown.
float throwWeight(const Shot& shot) { return 5 * speedOf(shot); }
void throwUp(Shot& shot) {
    Vec3 from = shot.Place.Position;
    Vec3 to = shot.TargetPosition();
    Vec3 way{to.x - from.x, 0, to.z - from.z};

    // The longer of the two axes sets the time, not the true distance, and the lower limit of 3
    // keeps a close throw from having no time at all.
    float far = std::max(std::abs(way.x), std::abs(way.z));
    float time = std::max(0.5f * far, 3.0f) / speedOf(shot);
    shot.Speed = way / time;
    // Chosen so that the height is 0 when the time is up. With speed 5, far 10 and a start at
    // height 2, the time is 1 and the weight 25, so it rises with 12.5 - 2 = 10.5, and 2 + 10.5 -
    // 12.5 = 0.
    shot.Speed.y = throwWeight(shot) * time / 2 - from.y / time;
}
void flyThrown(Shot& shot) { fall(shot, throwWeight(shot)); }

// ---- when they hit; distances are squared ----

constexpr float nearTarget = 3, atTarget = 1;

bool hasArrived(const Shot& shot) { return shot.HasLiveTarget() && shot.TargetDistance() <= nearTarget; }

// A shot that reaches its target hits there, however far the target has walked since.
void hitWhenNear(Shot& shot, Shots& shots) {
    if (!hasArrived(shot)) return;
    shots.HitAt(shot, shot.TargetPosition());
    shot.End();
}

void hitTargetWhenNear(Shot& shot, Shots& shots) {
    if (!hasArrived(shot)) return;
    shots.HitTarget(shot);
    shot.End();
}

void hitWhereTargetWas(Shot& shot, Shots& shots) {
    if (!shot.HasLiveTarget() || SquaredDistance(shot.Place.Position, shot.FirstTargetPosition) > atTarget) return;
    shots.HitAt(shot, shot.AimPoint());
    shot.End();
}

void hitAgainWhenThere(Shot& shot, Shots& shots) {
    // Distance comes first, because IsDue uses up the tick. A shot on its way keeps its tick and
    // hits as soon as it is there.
    if (shot.TargetDistance() <= atTarget && shot.IsDue()) shots.HitAt(shot, shot.TargetPosition());
}

void hitOnTheWay(Shot& shot, Shots& shots) {
    if (shot.IsDue()) shots.HitAllAround(shot);
}

void hitGround(Shot& shot, Shots& shots) {
    // A shot that still rises hasn't landed, even if it was launched from the ground.
    if (shot.Place.Position.y > 0 || shot.Speed.y > 0) return;
    shots.HitAt(shot, shot.Place.Position);
    shot.End();
}

void hitOnce(Shot& shot, Shots& shots) {
    // Doesn't end the shot, which stays in view until its time is over.
    if (shot.HitCount++ == 0) shots.HitAt(shot, shot.AimPoint());
}

void hitWhenDue(Shot& shot, Shots& shots) {
    if (shot.IsDue()) shots.HitAt(shot, shot.AimPoint());
}

void cutTwice(Shot& shot, Shots& shots) {
    Vec3 target = shot.TargetPosition();
    Vec3 at{shot.Place.Position.x, target.y, shot.Place.Position.z};
    // Taking the target's height for both points leaves only the sideways distance. With the
    // target at x 10, the shot has to be within 1 of x 14.
    bool isBeside = length(at - (target + Vec3(4, 0, 0))) <= 1;
    if (!isBeside || !shot.IsDue()) return;

    shots.HitAt(shot, target);
    if (++shot.HitCount == 2) shot.End();
}

constexpr ShotKind kinds[] = {
    {.Code = -1},
    {.Code = 0, .Fly = follow<50>, .Hit = hitWhenNear},
    {.Code = 1, .Fly = spin, .Hit = hitAgainWhenThere, .UsualInterval = 0.5f, .NeedsTarget = true},
    {.Code = 2, .Aim = lookAhead, .Fly = moveOn, .Hit = hitOnTheWay, .UsualInterval = 1, .UsualDuration = 3,
     .Radius = 3},
    {.Code = 3, .Aim = throwUp, .Fly = flyThrown, .Hit = hitGround, .Radius = 2, .SetsRadius = true},
    {.Code = ShotCode::Spreads, .Fly = follow<20>, .Hit = hitWhereTargetWas},
    {.Code = 5, .Aim = drawBow, .Fly = flyArrow, .Hit = hitWhenNear},
    {.Code = 6, .Fly = followOnGround, .Hit = hitWhenNear},
    {.Code = ShotCode::AtEachTarget, .Fly = follow<50>, .Hit = hitTargetWhenNear},
    {.Code = 100, .Aim = standAtAim, .Hit = hitOnce},
    {.Code = 101, .Aim = standAtAim, .Hit = hitWhenDue},
    {.Code = 102, .Fly = cut, .Hit = cutTwice, .UsualInterval = 0.5f, .NeedsTarget = true},
    {.Code = ShotCode::Beam, .Hit = hitWhenDue, .UsualInterval = 0.2f, .UsualDuration = 1, .NeedsTarget = true},
};

}  // namespace

const ShotKind& ShotKindOf(int code) {
    // An unknown code gets the first row, which has no functions, so that row must stay in front.
    auto found = std::ranges::find(kinds, code, &ShotKind::Code);
    return found == std::end(kinds) ? kinds[0] : *found;
}

}  // namespace pelagor
