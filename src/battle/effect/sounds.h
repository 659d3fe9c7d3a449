// The sounds of a battle. However many strike at once, the same sound begins at most once in half a second.
#pragma once
#include "battle/effect/chains.h"

#include <string>
#include <unordered_map>

namespace pelagor {

class ThrottledBattleSoundQueue : public BattleChainSystem {
public:
    using BattleChainSystem::BattleChainSystem;

    void Play(const SkillActionNode* node, IRole& role) { Start(node, role); }

private:
    RoleActionNodeLink& begin(const SkillActionNode& node, IRole& role, std::optional<Vec3>, bool isHead) override;
    void playUnlessCrowded(const std::string& name, IRole& role);

    std::unordered_map<std::string, double> silentUntil_;
};

}  // namespace pelagor
