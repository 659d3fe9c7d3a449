#include "battle_scene/map/last_blow.h"

#include "battle/behaviour/controller.h"
#include "battle_scene/battle_info.h"
#include "battle_scene/map/camera.h"
#include "core/clock.h"

#include <algorithm>

namespace pelagor {

// Two arcs before the wreck, filled from the middle.
static Vec3 seat(int number, Vec3 forward) {
    constexpr float distances[] = {7.2f, 9.6f}, apart = 21;
    int arc = number % 2, fromMiddle = number / 2;
    float side = fromMiddle % 2 ? 1 : -1;
    float angle = apart * (side * float((fromMiddle + 1) / 2) + 0.5f * float(arc));
    return Quat::axis({0, 1, 0}, angle) * forward * distances[arc];
}

static void cheerBefore(const IRole& wreck, const RoleList& winners) {
    constexpr float tooFar = 30;
    std::vector<const IRole*> runners;
    for (auto* role : winners.items()) {
        bool cheers = role && role->IsUnitKind && role->Controller->CurrentState()->Kind == StateKind::Victory;
        if (cheers && wreck.DistanceTo(role->Position()) < tooFar * tooFar) runners.push_back(role);
    }
    std::ranges::sort(runners, {}, [&](auto* role) { return wreck.DistanceTo(role->Position()); });
    int number = 0;
    for (auto* role : runners) RoleView::Of(*role).CheerAt(wreck.Position() + seat(number++, wreck.BodyProxy->Forward));
}

void LastBlow::Show(const BattleGameInfo& info, bool isVictory) {
    auto& battle = *info.Battle;
    auto* wreck = battle.Camp(isVictory ? 1 : 0).Roster.Battletower();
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
    PGTime::SetTimeScale(blend(slow, 1.0f, (float(past()) - slowUntil) / (usualFrom - slowUntil)));
    isSlow_ = past() < usualFrom;
}

}  // namespace pelagor
