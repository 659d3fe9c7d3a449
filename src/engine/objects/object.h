// A named thing in a scene: a tree of children, a place, and components that make it do something.
#pragma once
#include "engine/objects/geometry.h"
#include "engine/objects/kinds.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

class Scene;

// Where a screen element sits in its parent, in units of the 1920 x 1080 reference screen.
struct Rect {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 position;        // of the pivot, from the anchors
    Vec2 sizeDelta;       // beyond the span of the anchors
    float fit = 1;        // automatic placement shrinks what has too little room
    bool placed = false;  // by the asset or by code: automatic placement leaves it alone
    Vec2 shift;           // of its entrance: where it is seen, not where it stands
    float swell = 1;      // the same for its size
    static const Fields fields;

    // What automatic placement remembers. Where a place or size isn't the one it gave last, code has chosen another
    // since.
    struct Laid {
        Vec2 position, size;         // given last
        Vec2 fixed;                  // the size that code chose; 0 where it left the choice
        Vec2 inner;                  // the size in which all below was arranged
        Vec2 room{-1, -1}, natural;  // measured last: in so much room it asked for this size
        Vec2 grow;                   // its share of room that is left over
        bool once = false;           // it had a size before
        bool isTight = false;        // more room would change the size that it asks for
        long pass = 0;               // in which it was measured
    } laid;

    Box in(const Box& parent) const {
        Vec2 span = (anchorMax - anchorMin) * parent.size;
        Vec2 size = span + sizeDelta;
        return {parent.corner + anchorMin * parent.size + span * pivot + position - size * pivot, size};
    }
};

class Object final : public Living {
public:
    using BlankWhenNone = void;

    Object() = default;
    explicit Object(std::string name);
    ~Object() override;

    const std::string& name() const { return name_; }
    void rename(std::string name) { name_ = std::move(name); }
    int id() const { return id_; }  // never used twice in a run

    bool isOn() const { return on_; }
    bool active() const { return active_; }  // on, and so is everything above it, in a scene
    void setOn(bool on);

    Ref<Object> parent() const { return parent_; }
    Ref<Scene> scene() const;  // none for an asset
    const std::vector<std::unique_ptr<Object>>& children() const { return children_; }
    int index() const;
    void moveTo(int index);  // among its siblings; later ones are in front
    void moveToFront() { moveTo(INT32_MAX); }
    Ref<Object> addChild(std::string name);
    void setParent(Object* parent, bool keepsPlace = false);  // none: to the top of the active scene

    template <class T, class... Args> Ref<T> add(Args&&... args);
    template <class T> Ref<T> get() const;  // first in stored order; derived kinds and interfaces count
    template <class T> Ref<T> getOrAdd() {
        auto found = get<T>();
        return found ? found : add<T>();
    }
    const std::vector<std::unique_ptr<Component>>& components() const { return components_; }

    void touch();  // its layout must be looked at again
    bool stale() const { return stale_; }
    bool freshen() { return std::exchange(stale_, false); }  // when it is laid out; says whether it was stale

    // A screen element stands where its rect says; everything else where its position says. Both turn and scale.
    Rect rect;
    Vec3 position;
    Quat rotation;
    Vec3 scale{1, 1, 1};

    std::uint8_t layer = 0;
    std::string tag;

private:
    friend class Component;
    friend class Stage;
    friend class Hosting;

    std::vector<std::unique_ptr<Object>>& siblings() const;
    std::unique_ptr<Object> leave();
    void join(std::unique_ptr<Object> self, Object* parent, Scene* scene);  // as the last one; self is this very object
    void settle();  // after a change of place or flag: tells all below what they now are, parents first
    void mark(std::vector<Ref<Component>>& changed);
    static void tell(const std::vector<Ref<Component>>& changed);
    void take(std::unique_ptr<Component> component, const ComponentKind& kind);
    bool end();  // tells all below, parents first; true if any component had yet to hear it
    void bury();
    void catchPointers();  // what listens can be hit, even if it was only a decoration before

    std::string name_;
    int id_ = 0;
    bool on_ = true, active_ = false, dying_ = false, stale_ = true;
    Object* parent_ = nullptr;
    Scene* scene_ = nullptr;  // of a root
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
};

// Tells a component under construction which object it stands on.
class Hosting {
public:
    explicit Hosting(Object* host) : outer_(current) { current = host; }
    ~Hosting() { current = outer_; }
    static inline Object* current = nullptr;

private:
    Object* outer_;
};

template <class T, class... Args> Ref<T> Object::add(Args&&... args) {
    std::unique_ptr<T> made;
    {
        Hosting host(this);
        made = std::make_unique<T>(std::forward<Args>(args)...);
    }

    Ref<T> ref = made.get();
    take(std::move(made), kindOf<T>);
    if constexpr (std::is_base_of_v<PointerListener, T>) catchPointers();
    return ref;
}

template <class T> Ref<T> Object::get() const {
    for (auto& component : components_)
        if (auto* found = as<T>(*component)) return {found, component->life()};
    return {};
}

template <class T> Found::operator Ref<T>() const { return object->get<T>(); }

// ---- look-ups: names are exact; the start itself always counts, then what is below it, depth first ----

enum class Among {
    Active,      // none below a start that isn't active
    SwitchedOn,  // the same, as if the start were active: for one that isn't shown yet
    All
};

Ref<Object> findChild(Object* start, std::string_view name, Among among = Among::Active);
Ref<Object> childAt(Object* start, std::string_view path);  // "a/b", inactive ones included
Ref<Object> childAt(Object* start, int index);

// The first T whose object has the name.
template <class T> Ref<T> findUi(Object* start, std::string_view name, Among among = Among::Active);
template <class T> std::vector<Ref<T>> allBelow(Object* start, Among among = Among::Active);
template <class T> Ref<T> getBelow(Object* start, Among among = Among::Active) {
    auto all = allBelow<T>(start, among);
    return all.empty() ? Ref<T>() : all.front();
}
template <class T> std::vector<Ref<T>> allAbove(Object* start);  // the start, then its active ancestors upwards

// ---- the same for every kind ----

inline bool isAmong(const Object& child, Among among) {
    return among == Among::All || (among == Among::Active ? child.active() : child.isOn());
}
template <class F> void eachBelow(Object* start, Among among, const F& use) {
    if (!start) return;
    use(*start);
    for (auto& child : start->children())
        if (isAmong(*child, among)) eachBelow(child.get(), among, use);
}
template <class T> std::vector<Ref<T>> allBelow(Object* start, Among among) {
    std::vector<Ref<T>> all;
    eachBelow(start, among, [&](Object& o) {
        for (auto& c : o.components())
            if (auto* found = as<T>(*c)) all.push_back({found, c->life()});
    });
    return all;
}
template <class T> std::vector<Ref<T>> allAbove(Object* start) {
    std::vector<Ref<T>> all;
    for (Object* o = start; o; o = o->parent())
        if (o == start || o->active())
            for (auto& c : o->components())
                if (auto* found = as<T>(*c)) all.push_back({found, c->life()});
    return all;
}
template <class T> Ref<T> findUi(Object* start, std::string_view name, Among among) {
    if (!start) return {};
    if (start->name() == name)
        if (auto found = start->get<T>()) return found;
    for (auto& child : start->children())
        if (isAmong(*child, among))
            if (auto found = findUi<T>(child.get(), name, among)) return found;
    return {};
}

}  // namespace pelagor
