#include "ui/parts/drag_cell.h"

#include "base/log.h"
#include "engine/objects/stage.h"
#include "engine/pictures/painter.h"
#include "engine/screens/layout.h"
#include "ui/parts/animation.h"
#include "ui/parts/blocker.h"
#include "ui/rectangles.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

using enum PointerKind;

constexpr int copyOrder = 25;        // above the canvas
constexpr float copyScale = 1.2f;    // a card that is picked up comes nearer
constexpr float pickUpTime = 0.1f;

void IDragCell::Initial() { Initial(GetTopmostCanvas(object())); }

bool IDragCell::passesBy(PointerKind kind, PointerData& data) {
    if (!carries_ || data.finger == finger_) return false;
    bool scrolls = data.dragged && data.dragged != object();
    if (scrolls) passOn(kind, data);  // or else the list would wait for its end for ever
    return true;
}

bool IDragCell::pickUp(int finger, Vec2 at) {
    Build_DragCell();
    if (!rect_DragCell) return false;
    carries_ = true;
    finger_ = finger;
    place(at);
    SetBlocksRaycasts(rect_DragCell, false);  // what counts lies below it
    rect_DragCell->getOrAdd<Mono_Animation>()->Change_Scale(rect_DragCell->scale * copyScale, pickUpTime, Easing::SineOut);
    return true;
}

void IDragCell::putDown() {
    if (!std::exchange(carries_, false)) return;
    Release_DragCell();
    rect_DragCell = {};
}

// On whole pixels: its parts keep their sizes then, and needn't be drawn anew on the way.
void IDragCell::place(Vec2 finger) { moveTo(*rect_DragCell, ScreenToCanvasPosition(*canvas->object(), onPixel(finger)) + Offset); }

void IDragCell::carry(const PointerData& data) {
    if (!rect_DragCell) return letGo();
    place(data.position);
    results = castOnto(canvas, data.position);
    DragIngEvent();
}

void IDragCell::drop(const PointerData& data) {
    DragStatus_ = ENUM_DragStatus::None;
    if (!rect_DragCell) return letGo();
    putDown();
    results = castOnto(canvas, data.position);
    DragEndEvent();
}

// The rest of the gesture means nothing.
void IDragCell::letGo() {
    if (!carries_) return;
    putDown();
    results.clear();
    DragIngEvent();
}

// ---- by holding it ----

void IMonoUI_DragCell::OnPointerDown(PointerData& data) {
    if (passesBy(Down, data)) return;
    DragStatus_ = ENUM_DragStatus::None;
    if (!CanDarg()) return passOn(Down, data);
    holds_ = data.finger;
    cancel(&IMonoUI_DragCell::held);  // by another finger
    schedule(&IMonoUI_DragCell::held, Seconds);
}

void IMonoUI_DragCell::held() {
    auto& touches = stage().input.touches;
    auto touch = std::ranges::find(touches, holds_, &Touch::finger);
    if (touch != touches.end() && pickUp(holds_, touch->position)) DragStatus_ = ENUM_DragStatus::StartDrag;
}

void IMonoUI_DragCell::passOnAtOnce(PointerKind kind, PointerData& data) {
    cancel(&IMonoUI_DragCell::held);
    passOn(kind, data);
}

void IMonoUI_DragCell::OnPointerUp(PointerData& data) {
    if (passesBy(Up, data)) return;
    if (DragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(Up, data);
    if (DragStatus_ == ENUM_DragStatus::Draging) return;  // its end follows
    DragStatus_ = ENUM_DragStatus::None;
    putDown();
}

void IMonoUI_DragCell::OnBeginDrag(PointerData& data) {
    if (passesBy(BeginDrag, data)) return;
    if (DragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(BeginDrag, data);
    if (DragStatus_ == ENUM_DragStatus::Draging) return logError("OnBeginDrag: this must not happen while dragging");
    DragStatus_ = ENUM_DragStatus::Draging;
}

void IMonoUI_DragCell::OnDrag(PointerData& data) {
    if (passesBy(Drag, data)) return;
    if (DragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(Drag, data);
    if (DragStatus_ == ENUM_DragStatus::StartDrag) return logError("OnDrag: this must not happen at the start of a drag");
    carry(data);
}

void IMonoUI_DragCell::OnEndDrag(PointerData& data) {
    if (passesBy(EndDrag, data)) return;
    if (DragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(EndDrag, data);
    if (DragStatus_ == ENUM_DragStatus::StartDrag) return logError("OnEndDrag: this must not happen at the start of a drag");
    drop(data);
}

// ---- by pulling it ----

void IMonoUI_DragWayCell::OnBeginDrag(PointerData& data) {
    if (passesBy(BeginDrag, data)) return;
    DragStatus_ = ENUM_DragStatus::None;
    if (!CanDarg() || !GetCondition(data)) return passOn(BeginDrag, data);
    if (!pickUp(data.finger, data.position)) return;
    makeBlocker(*rect_DragCell, copyOrder);
    DragStatus_ = ENUM_DragStatus::Draging;
}

void IMonoUI_DragWayCell::OnDrag(PointerData& data) {
    if (passesBy(Drag, data)) return;
    if (DragStatus_ == ENUM_DragStatus::Draging) carry(data);
    else passOn(Drag, data);
}

void IMonoUI_DragWayCell::OnEndDrag(PointerData& data) {
    if (passesBy(EndDrag, data)) return;
    if (DragStatus_ == ENUM_DragStatus::Draging) drop(data);
    else passOn(EndDrag, data);
}

// Nobody pulls quite straight.
static bool leads(float along, float across) { return 5 * std::abs(along) > std::abs(across); }

bool IMonoUI_DragWayCell_Bottom::GetCondition(const PointerData& data) {
    return data.movement.y < 0 && leads(data.movement.y, data.movement.x);
}
bool IMonoUI_DragWayCell_Horizontal::GetCondition(const PointerData& data) { return leads(data.movement.x, data.movement.y); }
bool IMonoUI_DragWayCell_Vertical::GetCondition(const PointerData& data) { return leads(data.movement.y, data.movement.x); }

}  // namespace pelagor
