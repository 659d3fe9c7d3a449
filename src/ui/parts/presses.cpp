/*
 * For long presses, pointer-down starts a timer, and letting go, leaving or being disabled cancels
 * it. ButtonDoublePress counts clicks instead and decides in update(), while LatePresses refuses
 * presses until its routine has waited long enough.
 */
#include "ui/parts/presses.h"

#include "engine/objects/stage.h"
#include "engine/screens/controls.h"

namespace pelagor {

const Fields ButtonStayLongPress::fields{
    FIELDS(ButtonStayLongPress, UIAudioEffect, HoldTime, onDownPress, onShortPress, onLongPress, onUp)};
const Fields ButtonLongPress::fields{FIELDS(ButtonLongPress, HoldTime, Interval, onLongPress)};
const Fields ButtonDoublePress::fields{FIELDS(ButtonDoublePress, doubleClickTimeLimit, onClick)};
const Fields LatePresses::fields{FIELDS(LatePresses, Delay)};
const Fields ExecuteEventParents::fields{FIELDS(ExecuteEventParents, Event_Type)};

// ---- long or short ----

void ButtonStayLongPress::OnPointerDown(PointerData& data) {
    if (data.button != 0) return;
    // Tells disabled() that a press is still open and that onUp is owed.
    isDown_ = true;
    onDownPress();
    if (HoldTime > 0) schedule(&ButtonStayLongPress::onLongPressEvent, HoldTime);
}

void ButtonStayLongPress::OnPointerClick(PointerData& data) {
    if (data.button != 0) return;
    auto sound = UIAudioEffect;  // the press may end this component
    onShortPress();
    PlaySound(sound);
}

void ButtonStayLongPress::onLongPressEvent() {
    auto sound = UIAudioEffect;
    onLongPress();
    PlaySound(sound);
}

void ButtonStayLongPress::end() {
    // Cancelled before onUp, so that no long press can follow the end of the press.
    cancel(&ButtonStayLongPress::onLongPressEvent);
    isDown_ = false;
    onUp();
}

void ButtonLongPress::OnPointerDown(PointerData& data) {
    if (data.button != 0) return;
    // A hold whose click was never asked about must not swallow the click of this press.
    hasStepped_ = false;
    // With the default times, steps come 0.25, 0.37 and 0.49 seconds after the press, and so on.
    schedule(&ButtonLongPress::onLongPressEvent, HoldTime, Interval);
}

void ButtonLongPress::onLongPressEvent() {
    hasStepped_ = true;
    onLongPress();
}

// ---- once or twice ----

void ButtonDoublePress::OnPointerClick(PointerData&) {
    if (!object()->get<Button>()->running()) return;
    // The limit runs from the first click; a second one doesn't stretch it.
    if (++clickCount_ == 1) since_ = stage().gameTime();
}

void ButtonDoublePress::enabled() { since_ = stage().gameTime(); }

void ButtonDoublePress::update() {
    // Several clicks before one update make a single double press. A lone click is held back until
    // the limit has passed.
    if (clickCount_ >= 2) decide(true);
    else if (clickCount_ == 1 && stage().gameTime() - since_ >= doubleClickTimeLimit) decide(false);
}

void ButtonDoublePress::decide(bool isDouble) {
    clickCount_ = 0;
    onClick(isDouble);
}

// ---- presses that have to wait ----

Routine WaitWhileSeen(float seconds) {
    for (double end = stage().seenTime() + seconds; stage().seenTime() < end;) co_await nextFrame();
}

// The wait begins anew each time. disabled() stops the old one, which could otherwise set isReady_
// too early.
void LatePresses::enabled() {
    isReady_ = false;
    waiting_ = start(wait());
}

Routine LatePresses::wait() {
    co_await WaitWhileSeen(Delay);
    isReady_ = true;
}

}  // namespace pelagor
