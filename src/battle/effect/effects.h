// Glows, bursts and clouds that an action puts on a role or at a place.
// They last as long as their node says, and change nobody's numbers.
#pragma once
#include "battle/effect/chains.h"
#include "battle/views.h"

namespace pelagor {

class IEffect : public RoleActionNodeLink {
public:
    using RoleActionNodeLink::RoleActionNodeLink;

    std::unique_ptr<IBattleObjectView> View;

    bool EndsWithAction() const override;
    void Update() override;
    void Finish() override;
};

class BattleEffectSystem : public BattleChainSystem {
public:
    using BattleChainSystem::BattleChainSystem;

    void ApplyEffect(const SkillActionNode* node, IRole& role, std::optional<Vec3> at = {}) { Start(node, role, at); }

private:
    RoleActionNodeLink& begin(const SkillActionNode& node, IRole& role, std::optional<Vec3> at, bool isHead) override;
};

}  // namespace pelagor
