/*
 * Stages the fall of a tower: it slows the game's time, sends the camera before the wreck and
 * gives each cheering winner nearby a place to run to. Show() starts it once the battle is
 * decided, and update() then brings time back to its usual speed. Both go by real time, since game
 * time is what is being slowed.
 */
#include "battle_scene/map/last_blow.h"

#include "battle/behaviour/controller.h"
#include "battle_scene/battle_info.h"
#include "battle_scene/map/camera.h"
#include "core/clock.h"

#include <algorithm>

namespace pelagor {

// Seats stand in two arcs before the wreck, and are filled from the middle.
static Vec3 seat(int number, Vec3 forward) {
    // Even numbers stand on the near arc at angles 0, 21, -21, 42, odd ones on the far arc half a
    // step aside. Number 3 has arc 1 and fromMiddle 1, so its angle is 21 * (1 + 0.5) = 31.5.
    constexpr float distances[] = {7.2f, 9.6f}, apart = 21;
    int arc = number % 2, fromMiddle = number / 2;

    float side = fromMiddle % 2 ? 1 : -1;
    float angle = apart * (side * float((fromMiddle + 1) / 2) + 0.5f * float(arc));
    return Quat::axis({0, 1, 0}, angle) * forward * distances[arc];
}

static bool cheers(const IRole& role) {
    return role.IsUnitKind && role.Controller->CurrentState()->Kind == StateKind::Victory;
}

// Who is nearest has the first seat.
static void cheerBefore(const IRole& wreck, const RoleList& winners) {
    constexpr float tooFar = 30;
    // DistanceTo() is taken as a square here, so the limit is squared too.
    auto squaredWay = [&](const IRole* role) { return wreck.DistanceTo(role->Position()); };
    std::vector<const IRole*> runners;
    for (auto* role : winners.items())
        if (role && cheers(*role) && squaredWay(role) < tooFar * tooFar) runners.push_back(role);
    std::ranges::sort(runners, {}, squaredWay);

    int number = 0;
    for (auto* role : runners) {
        Vec3 toSeat = seat(number, wreck.BodyProxy->Forward);
        RoleView::Of(*role).CheerAt(wreck.Position() + toSeat);
        ++number;
    }
}

void LastBlow::Show(const BattleGameInfo& info, bool isVictory) {
    auto& battle = *info.Battle;
    auto* wreck = battle.Camp(isVictory ? 1 : 0).Roster.Battletower();
    // Without a fallen tower nothing starts. begun_ then keeps its lowest value, so IsOver() holds
    // at once and the result needn't wait.
    if (!wreck || wreck->Life.CurrentHP > 0 || !wreck->BodyProxy) return;

    begun_ = stage().realTime();
    isSlow_ = true;

    constexpr float before = 5;
    Mono_FightGameCamera::Instance->ShowEnd(wreck->Position() + wreck->BodyProxy->Forward * before);
    cheerBefore(*wreck, battle.Camp(isVictory ? 0 : 1).Roster.LiveRoles());
}

void LastBlow::update() {
    constexpr float slow = 0.25f, slowUntil = 0.35f, usualFrom = 0.6f;
    if (!isSlow_ || PGTime::IsPaused) return;

    // From 0 at 0.35 seconds to 1 at 0.6: at 0.475 it is 0.5, which gives a time scale of 0.625.
    float faster = (float(past()) - slowUntil) / (usualFrom - slowUntil);
    PGTime::SetTimeScale(blend(slow, 1.0f, faster));
    // Lowered only after the scale is set, so that the last pass still brings time back to full
    // speed.
    isSlow_ = past() < usualFrom;
}

}  // namespace pelagor
