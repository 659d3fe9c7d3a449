// Gives everything that happens in a battle its view, on one ground.
#pragma once
#include "battle_scene/role_view.h"

namespace pelagor {

class BattleSceneViews : public IBattleViews {
public:
    explicit BattleSceneViews(BattleStage ground) : Ground(std::move(ground)) {}
    const BattleStage Ground;

    std::unique_ptr<RoleViewBase> CreateRoleView(IRole& role) override;
    std::unique_ptr<IBattleObjectView> CreateShotView(const ShootMotionState& shot) override;
    std::unique_ptr<IBattleObjectView> CreateEffectView(const IEffect& effect, std::optional<Vec3> at) override;
};

}  // namespace pelagor
