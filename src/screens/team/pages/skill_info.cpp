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
    skillShow_ = ScreenOver<UIObj_Troop_SkillShow>(stage().findInScene("UIObj_Troop_SkillShow"));
    on(btn_SkillShow->OnClick, &UIMenu_Troop_SkillInfo::playSkill);
    SetData(nullptr);
}

void UIMenu_Troop_SkillInfo::SetData(SkillRef skill) {
    skill_ = std::move(skill);
    canPlay();
    int level = skill_ ? skill_->Record_CurrentLevel() : 0, last = skill_ ? skill_->BasicMaxLevel() : 0;
    obj_NextData->setOn(level < last);
    txtTitle_MaxLevel->setOn(skill_ && level >= last);
    txt_SkillName->text = skill_ ? skill_->Name() : "";
    txt_Level->text = "";
    txt_GetCondition->text = skill_ && skill_->ID <= 0 ? skill_->attrs.Text(SkillAttr::Info) : "";
    txt_GetCondition->object()->setOn(!txt_GetCondition->text->empty());
    current_->SetDescription("");
    if (!skill_) return;

    txt_Level->text = LevelText(level, last, 80);
    current_->SetDescription(SkillDescription(skill_->Code(), level));
    next_->SetDescription(SkillDescription(skill_->Code(), level + 1));
    ShowNeeds(upgradeNeedItems_, group_UpgradeNeedItem, CostOf(NextNeedOf(*skill_)));
    btn_Upgrade->interactable = skill_->ID > 0;
    ShowPayable(btn_Upgrade, CanUpgrade(*skill_));
}

void UIMenu_Troop_SkillInfo::upgradeEvent() {
    if (!skill_ || !CanUpgrade(*skill_)) UIWin_DialogSystem::Dialog_Center(Message::TrickNeedsMore);
    else if (MayPay(btn_Upgrade)) OnUpgradeSkill(skill_->ID);
}

// ---- how it is done ----

void UIMenu_Troop_SkillInfo::Show() {
    IUserInterface::Show();
    skillShow_->Show();
    canPlay();
}

void UIMenu_Troop_SkillInfo::Hide() {
    IUserInterface::Hide();
    skillShow_->Hide();
}

void UIMenu_Troop_SkillInfo::playSkill() {
    if (!skill_) return;
    btn_SkillShow->interactable = false;
    schedule(&UIMenu_Troop_SkillInfo::canPlay, skillShow_->PlaySkill(skill_->Code()));
}

void UIMenu_Troop_SkillInfo::canPlay() {
    cancel(&UIMenu_Troop_SkillInfo::canPlay);
    btn_SkillShow->interactable = true;
}

void UIMenu_Troop_SkillInfo::PlayUpgradeEffect() {
    if (skill_) effect_.Play(RootUI(), "uiEffect_Troop_SkillUp", skill_->Record_CurrentLevel(), IconOf(skill_->Code()));
}

}  // namespace pelagor
