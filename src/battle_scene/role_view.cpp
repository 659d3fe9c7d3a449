/*
 * Shows one role: a stand that follows the battle, and on it a pooled model that plays clips.
 * Update hands the battle's place to place_, which calls Show whenever it has moved, and Show
 * refreshes tint, signs and status images. After CheerAt, run_ decides place and motion, and what
 * the battle asks to play is ignored. ReleaseAllViews clears only what floats about the role; the
 * model is given back by the destructor.
 */
#include "battle_scene/role_view.h"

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
constexpr float fades = 0.12f;  // seconds from one motion into the next

static Ref<PoolElement> takeModel(const BattleStage& ground, const IRole& role) {
    auto& model = role.ModelInfo->Model;
    return model ? ground.Pools->Take(model->GetSkinName()) : nullptr;
}

// Members are built in the order of the header, not of this list. signs_ keeps a reference, so it
// gets the member ground_ and not the parameter, and both ground_ and stand_ must be declared
// before it, as model_ must be before tint_.
RoleView::RoleView(const BattleStage& ground, IRole& role)
    : role_(role),
      ground_(ground),
      stand_(stage().create("Role", ground.Map.get())),
      place_(stand_->add<BattlePlace>()),
      model_(takeModel(ground, role)),
      signs_(ground_, role, stand_) {
    place_->Follow(role.Context.Clock);
    place_->OnMoved = always([this] { Show(); });
    place_->Beside = PlaceBeside(ground, role);

    auto model = model_ ? model_->object() : stage().create("Nobody");  // an asset is missing
    model->setParent(stand_.get());
    model->position = {};
    model->rotation = {};
    model->scale = Vec3(ground.ModelScale);
    outline(*model, role.IsSoldierSide() ? ourOutline : theirOutline);

    clips_ = model->getOrAdd<ClipPlayer>();
    clips_->playsAtStart = false;
}

// The cast isn't checked: the role's BodyProxy must hold a view of this class.
RoleView& RoleView::Of(const IRole& role) { return static_cast<RoleView&>(role.BodyProxy->RoleView()); }

RoleView::~RoleView() {
    // The order counts: the model hangs on the stand, so it goes back to its pool before the stand
    // is destroyed.
    ReleaseAllViews();
    clips_->rest();
    if (model_) model_->Release();
    stage().destroy(stand_);
}

// ---- where it stands ----

void RoleView::Update(const BattleTransformProxy& place) {
    constexpr float turns = 0.2f;  // of the rest, in each step
    // Once it cheers, run_ stays set but is no longer moved on, so the role keeps the place it has
    // reached.
    if (run_ && !cheers_) runOn();

    Vec3 forward = run_ ? run_->Forward : place.Forward;
    // Each step takes a fifth of what is left: of 90 degrees about 18, then about 14, so the turn
    // starts fast and dies away.
    rotation_ = Quat::blend(rotation_, facing(forward), turns);
    place_->Go(run_ ? run_->Position : place.Position, rotation_);
}

void RoleView::CheerAt(Vec3 place) {
    run_.emplace(role_.Position(), place);
    // A victory motion may have set it already, and Update would then never start the run.
    cheers_ = false;
    Clip("battle_walk")->speed = 2;
    clips_->fadeTo("battle_walk", fades);
}

void RoleView::runOn() {
    run_->Go(role_.Context.Clock.Frame);
    cheers_ = run_->IsThere();
    if (!cheers_) return;

    Clip("battle_cheer")->time = cheersAfter();
    clips_->fadeTo("battle_cheer", fades);
}

// Turns the role a little towards the player, or wholly when it cheers.
Quat RoleView::facing(Vec3 forward) const {
    constexpr float degrees = 180 / std::numbers::pi_v<float>;
    constexpr float player = 180;  // he looks from -z
    float yaw = std::atan2(forward.x, forward.z) * degrees;

    // The shorter way round, from -180 to 180: at a yaw of -150 the difference of 330 becomes -30.
    float rest = std::remainder(player - yaw, 360.0f);
    float most = cheers_ ? 180 : ground_.TowardsPlayer;
    // For a role that looks along +x, yaw is 90 and rest is 90. With a TowardsPlayer of 30 it ends
    // at 120, and when it cheers at 180, facing the player.
    return Quat::axis({0, 1, 0}, yaw + std::clamp(rest, -most, most));
}

