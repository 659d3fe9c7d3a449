/*
 * Fills the strip above the battle from the battle's state on every update, and passes presses on.
 * UIToolbar_Battle_Top::SetData must run before the first update; it also binds one
 * UI_BattleInfo_Top to each camp, and these feed their tower's life and shield to TowerBar.
 * Between updates nowStar_ remembers which stars are shown, while the speed step lives in the
 * shared speed object.
 */
#include "battle_scene/controls/top_bar.h"

#include "base/numbers.h"
#include "core/number_format.h"
#include "engine/objects/stage.h"
#include "engine/screens/placing.h"
#include "ui/items/stage_info.h"
#include "ui/parts/animation.h"

#include <algorithm>
#include <cstdio>

namespace pelagor {

// ---- a tower ----

void TowerBar::Show(float value, float most) {
    constexpr float time = 0.3f;
    slider_->object()->setOn(most > 0);
    // A bar without a maximum stops here, before the division by `most`.
    if (most <= 0) return;

    // A new value restarts the clock. The ease starts from what is shown now, not from the old
    // target, so a second hit in the middle of a move makes no jump.
    if (target_ != value) since_ = 0;
    target_ = value;
    since_ += stage().frameTime();
    shown_ = ease(Easing::CubicOut, shown_, target_, since_ / time);
    slider_->set(shown_ / most);
}

void UI_BattleInfo_Top::SetData(const BattleGameInfo& info, int camp) {
    info_ = &info;
    camp_ = camp;
    txt_Score->object()->setOn(info.Battle->BattleType() == ENUM_BattleType::PlayerFight);
}

void UI_BattleInfo_Top::update() {
    auto& battle = *info_->Battle;
    auto* tower = battle.Camp(camp_).Roster.Battletower();
    // Without a tower the last shown numbers stay.
    if (!tower) return;

    txt_Level->text = numberText(tower->CurrentLevel());
    life_.Show(float(tower->Life.CurrentHP), float(tower->CalcAttrs_FullHP()));
    shield_.Show(float(tower->Life.CurrentExpHP), float(tower->Life.FullExpHP));

    int score = camp_ == 0 ? battle.TeammateScore() : battle.EnemyScore();
    if (txt_Score->running()) txt_Score->text = MultinationalUnit::FormatNumber(score, 10);
}

// ---- the strip ----

void UIToolbar_Battle_Top::Initial() {
    onClick("btn_TimeStop", &UIToolbar_Battle_Top::OnPause);
    onClick("btn_Speed", &UIToolbar_Battle_Top::onSpeedingClickEvent);
    onClick("btn_StageDetailInfo", &UIToolbar_Battle_Top::OnStageDetailInfo);
}

void UIToolbar_Battle_Top::SetData(const BattleGameInfo& info, UISystem_Battle_Speed& speed) {
    info_ = &info;
    speed_ = &speed;
    showSpeeding();

    ScreenOver<UI_BattleInfo_Top>(findChild(RootUI(), "ui_BattleInfo_TopLeft"))->SetData(info, 0);
    ScreenOver<UI_BattleInfo_Top>(findChild(RootUI(), "ui_BattleInfo_TopRight"))->SetData(info, 1);

    btn_StageDetailInfo->object()->setOn(UIMenu_StageInfo_Base::OpenDetail);
    bool hasStars = info.Battle->GetGameStar() > 0;  // between players there are none
    for (auto& star : img_Star) star->object()->setOn(hasStars);
}

static std::string timeText(int seconds) {
    char text[32];
    // 125 seconds give 02:05, in digits of equal width so that the clock doesn't wobble.
    std::snprintf(text, sizeof text, "<mspace=0.4em>%02d:%02d", seconds / 60, seconds % 60);
    return text;
}

void UIToolbar_Battle_Top::update() {
    auto& battle = *info_->Battle;
    txt_Time->text = timeText(int(battle.DisplayGameTime()));
    // Clamped, because updateStar uses the number to index the three images.
    updateStar(std::clamp(battle.GetGameStar(), 0, 3));

    auto &ours = battle.Camp(PlayerCamp).Roster, &theirs = battle.Camp(EnemyCamp).Roster;
    auto count = [](Text& text, const std::string& title, int number) {
        text.text = title + ':' + numberText(number);
    };
    count(*txt_DispatchNumber, stringTitle_Dispatch, ours.DispatchedCount());
    count(*txt_DeathNumber, stringTitle_Death, ours.DeathsCount());
    count(*txt_EnemyDispatchNumber, stringTitle_Dispatch, theirs.DispatchedCount());
    count(*txt_EnemyDeathNumber, stringTitle_Death, theirs.DeathsCount());

    // A push rate of 0.5 puts the cover at x 0; the ends are -150 and 150.
    moveTo(*obj_BrightCover, {-150 + 300 * std::clamp(ours.PushRate(), 0.0f, 1.0f), 0});
}

// ---- the stars ----

// Stars can come back: the server may count fewer seconds.
void UIToolbar_Battle_Top::updateStar(int star) {
    // At most one loop runs. From 3 to 1 the stars 2 and 1 by index are lost; from 1 to 3 the same
    // two return. Without a change neither runs, so no animation starts again each frame.
    int before = std::exchange(nowStar_, star);
    for (int lost = star; lost < before; ++lost) loseStar(lost);
    for (int back = before; back < star; ++back) returnStar(back);
}

constexpr Vec3 usualSize{1, 1, 1}, swollen{2.5f, 2.5f, 1}, gone{0, 0, 1};

void UIToolbar_Battle_Top::loseStar(int star) {
    auto animation = img_Star[star]->object()->getOrAdd<Mono_Animation>();
    auto then = bind(this, &UIToolbar_Battle_Top::shrinkStar, star);
    animation->Change_Scale(usualSize, swollen, 0.15f, Easing::BackIn, then);
}

void UIToolbar_Battle_Top::shrinkStar(int star) {
    auto animation = img_Star[star]->object()->get<Mono_Animation>();
    animation->Change_Scale(swollen, gone, 0.35f, Easing::BackIn);
    animation->Change_Color_UIImage(Color(), Color().with(0), 0.35f, Easing::BackIn);
}

void UIToolbar_Battle_Top::returnStar(int star) {
    auto& image = *img_Star[star];
    // Stopped first, or a star still shrinking would overwrite the size and colour set below.
    image.object()->getOrAdd<Mono_Animation>()->StopAllAnimation();
    image.object()->scale = usualSize;
    image.color = Color();
}

// ---- the speed ----

// Ignores presses before the fight has begun, because the server doesn't know of it yet.
void UIToolbar_Battle_Top::onSpeedingClickEvent() {
    if (!info_->Battle->IsFighting()) return;
    // Turns 0 into 1 and 1 into 0. The icon is drawn afterwards, since it reads the new step.
    speed_->ChangeSpeedStep(1 - speed_->CurrentSpeedStep());
    showSpeeding();
}

void UIToolbar_Battle_Top::showSpeeding() {
    bool isFast = speed_->CurrentSpeedStep() == 1;
    img_SpeedIcon->sprite = isFast ? "04_img_SpeedX2Icon" : "04_img_SpeedX1Icon";
    btn_Speed->object()->get<Image>()->color = isFast ? Color::named("#88d7ff") : Color();
}

}  // namespace pelagor
