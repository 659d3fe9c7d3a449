#include "screens/team/showcase/role_show.h"

#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "data/data_center.h"
#include "engine/objects/stage.h"
#include "screens/team/showcase/role_control.h"

namespace pelagor {

// ---- in the scene ----

void UIObj_Troop_RoleShow::SetData(const RoleRef& role, bool reset, int actionType) {
    isPlayMotion_ = false;
    actionType_ = actionType;
    RoleModelCell->SetData(role);
    DefaultAngle_ = camera_->SetDataRole(role ? role->ModelCode() : 0, target_, actionType == Action::Attack2);
    if (reset) SetRoleSize(StartSize);
    SetRoleRotation(reset ? 0 : RoleRotation_);
}

void UIObj_Troop_RoleShow::Hide() {
    camera_->PlayIdel();
    isPlayMotion_ = false;
    RoleModelCell->object()->setOn(false);
}

void UIObj_Troop_RoleShow::PlayMotion() {
    if (!canMove()) return;
    if (actionType_ == Action::Attack2) SetRoleRotation(0);  // the camera rides to where his face is then
    isPlayMotion_ = true;
    auto end = [this] { isPlayMotion_ = false; };
    auto play = [this] { return RoleModelCell->PlayAttack(actionType_); };
    if (actionType_ == Action::Attack2) camera_->PlayAttack2(bind(this, end), bind(this, play));
    else camera_->PlayAttack1(bind(this, end), bind(this, play));
}

void UIObj_Troop_RoleShow::SetRoleRotation(float angle) {
    RoleRotation_ = std::fmod(angle, 360.0f);
    RoleModelCell->object()->rotation = Quat::euler({0, DefaultAngle_ + RoleRotation_, 0});
}

void UIObj_Troop_RoleShow::AddRoleRotation(float angle) {
    if (canMove()) SetRoleRotation(RoleRotation_ + angle);
}

void UIObj_Troop_RoleShow::AddRoleSize(float value) {
    if (canMove()) SetRoleSize(std::clamp(RoleModelCell->object()->scale.x + value, MinSize, MaxSize));
}

// ---- on the screen ----

void UI_Troop_RoleShow::Initial() {
    RoleSnapshot_ = screenOver<UIObj_Troop_RoleShow>(stage().findInScene("UIObj_Troop_RoleShow"));
    for (int star = 1; star <= lastStar; ++star) {
        toggle_Stars_[star] = child("toggle_Star_" + std::to_string(star));
        on(toggle_Stars_[star]->OnChange, [this, star](bool on) { if (on) ShowStar(star, false); });
    }
    Ref<MonoUI_Troop_RoleControl> control = child("btn_RoleMain");
    control->OnRotateAngle = bind(&*RoleSnapshot_, &UIObj_Troop_RoleShow::AddRoleRotation);
    control->OnScaleSize = bind(&*RoleSnapshot_, &UIObj_Troop_RoleShow::AddRoleSize);
    onClick("btn_RoleMain", [this, control] { if (!control->IsPinch()) RoleSnapshot_->PlayMotion(); });
}

// The lists tell of the same one again whenever something has changed.
void UI_Troop_RoleShow::SetData(RoleRef role) {
    bool isSame = role && role_ && role->ID == role_->ID && role->Code() == role_->Code();
    role_ = std::move(role);
    if (!role_ || isSame) return;
    int own = role_->ID > 0 ? role_->Phase() : 0;
    for (int star = 1; star <= lastStar; ++star) {
        findUi<Image>(toggle_Stars_[star]->object(), "img_Star")->sprite = star == own ? "03_btn_TroopStar" : "03_btn_TroopStar_Gray";
        toggle_Stars_[star]->setSilently(star == std::max(own, 1));
    }
    ShowStar(std::max(own, 1), true);
}

void UI_Troop_RoleShow::ShowStar(int star, bool reset) {
    if (!role_ || !visualsOf(*role_).contains(star)) return;
    CurrentStar_ = star;
    ShowRole(reset);
    OnChangeStar(star);
}

// The second attack comes with the second star.
void UI_Troop_RoleShow::ShowRole(bool reset) {
    if (!role_) return;
    bool hasAttack = CurrentStar_ > 1 || DesignatedActionType_ != Action::Attack2;
    int action = hasAttack ? DesignatedActionType_ : Action::Attack1;
    RoleSnapshot_->SetData(data().Tables.BasicSoldiers.GetRole(visualsOf(*role_)[CurrentStar_]), reset, action);
    txtTitle_NoModel->setOn(!hasAttack);
    txt_GetCondition->text = hasAttack && role_->ID <= 0 ? role_->Info() : "";
    txt_GetCondition->object()->setOn(!txt_GetCondition->text->empty());
}

void UI_Troop_RoleShow::SetAction(int actionType) {
    DesignatedActionType_ = actionType;
    ShowRole(false);
}

void UI_Troop_RoleShow::Show() {
    IUserInterface::Show();
    RoleSnapshot_->Show();
}

void UI_Troop_RoleShow::Hide() {
    IUserInterface::Hide();
    RoleSnapshot_->Hide();
}

}  // namespace pelagor
