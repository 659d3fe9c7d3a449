/*
 * Shows one trick with its present and next level, lets the player ask for an upgrade and
 * demonstrates the trick on a stage. SetData fills or empties the panel, and a click on the
 * upgrade button raises OnUpgradeSkill with the skill's ID if it can be paid. While a
 * demonstration runs its button is locked; allowPlay opens it again, by timer or earlier when the
 * skill changes or the page is shown.
 */
#include "screens/team/pages/skill_info.h"

#include "core/messages.h"
#include "engine/objects/stage.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/player/feature_lock.h"
#include "ui/tints.h"

namespace pelagor {

constexpr int skillLock = 23;  // a row of UILimits

void UIMenu_Troop_SkillInfo::Initial() {
    current_ = ScreenOver<UIToolbar_Troop_SkillDesc>(child("scroll_SkillDesc").object);
    next_ = ScreenOver<UIToolbar_Troop_SkillDesc>(child("scroll_NextSkillDesc").object);

    on(btn_Upgrade->OnClick, &UIMenu_Troop_SkillInfo::upgradeEvent);
    CoverFeature(child("btn_Upgrade_Lock"), skillLock);

    // The stage is found in the scene and isn't part of this page, so Show and Hide have to pass
    // the word on to it.
    skillShow_ = ScreenOver<UIObj_Troop_SkillShow>(stage().findInScene("UIObj_Troop_SkillShow"));
    on(btn_SkillShow->OnClick, &UIMenu_Troop_SkillInfo::demonstrate);

    SetData(nullptr);
}

void UIMenu_Troop_SkillInfo::SetData(SkillRef skill) {
    skill_ = std::move(skill);
    // The lock belongs to the demonstration of the former skill and mustn't hold up the new one.
    allowPlay();
    if (skill_) showSkill();
    else showNothing();
}

void UIMenu_Troop_SkillInfo::showNothing() {
    txt_SkillName->text = "";
    txt_Level->text = "";
    txt_GetCondition->text = "";
    txt_GetCondition->object()->setOn(false);
    current_->SetDescription("");
    txtTitle_MaxLevel->setOn(false);
    obj_NextData->setOn(false);
}

void UIMenu_Troop_SkillInfo::showSkill() {
    int level = skill_->Record_CurrentLevel();
    int last = skill_->BasicMaxLevel();
    bool isOwned = skill_->ID > 0;
    // An owned skill leaves this empty, which hides the line below.
    auto howToGet = isOwned ? "" : skill_->Attrs.Text(SkillAttr::Info);

    constexpr int sizeOfLast = 80;  // in percent
    txt_SkillName->text = skill_->Name();
    txt_Level->text = LevelText(level, last, sizeOfLast);
    txt_GetCondition->text = howToGet;
    txt_GetCondition->object()->setOn(!howToGet.empty());
    current_->SetDescription(SkillDescription(skill_->Code(), level));

    // Ownership doesn't matter here: the next level and its costs are also shown for a skill still
    // to be won, with a button that can't be pressed.
    bool hasNext = level < last;
    txtTitle_MaxLevel->setOn(!hasNext);
    obj_NextData->setOn(hasNext);
    next_->SetDescription(SkillDescription(skill_->Code(), level + 1));
    ShowNeeds(upgradeNeedItems_, group_UpgradeNeedItem, CostOf(NextNeedOf(*skill_)));
    btn_Upgrade->interactable = isOwned;
    ShowPayable(btn_Upgrade, CanUpgrade(*skill_));
}

void UIMenu_Troop_SkillInfo::upgradeEvent() {
    // An empty panel gets the same message as a skill that lacks something; the test for none
    // comes first, as CanUpgrade needs a skill.
    if (!skill_ || !CanUpgrade(*skill_)) UIWin_DialogSystem::Dialog_Center(Message::TrickNeedsMore);
    else if (MayPay(btn_Upgrade)) OnUpgradeSkill(skill_->ID);
}

// ---- the trick on its stage ----

void UIMenu_Troop_SkillInfo::Show() {
    IUserInterface::Show();
    skillShow_->Show();
    allowPlay();
}

void UIMenu_Troop_SkillInfo::Hide() {
    IUserInterface::Hide();
    skillShow_->Hide();
}

void UIMenu_Troop_SkillInfo::demonstrate() {
    if (!skill_) return;
    btn_SkillShow->interactable = false;
    float seconds = skillShow_->PlaySkill(skill_->Code());
    // PlaySkill tells how long it takes: after an answer of 2.5 the button comes back 2.5 seconds
    // later.
    schedule(&UIMenu_Troop_SkillInfo::allowPlay, seconds);
}

void UIMenu_Troop_SkillInfo::allowPlay() {
    // An early call must also stop the timer. Otherwise, with plays of 3 seconds begun at 0 and,
    // after a change of skill, at 2, the first timer would unlock the button at 3 instead of 5.
    cancel(&UIMenu_Troop_SkillInfo::allowPlay);
    btn_SkillShow->interactable = true;
}

void UIMenu_Troop_SkillInfo::PlayUpgradeEffect() {
    if (!skill_) return;
    auto icon = IconOf(skill_->Code());
    // Shows the level that skill_ has now, so the risen skill must be set first.
    effect_.Play(RootUI(), "uiEffect_Troop_SkillUp", skill_->Record_CurrentLevel(), icon);
}

}  // namespace pelagor
