/*
 * Draws what floats over a role with elements borrowed from pools. Update keeps bars, life text
 * and element sign in step with the role: each is taken when first needed, moved while it shows
 * and let go when it is no longer due, so an empty Ref means that it isn't on show. Numbers and
 * words are started once and not kept. The sign of a skill belongs to whoever holds the object
 * from ShowStatusEffect, and an Image must not outlive its RoleSigns, to which it refers for every
 * new position.
 */
#include "battle_scene/role_signs.h"

#include "base/numbers.h"
#include "battle/role.h"
#include "core/global_state.h"
#include "engine/objects/space.h"
#include "ui/items/role_card.h"

namespace pelagor {

constexpr float overSigns = 3;  // where words begin: bars and signs would hide them

static float barScale(const IRole& role) {
    constexpr int boss = 6;
    return role.RoleKind() == boss ? 1.5f : 1;
}

// Emptying the Ref matters as much as the release: the update methods take a new element only when
// the Ref is empty, and would otherwise go on moving one that was given back. An empty Ref is
// passed over, so this may be called in each picture.
template <class T> static void letGo(Ref<T>& element) {
    if (element) element->Release();
    element = nullptr;
}

void RoleSigns::Release() {
    letGo(life_);
    letGo(shield_);
    letGo(lifeText_);
    letGo(element_);
}

// Gives an offset from the stand, not a place. With a ModelScale of 1.5, a point 2 above the
// role's position comes out 3 above the stand.
Vec3 RoleSigns::onFigure(Vec3 onBody) const { return (onBody - role_.Position()) * ground_.ModelScale; }
// The shift is added after the enlarging, so it means the same distance at every ModelScale.
Vec3 RoleSigns::aboveHead(Vec3 shift) const {
    return toWorld(*stand_->parent(), stand_->position + onFigure(role_.BodyProxy->Top()) + shift);
}

// ---- the role's life ----

void RoleSigns::Update() {
    auto& its = role_.Life;
    bool hasBars = PGGlobal.UnderBattleDebugMode_ShowBlood && role_.IsUnitKind;

    float life = its.HPRatio();
    float shield = float(its.CurrentExpHP) / float(its.FullExpHP);
    bool isHurt = life > 0 && life < 1;
    bool hasShield = its.CurrentExpHP > 0 && its.Special != SpecialState::Revived;
    // A full life bar is left out unless there is a shield to show with it. A special state hides
    // the life bar, while the shield's bar may stay in any of them but Revived.
    bool showsLife = hasBars && !its.InSpecialState() && (hasShield || isHurt);

    // So that bars side by side don't look like one.
    float sways = 0.06f * std::sin(float(role_.Context.Clock.Now) * 7 + float(role_.InstanceID));
    // Lies between 0.94 and 1.06. InstanceID shifts the phase of the swaying, so neighbours rise
    // and sink at different times.
    float height = 1 + sways;
    updateBar(life_, showsLife, role_.IsSoldierSide() ? "battle_bar_1" : "battle_bar_2", height, life);
    // Sways along with the life bar and keeps 0.5 above it, or 0.75 for a boss, whose bars are 1.5
    // times as large.
    updateBar(shield_, hasBars && hasShield, "battle_bar_3", height + 0.5f * barScale(role_), shield);
    updateLifeText();
}

void RoleSigns::updateBar(Ref<UI_LifeBar_PoolElm>& bar, bool shows, const char* asset, float height, float value) {
    if (!shows) return letGo(bar);
    // Parent and scale are set once, when the bar is taken; place and value are new in each
    // picture.
    if (!bar) {
        bar = ground_.Pools->Take<UI_LifeBar_PoolElm>(asset);
        bar->object()->setParent(ground_.Overhead.get());
        bar->ChangeScale(barScale(role_));
    }
    bar->UpdateLifebar(aboveHead({0, height, 0}), value);
}

// Shows the life in numbers, with the element that decides who is strong against whom.
void RoleSigns::updateLifeText() {
    bool isFighter = role_.IsUnitKind || role_.IsTowerKind;
    bool shows = PGGlobal.UnderBattleDebugMode_ShowBloodText && isFighter && !role_.Life.IsDead;
    if (!shows) {
        letGo(lifeText_);
        // The element sign is updated only along with the text, so it has to go with it too.
        return letGo(element_);
    }

    if (!lifeText_) {
        lifeText_ = ground_.Pools->Take<UI3D_Text_PoolElm>("battle_life");
        lifeText_->object()->setParent(ground_.Overhead.get());
    }
    auto life = groupedText(role_.Life.CurrentHP) + " / " + groupedText(role_.CalcAttrs_FullHP());
    lifeText_->UpdateText(aboveHead({0, 1.8f, 0}), life);
    updateElement();
}

void RoleSigns::updateElement() {
    int element = role_.DataRole->PhysicalProp();
    if (element == 0) return;

    if (!element_) {
        element_ = ground_.Pools->Take<MonoUI_SkillStatusEffectImage_PoolElm>("battle_status");
        // The sprite is chosen when the sign is taken; later calls only move it.
        element_->ShowWith(ground_.Overhead.get(), PropertySprite(element), 0.8f);
    }
    element_->UpdatePosition(aboveHead({-2, 1, 0}));
}

// ---- what befalls the role ----

static std::string assetOf(BattleTextKind kind) { return "battle_number_" + std::to_string(int(kind)); }

void RoleSigns::ShowHPChange(int amount, bool burst) {
    if (!PGGlobal.UnderBattleDebugMode_ShowDamageText) return;

    using enum BattleTextKind;
    auto text = groupedText(std::abs(amount));
    // The order of the cases counts. 0 is a miss even with burst, and burst goes before the sign
    // of the amount: -250 shows "250" as Burst, or without burst as OursHurt or TheirsHurt, and
    // 250 shows "+250".
    if (amount == 0) showNumber(Missed, "", 0.83f, false);
    else if (burst) showNumber(Burst, text, 1.3f, true);
    else if (amount > 0) showNumber(Healing, "+" + text, 1, false);
    else showNumber(role_.IsSoldierSide() ? OursHurt : TheirsHurt, text, 1, false);
}

void RoleSigns::showNumber(BattleTextKind kind, const std::string& text, float scale, bool shakes) {
    auto& clock = role_.Context.Clock;
    // Must be asked before stacksUntil_ is set anew. Each number opens another 0.5, so numbers at
    // 0, 0.4 and 0.8 form one chain, though the last comes long after the first.
    bool follows = !clock.Passed(stacksUntil_);
    stacksUntil_ = clock.After(0.5f);
    stack(follows);

    auto number = ground_.Pools->Take<UI3D_DamageText_Fadeout_PoolElm>(assetOf(kind));
    Vec3 at = aboveHead(Vec3(0.5f, overSigns, 0) + stackedAt_);
    number->ShowWith(ground_.Overhead.get(), at, text, {.Scale = scale, .Shakes = shakes, .IsQuick = follows});
}

// Each number that follows soon stands a little higher and further aside than the last one.
// Every fifth of them begins anew, by turns behind and before the others.
void RoleSigns::stack(bool follows) {
    // From a fresh start the first number stands at {0, 0, 0}, and the next four at 0.2, 0.4, 0.6
    // and 0.8 both aside and up. The fifth follower goes to {0, 0, 1}, the four after it climb at
    // that depth, and then it is {0, 0, -1}.
    if (!follows) {
        stackedAt_ = {};
    } else if (++stacked_ < 5) {
        stackedAt_ += {0.2f, 0.2f, 0};
    } else {
        stacked_ = 0;
        stackedAt_ = {0, 0, depth_};
        depth_ = -depth_;
    }
}

void RoleSigns::ShowColoredText(const std::string& text, Color color, float size) {
    if (!PGGlobal.UnderBattleDebugMode_ShowSkillText) return;

    float high = role_.IsTowerKind ? -7 : overSigns;  // at its foot: above it they would hide its lamp
    Vec3 at = aboveHead({1, high, 0});
    auto word = ground_.Pools->Take<UI3D_DamageText_Fadeout_PoolElm>(assetOf(BattleTextKind::Words));
    word->ShowWith(ground_.Overhead.get(), at, text, {.Scale = size, .IsName = true, .Tint = color});
}

// ---- skills that hold the role ----

static Vec3 shiftOf(const SkillStatusEffect& effect) { return {effect.Shift[0], effect.Shift[1], effect.Shift[2]}; }

// A sign beside others above the role's head, or an image on its body.
struct RoleSigns::Image : IUI_SkillStatusEffectImage {
    const RoleSigns& signs;
    // A copy, since the image is used long after the call that brought the effect.
    SkillStatusEffect effect;
    Ref<MonoUI_SkillStatusEffectImage_PoolElm> element;

