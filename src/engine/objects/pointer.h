// How finger and mouse reach the things on the screen and in the scene.
//
// An event goes to the hit object or its nearest ancestor with a running handler of that kind, and there to all such
// handlers. A component handles a kind by being one of the interfaces below.
#pragma once
#include "engine/objects/object.h"

#include <array>
#include <vector>

namespace pelagor {

class Camera;
class Canvas;
class Input;
struct Touch;

float dragStart();  // pixels that a press may slip before it becomes a drag

struct Hit {
    Ref<Object> object;
    Vec3 point;           // in the world; on a canvas, the pixel
    float distance = 0;   // from the camera
    float depth = 0;      // of the camera: what a higher one shows is in front. On a canvas: infinite
    Ref<Camera> camera;   // none on an overlay canvas

    bool isOnCanvas() const { return std::isinf(depth); }
};
bool isInFront(const Hit& a, const Hit& b);

struct PointerData {
    int finger = 0;
    int button = 0;       // 0 is the primary one
    Vec2 position;        // in pixels
    Vec2 movement;        // since the last event; for the first one of a drag, since the press
    float wheel = 0;
    Ref<Camera> camera;   // under which it was pressed; none on an overlay canvas
    Hit hit;              // may be overwritten before the event is sent on
    Ref<Object> pressed;  // got the press
    Ref<Object> dragged;  // took the drag, maybe from another object that passed it on
};

enum class PointerKind { Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag, Wheel };

struct IPointerEnter : PointerListener { virtual void OnPointerEnter(PointerData&) = 0; };
struct IPointerExit : PointerListener { virtual void OnPointerExit(PointerData&) = 0; };
struct IPointerDown : PointerListener { virtual void OnPointerDown(PointerData&) = 0; };
struct IPointerUp : PointerListener { virtual void OnPointerUp(PointerData&) = 0; };
struct IPointerClick : PointerListener { virtual void OnPointerClick(PointerData&) = 0; };
struct IBeginDrag : PointerListener { virtual void OnBeginDrag(PointerData&) = 0; };
struct IDrag : PointerListener { virtual void OnDrag(PointerData&) = 0; };
struct IEndDrag : PointerListener { virtual void OnEndDrag(PointerData&) = 0; };
struct IPointerWheel : PointerListener { virtual void OnPointerWheel(PointerData&) = 0; };

Ref<Object> handlerOf(Object* object, PointerKind kind);  // the object or its nearest ancestor that handles it

// Sends the event to the nearest object that handles it, and returns that object.
Ref<Object> sendUp(Object* object, PointerKind kind, PointerData& data);

std::vector<Hit> castAll(Vec2 position);                         // everything under a pixel, what is in front first
std::vector<Hit> castOnto(const Canvas* canvas, Vec2 position);  // only what stands on this very canvas

// Finds what lies under a pixel elsewhere than on a canvas: one for each camera whose scene can be touched.
class Caster : public Component {
public:
    virtual void cast(Vec2 position, std::vector<Hit>& hits) const = 0;
    void enabled() override;
    void disabled() override;
};

// Decides for its object, and all below, whether a pixel inside its rectangle is hit.
struct IHitFilter { virtual bool catches(Vec2 pixel) const = 0; };

// Keeps presses to itself: the body of a window doesn't click the backdrop behind it.
class PressStop : public Component, public IPointerClick {
public:
    void OnPointerClick(PointerData&) override {}
};

// Handlers that code adds to an object of any kind. It takes every kind of event, heard or not, but
// leaves the wheel to the list that it may stand in.
class EventTrigger : public Component,
                     public IPointerEnter, public IPointerExit, public IPointerDown, public IPointerUp,
                     public IPointerClick, public IBeginDrag, public IDrag, public IEndDrag {
public:
    Event<PointerData&>& operator[](PointerKind kind) { return events_[size_t(kind)]; }

    void OnPointerEnter(PointerData& data) override { events_[size_t(PointerKind::Enter)](data); }
    void OnPointerExit(PointerData& data) override { events_[size_t(PointerKind::Exit)](data); }
    void OnPointerDown(PointerData& data) override { events_[size_t(PointerKind::Down)](data); }
    void OnPointerUp(PointerData& data) override { events_[size_t(PointerKind::Up)](data); }
    void OnPointerClick(PointerData& data) override { events_[size_t(PointerKind::Click)](data); }
    void OnBeginDrag(PointerData& data) override { events_[size_t(PointerKind::BeginDrag)](data); }
    void OnDrag(PointerData& data) override { events_[size_t(PointerKind::Drag)](data); }
    void OnEndDrag(PointerData& data) override { events_[size_t(PointerKind::EndDrag)](data); }

private:
    std::array<Event<PointerData&>, 8> events_;
};

// One finger's way over the screen, as events.
class Finger {
public:
    explicit Finger(int id) { data_.finger = id; }
    int id() const { return data_.finger; }
    Vec2 position() const { return data_.position; }
    bool drags() const { return dragging_; }
    bool isOverControl() const;

    void moveTo(Vec2 position);
    void press(bool mayClick);  // or else it may only drag
    void drag();
    void release(bool clicks);
    void leave();
    void wheel(float notches);

private:
    void comeTo(const Hit& hit);
    void beginDrag(Vec2 way);

    PointerData data_;
    Vec2 pressedAt_;
    std::vector<Ref<Object>> over_;  // the hit object and all above it
    Ref<Object> dragTo_;
    bool dragging_ = false;
};

class Pointers {
public:
    static constexpr double doubleClick = 0.4;  // seconds from the end of the first press to the second one

    void send(Input& input);  // what the fingers did since the last step

private:
    Finger& fingerWith(int id);
    bool mayClick(Vec2 position);
    void follow(const Touch& touch, Input& input);
    void hover(Input& input);

    std::vector<Finger> fingers_;
    int pressed_ = 0;        // the id of what the last press could click
    int seen_ = 0;           // the same, or what lay behind a clear sheet
    Vec2 pressedAt_;
    double secondTill_ = 0;  // another press there may be the second half of a double click
};

}  // namespace pelagor
