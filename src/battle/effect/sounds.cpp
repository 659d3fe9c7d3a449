/*
 * Plays the sound that a node names and gives the chain a link that ends after the node's
 * Duration, whether the sound was heard or held back.
 */
#include "battle/effect/sounds.h"

#include "battle/role.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

constexpr float restOfASound = 0.5f;

RoleActionNodeLink& ThrottledBattleSoundQueue::begin(const SkillActionNode& node, IRole& role, std::optional<Vec3>,
                                                     bool isHead) {
    auto name = node.DisplayName();
    if (!name.empty()) playUnlessCrowded(name, role);

    double endsAt = context_.Clock.After(node.Param(NodeParam::Duration));
    return *context_.Make<RoleActionNodeLink>(role, node, isHead, endsAt);
}

void ThrottledBattleSoundQueue::playUnlessCrowded(const std::string& name, IRole& role) {
    auto [silent, isNew] = silentUntil_.try_emplace(name, 0);
    if (!isNew && !context_.Clock.Passed(silent->second)) return;
    // Only a sound that plays moves this time: one at 10.0 silences its name until 10.5 for every
    // role, and requests in between don't prolong that.
    silent->second = context_.Clock.After(restOfASound);
    role.Show(&RoleViewBase::PlaySound, name);
}

}  // namespace pelagor
