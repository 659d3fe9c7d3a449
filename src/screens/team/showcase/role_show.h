// The chosen hero, alive on his page. He can be turned, comes nearer, strikes when he is tapped, and shows himself with
// each of his stars.
#pragma once
#include "screens/team/showcase/showcase_camera.h"
#include "screens/team/troop_rules.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

// The place in the scene where the hero stands.
class UIObj_Troop_RoleShow : public IUserInterface {
public:
    static constexpr float StartSize = 1.5f, MinSize = 1, MaxSize = 2;

    // Without a role nobody is shown. With `reset` he stands as he came, otherwise as the last one had been turned.
    void SetData(const RoleRef& role, bool reset, int actionType);
    void PlayMotion();
    void AddRoleRotation(float angle);
    void AddRoleSize(float value);
    void Show() override { roleModelCell_->object()->setOn(true); }
    void Hide() override;

private:
    bool canMove() const { return roleModelCell_->Role() && !isPlayMotion_; }
    void setRoleRotation(float angle);
    void setRoleSize(float size) { roleModelCell_->object()->scale = Vec3(size); }

    Ref<OBJ_RoleModelCell> roleModelCell_ = child("obj_RoleModelCell");
    Ref<Object> target_ = child("Target");  // that the camera looks at while he strikes
    Ref<AnimationStateController> camera_ = object()->parent()->get<AnimationStateController>();
    int actionType_ = Action::Attack1;
    bool isPlayMotion_ = false;
    float defaultAngle_ = 0;  // in which his strike is seen best
    float roleRotation_ = 0;  // from there, as the player has turned him
};

// The controls that lie over the hero on the screen.
class UI_Troop_RoleShow : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Troop_RoleShow";
    Event<int> OnChangeStar;  // he is shown as he looks with that one

    void Initial() override;
    void SetData(RoleRef role);
    void SetAction(int actionType);  // that he shows when he is tapped
    void Show() override;
    void Hide() override;

private:
    void showStar(int star, bool reset);
    void showRole(bool reset);

    RoleRef role_;
    int currentStar_ = 1;
    int designatedActionType_ = Action::Attack1;
    Ref<Toggle> toggle_Stars_[LastStar + 1];
    Ref<Object> txtTitle_NoModel = child("txtTitle_NoModel");
    Ref<Text> txt_GetCondition = child("txt_GetCondition");  // how he comes aboard
    Ref<UIObj_Troop_RoleShow> roleSnapshot_;
};

}  // namespace pelagor
