/*
 * Shows what a soldier has gained in a battle: his picture slides in, then his level and bar count
 * up from the old value to the new. SetData() must come before Appear(), as it stores the growth
 * and hides the picture. The steps wait on a Pace that the caller owns and that must outlive the
 * routines, since they hold it by reference.
 */
#include "battle_scene/results/experience.h"

#include "battle_scene/results/sounds.h"
#include "core/number_format.h"
#include "engine/pictures/material.h"
#include "engine/screens/layout.h"

namespace pelagor {

// ---- a level ----

static void write(const ShownLevel& shown, int level, float part) {
    // part runs from 0 to 1: the bar takes it as it is, the text as a percentage, so 0.25 becomes
    // 25.
    shown.Level->text = std::to_string(level);
    shown.Percent->text = PercentText(double(part) * 100);
    shown.Bar->fill = part;
}

void ShownLevel::Show(const BattleGameInfo::Growth::Level& level) const {
    write(*this, level.Level, level.ExpPercent());
}

Routine ShownLevel::Grow(BattleGameInfo::Growth growth, const Pace& pace, float duration) const {
    // Level and progress are one number, so several levels pass in a single sweep. From 3.8 to 5.2
    // the bar fills, starts anew at 4 and at 5; at 4.5 it shows level 4 and half a bar.
    float before = growth.Before.LevelExp(), after = growth.After.LevelExp();
    co_await pace.Over(duration, Easing::CubicOut, [=, this](float part) {
        float now = blend(before, after, part);
        write(*this, int(now), now - std::floor(now));
    });
    Show(growth.After);  // at the highest level the bar is full
}

// ---- a soldier ----

constexpr Vec2 hidden{20, -35}, above{20, 90};  // his level, behind his picture and over its edge
constexpr Color clear{1, 1, 1, 0};

void UI_Battle_Victory_Chacter::SetData(const std::string& picture, const BattleGameInfo::Growth& growth) {
    growth_ = growth;
    level_.Show(growth.Before);
    obj_ChacterExp->setOn(false);
    img_Chacter->sprite = picture;
    img_Chacter->color = clear;
    img_ExpUpIcon->color = clear;
}

Routine UI_Battle_Victory_Chacter::Appear(const Pace& pace) {
    // Without experience the soldier still slides in, but grey, silent and with his level hidden,
    // and the routine ends after that.
    bool gains = growth_.AddExp != 0;
    obj_ChacterExp->setOn(gains);
    if (gains) PlayResultSound(ResultSound::SoldierGains);
    else img_Chacter->material = stage().assets.load<Material>("UIGrayMaterial");

    co_await pace.Over(0.5f, Easing::QuadOut, [this](float part) {
        moveTo(*obj_ChacterExp, blend(hidden, above, part));
        img_Chacter->color = Color().with(part);
    });
    if (!gains) co_return;

    co_await pace.Pause(0.2f);
    // Started, not awaited, so the arrow rises while the bar is still filling.
    if (growth_.After.Level > growth_.Before.Level) start(levelUp(pace));
    co_await level_.Grow(growth_, pace, 0.5f);

    co_await pace.Over(0.2f, Easing::CubicOut, [this](float part) {
        // The percentage jumps to one and a half times its size and settles back, which marks the
        // end of the count.
        level_.Percent->object()->scale = blend(Vec3(1.5f, 1.5f, 1), Vec3(1, 1, 1), part);
    });
}

Routine UI_Battle_Victory_Chacter::levelUp(const Pace& pace) {
    // No coroutine itself: it hands back the routine of pace.Over(). The icon climbs from -100 to
    // 35 and fades on the way, so it ends unseen and needs no hiding.
    return pace.Over(1, Easing::QuadOut, [this](float part) {
        moveTo(*img_ExpUpIcon->object(), blend(Vec2(0, -100), Vec2(0, 35), part));
        img_ExpUpIcon->color = Color().with(1 - part);
    });
}

}  // namespace pelagor
