/*
 * Turns drags, the wheel and two fingers into events for rotating and scaling; what they move is
 * up to the listeners. update tracks the pinch, and OnDrag keeps still meanwhile.
 */
#include "screens/team/showcase/role_control.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields MonoUI_Troop_RoleControl::fields{FIELDS(MonoUI_Troop_RoleControl, Sensitivity_Rotate, Sensitivity_Scale)};

void MonoUI_Troop_RoleControl::OnDrag(PointerData& data) {
    if (!isPinch_) OnRotateAngle(data.movement.x / unitOf(stage().input.screen) * Sensitivity_Rotate);
}

void MonoUI_Troop_RoleControl::OnPointerWheel(PointerData& data) {
    OnScaleSize(data.wheel * Input::wheelNotch * Sensitivity_Scale);
}

// A thumb that rests elsewhere is no second finger.
std::vector<Touch> MonoUI_Troop_RoleControl::fingers() const {
    Box own = ownRect(*object());
    auto isElsewhere = [&](const Touch& touch) { return !own.has(toOwn(*object(), touch.position).xy()); };

    auto touches = stage().input.touches;
    std::erase_if(touches, [&](const Touch& touch) { return touch.over() || isElsewhere(touch); });
    return touches;
}

void MonoUI_Troop_RoleControl::update() {
    auto touches = fingers();
    bool areTwo = touches.size() == 2;
    // A pinch lasts until the last finger is lifted, so the one that remains doesn't turn the
    // figure.
    isPinch_ = areTwo || (isPinch_ && !touches.empty());
    // Forgetting the distance lets the next pinch start afresh, without a jump.
    if (!areTwo) return lastDistance_.reset();

    float distance = length(touches[1].position - touches[0].position) / unitOf(stage().input.screen);
    // The first frame just notes the distance. From 1.0 to 1.2 at a sensitivity of 2 gives 0.4.
    if (lastDistance_) OnScaleSize((distance - *lastDistance_) * Sensitivity_Scale);
    lastDistance_ = distance;
}

}  // namespace pelagor
