// The chosen hero, alive on his page. He can be turned, comes nearer, strikes when he is tapped, and shows himself with each of
// his stars.
#pragma once
#include "screens/team/showcase/showcase_camera.h"
#include "screens/team/troop_rules.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

// Where he stands in the scene.
class UIObj_Troop_RoleShow : public IUserInterface {
public:
    static constexpr float StartSize = 1.5f, MinSize = 1, MaxSize = 2;

    // Nobody is shown with none. With `reset` he stands as he came, and otherwise as the player has turned the one before him.
    void SetData(const RoleRef& role, bool reset, int actionType);
    void PlayMotion();
    void AddRoleRotation(float angle);
    void AddRoleSize(float value);
    void Show() override { RoleModelCell->object()->setOn(true); }
    void Hide() override;

private:
    bool canMove() const { return RoleModelCell->Role() && !isPlayMotion_; }
    void SetRoleRotation(float angle);
    void SetRoleSize(float size) { RoleModelCell->object()->scale = Vec3(size); }

    Ref<OBJ_RoleModelCell> RoleModelCell = child("obj_RoleModelCell");
    Ref<Object> target_ = child("Target");  // that the camera looks at while he strikes
    Ref<AnimationStateController> camera_ = object()->parent()->get<AnimationStateController>();
    int actionType_ = Action::Attack1;
    bool isPlayMotion_ = false;
    float DefaultAngle_ = 0;           // in which his strike is seen best
    float RoleRotation_ = 0;           // from there, as the player has turned him
};

// What lies over him on the screen.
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
    void ShowStar(int star, bool reset);
    void ShowRole(bool reset);

    RoleRef role_;
    int CurrentStar_ = 1;
    int DesignatedActionType_ = Action::Attack1;
    Ref<Toggle> toggle_Stars_[lastStar + 1];
    Ref<Object> txtTitle_NoModel = child("txtTitle_NoModel");
    Ref<Text> txt_GetCondition = child("txt_GetCondition");  // how he comes aboard
    Ref<UIObj_Troop_RoleShow> RoleSnapshot_;
};

}  // namespace pelagor
