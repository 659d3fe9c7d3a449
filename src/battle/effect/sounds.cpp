#include "battle/effect/sounds.h"

#include "battle/role.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

constexpr float restOfASound = 0.5f;

RoleActionNodeLink::RoleActionNodeLink(IRole& role, const SkillActionNode& node, bool isHead)
    : Role(role), Node(node), IsHead(isHead), EndsAt(role.Context.Clock.After(node.Param(NodeParam::Duration))) {}

void ThrottledBattleSoundQueue::Play(const SkillActionNode* node, IRole& role) {
    if (!node) return;
    begin(*node, role, true);
    for (auto& child : node->Children) begin(child, role, false);
}

void ThrottledBattleSoundQueue::begin(const SkillActionNode& node, IRole& role, bool isHead) {
    auto* link = context_.Make<RoleActionNodeLink>(role, node, isHead);
    role.AddActionNodeLink(*link);
    live_.add(*link);

    auto name = node.DisplayName();
    if (name.empty()) return;
    auto [silent, isNew] = silentUntil_.try_emplace(name, 0);
    if (!isNew && !context_.Clock.Passed(silent->second)) return;
    silent->second = context_.Clock.After(restOfASound);
    role.Show(&RoleViewBase::PlaySound, name);
}

void ThrottledBattleSoundQueue::Update() {
    live_.each([&](RoleActionNodeLink& link) {
        if (!link.IsFinished() && context_.Clock.Passed(link.EndsAt)) {
            if (link.IsHead) Play(link.Node.Next, link.Role);
            link.Finish();
        }
        if (!link.IsFinished()) return;
        link.Role.RemoveActionNodeLink(link);
        live_.remove(link);
        context_.Retire(&link);
    });
}

void ThrottledBattleSoundQueue::Release() {
    live_.each([&](RoleActionNodeLink& link) {
        link.Role.RemoveActionNodeLink(link);
        context_.Retire(&link);
    });
    live_.clear();
}

}  // namespace pelagor
