/*
 * Turns drags and double presses into calls on the map's camera. The way dragged adds up here
 * until InputMove() reports that it has used it.
 */
#include "screens/world_map/camera_control.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/backdrop.h"

namespace pelagor {

const Fields MonoUI_CameraControl::fields{FIELDS(MonoUI_CameraControl, interval)};

void MonoUI_CameraControl::OnDrag(PointerData& data) {
    bool isBehindWindow = !allAbove<Backdrop>(data.hit.object).empty();
    if (isBehindWindow) return;  // another finger has opened the window, which speaks of what is in view

    differInputPosition_ = differInputPosition_ + data.movement / unitOf(stage().input.screen);
    bool isUsed = mapCamera_->InputMove(differInputPosition_);
    if (isUsed) differInputPosition_ = {};
}

void MonoUI_CameraControl::OnPointerClick(PointerData& data) {
    if (data.dragged) return;

    double now = stage().realTime();
    bool isSecond = now < lastClick_ + interval;
    // The second press of a pair clears the time, so a quick third press starts a new pair instead
    // of completing another one.
    lastClick_ = isSecond ? never : now;
    if (isSecond) mapCamera_->FocusFarArea(mapCamera_->FocusID());
}

}  // namespace pelagor
