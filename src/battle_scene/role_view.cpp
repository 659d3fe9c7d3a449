#include "battle_scene/role_view.h"

#include "battle/role.h"
#include "battle/role/model_record.h"
#include "battle/skill/skill.h"
#include "battle_scene/fight_sound.h"
#include "config/heroes/action_nodes.h"
#include "config/heroes/models.h"
#include "engine/motion/clip_player.h"
#include "engine/pictures/renderers.h"

#include <numbers>

namespace pelagor {

constexpr Color ourOutline{0.1f, 0.16f, 0.36f}, theirOutline{0.36f, 0.1f, 0.1f};
constexpr float flashStrength = 2.4f;  // of a light that multiplies a body's own tints, so that its shape stays
constexpr auto hurtMotion = "battle_hurt";

RoleView::RoleView(const BattleStage& stage, IRole& role)
    : stage_(stage), role_(role), stand_(pelagor::stage().create("Role", stage.map.get())), place_(stand_->add<BattlePlace>()), signs_(stage, role, stand_) {
    place_->Follow(role.Context.Clock);
    place_->OnMoved = always([this] { show(); });
    if (role.ModelInfo->Model) model_ = stage.pools->Take(role.ModelInfo->Model->GetSkinName());
    auto model = model_ ? model_->object() : pelagor::stage().create("Nobody");  // an asset is missing
    model->setParent(stand_.get());
    model->position = {};
    model->rotation = {};
    model->scale = Vec3(role.IsTowerKind ? 1 : stage.modelScale);
    outline(*model, role.IsSoldierSide() ? ourOutline : theirOutline);
    clips_ = model->getOrAdd<ClipPlayer>();
    clips_->playsAtStart = false;
}

RoleView::~RoleView() {
    ReleaseAllViews();
    clips_->rest();
    tint({});
    if (model_) model_->Release();
    pelagor::stage().destroy(stand_);
}

// ---- where it stands ----

void RoleView::Update(const BattleTransformProxy& place) {
    constexpr float turns = 0.2f;  // of the rest, in each step
    rotation_ = Quat::blend(rotation_, facing(place.Forward), turns);
    place_->Go(place.Position, rotation_);
}

Quat RoleView::facing(Vec3 forward) const {
    constexpr float degrees = 180 / std::numbers::pi_v<float>, player = 180;  // he looks from -z
    float yaw = std::atan2(forward.x, forward.z) * degrees, rest = std::remainder(player - yaw, 360.0f);
    float most = cheers_ ? 180 : stage_.towardsPlayer;
    return Quat::axis({0, 1, 0}, yaw + std::clamp(rest, -most, most));
}

void RoleView::show() {
    flash();
    if (isReleased_ || !role_.BodyProxy) return;
    signs_.Update();
    status_.UpdatePositions(*role_.BodyProxy);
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
    auto state = clip(motion.NodeName);
    if (state->clip.wrap == Wrap::Default) state->wrap = motion.Flag(NodeParam::Loops) ? Wrap::Loop : Wrap::Hold;
    constexpr float stride = 3.3f;  // units a second that the clips of walking are made for
    bool walks = motion.EventCode == Action::Walk || motion.EventCode == Action::Run;
    cheers_ = motion.EventCode == Action::Victory;
    state->speed = walks && speed > 0 ? role_.MoveSpeed() / stride : speed;
    state->time = cheers_ ? 0.13f * float(role_.InstanceID % 6) : 0;  // one after the other
    clips_->fadeTo(motion.NodeName, 0.12f);
}

void RoleView::StopMotion() { clips_->stop(); }
void RoleView::PlaySound(const std::string& name) { playFightSound(name); }

// ---- what befalls it ----

void RoleView::ShowHPChange(int amount, bool burst) {
    signs_.ShowHPChange(amount, burst);
    if (amount == 0) return;
    bool isHurt = amount < 0;
    auto wound = burst ? "battle_burst" : "battle_hit";
    auto glow = stage_.pools->TakeEffect(isHurt ? wound : "battle_heal");
    glow->object()->setParent(stand_->parent().get());
    glow->object()->position = stand_->position + Vec3(0, role_.BodyProxy->Height * 0.8f, -1);  // before it, as the player sees it
    stage_.pools->ReleaseEffect(glow);
    if (!isHurt) return;
    if (role_.IsTowerKind) return PlaySound("tower_hit");
    PlaySound(burst ? "hit_heavy" : "hit_light");
    if (clip(hurtMotion)) clips_->playOnTop(hurtMotion);  // it goes on walking and striking
}

void RoleView::ReleaseAllViews() {
    isReleased_ = true;
    status_.Clear();
    signs_.Release();
}

// ---- its tint ----

void RoleView::tint(Color color) {
    for (auto& solid : allBelow<SolidRenderer>(stand_.get(), Among::All))
        for (auto& material : solid->materials()) material->set("_EmissionColor", color);
}

void RoleView::FlashColor(Color color, int milliseconds) {
    if (flash_.left > 0) return;
    flash_.color = blend({}, color * flashStrength, 0.6f).with(1);
    flash_.length = flash_.left = float(milliseconds) / 1000;
    tint(flash_.color);
}

void RoleView::flash() {  // fades, so that what is struck without end still flickers
    if (flash_.left <= 0) return;
    flash_.left -= pelagor::stage().frameTime();
    tint(blend(bodyColor_, flash_.color, flash_.left / flash_.length));
}

void RoleView::ChangeBodyColor(Color color) {
    bodyColor_ = color;
    if (flash_.left <= 0) tint(color);
}

void RoleView::ShowSkillStatusEffects(const ISkill& skill) { status_.Add(skill, *role_.BodyProxy); }
std::unique_ptr<IUI_SkillStatusEffectImage> RoleView::ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position) { return signs_.ShowStatusEffect(effect, position); }

}  // namespace pelagor
