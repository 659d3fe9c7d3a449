// What a press can mean beside a click: held, held on and on, twice in a row,
// or nothing here, but something for the objects above.
#pragma once
#include "engine/objects/operations.h"
#include "engine/objects/pointer.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

// A long press explains a thing, a short one uses it. What opens on the long press has to close on onUp, which comes
// whatever ends the press. A long press that ends over the thing is a short one, too.
class ButtonStayLongPress : public Component, public IPointerDown, public IPointerClick, public IPointerUp,
                            public IPointerExit {
public:
    ENUM_UIAudio_Effect UIAudioEffect = ENUM_UIAudio_Effect::Default;
    float HoldTime = 0.25f;  // 0: there is no long press
    StoredEvent<> onDownPress, onShortPress, onLongPress, onUp;
    static const Fields fields;

    void OnPointerDown(PointerData& data) override;
    void OnPointerClick(PointerData& data) override;
    void OnPointerUp(PointerData& data) override { if (data.button == 0) end(); }
    void OnPointerExit(PointerData& data) override {
        if (data.button == 0) cancel(&ButtonStayLongPress::onLongPressEvent);
    }

private:
    void onLongPressEvent();
    void end();
    void disabled() override { if (isDown_) end(); }
    bool isDown_ = false;
};

// Steps on while it is held, slowly enough to stop at the right number. The click that ends such a hold doesn't count.
class ButtonLongPress : public Component, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    float HoldTime = 0.25f;  // before the first step
    float Interval = 0.12f;  // from each step to the next
    StoredEvent<> onLongPress;
    static const Fields fields;

    bool TakesClick() { return !std::exchange(hasStepped_, false); }
    void Stop() { cancel(&ButtonLongPress::onLongPressEvent); }  // until it is pressed anew

    void OnPointerDown(PointerData& data) override;
    void OnPointerUp(PointerData& data) override { if (data.button == 0) Stop(); }
    void OnPointerExit(PointerData&) override { Stop(); }

private:
    void onLongPressEvent();
    void disabled() override { Stop(); }
    bool hasStepped_ = false;
};

// Spare: tells one press from two in a row. It waits a moment for the second one.
class ButtonDoublePress : public Component, public IPointerClick {
public:
    float doubleClickTimeLimit = 0.25f;
    StoredEvent<bool> onClick;  // whether it was a double press
    static const Fields fields;

    void OnPointerClick(PointerData&) override;
    void update() override;

private:
    void enabled() override;
    void decide(bool isDouble);
    int clickCount_ = 0;
    double since_ = 0;
};

Routine WaitWhileSeen(float seconds);  // waits for so much of Stage::seenTime

// What comes up by itself, under a finger that is still busy with something else,
// takes no press before it has been seen for a moment.
class LatePresses : public Component, public IHitFilter {
public:
    float Delay = 0.7f;
    static const Fields fields;
    bool catches(Vec2) const override { return isReady_; }

private:
    void enabled() override;
    void disabled() override { waiting_->stop(); }
    Routine wait();
    bool isReady_ = false;
    Ref<Running> waiting_;
};

// Spare: hands events on to the objects above, so that a thing in a list doesn't keep the list from scrolling.
class ExecuteEventParents : public Component, public IPointerDown, public IPointerUp, public IPointerClick,
                            public IBeginDrag, public IDrag, public IEndDrag, public IPointerEnter,
                            public IPointerExit {
public:
    enum Enum_Events {
        None = 0, PointerDown = 1, PointerUp = 2, PointerClick = 4, BeginDrag = 8, Drag = 16, EndDrag = 32,
        PointerEnter = 64, PointerExit = 128
    };
    int Event_Type = None;  // which events to hand on; the others end here
    static const Fields fields;

    void OnPointerDown(PointerData& data) override { pass(PointerDown, PointerKind::Down, data); }
    void OnPointerUp(PointerData& data) override { pass(PointerUp, PointerKind::Up, data); }
    void OnPointerClick(PointerData& data) override { pass(PointerClick, PointerKind::Click, data); }
    void OnBeginDrag(PointerData& data) override { pass(BeginDrag, PointerKind::BeginDrag, data); }
    void OnDrag(PointerData& data) override { pass(Drag, PointerKind::Drag, data); }
    void OnEndDrag(PointerData& data) override { pass(EndDrag, PointerKind::EndDrag, data); }
    void OnPointerEnter(PointerData& data) override { pass(PointerEnter, PointerKind::Enter, data); }
    void OnPointerExit(PointerData& data) override { pass(PointerExit, PointerKind::Exit, data); }

private:
    void pass(Enum_Events event, PointerKind kind, PointerData& data) {
        if (Event_Type & event) sendUp(object()->parent(), kind, data);
    }
};

}  // namespace pelagor
