#include "battle_scene/role_view.h"

#include "battle/role.h"
#include "battle/role/model_record.h"
#include "battle/skill/skill.h"
#include "config/action_nodes.h"
#include "config/models.h"
#include "core/global_state.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/space.h"
#include "engine/pictures/renderers.h"
#include "engine/sound/audio_source.h"

#include <numbers>

namespace pelagor {

namespace {

constexpr Color ourOutline{0.1f, 0.16f, 0.36f}, theirOutline{0.36f, 0.1f, 0.1f};
constexpr float flashStrength = 2.4f;  // of a light that multiplies a body's own tints, so that its shape stays
constexpr std::size_t numbersKept = 10;

struct StatusImage : IUI_SkillStatusEffectImage {
    Ref<MonoUI_SkillStatusEffectImage_PoolElm> element;
    const BattleStage& stage;

    StatusImage(Ref<MonoUI_SkillStatusEffectImage_PoolElm> element, const BattleStage& stage) : element(element), stage(stage) {}
    ~StatusImage() override { element->Release(); }
    void UpdatePosition(Vec3 position, int order) override {
        element->UpdatePosition(pelagor::toWorld(*stage.map, position + Vec3(float(order) * 1.2f, 1, 0)));
    }
};

}  // namespace

RoleView::RoleView(const BattleStage& stage, IRole& role) : stage_(stage), role_(role) {
    if (role.ModelInfo->Model) model_ = stage.pools->Take(role.ModelInfo->Model->GetSkinName());
    if (!model_) return;
    stand_ = pelagor::stage().create("Role", stage.map.get());
    place_ = stand_->add<BattlePlace>();
    place_->Follow(role.Context.Clock);
    model_->object()->setParent(stand_.get());
    model_->object()->position = {};
    model_->object()->rotation = {};
    model_->object()->scale = Vec3(1, 1, 1) * (role.IsTowerKind ? 1 : stage.modelScale);
    outline(*model_->object(), role.IsSoldierSide() ? ourOutline : theirOutline);
    clips_ = model_->object()->getOrAdd<ClipPlayer>();
    clips_->playsAtStart = false;
    sound_ = model_->object()->getOrAdd<AudioSource>();
}

RoleView::~RoleView() {
    ReleaseAllViews();
    clips_->stop();
    tint({});
    model_->Release();
    pelagor::stage().destroy(stand_);
}

void RoleView::Update(const BattleTransformProxy& place) {
    place_->Go(place.Position, facing(place.Forward));
    flash();
    if (isReleased_) return;
    status_.UpdatePositions(place);
    updateBars();
}

Quat RoleView::facing(Vec3 forward) const {
    constexpr float degrees = 180 / std::numbers::pi_v<float>, player = 180;  // he looks from -z
    float yaw = std::atan2(forward.x, forward.z) * degrees, rest = std::remainder(player - yaw, 360.0f);
    return Quat::axis({0, 1, 0}, yaw + std::clamp(rest, -stage_.towardsPlayer, stage_.towardsPlayer));
}

// ---- motions and sounds ----

float RoleView::MotionLength(const SkillActionNode& motion) const {
    auto* clip = model_ && !motion.NodeName.empty() ? clipNamed(motion.NodeName) : nullptr;
    return clip ? clip->length : 0;
}

void RoleView::PlayMotion(const SkillActionNode& motion, float speed) {
    auto* clip = clipNamed(motion.NodeName);
    if (!clip) return;
    auto state = clips_->state(motion.NodeName);
    if (!state) state = clips_->add(motion.NodeName, *clip);
    if (clip->wrap == Wrap::Default) state->wrap = motion.Flag(NodeParam::Loops) ? Wrap::Loop : Wrap::Hold;
    state->speed = speed;
    state->time = 0;
    clips_->fadeTo(motion.NodeName);
}

void RoleView::StopMotion() { clips_->stop(); }
void RoleView::PlaySound(const std::string& name) { sound_->playOnce(stage().assets.load<Sound>(name)); }

void RoleView::SetSoundVolume(float volume, bool mute) {
    sound_->volume = volume;
    sound_->mute = mute;
}

// ---- what floats above it ----

Vec3 RoleView::toWorld(Vec3 onMap) const { return pelagor::toWorld(*stand_->parent(), onMap); }

Vec3 RoleView::head() const {
    auto& body = *role_.BodyProxy;
    return body.Position + Vec3(0, body.Height * (role_.IsTowerKind ? 1 : stage_.modelScale), 0);
}

void RoleView::updateBars() {
    bool hasBars = PGGlobal.UnderBattleDebugMode_ShowBlood && role_.IsUnitKind;
    bool hasShield = role_.CurrentExpHP > 0 && role_.Special != SpecialState::Revived;
    float life = role_.HPRatio();
    bool showsLife = hasBars && !role_.InSpecialState() && (hasShield || (life > 0 && life < 1));
    updateBar(life_, showsLife, role_.IsSoldierSide() ? "battle_bar_1" : "battle_bar_2", 1, life);
    updateBar(shield_, hasBars && hasShield, "battle_bar_3", 1.5f, float(role_.CurrentExpHP) / float(role_.FullExpHP));
}

void RoleView::updateBar(Ref<UI_LifeBar_PoolElm>& bar, bool shows, const char* asset, float aboveHead, float value) {
    if (!shows) return release(bar);
    if (!bar) {
        bar = stage_.pools->Take<UI_LifeBar_PoolElm>(asset, numbersKept);
        bar->object()->setParent(stage_.canvas.get());
    }
    bar->UpdateLifebar(toWorld(head() + Vec3(0, aboveHead, 0)), value);
}

void RoleView::release(Ref<UI_LifeBar_PoolElm>& bar) {
    if (bar) bar->Release();
    bar = nullptr;
}

void RoleView::ShowHPChange(int amount, bool burst) {
    if (!PGGlobal.UnderBattleDebugMode_ShowDamageText) return;
    auto text = std::to_string(std::abs(amount));
    if (burst) showNumber(BattleTextKind::Burst, text, 1.3f, true);
    else if (amount == 0) showNumber(BattleTextKind::Missed, "", 0.83f, false);
    else if (amount > 0) showNumber(BattleTextKind::Healing, "+" + text, 1, false);
    else showNumber(role_.IsSoldierSide() ? BattleTextKind::OursHurt : BattleTextKind::TheirsHurt, text, 1, false);
}

void RoleView::ShowText(BattleTextKind kind, const std::string& text) { showNumber(kind, text, 1, false); }

void RoleView::showNumber(BattleTextKind kind, const std::string& text, float scale, bool shakes) {
    auto& clock = role_.Context.Clock;
    bool follows = !clock.Passed(stacksUntil_);
    stacked_ = follows ? (stacked_ + 1) % 5 : 0;
    stacksUntil_ = clock.After(0.5f);
    auto number = stage_.pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_" + std::to_string(int(kind)), numbersKept);
    Vec3 place = head() + Vec3(0.5f, 2, 0) + Vec3(0.2f, 0.2f, 0) * float(stacked_);
    number->ShowWith(stage_.canvas.get(), toWorld(place), text, {.scale = scale, .shakes = shakes, .isQuick = follows});
}

void RoleView::ShowColoredText(const std::string& text, Color color, float size) {
    if (!PGGlobal.UnderBattleDebugMode_ShowSkillText) return;
    auto word = stage_.pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_5", numbersKept);
    word->ShowWith(stage_.canvas.get(), toWorld(head() + Vec3(1, 2, 0)), text, {.scale = size, .color = color});
}

void RoleView::ReleaseAllViews() {
    isReleased_ = true;
    status_.Clear();
    release(life_);
    release(shield_);
}

// ---- its tint ----

void RoleView::tint(Color color) {
    for (auto& solid : allBelow<SolidRenderer>(model_->object().get(), Among::All))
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
    flash_.left -= role_.Context.Clock.Frame;
    tint(blend(bodyColor_, flash_.color, flash_.left / flash_.length));
}

void RoleView::ChangeBodyColor(Color color) {
    bodyColor_ = color;
    if (flash_.left <= 0) tint(color);
}

void RoleView::ShowSkillStatusEffects(const ISkill& skill) { status_.Add(skill, *role_.BodyProxy); }

std::unique_ptr<IUI_SkillStatusEffectImage> RoleView::ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position) {
    auto element = stage_.pools->Take<MonoUI_SkillStatusEffectImage_PoolElm>("battle_status", numbersKept);
    if (!element) return nullptr;
    element->ShowWith(stage_.canvas.get(), effect.ImageName, effect.Scale);
    auto image = std::make_unique<StatusImage>(element, stage_);
    image->UpdatePosition(position, 0);
    return image;
}

}  // namespace pelagor
