/*
 * Keeps the tree of objects and leads their components through life: created once, when first
 * active, then enabled and disabled as switches and parents change, and destroyed on removal.
 * setOn(), setParent() and take() end in Object::settle(), which compares what should run with
 * what does and calls only where they differ. Such calls may remove components or objects, so
 * these are held by Ref and checked again afterwards. touch() marks an object and its parents as
 * stale and stops at the first one already marked.
 */
#include "engine/object.h"

#include "base/log.h"
#include "engine/controls.h"
#include "engine/space.h"
#include "engine/stage.h"

#include <algorithm>

namespace pelagor {

// The host comes through Hosting::current instead of an argument. It is cleared at once, so that a
// component made later on its own doesn't get the same host.
Component::Component() : object_(Hosting::current) { Hosting::current = nullptr; }

void Component::setOn(bool on) { on_ = on; settle(); }

void Component::settle() {
    bool now = created_ && on_ && object_ && object_->active();
    if (now == running_) return;
    // Set before the call, so that a settle() from within enabled() or disabled() finds nothing
    // left to do.
    running_ = now;
    guarded("enabled/disabled", [&] { now ? enabled() : disabled(); });
}

Ref<Running> Component::start(Routine routine) {
    if (!object_ || !object_->active()) return {};
    return stage().run(std::move(routine), *this);
}

std::vector<std::string>& missingChildren() {
    static std::vector<std::string> names;
    return names;
}

Found Component::child(std::string_view name) const {
    auto found = findChild(object_, name);
    if (!found && object_) missingChildren().push_back(object_->name() + ": " + std::string(name));
    return {found};
}

void Component::listen(std::string_view button, Delegate<void()> then) { Ref<Button>(child(button))->OnClick += std::move(then); }

void Component::stopRoutines() { stage().stopRoutines(this); }
void Component::touch() { if (object_) object_->touch(); }

void Component::schedule(Delegate<void()> then, float delay, float interval) {
    // While the component isn't running, the call is dropped, not kept for later.
    if (running_) stage().scheduled_.push_back({this, std::move(then), stage().gameTime() + delay, interval, stage().steps()});
}

void Component::cancel(const Delegate<void()>& then) {
    for (auto& call : stage().scheduled_) if (call.owner == this && call.then == then) call.then = {};
}

void Component::remove() {
    if (!object_) return;
    Ref<Component> self = this;
    // Each flag is cleared before its call, so a remove() from within doesn't make it twice. A
    // component that was never created gets neither call.
    if (std::exchange(running_, false)) guarded("disabled", [&] { disabled(); });
    if (std::exchange(created_, false)) guarded("destroyed", [&] { destroyed(); });
    if (!self) return;  // one of these destroyed the object
    stopRoutines();
    endLife();
    auto& all = object_->components_;
    auto at = std::find_if(all.begin(), all.end(), [&](auto& c) { return c.get() == this; });
    // Handed to the stage instead of deleted, as this very method, and perhaps another of the
    // component's, is still running.
    stage().retiredComponents_.push_back(std::move(*at));
    all.erase(at);
}

static int lastId = 0;

Object::Object(std::string name) : name_(std::move(name)), id_(++lastId) {}
Object::~Object() = default;

void Object::touch() {
    for (auto* o = this; o && !o->stale_; o = o->parent_) o->stale_ = true;
}

bool Object::active() const {
    // Only a root has scene_, so reaching it means that all on the way up are on. A tree outside
    // any scene is never active.
    for (auto* o = this; o; o = o->parent_) {
        if (!o->on_) return false;
        if (o->scene_) return true;
    }
    return false;
}

Ref<Scene> Object::scene() const {
    auto* root = this;
    while (root->parent_) root = root->parent_;
    return root->scene_;
}

static void collect(const Object& top, std::vector<Ref<Component>>& all) {
    for (auto& component : top.components()) all.push_back(component.get());
    for (auto& child : top.children()) collect(*child, all);
}

void Object::settle() {
    std::vector<Ref<Component>> all;
    collect(*this, all);
    // Two passes, so that components which need each other are all created before this method
    // enables the first one.
    for (auto& c : all)
        if (c && !c->created_ && c->object()->active()) {
            c->created_ = true;
            guarded("created", [&] { c->created(); });
        }
    for (auto& c : all) {
        if (!c) continue;
        c->settle();
        // Switching off just the component leaves its routines alone; they end here once its
        // object is inactive.
        if (c && !c->object()->active()) c->stopRoutines();
    }
}

void Object::setOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    if (parent_) parent_->touch();
    touch();
    settle();
}

