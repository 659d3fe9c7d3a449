// What an object of the scene can do. Everything here is called by the stage, in the order of the frame.
//
// A constructor only sets values and looks up children: assets hold components too, and those never live. Whatever
// others notice begins in created().
#pragma once
#include "base/delegate.h"
#include "base/fields.h"
#include "engine/objects/routine.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

class Object;
struct Element;
struct Operations;

struct PointerListener {};  // base of all that a component can hear of finger and mouse, see pointer.h

// A child as a component finds it; it becomes whatever kind the member asks for.
struct Found {
    Ref<Object> object;
    operator Ref<Object>() const { return object; }
    template <class T> operator Ref<T>() const;  // the first component of that kind
};

// What is known of a kind of components: the turns it takes in a frame and, once registered, what assets say about it.
struct ComponentKind {
    enum Turn { Update, Animate, LateUpdate, Turns };
    bool takes[Turns] = {};
    std::string_view name = {};
    Ref<Component> (*attach)(Object&) = nullptr;
    const Fields* fields = nullptr;  // what assets may set and copies take over
    const Operations* operations = nullptr;
};

class Component : public Living {
public:
    using BlankWhenNone = void;

    Component();  // the object is known from here on, so members may look things up as they are made
    Ref<Object> object() const { return object_; }

    bool isOn() const { return on_; }
    void setOn(bool on);
    bool running() const { return running_; }  // switched on, and its object active in the scene
    void remove();                             // from its object; it may do so itself
    const ComponentKind& kind() const { return *kind_; }

    // Runs its first step now; on an inactive object nothing runs, and the answer is none. Routines end silently when
    // the object goes off; switching off only the component leaves them running.
    Ref<Running> start(Routine routine);
    void stopRoutines();

    // Calls back after so many game seconds, then at each interval if there is one. This is a routine like any other.
    template <class C> void schedule(void (C::*operation)(), float delay, float interval = 0) {
        schedule(bind(static_cast<C*>(this), operation), delay, interval);
    }
    template <class C> void cancel(void (C::*operation)()) { cancel(bind(static_cast<C*>(this), operation)); }

    // Ref<Text> txt_Name = child("txt_Name");
    Found child(std::string_view name) const;

    // onClick("btn_Buy", &Store::Buy), onClick("btn_Buy", &Store::Buy, 3) or onClick("btn_Buy", [this] { … })
    template <class Op, class... Bound> void onClick(std::string_view name, Op op, Bound... bound) {
        listen(name, bind(selfFor(op), op, bound...));
    }
    template <class E, class Op, class... Bound> void on(E& event, Op op, Bound... bound) {
        event += bind(selfFor(op), op, bound...);
    }

    void touch();  // something changed that the layout or the picture depends on

    virtual void created() {}        // once, when its object is first active; until then, none of the others is called
    virtual void enabled() {}        // each time running() becomes true; in a new tree, after all of it was created
    virtual void started() {}        // once, in the frame that follows: its maker hands over data in between
    virtual void update() {}
    virtual void animate() {}        // the turn of everything that moves by itself: after updates and routines
    virtual void lateUpdate() {}
    virtual void disabled() {}
    virtual void destroyed() {}      // everything still reads as alive
    virtual void focusChanged(bool /*focused*/) {}
    virtual void paused(bool /*paused*/) {}
    virtual void quitting() {}
    virtual void shape(Element&) const {}  // changes how its object and all below it look and react on the screen

private:
    // This component as the class whose operation, or whose event, takes the call.
    template <class M, class C> C* selfFor(M C::*) { return static_cast<C*>(this); }
    Component* selfFor(const auto&) { return this; }

    void listen(std::string_view button, Delegate<void()> then);
    void schedule(Delegate<void()> then, float delay, float interval);
    void cancel(const Delegate<void()>& then);

    friend class Object;
    friend class Stage;
    void create();  // when its object is active for the first time
    void settle();  // tells enabled() or disabled() when the answer of running() changes
    void enable();
    void disable();
    bool end();     // true if destroyed() was due

    // What a callback throws is logged, and the frame goes on.
    template <class F> void tell(const char* what, const F& call) {
        try {
            std::invoke(call, *this);
        } catch (...) {
            complain(what);
        }
    }
    void complain(const char* what) const;

    Ref<Object> object_;
    static constexpr ComponentKind unknown_{};
    const ComponentKind* kind_ = &unknown_;
    enum : std::uint8_t { Made, Created, Ended } state_ = Made;
    bool on_ = true, running_ = false, started_ = false;
};

// Kinds that leave a turn as it is cost nothing in a frame. (A private override can't be named, so it counts as one.)
template <class T> concept IdleUpdate = std::same_as<decltype(&T::update), void (Component::*)()>;
template <class T> concept IdleAnimate = std::same_as<decltype(&T::animate), void (Component::*)()>;
template <class T> concept IdleLateUpdate = std::same_as<decltype(&T::lateUpdate), void (Component::*)()>;
template <class T> inline ComponentKind kindOf{.takes = {!IdleUpdate<T>, !IdleAnimate<T>, !IdleLateUpdate<T>}};

// A value that the layout or the picture depends on: setting another one marks its object.
template <class T> class Shown {
public:
    explicit Shown(Component* owner, T value = {}) : value_(std::move(value)), owner_(owner) {}
    Shown(const Shown&) = delete;
    Shown& operator=(T value) {
        if (value_ == value) return *this;
        value_ = std::move(value);
        owner_->touch();
        return *this;
    }
    Shown& operator=(const Shown& other) { return *this = other.value_; }
    Shown& operator+=(const T& more) { return *this = value_ + more; }
    operator const T&() const { return value_; }
    const T& operator*() const { return value_; }
    const T* operator->() const { return &value_; }
    friend bool operator==(const Shown& a, const T& b) { return a.value_ == b; }

private:
    T value_;  // must stand first: field tables take a Shown<T> for a T
    Component* owner_;
};
template <class T> inline constexpr Type typeOf<Shown<T>> = typeOf<T>;

std::vector<std::string>& missingChildren();  // "object: name" of each look-up that failed, for the test of all screens

}  // namespace pelagor
