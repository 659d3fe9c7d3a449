// A role who stands in a scene behind a screen: moves, strikes when tapped, and swings while it is chosen. Or one whom
// a camera shows in a picture on a screen.
//
//     auto cell = findUi<OBJ_RoleModelCell>(scene, "obj_RoleModelCell");
//     cell->SetData(Data().PlayerSoldiers.GetRole(id));
//     cell->SetFocus(true);
//
//     auto snapshot = UIObj_RoleSnapshot::Create(nullptr, 1024, 1024);
//     snapshot->RoleModelCell->SetData(role);
//     rimg_Main->texture = snapshot->RenderCamera->texture;      // until snapshot->DestroyMe()
#pragma once
#include "battle/role.h"
#include "config/heroes/models.h"
#include "engine/objects/pointer.h"
#include "engine/pictures/camera.h"
#include "ui/user_interface.h"

namespace pelagor {

class OBJ_RoleModelCell : public Component, public IPointerClick {
public:
    using RoleRef = std::shared_ptr<const Data_Role>;

    bool UseUIDisplay = false;                 // as large as Scriptable_SizeRole wants its kind on screens
    static const Fields fields;
    Event<> OnClick;

    void SetData(const RoleRef& role);         // in place of the one who stands there; null leaves the place empty
    IRole* Role() const { return role_; }
    bool Focused() const { return isFocused_; }
    void SetFocus(bool isFocused);

    float PlayAttack(int action = Action::Attack1);  // how many seconds it takes
    void PlayIdle();
    void PlayStop();                           // as it stands, without moving any more
    void ChangeColor(Color color);
    void OnCellClickEvent();

    // Makes a role who stands on that object, and ends with it. The battle's scene knows how.
    static inline IRole* (*GenerateRole)(const RoleRef& role, Object& place) = nullptr;

private:
    void enabled() override { PlayIdle(); }
    void OnPointerClick(PointerData&) override { OnCellClickEvent(); }
    void swing();
    void holdStill();
    void freeze();

    Ref<Object> place_;                        // on which the role stands
    Ref<IRole> role_;
    bool isFocused_ = false;
};

class UIObj_RoleSnapshot : public IUserInterface {
public:
    static Ref<UIObj_RoleSnapshot> Create(Object* parent, int width, int height);  // without a parent, in the scene

    Ref<OBJ_RoleModelCell> RoleModelCell = child("obj_RoleModelCell");
    Ref<Camera> RenderCamera = child("RenderCamera");
    Vec3 StartPosition, DirectionInterval;     // of the first snapshot, and from each to the next
    void SetIndexPosition(int index) { object()->position = StartPosition + DirectionInterval * float(index); }
    void SetRoleRotation(float angle) { RoleModelCell->object()->rotation = Quat::euler({0, angle, 0}); }
};

}  // namespace pelagor