// Needs a parent or a scene; index(), moveTo() and setParent() check that first.
std::vector<std::unique_ptr<Object>>& Object::siblings() const { return parent_ ? parent_->children_ : scene_->roots; }

static auto placeOf(const Object* o, std::vector<std::unique_ptr<Object>>& siblings) {
    return std::find_if(siblings.begin(), siblings.end(), [&](auto& s) { return s.get() == o; });
}

int Object::index() const {
    if (!parent_ && !scene_) return 0;
    auto& all = siblings();
    return static_cast<int>(placeOf(this, all) - all.begin());
}

void Object::moveTo(int index) {
    if (!parent_ && !scene_) return;
    if (parent_) parent_->touch();
    auto& all = siblings();
    auto self = placeOf(this, all);
    auto to = all.begin() + std::clamp(index, 0, static_cast<int>(all.size()) - 1);
    // Those in between shift by one: in A B C D, moving A to 2 gives B C A D, and moving D to 1
    // gives A D B C.
    if (self < to) std::rotate(self, self + 1, to + 1);
    else std::rotate(to, self, self + 1);
}

Ref<Object> Object::addChild(std::string name) {
    auto& child = children_.emplace_back(std::make_unique<Object>(std::move(name)));
    child->parent_ = this;
    touch();
    return child.get();
}

void Object::setParent(Object* parent, bool keepsPlace) {
    for (auto* o = parent; o; o = o->parent_) if (o == this) return;  // it can't stand below itself
    if (!parent_ && !scene_) return;
    Vec3 place = keepsPlace ? worldPosition(*this) : Vec3();
    auto& from = siblings();
    auto at = placeOf(this, from);
    auto self = std::move(*at);
    from.erase(at);
    if (parent_) parent_->touch();
    parent_ = parent;
    scene_ = parent ? nullptr : stage().activeScene().get();
    siblings().push_back(std::move(self));
    if (keepsPlace) setWorldPosition(*this, place);
    // If it were still stale from before, touch() would stop at once and leave the new parents
    // unmarked.
    stale_ = false;
    touch();
    settle();
}

Ref<Component> Object::take(std::unique_ptr<Component> component, unsigned phases) {
    Ref<Component> ref = component.get();
    components_.push_back(std::move(component));
    stage().enlist(ref, phases);
    if (active() && !stage().building()) settle();
    return ref;
}

Ref<Object> findChild(Object* start, std::string_view name) {
    if (!start) return {};
    // The start itself is found even when inactive, but the search goes down only through active
    // objects, finishing one child's branch before the next.
    if (start->name() == name) return start;
    if (!start->active()) return {};
    for (auto& child : start->children())
        if (child->isOn())
            if (auto found = findChild(child.get(), name)) return found;
    return {};
}

Ref<Object> findEvenInactive(Object* start, std::string_view name) {
    if (!start || start->name() == name) return start;
    for (auto& child : start->children())
        if (auto found = findEvenInactive(child.get(), name)) return found;
    return {};
}

Ref<Object> childAt(Object* start, int index) {
    return start && index >= 0 && index < std::ssize(start->children()) ? start->children()[size_t(index)].get() : nullptr;
}

Ref<Object> childAt(Object* start, std::string_view path) {
    while (start && !path.empty()) {
        // "Arm/Hand" gives "Arm" and leaves "Hand"; the last name has no slash, so min() keeps the
        // cut inside the path. Only the first child of a name is followed.
        auto name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        Object* next = nullptr;
        for (auto& child : start->children()) if (child->name() == name) { next = child.get(); break; }
        start = next;
    }
    return start;
}

}  // namespace pelagor
