/*
 * Shows the chosen hero in the scene and joins him to the controls that lie over him. A hero
 * handed to SetData passes through showStar and showRole to the object in the scene, which sets
 * the model and asks the camera for the angle to stand in. Turning and sizing go from the
 * control's events straight to that object. Initial has to run first, since it finds the object
 * and fills the toggles that the rest uses.
 */
#include "screens/team/showcase/role_show.h"

#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "data/data_center.h"
#include "engine/objects/stage.h"
#include "screens/team/showcase/role_control.h"

namespace pelagor {

// ---- in the scene ----

void UIObj_Troop_RoleShow::SetData(const RoleRef& role, bool reset, int actionType) {
    // SetDataRole below breaks off a running attack, and its end is then not called. If the flag
    // weren't cleared here, canMove() would stay false.
    isPlayMotion_ = false;
    actionType_ = actionType;
    roleModelCell_->SetData(role);

    int model = role ? role->ModelCode() : 0;
    defaultAngle_ = camera_->SetDataRole(model, target_, actionType == Action::Attack2);
    if (reset) setRoleSize(StartSize);
    // Set again even without a reset, as defaultAngle_ may be new: with 30 from the camera and 20
    // from the player he stands at 50.
    setRoleRotation(reset ? 0 : roleRotation_);
}

void UIObj_Troop_RoleShow::Hide() {
    camera_->PlayIdel();
    isPlayMotion_ = false;
    roleModelCell_->object()->setOn(false);
}

void UIObj_Troop_RoleShow::PlayMotion() {
    if (!canMove()) return;

    bool isSecond = actionType_ == Action::Attack2;
    if (isSecond) setRoleRotation(0);  // the camera rides to where his face is then
    isPlayMotion_ = true;

    auto end = [this] { isPlayMotion_ = false; };
    auto play = [this] { return roleModelCell_->PlayAttack(actionType_); };
    if (isSecond) camera_->PlayAttack2(bind(this, end), bind(this, play));
    else camera_->PlayAttack1(bind(this, end), bind(this, play));
}

void UIObj_Troop_RoleShow::setRoleRotation(float angle) {
    // The sign is kept: 370 becomes 10, and -370 becomes -10.
    roleRotation_ = std::fmod(angle, 360.0f);
    roleModelCell_->object()->rotation = Quat::euler({0, defaultAngle_ + roleRotation_, 0});
}

void UIObj_Troop_RoleShow::AddRoleRotation(float angle) {
    if (canMove()) setRoleRotation(roleRotation_ + angle);
}

void UIObj_Troop_RoleShow::AddRoleSize(float value) {
    if (!canMove()) return;
    // All three axes have the same scale, so x speaks for them. From 1.95, a step of 0.1 ends at
    // 2.
    float size = roleModelCell_->object()->scale.x + value;
    setRoleSize(std::clamp(size, MinSize, MaxSize));
}

// ---- on the screen ----

void UI_Troop_RoleShow::Initial() {
    roleSnapshot_ = ScreenOver<UIObj_Troop_RoleShow>(stage().findInScene("UIObj_Troop_RoleShow"));

    for (int star = 1; star <= LastStar; ++star) {
        toggle_Stars_[star] = child("toggle_Star_" + std::to_string(star));
        on(toggle_Stars_[star]->OnChange, [this, star](bool on) { if (on) showStar(star, false); });
    }

    Ref<MonoUI_Troop_RoleControl> control = child("btn_RoleMain");
    control->OnRotateAngle = bind(&*roleSnapshot_, &UIObj_Troop_RoleShow::AddRoleRotation);
    control->OnScaleSize = bind(&*roleSnapshot_, &UIObj_Troop_RoleShow::AddRoleSize);
    onClick("btn_RoleMain", [this, control] { if (!control->IsPinch()) roleSnapshot_->PlayMotion(); });
}

// The lists tell of the same hero again whenever something has changed. Then he stays as the player has turned him.
void UI_Troop_RoleShow::SetData(RoleRef role) {
    // role_ is replaced even when the hero is the same, so later calls read the newer record.
    // After an empty role nobody counts as the same, and the next hero is reset.
    bool isSame = role && role_ && role->ID == role_->ID && role->Code() == role_->Code();
    role_ = std::move(role);
    if (!role_ || isSame) return;

    // With an ID of 0 or less no star is bright, yet the first toggle is on. With phase 3 the
    // third star is both.
    int own = role_->ID > 0 ? role_->Phase() : 0;
    int shown = std::max(own, 1);
    for (int star = 1; star <= LastStar; ++star) {
        auto& toggle = toggle_Stars_[star];
        auto sign = findUi<Image>(toggle->object(), "img_Star");
        sign->sprite = star == own ? "03_btn_TroopStar" : "03_btn_TroopStar_Gray";
        toggle->setSilently(star == shown);
    }
    showStar(shown, true);
}

void UI_Troop_RoleShow::showStar(int star, bool reset) {
    if (!role_ || !VisualsOf(*role_).contains(star)) return;
    currentStar_ = star;
    showRole(reset);
    OnChangeStar(star);
}

// The second attack comes with the second star.
void UI_Troop_RoleShow::showRole(bool reset) {
    if (!role_) return;

    // At star 1 with Attack2 chosen, he strikes with Attack1 instead, the title appears and the
    // hint on getting him stays empty.
    bool hasAttack = currentStar_ > 1 || designatedActionType_ != Action::Attack2;
    int action = hasAttack ? designatedActionType_ : Action::Attack1;
    int code = VisualsOf(*role_)[currentStar_];
    roleSnapshot_->SetData(Data().Tables.BasicSoldiers.GetRole(code), reset, action);

    auto howToGet = hasAttack && role_->ID <= 0 ? role_->Info() : "";
    txtTitle_NoModel->setOn(!hasAttack);
    txt_GetCondition->text = howToGet;
    txt_GetCondition->object()->setOn(!howToGet.empty());
}

void UI_Troop_RoleShow::SetAction(int actionType) {
    // Kept even while there is no hero: the next one is shown with it.
    designatedActionType_ = actionType;
    showRole(false);
}

void UI_Troop_RoleShow::Show() {
    IUserInterface::Show();
    roleSnapshot_->Show();
}

void UI_Troop_RoleShow::Hide() {
    IUserInterface::Hide();
    roleSnapshot_->Hide();
}

}  // namespace pelagor
