/*
 * Fills the window for a battle tower's tricks. SetDataAndShow keeps the tower, and Refresh reads
 * its tricks afresh and gives them to cells, which draw them in SetData. A press on a cell's
 * button passes through upgradeEvent to the cell's OnUpgrade and on to the window's, with the
 * skill's ID. Nothing here raises the level itself, so whoever handles that event has to call
 * Refresh afterwards.
 */
#include "screens/team/towers/soul_stones.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "screens/team/towers/tower_need.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/tints.h"

#include <algorithm>

namespace pelagor {

constexpr Color openName{2 / 255.f, 233 / 255.f, 1, 1};

static std::string message(Message code, int number) { return PGGameMessage::GetMessage(code, {numberText(number)}); }

void UI_SoulStoneUpgrade::Initial() {
    skillDesc_CurrentEffect = ScreenOver<UIToolbar_Troop_SkillDesc_SoulStone>(child("skillDesc_CurrentEffect").object);
    skillDesc_NextEffect = ScreenOver<UIToolbar_Troop_SkillDesc_SoulStone>(child("skillDesc_NextEffect").object);
    on(btn_Upgrade->OnClick, &UI_SoulStoneUpgrade::upgradeEvent);
}

// Stores the trick before anything is shown, because the show methods read trick_ and take no
// arguments. The scroll position is set anew as well, so a Refresh also undoes the player's
// scrolling.
void UI_SoulStoneUpgrade::SetData(const TowerTrick& trick, bool isNext) {
    trick_ = trick;
    showName();
    showLevel();
    showLimit();
    showNextLevel();
    ShowPayable(btn_Upgrade, isNext);
    scroll_Center->setPosition({0, 1});
}

void UI_SoulStoneUpgrade::showName() {
    auto& skill = *trick_.Skill;
    // Null is assigned on purpose for an open trick: it takes the gray off again when a cell that
    // showed a locked one is filled anew.
    auto material = trick_.IsLocked ? stage().assets.load<Material>("UIGrayMaterial") : nullptr;
    img_MainIcon->sprite = IconOf(skill.Code());
    img_MainIcon->material = material;
    img_SoulStoneBG->sprite = FrameOf(trick_);
    img_SoulStoneBG->material = material;
    img_Lock->setOn(trick_.IsLocked);

    txt_Name->text = skill.Name();
    txt_Name->color = trick_.IsLocked ? DisabledTint : openName;
}

void UI_SoulStoneUpgrade::showLevel() {
    auto& skill = *trick_.Skill;
    int level = skill.Record_CurrentLevel();
    int last = skill.BasicMaxLevel();
    auto grayLevel = "<color=" + DisabledTint.text() + ">" + numberText(level) + "/" + numberText(last);
    txt_Level->text = "LV. " + (trick_.IsLocked ? grayLevel : LevelText(level, last));

    txtTitle_CurrentEffect->text = message(Message::TrickLevel, level);
    skillDesc_CurrentEffect->SetDescription(SkillDescription(skill.Code(), level));
}

// Prepares the line that stands in for the next level. Whether it is seen is decided in
// showNextLevel, so an open trick gets the text for the last level even while it can still grow.
void UI_SoulStoneUpgrade::showLimit() {
    if (trick_.IsLocked) {
        int towerLevel = trick_.Skill->SkillUnlockWithTowerLevel();
        txtTitle_IsMaxLevel->text = message(Message::FromTowerLevel, towerLevel);
        txtTitle_IsMaxLevel->color = Color::named("#ff9a8a");
    } else {
        txtTitle_IsMaxLevel->text = PGGameMessage::GetMessage(Message::LastTrickLevel);
        txtTitle_IsMaxLevel->color = Color::named("good");
    }
}

void UI_SoulStoneUpgrade::showNextLevel() {
    auto& skill = *trick_.Skill;
    auto need = NextNeedOf(skill);
    // Either the next level or the line from showLimit is visible, not both. A locked trick
    // doesn't grow even if the tables have a need for it.
    bool grows = !trick_.IsLocked && need;

    txtTitle_NextEffect->object()->setOn(grows);
    skillDesc_NextEffect->object()->setOn(grows);
    btn_Upgrade->object()->setOn(grows);
    img_BattleTowerNextUpIcon->setOn(grows);
    obj_UpgradeNeed->setOn(grows);
    txtTitle_IsMaxLevel->object()->setOn(!grows);
    img_CanUpgrade->setOn(CanUpgradeTrick(trick_));
    // Below this, need is dereferenced, so a trick without a next level must not get past here.
    if (!grows) return;

    int next = skill.Record_CurrentLevel() + 1;
    txtTitle_NextEffect->text = message(Message::NextTrickLevel, next);
    skillDesc_NextEffect->SetDescription(SkillDescription(skill.Code(), next));

    PriceTag first{img_RrsourceIcon, txt_NeedResourcesCount};
    PriceTag second{img_SecondIcon, txt_SecondCount};
    ShowNeed(*need, txt_LimitPlayerLevel, {first, second});
}

void UI_SoulStoneUpgrade::upgradeEvent() {
    // Asked again at the press, since the button is shown for a trick that grows, whether or not
    // its needs are met.
    if (!CanUpgradeTrick(trick_)) UIWin_DialogSystem::Dialog_Center(Message::TowerTrickNeedsMore);
    else if (MayPay(btn_Upgrade)) OnUpgrade(trick_.Skill->ID);
}

void UIToolbar_SoulStoneUpgrade::SetDataAndShow(RoleRef tower) {
    tower_ = std::move(tower);
    if (!tower_) return;
    // Show has to come first: Refresh does nothing while the window isn't visible.
    Show();
    Refresh();
}

void UIToolbar_SoulStoneUpgrade::Refresh() {
    if (!IsVisible() || !tower_) return;

    auto tricks = TricksOf(*tower_);
    auto next = std::ranges::find_if(tricks, CanUpgradeTrick);
    auto fill = [&](UI_SoulStoneUpgrade& cell, const TowerTrick& trick) {
        // Tricks are told apart by address, so fill must get the elements of this vector and not
        // copies. If the second and third can be improved, only the second is marked; if none can,
        // next is the end and matches no element.
        bool isNext = &trick == std::to_address(next);
        cell.OnUpgrade = bind(this, &UIToolbar_SoulStoneUpgrade::OnUpgrade);
        cell.SetData(trick, isNext);
    };
    FillCells(cells_, img_LayoutBG, tricks, fill);
}

}  // namespace pelagor
