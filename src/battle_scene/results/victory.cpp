/*
 * Fills the victory screen from the battle's outcome and plays it as a chain of routines. SetData
 * has to come before PlayAnimation: it stores stars, money and growth and builds the cells of
 * soldiers and rewards, which the routines then only reveal. opening runs by itself up to the
 * reward button, and a click there starts unpack, which awaits one kind of gain after another. The
 * show ends in showWaysOn, called by unpack or, when there is nothing to unpack, by opening
 * itself.
 */
#include "battle_scene/results/victory.h"

#include "base/numbers.h"
#include "battle_scene/results/sounds.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "data/data_center.h"
#include "engine/screens/layout.h"
#include "ui/escape_handler.h"
#include "ui/items/goods_cells.h"
#include "ui/items/rewards.h"
#include "ui/tints.h"

namespace pelagor {

static Vec3 sized(float size) { return {size, size, 1}; }

// ---- what there is to show ----

void MonoUIForm_Battle_Victory::Initial() {
    onClick("btn_ConfirmationReward", [this] { start(unpack()); });
    onClick("btn_Skip", &MonoUIForm_Battle_Victory::SkipEnd);
    onClick("btn_Return", &MonoUIForm_Battle_Victory::OnReturn);
    onClick("btn_ReStart", &MonoUIForm_Battle_Victory::OnRestart);
    onClick("btn_Next", &MonoUIForm_Battle_Victory::OnNextStage);

    // The show starts from a bare screen: what is hidden here stays unseen until the routine that
    // presents it turns it on.
    for (auto& part : {obj_Victory, btn_ConfirmationReward, obj_PlayerLevelExp, obj_SoliderLevelExp, obj_ItemBox,
                       obj_Money, btn_Skip, obj_EndButton})
        part->setOn(false);
}

void MonoUIForm_Battle_Victory::SetData(const BattleGameInfo& info) {
    stars_ = info.Gains.Stars;
    money_ = info.GetGainValue(int(ENUM_UIResourcesType::Currency));
    player_ = info.Player;
    playerLevel_.Show(player_.Before);
    if (!player_.AddExp) dimPlayer();

    fillSoldiers(info);
    rewardWindow_ = UIWin_ReceiveReward::Instance();
    fillRewards(info);
    for (auto& row : {obj_SoliderLevelExp, obj_ItemBox}) {  // six heroes, or many things, are shown smaller
        // Measured after both rows are filled, since the width depends on their cells. A row 1200
        // wide in a parent of 900 gets 900 / 1200 = 0.75; one of 600 would get 1.5 and is held at
        // 1, so no row is enlarged.
        float fits = chosenSize(*row->parent()).x / preferredSize(*row, {}).x;
        row->scale = sized(std::min(1.0f, fits));
    }

    btn_ReStart->setOn(!info.IsActivityBattle());
    btn_Next->setOn(info.GetNextStage() != nullptr);
}

void MonoUIForm_Battle_Victory::dimPlayer() {
    for (auto name : {"img_FightLVIcon", "img_LVBack", "img_PlayerExpBar", "txt_PlayerLevel", "txt_PlayerExpPercent"})
        findUi<Graphic>(object(), name, Among::All)->color = DisabledTint;
}

void MonoUIForm_Battle_Victory::fillSoldiers(const BattleGameInfo& info) {
    for (auto& card : info.Battle->Camp(PlayerCamp).Deck.FightCards()) {
        auto role = card->AppliedRole();
        if (!role) continue;

        auto soldier = CreateNewScreen<UI_Battle_Victory_Chacter>(obj_SoliderLevelExp);
        auto picture = Data().Tables.BasicModels.GetBustName(role->ModelCode());
        soldier->SetData(picture, info.Soldiers.at(role->ID));
        soldiers_.push_back(soldier);
    }
}

void MonoUIForm_Battle_Victory::fillRewards(const BattleGameInfo& info) {
    for (auto& gain : info.GainItems()) {
        int code = CodeDataToInt(gain.Code);
        auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code, .Qty = gain.Qty}, true);
        // What can't be built is left out, and so doesn't count either when opening asks whether
        // rewards_ is empty.
        if (!item) continue;

