/*
 * Shows one battle tower in detail and offers to raise its level or open the window of its tricks.
 * UpdateData keeps the tower and runs the three show methods, which rely on it not being null.
 * Presses only raise events; the panel changes when UpdateData is called again.
 */
#include "screens/team/towers/tower_info.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "screens/team/towers/tower_need.h"
#include "ui/dialogs/description.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/items/skill_description.h"
#include "ui/parts/presses.h"
#include "ui/tints.h"

namespace pelagor {

constexpr Color towerLevel{1, 222 / 255.f, 0, 1}, trickLevel{168 / 255.f, 1, 0, 1};

// ---- a trick ----

void UICellSoulStone::Initial() {
    // Bound once, before there is a trick. The explanation is built from trick_ when it is asked
    // for, so it fits the latest SetData.
    UIWin_Description::ShowWhileHeld(img_Bg->object().get(), bind(this, &UICellSoulStone::explain));
}

void UICellSoulStone::SetData(const TowerTrick& trick) {
    trick_ = trick;
    auto& skill = *trick.Skill;
    int level = skill.Record_CurrentLevel();

    img_Bg->sprite = FrameOf(trick);
    img_SoulStoneIcon->sprite = IconOf(skill.Code());
    img_Lock->setOn(trick.IsLocked);
    txt_SoulStoneLevel->text = "LV." + numberText(level);
    txt_SoulStoneLevel->color = level == skill.BasicMaxLevel() ? LastLevelTint : trickLevel;
}

void UICellSoulStone::explain() {
    auto& skill = *trick_.Skill;
    auto description = SkillDescription(skill.Code(), skill.Record_CurrentLevel());
    UIWin_Description::ShowDescription(skill.Name(), SimpleDescription(description), RootUI(), {});
}

// ---- the tower ----

void UIToolbar_BattleTowerInfo::Initial() {
    // Binds the children SoulStone_0 to SoulStone_3, which has to happen before the first
    // UpdateData fills them.
    for (int number = 0; auto& cell : ui_SoulStones)
        cell = ScreenOver<UICellSoulStone>(child("SoulStone_" + numberText(number++)).object);

    on(btn_UpgradeLevel_Tower->OnClick, &UIToolbar_BattleTowerInfo::upgradeLevelEvent);
    on(btn_UpgradeSoulStone->OnClick, [this] { if (tower_) OnShowSoulStoneUpgradeFrame(tower_); });
}

void UIToolbar_BattleTowerInfo::UpdateData(RoleRef tower) {
    tower_ = std::move(tower);
    // Without a tower the data is hidden and the old texts stay as they are.
    obj_Data->setOn(tower_ != nullptr);
    if (!tower_) return;

    txt_Name->text = tower_->Name();
    txt_Description->text = tower_->UIDesc();
    txt_GetCondition->text = tower_->Info();
    showLevel();
    showUpgrade();
    showTricks();
}

void UIToolbar_BattleTowerInfo::showLevel() {
    int level = tower_->RecordCurrentLevel();
    bool isOwned = tower_->ID > 0;
    // A tower that the player doesn't own never counts as finished, whatever level its record has.
    bool isDone = isOwned && level >= tower_->MaxLevel();

    txt_Level->text = numberText(level);
    txt_Level->color = isDone ? LastLevelTint : towerLevel;
    txt_MaxLevel->text = "MaxLevel:" + numberText(tower_->MaxLevel());
    txt_CurrentHp->text = groupedText(TowerLife(tower_, level));

    obj_GetCondition->setOn(!isOwned);
    txtTitle_IsMaxLevel->setOn(isDone);
}

void UIToolbar_BattleTowerInfo::showUpgrade() {
    auto need = NextNeedOf(*tower_);
    bool isOwned = tower_->ID > 0;
    // An owned tower on its last level keeps its button, but it can't be pressed; one not owned
    // has no button at all.
    bool grows = isOwned && need;
    bool canUpgrade = CanUpgrade(*tower_);

    obj_Upgrade->setOn(grows);
    btn_UpgradeLevel_Tower->object()->setOn(isOwned);
    btn_UpgradeLevel_Tower->interactable = grows;
    img_LevelCanUpgrade->setOn(canUpgrade);
    ShowPayable(btn_UpgradeLevel_Tower, canUpgrade);
    // From here on need is dereferenced, so it must exist.
    if (!grows) return;

    int level = tower_->RecordCurrentLevel();
    // At level 4 this is the life at level 5, counted without changing the tower.
    txt_NextHp->text = groupedText(TowerLife(tower_, level + 1));
    // There is one tag, so only the first thing of the price is shown here.
    ShowNeed(*need, txt_LimitPlayerLevel, {{img_ResourcesIcon, txt_NeedResourcesCount}});
}

void UIToolbar_BattleTowerInfo::showTricks() {
    auto tricks = TricksOf(*tower_);
    for (size_t i = 0; i < ui_SoulStones.size(); ++i) {
        // Two tricks fill cells 0 and 1 and hide 2 and 3. Tricks after the fourth get no cell in
        // this panel.
        bool isAny = i < tricks.size();
        ui_SoulStones[i]->object()->setOn(isAny);
        if (isAny) ui_SoulStones[i]->SetData(tricks[i]);
    }

    btn_UpgradeSoulStone->object()->setOn(tower_->ID > 0);
    img_SoulStoneCanUpgrade->setOn(CanUpgradeAnyTrick(*tower_));
}

void UIToolbar_BattleTowerInfo::upgradeLevelEvent() {
    if (!tower_) return;
    // The needs are checked before MayPay, so a tower that can't be raised gets the message and no
    // event.
    if (!CanUpgrade(*tower_)) UIWin_DialogSystem::Dialog_Center(Message::TowerNeedsMore);
    else if (MayPay(btn_UpgradeLevel_Tower)) OnUpgradeTowerLevel(tower_->ID);
}

}  // namespace pelagor
