// A card that the player picks up and drops elsewhere. A copy of it follows the finger; the screen hears what lies
// below, to light up a place while it is dragged, and to fill it in the end. Drags that aren't meant for the card go on
// to its parents, so that the list it stands in still scrolls.
//
//     class UI_TroopCard_Drag : public IMonoUI_DragWayCell_Bottom {
//         void Build_DragCell() override { rect_DragCell = stage().instantiate(object(), canvas->object()); }
//         void Release_DragCell() override { stage().destroy(rect_DragCell); }
//         void DragIngEvent() override { place_ = placeIn(results); … }  // no hits at all: light nothing up
//         void DragEndEvent() override { … }
//     };
//
// A card that is hidden or ends in the middle of a drag, or a player who turns to another program, drops nothing.
#pragma once
#include "engine/objects/pointer.h"
#include "engine/screens/controls.h"

#include <vector>

namespace pelagor {

// The first T below the finger, from the front: what is hit there, or what holds that.
template <class T> Ref<T> FirstBelow(const std::vector<Hit>& hits) {
    for (auto& hit : hits)
        if (auto all = allAbove<T>(hit.object); !all.empty()) return all.front();
    return {};
}

class IDragCell : public Component, public IBeginDrag, public IDrag, public IEndDrag {
public:
    Vec2 Offset;                           // of the copy from the finger

    // To be called once, before any drag. The copy flies over the outermost canvas, or over the given one.
    void Initial();
    virtual void Initial(Ref<Canvas> canvas) { canvas_ = canvas; }

protected:
    virtual bool CanDarg() { return true; }
    virtual void Build_DragCell() {}       // makes the copy, below the canvas. None: no drag
    virtual void Release_DragCell() {}     // ends the copy, and whatever marks the card
    virtual void DragIngEvent() {}
    virtual void DragEndEvent() {}

    Ref<Canvas> canvas_;
    Ref<Object> rect_DragCell;             // the copy
    std::vector<Hit> results_;             // below the finger, from the front; the card itself may be among them

    enum class ENUM_DragStatus { None, StartDrag, Draging };
    ENUM_DragStatus dragStatus_ = ENUM_DragStatus::None;

    bool PickUp(int finger, Vec2 at);      // says whether there is a copy now
    bool PassesBy(PointerKind kind, PointerData& data);  // true while another finger carries the card
    void PutDown();
    void Carry(const PointerData& data);
    void Drop(const PointerData& data);
    void PassOn(PointerKind kind, PointerData& data) { sendUp(object()->parent(), kind, data); }

private:
    void place(Vec2 finger);
    void letGo();
    void disabled() override { letGo(); }
    void focusChanged(bool focused) override { if (!focused) letGo(); }

    bool carries_ = false;
    int finger_ = 0;
};

// A card that is picked up by holding it for a moment.
class IMonoUI_DragCell : public IDragCell, public IPointerDown, public IPointerUp {
public:
    float Seconds = 0.15f;

    void OnPointerDown(PointerData& data) override;
    void OnPointerUp(PointerData& data) override;
    void OnBeginDrag(PointerData& data) override;
    void OnDrag(PointerData& data) override;
    void OnEndDrag(PointerData& data) override;

private:
    void held();
    void passOnAtOnce(PointerKind kind, PointerData& data);
    int holds_ = 0;  // the finger that holds the card
};

// A card that is picked up by pulling it in the right direction. Nothing else reacts while it is in the air.
class IMonoUI_DragWayCell : public IDragCell {
public:
    void OnBeginDrag(PointerData& data) override;
    void OnDrag(PointerData& data) override;
    void OnEndDrag(PointerData& data) override;

protected:
    virtual bool GetCondition(const PointerData& data) = 0;  // whether the drag's first movement picks the card up
};

class IMonoUI_DragWayCell_All : public IMonoUI_DragWayCell {
    bool GetCondition(const PointerData&) override { return true; }
};
class IMonoUI_DragWayCell_Bottom : public IMonoUI_DragWayCell {
    bool GetCondition(const PointerData& data) override;
};
class IMonoUI_DragWayCell_Horizontal : public IMonoUI_DragWayCell {
    bool GetCondition(const PointerData& data) override;
};
class IMonoUI_DragWayCell_Vertical : public IMonoUI_DragWayCell {
    bool GetCondition(const PointerData& data) override;
};

}  // namespace pelagor