        auto cell = CreateNewScreen<UI_Cell_Home_AdsItem>(obj_ItemBox);
        cell->SetData(item);
        // Starts at nothing because rewardComes grows it, so the box can be turned on without
        // giving away what is still to come.
        cell->SetLocalScale(sized(0));
        rewards_.emplace_back(cell, item->Code);
    }
}

void MonoUIForm_Battle_Victory::Release() { rewardWindow_->Close(); }  // its cards would outlast the battle

// ---- stars ----

void MonoUIForm_Battle_Victory::PlayAnimation() {
    // Both run side by side. The fanfare's 6 seconds don't go through pace_, so hurrying the show
    // doesn't bring the music forward.
    start(PlayResultMusic(VictoryMusic));
    start(opening());
}

Routine MonoUIForm_Battle_Victory::opening() {
    // Read before the fade, since the steps overwrite it: from an alpha of 0.8 the step at half
    // sets 0.4, and the last one 0.8 again.
    Color dark = *background_->color;
    co_await pace_.Over(0.5f, Easing::Linear, [=, this](float part) { background_->color = dark.with(dark.a * part); });

    obj_Victory->setOn(true);
    Ref<Running> last;
    for (int star = 0; star < 3; ++star) {
        img_Start_[star]->setOn(star < stars_);
        // The landings overlap, and it is enough to await the last, which has the longest pause:
        // of three stars the second lands after 0.45 seconds and the third after 0.6.
        if (star < stars_) last = start(starLands(star));
    }
    co_await last;

    bool bringsNothing = rewards_.empty() && !money_ && !player_.AddExp;  // in the attic only strength is won
    // Nothing to unpack: the ways on come at once, and neither the reward button nor the skip
    // button is shown.
    if (bringsNothing) co_return showWaysOn();

    btn_ConfirmationReward->setOn(true);
    start(pulse());
}

Routine MonoUIForm_Battle_Victory::starLands(int star) {
    img_Start_[star]->scale = sized(0);
    // Pause and landing count presses separately: a press during the pause starts the landing
    // early but doesn't cut it short, while a skip ends both.
    co_await pace_.Pause(0.15f * float(star));
    co_await pace_.Over(0.3f, Easing::QuadOut, [=, this](float part) {
        img_Start_[star]->scale = sized(blend(3, 1, part));
    });
}

Routine MonoUIForm_Battle_Victory::pulse() {
    // Ends by itself once unpack turns the button off.
    for (float time = 0; btn_ConfirmationReward->isOn(); time += stage().frameTime()) {
        img_ConfirmationReward->scale = sized(1 + 0.2f * pingPong(time, 0.5f));
        co_await nextFrame();
    }
}

// ---- what the victory has brought ----

Routine MonoUIForm_Battle_Victory::unpack() {
    // Comes first: it ends pulse, and without the button a second click can't start unpack again.
    btn_ConfirmationReward->setOn(false);
    btn_Skip->setOn(CanSkip);
    PlayResultSound(ResultSound::Unpacked);
    co_await pace_.Over(0.5f, Easing::SineInOut, [this](float part) {
        moveTo(*obj_Victory, {-580 * part, 0});
        obj_Victory->scale = sized(blend(1, 0.8f, part));
    });

    // Each gain waits until the one before has come to rest. showWaysOn has to stay last, as it
    // takes the skip button away.
    co_await playerGrows();
    co_await soldiersGrow();
    co_await rewardsCome();
    co_await moneyComes();
    showWaysOn();
}

Routine MonoUIForm_Battle_Victory::playerGrows() {
    obj_PlayerLevelExp->setOn(true);
    co_await pace_.Over(0.3f, Easing::SineInOut, [this](float part) {
        obj_PlayerLevelExp->scale = sized(blend(3, 1, part));
    });

    // Without new experience the level still appears, dimmed by SetData, but there is nothing to
    // grow.
    if (player_.AddExp) {
        co_await pace_.Pause(0.3f);
        PlayResultSound(ResultSound::PlayerGains);
        co_await playerLevel_.Grow(player_, pace_, 1);
    }
    co_await pace_.Pause(0.2f);
}

