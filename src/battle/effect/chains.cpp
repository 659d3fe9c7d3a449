/*
 * Begins a node together with its children and keeps each as a link until its time is over or
 * something finishes it. The live list and the role both hold a link, so it leaves both before it
 * is retired.
 */
#include "battle/effect/chains.h"

#include "battle/role.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

bool RoleActionNodeLink::IsOver() const { return endsAt_ && Target.Context.Clock.Passed(*endsAt_); }

void BattleChainSystem::Start(const SkillActionNode* node, IRole& role, std::optional<Vec3> at) {
    if (!node) return;
    constexpr bool isHead = true;
    add(begin(*node, role, at, isHead));
    for (auto& child : node->Children) add(begin(child, role, {}, !isHead));
}

void BattleChainSystem::add(RoleActionNodeLink& link) {
    link.Target.AddActionNodeLink(link);
    live_.add(link);
}

void BattleChainSystem::remove(RoleActionNodeLink& link) {
    link.Target.RemoveActionNodeLink(link);
    live_.remove(link);
    context_.Retire(&link);
}

void BattleChainSystem::Update() {
    live_.each([&](RoleActionNodeLink& link) {
        if (!link.IsFinished() && link.IsOver()) {
            // Only the head leads on, or each child would begin the next group again. A link that
            // was finished from outside skips this, and its chain stops there.
            if (link.IsHead) Start(link.Node.Next, link.Target);
            link.Finish();
        }
        if (link.IsFinished()) remove(link);
        else link.Update();
    });
}

void BattleChainSystem::Release() {
    live_.each([&](RoleActionNodeLink& link) {
        link.Finish();
        remove(link);
    });
}

}  // namespace pelagor
