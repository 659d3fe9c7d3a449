/*
 * Lists a hero's talents, one cell for each, with level, description, costs and a button to
 * practise them. The menu fills the cells from TalentsOf, and a click goes from the cell's event
 * to the menu, which notes the talent and passes its ID on. When the upgrade has come true,
 * PlayUpgradeTalentEffect looks the noted talent up again and shows its level.
 */
#include "screens/team/pages/role_talent.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_skills.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/player/feature_lock.h"
#include "ui/tints.h"

namespace pelagor {

constexpr int talentLock = 24;  // a row of UILimits

void UI_Troop_Talent::Initial() {
    current_ = ScreenOver<UIToolbar_Troop_SkillDesc>(child("uiToolbar_Troop_CurrentDesc").object);
    next_ = ScreenOver<UIToolbar_Troop_SkillDesc>(child("uiToolbar_Troop_NextDesc").object);

    on(toggle_ShowNext->OnChange, &UI_Troop_Talent::showNextDesc);
    on(btn_Upgrade->OnClick, &UI_Troop_Talent::upgradeEvent);
    CoverFeature(child("btn_Upgrade_Lock"), talentLock);
}

void UI_Troop_Talent::SetData(const TroopTalent& talent) {
    // Has to be first: showIcon, showUpgrade and later the click read talent_ and not the
    // parameter.
    talent_ = talent;
    auto& skill = *talent.Skill;
    int level = skill.Record_CurrentLevel();
    bool isOwned = skill.ID > 0;
    bool isLast = level >= skill.BasicMaxLevel();

    showIcon(isOwned);
    txt_Level->text = numberText(level);
    txt_Level->color = isLast ? LastLevelTint : Color();
    txt_Name->text = skill.Name();
    current_->SetDescription(SkillDescription(skill.Code(), level));

    txtTitle_Lock->object()->setOn(!isOwned);
    txtTitle_Lock->text = PGGameMessage::GetMessage(Message::OpensWithStar, {numberText(talent.Star)});
    txtTitle_MaxLevel->setOn(isOwned && isLast);
    // The exact opposite of the line above, so either the costs or the notice of the last level is
    // seen.
    obj_CurrentUpgradeNeed->setOn(!isOwned || !isLast);
    showUpgrade();

    bool hasNext = isOwned && !isLast;
    toggle_ShowNext->object()->setOn(hasNext);
    // The toggle keeps its state from the talent shown before and reports nothing now, so the
    // panel is set directly. Without a next level it stays shut even if the toggle is on.
    showNextDesc(hasNext && toggle_ShowNext->isSet());
    next_->SetDescription(SkillDescription(skill.Code(), level + 1));
}

void UI_Troop_Talent::showIcon(bool isOwned) {
    // An owned talent sets the material back to none, or a cell that was grey before would stay
    // grey.
    auto material = isOwned ? nullptr : stage().assets.load<Material>("UIGrayMaterial");
    img_MainIcon->sprite = IconOf(talent_.Skill->Code());
    img_MainIcon->color = isOwned ? Color() : DisabledTint.with(0.6f);
    img_MainIcon->material = material;
    img_Level->material = material;
    img_Lock->setOn(!isOwned);
}

void UI_Troop_Talent::showUpgrade() {
    int starNeeded = talent_.UpgradeLimitedStar;
    bool isOwned = talent_.Skill->ID > 0;
    // An owner with star 2 where 3 is needed has to wait: the notice replaces costs and button. A
    // talent that isn't owned doesn't count as waiting; its button is seen but can't be pressed.
    bool waits = isOwned && talent_.OwnerStar < starNeeded;
    txtTitle_LockUpgrade->object()->setOn(waits);
    txtTitle_LockUpgrade->text = PGGameMessage::GetMessage(Message::GoesOnWithStar, {numberText(starNeeded)});

    UpgradeNeedGroup->setOn(!waits);
    btn_Upgrade->object()->setOn(!waits);
    btn_Upgrade->interactable = isOwned;
    ShowPayable(btn_Upgrade, talent_.CanUpgrade);

    auto cost = CostOf(NextNeedOf(*talent_.Skill));
    ShowNeeds(upgradeNeedItems_, UpgradeNeedGroup, cost);
}

void UI_Troop_Talent::upgradeEvent() {
    if (!talent_.CanUpgrade) UIWin_DialogSystem::Dialog_Center(Message::TalentNeedsMore);
    else if (MayPay(btn_Upgrade)) OnUpgradeTalent(talent_.Skill->ID);
}

void UIMenu_Troop_RoleTalent::SetData(const RoleRef& role) {
    // Without a role the cells stay as they were.
    if (!role) return;

    auto fill = [this](UI_Troop_Talent& cell, const TroopTalent& talent) {
        // Assigned and not added with on(), because the cells are filled again at every refresh
        // and one click should make one request.
        cell.OnUpgradeTalent = bind(this, &UIMenu_Troop_RoleTalent::upgradeEvent);
        cell.SetData(talent);
    };
    FillCells(cells_, scroll_Main->content, TalentsOf(*role), fill);
    scroll_Main->setPosition({0, 1});
}

void UIMenu_Troop_RoleTalent::upgradeEvent(int talent) {
    // Noted before the event goes out, so it is there even if the listener plays the effect at
    // once.
    upgradeID_ = talent;
    OnUpgradeTalent(talent);
}

void UIMenu_Troop_RoleTalent::PlayUpgradeTalentEffect() {
    // Taking the ID sets it back to 0, which no owned talent has, so one request is celebrated
    // once. The level is read from the player's skills at this moment, so they must be up to date
    // by then.
    auto talent = Data().PlayerSkills.GetSkill(std::exchange(upgradeID_, 0));
    if (!talent) return;
    auto icon = IconOf(talent->Code());
    effect_.Play(RootUI(), "uiEffect_Troop_TalentUp", talent->Record_CurrentLevel(), icon);
}

}  // namespace pelagor