Routine MonoUIForm_Battle_Victory::soldiersGrow() {
    PlayResultSound(ResultSound::TeamShown);
    obj_SoliderLevelExp->setOn(true);
    Ref<Running> last;
    for (auto& soldier : soldiers_) {
        last = start(soldier->Appear(pace_));
        if (soldier != soldiers_.back()) co_await pace_.Pause(0.2f);
    }
    co_await last;
}

Routine MonoUIForm_Battle_Victory::rewardsCome() {
    obj_ItemBox->setOn(true);
    for (auto& [cell, code] : rewards_) co_await rewardComes(cell, code);
}

// Even when the show is skipped, new heroes are shown, and whatever unlocks something is used.
Routine MonoUIForm_Battle_Victory::rewardComes(Ref<UI_Cell_Home_AdsItem> cell, int code) {
    // The window presents such a reward in place of its cell. It isn't given pace_, so a skip
    // doesn't pass over it.
    if (UIWin_ReceiveReward::CheckSpecialReward(code)) {
        cell->Hide();
        co_await rewardWindow_->ShowSpecial(code);
        co_return;
    }

    PlayResultSound(ResultSound::RewardShown);
    co_await pace_.Over(0.5f, Easing::BackOut, [&](float part) { cell->SetLocalScale(sized(part)); });
    if (UIWin_ReceiveReward::CheckUse(code)) co_await unlock(cell, code);
}

// What can't be used now waits in the backpack, so it stays in sight here.
Routine MonoUIForm_Battle_Victory::unlock(Ref<UI_Cell_Home_AdsItem> cell, int code) {
    // keepWobbling has no end of its own, so it is stopped through this handle, and the tilt it
    // leaves behind is then taken back.
    auto wobble = start(keepWobbling(cell->object()));
    co_await rewardWindow_->UseGoods(code);
    wobble->stop();
    cell->object()->rotation = {};
    // Asked again, because the answer that led here dates from before UseGoods.
    bool waitsInBackpack = UIWin_ReceiveReward::CheckUse(code);
    if (waitsInBackpack) co_return;

    co_await pace_.Over(0.5f, Easing::BackOut, [&](float part) {
        // BackOut runs past 1 before it settles: at 1.1 the size would be -0.1 and the cell would
        // be seen mirrored, so it is held at 0.
        cell->SetLocalScale(sized(std::max(0.0f, 1 - part)));
    });
    cell->Hide();
}

Routine MonoUIForm_Battle_Victory::keepWobbling(Ref<Object> thing) {
    for (float time = 0;; time += stage().frameTime()) {
        // 60 radians a second make about 9.5 swings, each 15 degrees to either side.
        thing->rotation = Quat::euler({0, 0, 15 * std::sin(time * 60)});
        co_await nextFrame();
    }
}

Routine MonoUIForm_Battle_Victory::moneyComes() {
    if (!money_) co_return;

    obj_Money->setOn(true);
    co_await pace_.Over(1, Easing::SineInOut, [this](float part) {
        // Reckoned in double so that the last step, with part 1, gives money_ exactly: a float
        // can't hold every whole number above 16,777,216.
        txt_Money->text = groupedText(int(double(money_) * part));
    });
}

void MonoUIForm_Battle_Victory::showWaysOn() {
    // Overrides what SetData chose for these two buttons.
    if (OnGetTeaching()) {
        btn_ReStart->setOn(false);
        btn_Next->setOn(false);
    }
    btn_Skip->setOn(false);
    obj_EndButton->setOn(true);
    // Added only now, so that this action can't leave the screen while the gains are still being
    // shown.
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &MonoUIForm_Battle_Victory::OnReturn));
}

}  // namespace pelagor
