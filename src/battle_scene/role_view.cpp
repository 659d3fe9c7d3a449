#include "battle_scene/role_view.h"

#include "base/random.h"
#include "battle/role.h"
#include "battle/role/model_record.h"
#include "battle/skill/skill.h"
#include "battle_scene/beside.h"
#include "battle_scene/fight_sound.h"
#include "config/heroes/action_nodes.h"
#include "config/heroes/models.h"
#include "engine/pictures/renderers.h"

#include <numbers>

namespace pelagor {

constexpr Color ourOutline{0.1f, 0.16f, 0.36f}, theirOutline{0.36f, 0.1f, 0.1f};
constexpr auto hurtMotion = "battle_hurt", towerHurtMotion = "tower_shakes", readyMotion = "ready";

static Ref<PoolElement> takeModel(const BattleStage& stage, const IRole& role) {
    auto& model = role.ModelInfo->Model;
    return model ? stage.pools->Take(model->GetSkinName()) : nullptr;
}

RoleView::RoleView(const BattleStage& stage, IRole& role)
    : stage_(stage), role_(role), stand_(pelagor::stage().create("Role", stage.map.get())), place_(stand_->add<BattlePlace>()),
    model_(takeModel(stage, role)), signs_(stage, role, stand_) {
    place_->Follow(role.Context.Clock);
    place_->OnMoved = always([this] { show(); });
    auto model = model_ ? model_->object() : pelagor::stage().create("Nobody");  // an asset is missing
    model->setParent(stand_.get());
    model->position = {};
    model->rotation = {};
    model->scale = Vec3(role.IsTowerKind ? 1 : stage.modelScale);
    outline(*model, role.IsSoldierSide() ? ourOutline : theirOutline);
    clips_ = model->getOrAdd<ClipPlayer>();
    clips_->playsAtStart = false;
    place_->Beside = placeBeside(stage, role);
    worn_ = clips_->state("worn");
    if (!worn_) return;
    worn_->speed = 0;
    clips_->playOnTop("worn");
}

RoleView& RoleView::Of(const IRole& role) { return static_cast<RoleView&>(role.BodyProxy->RoleView()); }

RoleView::~RoleView() {
    ReleaseAllViews();
    clips_->rest();
    if (model_) model_->Release();
    pelagor::stage().destroy(stand_);
}

// ---- where it stands ----

void RoleView::Update(const BattleTransformProxy& place) {
    constexpr float turns = 0.2f;  // of the rest, in each step
    Vec3 forward = place.Forward;
    position_ = cheersAt_ ? runOn(forward) : place.Position;
    rotation_ = Quat::blend(rotation_, facing(forward), turns);
    place_->Go(position_, rotation_);
}

void RoleView::CheerAt(Vec3 place) {
    cheersAt_ = place;
    cheers_ = false;
    if (!clip("battle_walk")) return;
    clips_->state("battle_walk")->speed = 2;
    clips_->fadeTo("battle_walk", 0.12f);
}

Vec3 RoleView::runOn(Vec3& forward) {
    constexpr float pace = 15;  // units a second
    Vec3 rest = *cheersAt_ - position_;
    float step = pace * role_.Context.Clock.Frame;
    if (length(rest) > step) {
        forward = normal(rest);
        return position_ + forward * step;
    }
    if (!std::exchange(cheers_, true) && clip("battle_cheer")) {
        clips_->state("battle_cheer")->time = cheersAfter();
        clips_->fadeTo("battle_cheer", 0.12f);
    }
    return *cheersAt_;
}

Quat RoleView::facing(Vec3 forward) const {
    constexpr float degrees = 180 / std::numbers::pi_v<float>, player = 180;  // he looks from -z
    float yaw = std::atan2(forward.x, forward.z) * degrees, rest = std::remainder(player - yaw, 360.0f);
    float most = cheers_ ? 180 : stage_.towardsPlayer * (role_.IsTowerKind ? 2 : 1);  // towers have their faces in front
    return Quat::axis({0, 1, 0}, yaw + std::clamp(rest, -most, most));
}

void RoleView::show() {
    tint_.Update();
    showWear();
    if (isReleased_ || !role_.BodyProxy) return;
    signs_.Update();
    status_.UpdatePositions(*role_.BodyProxy);
}

Ref<Object> RoleView::Mount(const SkillActionNode& node) const {
    if (node.Flag(NodeParam::AtBodyPoint) || !model_) return {};
    return findChild(model_->object().get(), "mount_" + std::to_string(int(node.Param(NodeParam::Mount))));
}

// ---- motions and sounds ----

float RoleView::MotionLength(const SkillActionNode& motion) const {
    auto* clip = model_ && !motion.NodeName.empty() ? clipNamed(motion.NodeName) : nullptr;
    return clip ? clip->length : 0;
}

Ref<ClipState> RoleView::clip(const std::string& name) {
    if (auto known = clips_->state(name)) return known;
    auto* clip = clipNamed(name);
    return clip ? clips_->add(name, *clip) : nullptr;
}

void RoleView::PlayMotion(const SkillActionNode& motion, float speed) {
    if (cheersAt_) return;
    auto state = clip(motion.NodeName);
    if (state->clip.wrap == Wrap::Default) state->wrap = motion.Flag(NodeParam::Loops) ? Wrap::Loop : Wrap::Hold;
    constexpr float stride = 3.3f;  // units a second that the clips of walking are made for
    bool walks = motion.EventCode == Action::Walk || motion.EventCode == Action::Run;
    cheers_ = motion.EventCode == Action::Victory;
    state->speed = walks && speed > 0 ? role_.MoveSpeed() / stride : speed;
    state->time = cheers_ ? cheersAfter() : 0;
    clips_->fadeTo(motion.NodeName, 0.12f);
}

float RoleView::cheersAfter() const { return 0.13f * float(role_.InstanceID % 6); }  // one after the other
void RoleView::StopMotion() { clips_->stop(); }
void RoleView::PlaySound(const std::string& name) { playFightSound(name); }

// ---- what befalls it ----

void RoleView::ShowHPChange(int amount, bool burst) {
    signs_.ShowHPChange(amount, burst);
    if (amount == 0) return;
    bool isHurt = amount < 0, isTower = role_.IsTowerKind;
    auto& body = *role_.BodyProxy;
    auto wound = burst ? "battle_burst" : "battle_hit";
    auto glow = stage_.pools->TakeEffect(isHurt ? wound : "battle_heal");
    glow->object()->setParent(stand_->parent().get());
    Vec3 at = Vec3(0, body.Height * 0.8f, -1);  // before it, as the player sees it
    if (isHurt && isTower) at = body.Forward * body.Radius + Vec3(0, body.Height * chance().between(0.15f, 0.55f), -1);  // where they stand
    glow->object()->position = stand_->position + at;
    stage_.pools->ReleaseEffect(glow);
    if (!isHurt) return;
    PlaySound(isTower ? "tower_hit" : burst ? "hit_heavy" : "hit_light");
    auto motion = isTower ? towerHurtMotion : hurtMotion;
    bool isBusy = isTower && clips_->isPlaying(motion);
    if (!isBusy && clip(motion)) clips_->playOnTop(motion);  // it goes on walking and striking
}

void RoleView::FlashColor(Color color, int milliseconds) {
    tint_.Flash(color, role_.IsTowerKind ? 0.12f : 0.6f, milliseconds);  // a tower is a tenth of the picture
}

void RoleView::showWear() {
    if (!worn_ || role_.Life.IsDead) return;  // its fall begins where it stood
    float wanted = std::min(3 * (1 - role_.Life.HPRatio()), 2.0f), most = pelagor::stage().frameTime();
    worn_->time += std::clamp(wanted - worn_->time, -most, most);
}

void RoleView::ShowCannon(bool isReady) {
    auto state = clips_->state(readyMotion);
    state->wrap = isReady ? Wrap::Loop : Wrap::Once;  // its last moment puts the light out
    if (isReady && !state->playing()) clips_->playOnTop(readyMotion);
}

void RoleView::ReleaseAllViews() {
    isReleased_ = true;
    status_.Clear();
    signs_.Release();
}

void RoleView::ShowSkillStatusEffects(const ISkill& skill) { status_.Add(skill, *role_.BodyProxy); }
std::unique_ptr<IUI_SkillStatusEffectImage> RoleView::ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position) {
    return signs_.ShowStatusEffect(effect, position);
}

}  // namespace pelagor
