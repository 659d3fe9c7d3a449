#include "battle_scene/battle_views.h"

#include "battle/effect/effects.h"
#include "battle/effect/shots.h"
#include "battle_scene/map/map_handler.h"
#include "config/action_nodes.h"
#include "core/fixed_texts.h"

namespace pelagor {

namespace {

// A model from the pools, which goes with its thing or stays where it was put.
class PooledView : public IBattleObjectView {
public:
    PooledView(const BattleStage& stage, const std::string& asset, float scale, std::optional<Vec3> at) : model_(stage.pools->Take(asset)), stays_(at) {
        if (!model_) return;
        model_->object()->setParent(stage.map.get());
        model_->object()->scale = model_->object()->scale * scale;
        if (at) model_->object()->position = *at;
    }
    ~PooledView() override { model_->Release(); }

    void Update(const BattleTransformProxy& place) override {
        if (stays_) return;
        model_->object()->position = place.Position;
        model_->object()->rotation = Quat::look(place.Forward);
    }

private:
    Ref<PoolElement> model_;
    bool stays_;
};

}  // namespace

BattleStage BattleStage::Open(std::string_view map) {
    auto pools = stage().create("BattlePools");
    auto made = stage().instantiate(std::string(FightMapContainerLeadName).append(map));
    return {made, stage().findRoot("CanvasWorld"), pools->add<BattlePoolManager>(), made->get<MonoUI3D_BattleMapHandler>()->m_FigureScale};
}

BattleStage BattleStage::Of(Object& place) {
    return {&place, stage().findRoot("CanvasWorld"), place.getOrAdd<BattlePoolManager>(), 1, 0};
}

std::unique_ptr<IBattleObjectView> BattleSceneViews::CreateShotView(const ShootMotionState& shot) {
    auto name = shot.Nodes.flight->DisplayName();
    return name.empty() ? nullptr : std::make_unique<PooledView>(Stage, name, shot.Scale() * 2, std::nullopt);
}

std::unique_ptr<IBattleObjectView> BattleSceneViews::CreateEffectView(const IEffect& effect, std::optional<Vec3> at) {
    auto name = effect.Node.DisplayName();
    return name.empty() ? nullptr : std::make_unique<PooledView>(Stage, name, effect.Node.Param(NodeParam::Scale), at);
}

}  // namespace pelagor
