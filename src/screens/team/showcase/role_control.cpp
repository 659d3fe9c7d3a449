#include "screens/team/showcase/role_control.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields MonoUI_Troop_RoleControl::fields{FIELDS(MonoUI_Troop_RoleControl, Sensitivity_Rotate, Sensitivity_Scale)};

void MonoUI_Troop_RoleControl::OnDrag(PointerData& data) {
    if (!isPinch_) OnRotateAngle(data.movement.x / unitOf(stage().input.screen) * Sensitivity_Rotate);
}

void MonoUI_Troop_RoleControl::OnPointerWheel(PointerData& data) { OnScaleSize(data.wheel * Input::wheelNotch * Sensitivity_Scale); }

void MonoUI_Troop_RoleControl::update() {
    auto touches = stage().input.touches;
    Box own = ownRect(*object());  // a thumb that rests elsewhere is no second finger
    std::erase_if(touches, [&](auto& touch) { return touch.over() || !own.has(toOwn(*object(), touch.position).xy()); });
    isPinch_ = touches.size() == 2 || (isPinch_ && !touches.empty());
    if (touches.size() != 2) {
        lastDistance_ = -1;
        return;
    }
    float distance = length(touches[1].position - touches[0].position) / unitOf(stage().input.screen);
    if (lastDistance_ >= 0) OnScaleSize((distance - lastDistance_) * Sensitivity_Scale);
    lastDistance_ = distance;
}

}  // namespace pelagor