    Image(const RoleSigns& signs, const SkillStatusEffect& effect) : signs(signs), effect(effect) {
        // For a DynamicImage, ImageName is the asset itself and no sprite is given; otherwise it
        // is the sprite put on the common asset.
        bool hasOwnAsset = effect.StatusEffectType == ENUM_SkillStatusEffectType::DynamicImage;
        auto asset = hasOwnAsset ? effect.ImageName : "battle_status";
        auto sprite = hasOwnAsset ? "" : effect.ImageName;
        element = signs.ground_.Pools->Take<MonoUI_SkillStatusEffectImage_PoolElm>(asset);
        element->ShowWith(signs.ground_.Overhead.get(), sprite, effect.Scale);
    }
    ~Image() override { element->Release(); }
    void UpdatePosition(Vec3 position, int order) override {
        bool isBelow = effect.Code == 1;  // the top of the head
        // Orders 0, 1 and 2 stand 0, 1.2 and 2.4 aside. This too is added after onFigure and isn't
        // enlarged.
        Vec3 shift = shiftOf(effect) + Vec3(float(order) * 1.2f, isBelow ? -2 : 0, 0);
        Vec3 onMap = signs.stand_->position + signs.onFigure(position) + shift;
        // The element hangs under Overhead and not on the stand, so it follows the role only
        // through these calls.
        element->UpdatePosition(toWorld(*signs.stand_->parent(), onMap));
    }
};

// Sparks or a thing that go with the role's body.
struct RoleSigns::Glow : IUI_SkillStatusEffectImage {
    Ref<PoolElement> glow;

    Glow(const RoleSigns& signs, const SkillStatusEffect& effect, Vec3 position)
        : glow(signs.ground_.Pools->TakeEffect(effect.ImageName)) {
        auto object = glow->object();
        // As a child of the stand it is carried along, which is why UpdatePosition has nothing to
        // do.
        object->setParent(signs.stand_.get());
        object->position = signs.onFigure(position) + shiftOf(effect);
        object->scale = object->scale * effect.Scale;
    }
    ~Glow() override { if (glow) glow->Release(); }
    void UpdatePosition(Vec3, int) override {}
};

std::unique_ptr<IUI_SkillStatusEffectImage> RoleSigns::ShowStatusEffect(const SkillStatusEffect& effect,
                                                                        Vec3 position) {
    // Compares the order of the enum: this type and those of higher value become a Glow, so a new
    // kind of image needs a lower value.
    if (effect.StatusEffectType >= ENUM_SkillStatusEffectType::BodyCenterEffectObject)
        return std::make_unique<Glow>(*this, effect, position);

    auto image = std::make_unique<Image>(*this, effect);
    image->UpdatePosition(position, 0);
    return image;
}

}  // namespace pelagor
