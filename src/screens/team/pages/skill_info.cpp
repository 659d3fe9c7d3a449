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
    current_ = screenOver<UIToolbar_Troop_SkillDesc>(child("scroll_SkillDesc").object);
    next_ = screenOver<UIToolbar_Troop_SkillDesc>(child("scroll_NextSkillDesc").object);
    on(btn_Upgrade->OnClick, &UIMenu_Troop_SkillInfo::UpgradeEvent);
    coverFeature(child("btn_Upgrade_Lock"), skillLock);
    SkillShow_ = screenOver<UIObj_Troop_SkillShow>(stage().findInScene("UIObj_Troop_SkillShow"));
    on(btn_SkillShow->OnClick, &UIMenu_Troop_SkillInfo::PlaySkill);
    SetData(nullptr);
}

void UIMenu_Troop_SkillInfo::SetData(SkillRef skill) {
    skill_ = std::move(skill);
    CanPlay();
    int level = skill_ ? skill_->Record_CurrentLevel() : 0, last = skill_ ? skill_->BasicMaxLevel() : 0;
    obj_NextData->setOn(level < last);
    txtTitle_MaxLevel->setOn(skill_ && level >= last);
    txt_SkillName->text = skill_ ? skill_->Name() : "";
    txt_Level->text = "";
    txt_GetCondition->text = skill_ && skill_->ID <= 0 ? skill_->attrs.text(SkillAttr::Info) : "";
    txt_GetCondition->object()->setOn(!txt_GetCondition->text->empty());
    current_->SetDescription("");
    if (!skill_) return;

    txt_Level->text = levelText(level, last, 80);
    current_->SetDescription(skillDescription(skill_->Code(), level));
    next_->SetDescription(skillDescription(skill_->Code(), level + 1));
    showNeeds(upgradeNeedItems_, group_UpgradeNeedItem, costOf(nextNeed(*skill_)));
    btn_Upgrade->interactable = skill_->ID > 0;
    showPayable(btn_Upgrade, canUpgrade(*skill_));
}

void UIMenu_Troop_SkillInfo::UpgradeEvent() {
    if (skill_ && canUpgrade(*skill_)) OnUpgradeSkill(skill_->ID);
    else UIWin_DialogSystem::Dialog_Center(Message::TrickNeedsMore);
}

// ---- how it is done ----

void UIMenu_Troop_SkillInfo::Show() {
    IUserInterface::Show();
    SkillShow_->Show();
    CanPlay();
}

void UIMenu_Troop_SkillInfo::Hide() {
    IUserInterface::Hide();
    SkillShow_->Hide();
}

void UIMenu_Troop_SkillInfo::PlaySkill() {
    if (!skill_) return;
    btn_SkillShow->interactable = false;
    schedule(&UIMenu_Troop_SkillInfo::CanPlay, SkillShow_->PlaySkill(skill_->Code()));
}

void UIMenu_Troop_SkillInfo::CanPlay() {
    cancel(&UIMenu_Troop_SkillInfo::CanPlay);
    btn_SkillShow->interactable = true;
}

void UIMenu_Troop_SkillInfo::PlayUpgradeEffect() {
    if (skill_) effect_.Play(RootUI(), "uiEffect_Troop_SkillUp", skill_->Record_CurrentLevel(), iconOf(skill_->Code()));
}

}  // namespace pelagor
