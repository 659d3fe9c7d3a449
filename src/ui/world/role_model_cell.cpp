/*
 * Keeps at most one role standing on an object that is made once and reused, and forwards moves,
 * colour and swing to it. SetData replaces the role; without one, moves and colours are ignored.
 * Focus is remembered apart from the role, so a newcomer takes over the swing.
 */
#include "ui/world/role_model_cell.h"

#include "battle/behaviour/controller.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera_picture.h"
#include "ui/rectangles.h"
#include "ui/world/role_size.h"
#include "ui/world/swing_model.h"

namespace pelagor {

const Fields OBJ_RoleModelCell::fields{FIELDS(OBJ_RoleModelCell, UseUIDisplay)};

void OBJ_RoleModelCell::SetData(const RoleRef& role) {
    // A role with the same code stays untouched, even if its other data differ. Null doesn't count
    // as there, so it clears the place.
    bool isThere = role && role_ && role_->RoleCode() == role->Code();
    if (isThere) return;

    if (role_) role_->DestroyMe();
    role_ = nullptr;
    // The swing belongs to the place, which outlives the role, so it has to be ended separately.
    holdStill();
    if (!role) return;

    if (!place_) place_ = stage().create("Role", object());
    place_->rotation = Quat::euler({0, 180, 0});  // towards who looks at the cell
    if (UseUIDisplay) {
        auto& sizes = SizeRoleHandler_ForUI::Instance();
        place_->scale = Vec3(sizes.GetUISize(role->ModelCode()));
        place_->position = sizes.GetUIOffset(role->ModelCode());
    }
    role_ = GenerateRole(role, *place_);

    constexpr int ownLayer = 28;
    // Has to follow GenerateRole, so that the new role's objects get the layer, too.
    ChangeLayersRecursively(object(), ownLayer);  // so that it is drawn finely: who looks at a single role is near
    // Schedules the swing anew, since holdStill has ended the former one.
    if (isFocused_) SetFocus(true);
}

// ---- what it does ----

float OBJ_RoleModelCell::PlayAttack(int action) {
    if (!role_) return 0;
    role_->Controller->ChangeToAttackCode(action);

    // An action without a motion in the table still goes to the controller, but counts as 0
    // seconds.
    auto* motion = role_->ModelInfo->ActionTable.Node(action);
    return motion ? role_->BodyProxy->RoleView().MotionLength(*motion) : 0;
}

void OBJ_RoleModelCell::PlayIdle() { if (role_) role_->Controller->ChangeToIdle(); }

void OBJ_RoleModelCell::PlayStop() {
    PlayIdle();
    // Idle comes first and the stop in a later call; freeze checks role_ again, since the role may
    // be gone by then.
    schedule(&OBJ_RoleModelCell::freeze, 0);
}

void OBJ_RoleModelCell::freeze() { if (role_) role_->Controller->ChangeToStopMotion(); }
void OBJ_RoleModelCell::ChangeColor(Color color) { if (role_) role_->Show(&RoleViewBase::ChangeBodyColor, color); }

void OBJ_RoleModelCell::OnCellClickEvent() {
    // A tap without focus only raises OnClick; a tap with focus strikes first.
    if (isFocused_) PlayAttack();
    OnClick();
}

// ---- while it is chosen ----

void OBJ_RoleModelCell::SetFocus(bool isFocused) {
    isFocused_ = isFocused;
    // Cancelled in both cases: repeated calls leave one swing pending, and focus lost within the
    // half second starts none.
    cancel(&OBJ_RoleModelCell::swing);
    if (isFocused) schedule(&OBJ_RoleModelCell::swing, 0.5f);
    else holdStill();
}

void OBJ_RoleModelCell::swing() { if (role_) place_->getOrAdd<Mono_SwingModelHandler>()->SwingModel(); }
void OBJ_RoleModelCell::holdStill() { if (auto swings = place_->get<Mono_SwingModelHandler>()) swings->StopSwing(); }

// ---- in a picture ----

Ref<UIObj_RoleSnapshot> UIObj_RoleSnapshot::Create(Object* parent, int width, int height) {
    auto made = stage().instantiate("obj_RoleSnapshot", parent);
    auto snapshot = ScreenOver<UIObj_RoleSnapshot>(made);
    if (!snapshot) return {};

    snapshot->RenderCamera->texture = std::make_shared<CameraPicture>(width, height);
    // Has to be set before SetData, which reads it only while it places a role.
    snapshot->RoleModelCell->UseUIDisplay = true;
    return snapshot;
}

}  // namespace pelagor
