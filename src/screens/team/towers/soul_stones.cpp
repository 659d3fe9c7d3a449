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

void UI_SoulStoneUpgrade::SetData(const TowerTrick& trick, bool isNext) {
    trick_ = trick;
    auto& skill = *trick.Skill;
    int level = skill.Record_CurrentLevel(), last = skill.BasicMaxLevel();
    img_MainIcon->sprite = IconOf(skill.Code());
    img_SoulStoneBG->sprite = FrameOf(trick);
    img_MainIcon->material = img_SoulStoneBG->material = trick.IsLocked ? stage().assets.load<Material>("UIGrayMaterial") : nullptr;
    img_Lock->setOn(trick.IsLocked);
    txt_Name->text = skill.Name();
    txt_Name->color = trick.IsLocked ? DisabledTint : openName;
    auto grayLevel = "<color=" + DisabledTint.text() + ">" + numberText(level) + "/" + numberText(last);
    txt_Level->text = "LV. " + (trick.IsLocked ? grayLevel : LevelText(level, last));
    txtTitle_CurrentEffect->text = message(Message::TrickLevel, level);
    skillDesc_CurrentEffect->SetDescription(SkillDescription(skill.Code(), level));
    txtTitle_IsMaxLevel->text = trick.IsLocked ? message(Message::FromTowerLevel, skill.SkillUnlockWithTowerLevel())
                                               : PGGameMessage::GetMessage(Message::LastTrickLevel);
    txtTitle_IsMaxLevel->color = Color::named(trick.IsLocked ? "#ff9a8a" : "good");
    showNextLevel();
    ShowPayable(btn_Upgrade, isNext);
    scroll_Center->setPosition({0, 1});
}

void UI_SoulStoneUpgrade::showNextLevel() {
    auto& skill = *trick_.Skill;
    auto need = NextNeedOf(skill);
    bool grows = !trick_.IsLocked && need;
    for (auto& part : {txtTitle_NextEffect->object(), skillDesc_NextEffect->object(), btn_Upgrade->object()}) part->setOn(grows);
    img_BattleTowerNextUpIcon->setOn(grows);
    obj_UpgradeNeed->setOn(grows);
    txtTitle_IsMaxLevel->object()->setOn(!grows);
    img_CanUpgrade->setOn(CanUpgradeTrick(trick_));
    if (!grows) return;
    int next = skill.Record_CurrentLevel() + 1;
    txtTitle_NextEffect->text = message(Message::NextTrickLevel, next);
    skillDesc_NextEffect->SetDescription(SkillDescription(skill.Code(), next));
    ShowNeed(*need, txt_LimitPlayerLevel, {{img_RrsourceIcon, txt_NeedResourcesCount}, {img_SecondIcon, txt_SecondCount}});
}

void UI_SoulStoneUpgrade::upgradeEvent() {
    if (!CanUpgradeTrick(trick_)) UIWin_DialogSystem::Dialog_Center(Message::TowerTrickNeedsMore);
    else if (MayPay(btn_Upgrade)) OnUpgrade(trick_.Skill->ID);
}

void UIToolbar_SoulStoneUpgrade::SetDataAndShow(RoleRef tower) {
    tower_ = std::move(tower);
    if (!tower_) return;
    Show();
    Refresh();
}

void UIToolbar_SoulStoneUpgrade::Refresh() {
    if (!IsVisible() || !tower_) return;
    auto tricks = TricksOf(*tower_);
    auto next = std::ranges::find_if(tricks, CanUpgradeTrick);
    FillCells(cells_, img_LayoutBG, tricks, [&](UI_SoulStoneUpgrade& cell, const TowerTrick& trick) {
        cell.OnUpgrade = bind(this, &UIToolbar_SoulStoneUpgrade::OnUpgrade);
        cell.SetData(trick, &trick == std::to_address(next));
    });
}

}  // namespace pelagor