void RoleView::Show() {
    // Goes on even while the views are released, for it colours the model and not what floats
    // above it.
    tint_.Update();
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

Ref<ClipState> RoleView::Clip(const std::string& name) {
    // A clip is added at its first use and found by name from then on, so speed and wrap stay as
    // last set until someone sets them again.
    if (auto known = clips_->state(name)) return known;
    auto* clip = clipNamed(name);
    return clip ? clips_->add(name, *clip) : nullptr;
}

void RoleView::PlayMotion(const SkillActionNode& motion, float speed) {
    if (run_) return;

    auto state = Clip(motion.NodeName);
    // A clip with a wrap of its own keeps it; the node decides only for the others.
    if (state->clip.wrap == Wrap::Default) state->wrap = motion.Flag(NodeParam::Loops) ? Wrap::Loop : Wrap::Hold;

    constexpr float stride = 3.3f;  // units a second that the clips of walking are made for
    bool walks = motion.EventCode == Action::Walk || motion.EventCode == Action::Run;
    // Fits the steps to the ground covered: a role that moves at 6.6 plays its walk at 6.6 / 3.3 =
    // 2. A speed of 0 or less is kept as it is.
    state->speed = walks && speed > 0 ? role_.MoveSpeed() / stride : speed;

    // Also lets facing turn the role wholly to the player, until another motion clears it.
    cheers_ = motion.EventCode == Action::Victory;
    state->time = cheers_ ? cheersAfter() : 0;
    clips_->fadeTo(motion.NodeName, fades);
}

// An InstanceID of 8 leaves 2, so the clip begins at 0.26 seconds; the latest start is 0.65.
float RoleView::cheersAfter() const { return 0.13f * float(role_.InstanceID % 6); }  // one after the other
void RoleView::StopMotion() { clips_->stop(); }
void RoleView::PlaySound(const std::string& name) { PlayFightSound(name); }

// ---- what befalls it ----

void RoleView::ShowHPChange(int amount, bool burst) {
    signs_.ShowHPChange(amount, burst);
    // An amount of 0 has no glow and no sound, only the word from signs_.
    if (amount > 0) ShowGlow("battle_heal", chest());
    else if (amount < 0 && burst) ShowBlow("battle_burst", "hit_heavy");
    else if (amount < 0) ShowBlow("battle_hit", "hit_light");
}

void RoleView::ShowBlow(const char* glow, const char* sound) {
    constexpr auto motion = "battle_hurt";
    ShowGlow(glow, chest());
    PlaySound(sound);
    if (Clip(motion)) clips_->playOnTop(motion);  // it goes on walking and striking
}

void RoleView::ShowGlow(const char* asset, Vec3 at) {
    constexpr Vec3 nearer{0, 0, -1};  // to the player, or its body would hide it
    auto glow = ground_.Pools->TakeEffect(asset);
    // Put beside the stand and not on it, so the glow stays where it began when the role moves on.
    glow->object()->setParent(stand_->parent().get());
    glow->object()->position = stand_->position + (at + nearer);
    ground_.Pools->ReleaseEffect(glow);
}

Vec3 RoleView::chest() const { return {0, role_.BodyProxy->Height * 0.8f, 0}; }
void RoleView::FlashColor(Color color, int milliseconds) { tint_.Flash(color, flash_, milliseconds); }

void RoleView::ReleaseAllViews() {
    // Without it the next Show would have signs_ take its bars and texts again. RestoreViews lifts
    // it.
    isReleased_ = true;
    status_.Clear();
    signs_.Release();
}

void RoleView::ShowSkillStatusEffects(const ISkill& skill) { status_.Add(skill, *role_.BodyProxy); }

std::unique_ptr<IUI_SkillStatusEffectImage> RoleView::ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position) {
    // An Image made here refers to signs_, which is declared before status_ and so is destroyed
    // after it.
    return signs_.ShowStatusEffect(effect, position);
}

}  // namespace pelagor
