#include "battle_scene/battle_views.h"

#include "battle/effect/effects.h"
#include "battle/effect/shot_kinds.h"
#include "battle/effect/shots.h"
#include "battle/role.h"
#include "battle_scene/beside.h"
#include "battle_scene/shot_spread.h"
#include "battle_scene/tower_view.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

namespace {

// A shot or an effect.
class ThingView : public IBattleObjectView {
public:
    // With a node it stands where the node says, in the axes of its role.
    ThingView(const BattleStage& ground, const BattleClock& clock, const std::string& asset, float scale,
              const SkillActionNode* node = nullptr)
        : figureScale_(ground.ModelScale), pools_(ground.Pools), model_(pools_->TakeEffect(asset)), node_(node) {
        if (!model_) return;
        auto object = model_->object();
        object->setParent(ground.Map.get());
        object->scale = object->scale * scale;
        if (auto trail = object->get<TrailRenderer>()) {
            trail->startWidth *= scale;
            trail->endWidth *= scale;
        }
        place_ = object->getOrAdd<BattlePlace>();
        place_->Follow(clock);
        place_->Beside = {};  // it may have been used before
    }
    ~ThingView() override {
        if (!model_) return;
        place_->Stay();
        pools_->ReleaseEffect(model_);  // its last sparks fade where it has ended
    }

    void Update(const BattleTransformProxy& place) override {
        if (!model_ || stays_) return;
        if (mount_) return goWithMount();
        if (node_) return place_->Go(place.NodePoint(*node_), Quat::look(place.Forward));
        model_->object()->setOn(place.Position.y >= 0);  // what has missed falls on below the ground
        place_->Go(asHighAsFigures(place.Position) + aside_, Quat::look(asHighAsFigures(place.Forward)));
    }
    void beside(Vec3 shift) { if (place_) place_->Beside = shift; }
    void sitOn(Ref<Object> mount) { mount_ = mount; }
    void stayAt(Vec3 position) {
        stays_ = true;
        if (model_) place_->Go(asHighAsFigures(position), {});
    }

protected:
    Object* model() const { return model_ ? model_->object().get() : nullptr; }
    Vec3 asHighAsFigures(Vec3 v) const { return {v.x, v.y * figureScale_, v.z}; }  // or it would fly at their feet

    Vec3 aside_;  // of where the battle has it

private:
    void goWithMount() {
        auto& map = *model()->parent();
        place_->Go(toOwn(map, worldPosition(*mount_)) - place_->Beside, worldRotation(map).inverse() * worldRotation(*mount_));
    }

    const float figureScale_;
    const Ref<BattlePoolManager> pools_;
    const Ref<PoolElement> model_;
    Ref<BattlePlace> place_;
    const SkillActionNode* node_;
    Ref<Object> mount_;
    bool stays_ = false;
};

// The line of a beam reaches to its target. What spreads has parts, and each of them flies to a corner of its own. A model with a
// curve for that spreads however the battle lets it fly.
class ShotView : public ThingView {
public:
    ShotView(const BattleStage& ground, const ShootMotionState& shot, const std::string& asset, float scale)
        : ThingView(ground, shot.Context.Clock, asset, scale), shot_(shot) {}

    void Update(const BattleTransformProxy& place) override {
        joinWay(place.Position);
        ThingView::Update(place);
        if (!model()) return;
        if (shot_.MotionCode() == ShotCode::Beam) reachOut();
        if (shot_.MotionCode() == ShotCode::Spreads || model()->get<ApplyShootMotion_Fire_involve>()) spread();
    }
    void beginAt(Ref<Object> mount) {
        if (!mount || !model()) return;
        aside_ = toOwn(*model()->parent(), worldPosition(*mount)) - asHighAsFigures(shot_.Place.Position);
        wayLeft_ = length(shot_.TargetPosition() - shot_.Place.Position);
    }

private:
    void joinWay(Vec3 position) {  // it begins at the model's mount, and ends where the battle has it
        float left = length(shot_.TargetPosition() - position);
        if (left >= wayLeft_) return;
        aside_ = aside_ * (left / wayLeft_);
        wayLeft_ = left;
    }
    void reachOut() {
        Vec3 target = toWorld(*model()->parent(), asHighAsFigures(shot_.TargetPosition()));
        for (auto& line : allBelow<LineRenderer>(model())) line->points = {worldPosition(*model()), target};
    }
    void spread() {
        constexpr Vec3 corners[] = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
        constexpr float speed = 2, longest = 0.5f;
        time_ += shot_.Context.Clock.Frame;
        Vec3 reach = Vec3(speed * std::min(time_, longest));
        if (auto own = model()->get<ApplyShootMotion_Fire_involve>())
            reach = {own->Get_evaluation_val(0.25f, time_), own->Get_evaluation_val(0.5f, time_), 0};
        for (std::size_t i = 0; i < std::min(std::size(corners), model()->children().size()); ++i)
            model()->children()[i]->position = corners[i] * reach;
    }

    const ShootMotionState& shot_;
    float time_ = 0, wayLeft_ = 0;
};

}  // namespace

std::unique_ptr<RoleViewBase> BattleSceneViews::CreateRoleView(IRole& role) {
    if (role.IsTowerKind) return std::make_unique<TowerView>(Ground, role);
    return std::make_unique<RoleView>(Ground, role);
}

std::unique_ptr<IBattleObjectView> BattleSceneViews::CreateShotView(const ShootMotionState& shot) {
    constexpr float larger = 2;  // than life: arrows are small
    if (shot.Caster.IsTowerKind && shot.Caster.BodyProxy) TowerView::Of(shot.Caster).ShowShot();
    auto name = shot.Nodes.Flight->DisplayName();
    if (name.empty()) return nullptr;
    auto view = std::make_unique<ShotView>(Ground, shot, name, shot.Scale() * larger);
    auto& flight = *shot.Nodes.Flight;
    bool isThrown = shot.Caster.BodyProxy && shot.Place.Position == shot.Caster.GetNodePosition(flight);  // others begin at their target
    if (isThrown) view->beginAt(RoleView::Of(shot.Caster).Mount(flight));
    view->Update(shot.Place);
    return view;
}

std::unique_ptr<IBattleObjectView> BattleSceneViews::CreateEffectView(const IEffect& effect, std::optional<Vec3> at) {
    auto name = effect.Node.DisplayName();
    if (name.empty()) return nullptr;
    auto view = std::make_unique<ThingView>(Ground, effect.Target.Context.Clock, name, effect.Node.Param(NodeParam::Scale), &effect.Node);
    view->beside(PlaceBeside(Ground, effect.Target));
    if (at) {
        view->stayAt(*at);
    } else if (auto& body = effect.Target.BodyProxy) {
        view->sitOn(RoleView::Of(effect.Target).Mount(effect.Node));
        view->Update(*body);
    }
    return view;
}

}  // namespace pelagor
