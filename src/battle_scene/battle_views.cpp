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
        Vec3 forward = asHighAsFigures(place.Forward);
        place_->Go(asHighAsFigures(place.Position) + aside_, Quat::look(forward));
    }
    void beside(Vec3 shift) { if (place_) place_->Beside = shift; }
    void sitOn(Ref<Object> mount) { mount_ = mount; }
    void stayAt(Vec3 position) {
        stays_ = true;
        if (model_) place_->Go(asHighAsFigures(position), {});
    }

protected:
    Object* model() const { return model_ ? model_->object().get() : nullptr; }
    Vec3 asHighAsFigures(Vec3 v) const { return {v.x, v.y * figureScale_, v.z}; }  // or shots would fly at their feet

    Vec3 aside_;  // how far from the battle's own place it is seen

private:
    void goWithMount() {
        auto& map = *model()->parent();
        Vec3 position = toOwn(map, worldPosition(*mount_)) - place_->Beside;
        Quat rotation = worldRotation(map).inverse() * worldRotation(*mount_);
        place_->Go(position, rotation);
    }

    const float figureScale_;
    const Ref<BattlePoolManager> pools_;
    const Ref<PoolElement> model_;
    Ref<BattlePlace> place_;
    const SkillActionNode* node_;
    Ref<Object> mount_;
    bool stays_ = false;
};

// The line of a beam reaches to its target. What spreads has parts, and each of them flies to a corner of its own.
// A model with a curve for that spreads however the battle lets it fly.
class ShotView : public ThingView {
public:
    ShotView(const BattleStage& ground, const ShootMotionState& shot, const std::string& asset, float scale)
        : ThingView(ground, shot.Context.Clock, asset, scale), shot_(shot) {}

    void Update(const BattleTransformProxy& place) override {
        joinWay(place.Position);
        ThingView::Update(place);
        if (!model()) return;

        bool spreads = shot_.MotionCode() == ShotCode::Spreads || model()->get<ApplyShootMotion_Fire_involve>();
        if (shot_.MotionCode() == ShotCode::Beam) reachOut();
        if (spreads) spread();
    }
    void beginAt(Ref<Object> mount) {
        if (!mount || !model()) return;

        Vec3 seen = toOwn(*model()->parent(), worldPosition(*mount));
        aside_ = seen - asHighAsFigures(shot_.Place.Position);
        wayLeft_ = length(shot_.TargetPosition() - shot_.Place.Position);
    }

private:
    void joinWay(Vec3 position) {  // what is seen begins at the model's mount, and ends where the battle has the shot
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
        time_ += shot_.Context.Clock.Frame;

        Vec3 apart = partsApart();
        auto& parts = model()->children();
        for (std::size_t i = 0; i < std::min(std::size(corners), parts.size()); ++i)
            parts[i]->position = corners[i] * apart;
    }
    Vec3 partsApart() const {  // from their middle, at this moment
        if (auto own = model()->get<ApplyShootMotion_Fire_involve>())
            return {own->Get_evaluation_val(0.25f, time_), own->Get_evaluation_val(0.5f, time_), 0};

        constexpr float speed = 2, longest = 0.5f;
        return Vec3(speed * std::min(time_, longest));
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
    auto& caster = shot.Caster;
    auto& flight = *shot.Nodes.Flight;
    if (caster.IsTowerKind && caster.BodyProxy) TowerView::Of(caster).ShowShot();

    auto name = flight.DisplayName();
    if (name.empty()) return nullptr;

    constexpr float larger = 2;  // than life: arrows are small
    auto view = std::make_unique<ShotView>(Ground, shot, name, shot.Scale() * larger);

    // Shots that aren't thrown begin at their target.
    bool isThrown = caster.BodyProxy && shot.Place.Position == caster.GetNodePosition(flight);
    if (isThrown) view->beginAt(RoleView::Of(caster).Mount(flight));
    view->Update(shot.Place);
    return view;
}

std::unique_ptr<IBattleObjectView> BattleSceneViews::CreateEffectView(const IEffect& effect, std::optional<Vec3> at) {
    auto& node = effect.Node;
    auto& target = effect.Target;
    auto name = node.DisplayName();
    if (name.empty()) return nullptr;

    float scale = node.Param(NodeParam::Scale);
    auto view = std::make_unique<ThingView>(Ground, target.Context.Clock, name, scale, &node);
    view->beside(PlaceBeside(Ground, target));

    if (at) {
        view->stayAt(*at);
    } else if (auto& body = target.BodyProxy) {
        view->sitOn(RoleView::Of(target).Mount(node));
        view->Update(*body);
    }
    return view;
}

}  // namespace pelagor
