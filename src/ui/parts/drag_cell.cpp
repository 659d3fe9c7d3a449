/*
 * Moves a copy of a card under one finger and reports the hits below it. The two kinds of card
 * differ in what leads to PickUp: a hold that lasts for Seconds, or a first movement that
 * GetCondition accepts. From there Carry follows the movements, and Drop or letGo ends them
 * through PutDown. dragStatus_ tells the handlers whether a gesture is the card's own or belongs
 * to the parents. Initial must have set canvas_ before, since place and the casts use it.
 */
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

// True ends the caller's handling: while finger 0 carries the card, events of finger 1 must not
// touch dragStatus_.
bool IDragCell::PassesBy(PointerKind kind, PointerData& data) {
    if (!carries_ || data.finger == finger_) return false;
    bool scrolls = data.dragged && data.dragged != object();
    if (scrolls) PassOn(kind, data);  // or else the list would wait for the drag's end for ever
    return true;
}

bool IDragCell::PickUp(int finger, Vec2 at) {
    Build_DragCell();
    if (!rect_DragCell) return false;

    carries_ = true;
    finger_ = finger;
    place(at);
    SetBlocksRaycasts(rect_DragCell, false);  // what counts lies below it

    auto motion = rect_DragCell->getOrAdd<Mono_Animation>();
    // Relative to the copy's own scale: 0.5 grows to 0.6.
    motion->Change_Scale(rect_DragCell->scale * copyScale, pickUpTime, Easing::SineOut);
    return true;
}

void IDragCell::PutDown() {
    // Cleared before Release_DragCell, so a call that comes back here through disabled ends at
    // once and the copy is released once.
    if (!std::exchange(carries_, false)) return;
    Release_DragCell();
    rect_DragCell = {};
}

// The copy moves on whole pixels: its parts keep their sizes then, and needn't be drawn anew on the way.
void IDragCell::place(Vec2 finger) {
    Vec2 onCanvas = ScreenToCanvasPosition(*canvas_->object(), onPixel(finger));
    moveTo(*rect_DragCell, onCanvas + Offset);
}

void IDragCell::Carry(const PointerData& data) {
    // letGo leaves dragStatus_ alone; after it, the empty rect_DragCell is what keeps the rest of
    // the gesture from carrying on, here and in Drop.
    if (!rect_DragCell) return letGo();
    place(data.position);
    results_ = castOnto(canvas_, data.position);
    DragIngEvent();
}

void IDragCell::Drop(const PointerData& data) {
    dragStatus_ = ENUM_DragStatus::None;
    if (!rect_DragCell) return letGo();
    // PutDown comes first, so DragEndEvent finds fresh results_ but no rect_DragCell any more.
    PutDown();
    results_ = castOnto(canvas_, data.position);
    DragEndEvent();
}

// Ends the drag without dropping the card anywhere. The rest of the gesture means nothing.
void IDragCell::letGo() {
    if (!carries_) return;
    PutDown();
    // The empty list lets DragIngEvent take back what it lit up; DragEndEvent isn't called.
    results_.clear();
    DragIngEvent();
}

// ---- cards that are held ----

void IMonoUI_DragCell::OnPointerDown(PointerData& data) {
    if (PassesBy(Down, data)) return;
    dragStatus_ = ENUM_DragStatus::None;
    if (!CanDarg()) return PassOn(Down, data);

    holds_ = data.finger;
    cancel(&IMonoUI_DragCell::held);  // which another finger may have begun
    schedule(&IMonoUI_DragCell::held, Seconds);
}

// Runs Seconds after the press. The position is read anew from the input, as the finger may have
// moved; one that has left picks nothing up.
void IMonoUI_DragCell::held() {
    auto& touches = stage().input.touches;
    auto touch = std::ranges::find(touches, holds_, &Touch::finger);
    if (touch == touches.end()) return;
    if (PickUp(holds_, touch->position)) dragStatus_ = ENUM_DragStatus::StartDrag;
}

void IMonoUI_DragCell::passOnAtOnce(PointerKind kind, PointerData& data) {
    // Moving or lifting before the time is up means a scroll or a tap, and the card mustn't rise
    // in the middle of it.
    cancel(&IMonoUI_DragCell::held);
    PassOn(kind, data);
}

void IMonoUI_DragCell::OnPointerUp(PointerData& data) {
    if (PassesBy(Up, data)) return;
    if (dragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(Up, data);
    if (dragStatus_ == ENUM_DragStatus::Draging) return;  // OnEndDrag follows

    // Held but never dragged: the card goes back and DragEndEvent isn't called.
    dragStatus_ = ENUM_DragStatus::None;
    PutDown();
}

void IMonoUI_DragCell::OnBeginDrag(PointerData& data) {
    if (PassesBy(BeginDrag, data)) return;
    if (dragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(BeginDrag, data);
    if (dragStatus_ == ENUM_DragStatus::Draging) return logError("OnBeginDrag: this must not happen while dragging");

    dragStatus_ = ENUM_DragStatus::Draging;
}

void IMonoUI_DragCell::OnDrag(PointerData& data) {
    if (PassesBy(Drag, data)) return;
    if (dragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(Drag, data);
    if (dragStatus_ == ENUM_DragStatus::StartDrag)
        return logError("OnDrag: this must not happen at the start of a drag");

    Carry(data);
}

void IMonoUI_DragCell::OnEndDrag(PointerData& data) {
    if (PassesBy(EndDrag, data)) return;
    if (dragStatus_ == ENUM_DragStatus::None) return passOnAtOnce(EndDrag, data);
    if (dragStatus_ == ENUM_DragStatus::StartDrag)
        return logError("OnEndDrag: this must not happen at the start of a drag");

    Drop(data);
}

// ---- cards that are pulled ----

void IMonoUI_DragWayCell::OnBeginDrag(PointerData& data) {
    if (PassesBy(BeginDrag, data)) return;
    dragStatus_ = ENUM_DragStatus::None;
    if (!CanDarg() || !GetCondition(data)) return PassOn(BeginDrag, data);

    if (!PickUp(data.finger, data.position)) return;
    MakeBlocker(*rect_DragCell, copyOrder);
    dragStatus_ = ENUM_DragStatus::Draging;
}

void IMonoUI_DragWayCell::OnDrag(PointerData& data) {
    if (PassesBy(Drag, data)) return;
    if (dragStatus_ == ENUM_DragStatus::Draging) Carry(data);
    else PassOn(Drag, data);
}

void IMonoUI_DragWayCell::OnEndDrag(PointerData& data) {
    if (PassesBy(EndDrag, data)) return;
    if (dragStatus_ == ENUM_DragStatus::Draging) Drop(data);
    else PassOn(EndDrag, data);
}

// Whether a pull goes roughly this way: nobody pulls quite straight.
static bool leads(float along, float across) { return 5 * std::abs(along) > std::abs(across); }

// Movement (30, -10) picks the card up, since 5 * 10 > 30; (60, -10) doesn't, and goes to the
// parents.
bool IMonoUI_DragWayCell_Bottom::GetCondition(const PointerData& data) {
    return data.movement.y < 0 && leads(data.movement.y, data.movement.x);
}
// Both directions count, and a slanted pull such as (10, 10) passes here as well as in the
// vertical test.
bool IMonoUI_DragWayCell_Horizontal::GetCondition(const PointerData& data) {
    return leads(data.movement.x, data.movement.y);
}
bool IMonoUI_DragWayCell_Vertical::GetCondition(const PointerData& data) {
    return leads(data.movement.y, data.movement.x);
}

}  // namespace pelagor
