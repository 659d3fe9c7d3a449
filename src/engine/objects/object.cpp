/*
 * Keeps the tree of objects, and tells components when a change of flag or place makes them active
 * or inactive. Such a change ends in settle(), which first marks everything below with its new
 * state and only then calls the components, so that each of them sees a finished tree. A move
 * takes the object out of its old list with leave() and puts it into the new one with join(), and
 * touch() passes the need for a new layout upwards.
 */
#include "engine/objects/object.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"

#include <algorithm>

namespace pelagor {

const Fields Rect::fields{FIELDS(Rect, anchorMin, anchorMax, pivot, position), {"size", &Rect::sizeDelta}};

// Ids start at 1; an object made without a name keeps 0.
static int lastId = 0;

Object::Object(std::string name) : name_(std::move(name)), id_(++lastId) {}
Object::~Object() = default;

// Stops at the first stale object, on the rule that those above it were marked along with it, so
// repeated calls cost little.
void Object::touch() {
    for (auto* o = this; o && !o->stale_; o = o->parent_) o->stale_ = true;
}

Ref<Scene> Object::scene() const {
    auto* root = this;
    while (root->parent_) root = root->parent_;
    return root->scene_;
}

// ---- what is active ----

void Object::mark(std::vector<Ref<Component>>& changed) {
    // A root counts as active only in a scene. The parent's flag is read here, so it must be set
    // before its children are marked.
    bool now = on_ && !dying_ && (parent_ ? parent_->active_ : scene_ != nullptr);
    if (now == active_) return;  // then nothing below has changed either
    active_ = now;
    for (auto& component : components_) changed.push_back(component.get());
    for (auto& child : children_) child->mark(changed);
}

// Two passes: all get create() before the first gets settle(). Each reference is tested again,
// since an earlier call may have ended that component.
void Object::tell(const std::vector<Ref<Component>>& changed) {
    for (auto& c : changed)
        if (c) c->create();
    for (auto& c : changed)
        if (c) c->settle();
}

void Object::settle() {
    std::vector<Ref<Component>> changed;
    mark(changed);
    tell(changed);
    if (active_ || changed.empty()) return;

    auto isOff = [](const Running& routine) { return !routine.owner()->object()->active(); };
    stage().stopRoutines(isOff);
}

void Object::setOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    // The parent is told separately: this object may still be stale below a fresh parent, and
    // touch() would then stop at once.
    if (parent_) parent_->touch();
    touch();
    settle();
}

void Object::take(std::unique_ptr<Component> component, const ComponentKind& kind) {
    component->kind_ = &kind;
    Ref<Component> made = components_.emplace_back(std::move(component)).get();
    made->create();
    if (made) made->settle();
}

bool Object::end() {
    dying_ = true;
    bool told = false;
    // Counted by index, so that the loop stays valid if a call adds to the list.
    for (size_t i = 0; i < components_.size(); ++i) told |= components_[i]->end();
    for (size_t i = 0; i < children_.size(); ++i) told |= children_[i]->end();
    return told;
}

void Object::bury() {
    for (auto& child : children_) child->bury();
    for (auto& component : components_) component->endLife();
    endLife();
}

// ---- its place in the tree ----

std::vector<std::unique_ptr<Object>>& Object::siblings() const { return parent_ ? parent_->children_ : scene_->roots; }

// Leaves parent_ and scene_ as they were, since siblings() finds the old list through them; join()
// then sets the new ones.
std::unique_ptr<Object> Object::leave() {
    if (parent_) parent_->touch();

    auto& all = siblings();
    auto at = all.begin() + index();
    auto self = std::move(*at);
    all.erase(at);
    return self;
}

void Object::join(std::unique_ptr<Object> self, Object* parent, Scene* scene) {
    parent_ = parent;
    scene_ = parent ? nullptr : scene;
    siblings().push_back(std::move(self));
    // Cleared first, or touch() would stop right here and the new parents would never hear of it.
    stale_ = false;
    touch();
}

int Object::index() const {
    if (!parent_ && !scene_) return 0;
    auto& all = siblings();
    return int(std::ranges::find(all, this, &std::unique_ptr<Object>::get) - all.begin());
}

void Object::moveTo(int index) {
    if (!parent_ && !scene_) return;
    if (parent_) parent_->touch();

    auto& all = siblings();
    auto self = all.begin() + this->index();
    auto to = all.begin() + std::clamp(index, 0, int(all.size()) - 1);
    // Moving A to 2 in A B C D rotates the first three and gives B C A D; those between shift by
    // one and keep their order.
    if (self < to) std::rotate(self, self + 1, to + 1);
    else std::rotate(to, self, self + 1);
}

Ref<Object> Object::addChild(std::string name) {
    auto& child = children_.emplace_back(std::make_unique<Object>(std::move(name)));
    child->parent_ = this;
    // Set directly: a new child has no components yet, so there is nobody to tell.
    child->active_ = active_;
    touch();
    return child.get();
}

void Object::setParent(Object* parent, bool keepsPlace) {
    for (auto* o = parent; o; o = o->parent_)  // it can't stand below itself
        if (o == this) return;
    if (dying_ || (!parent_ && !scene_)) return;

    // Read before the move, while the old parents still count.
    Vec3 place = worldPosition(*this);
    Vec3 size = worldScale(*this);
    Quat turn = worldRotation(*this);
    join(leave(), parent, stage().activeScene());

    if (keepsPlace) {
        rect.placed = true;  // its new parent's other children don't make room for it
        setWorldPosition(*this, place);
        setWorldRotation(*this, turn);
        setWorldScale(*this, size);
    }
    settle();
}

// ---- look-ups ----

Ref<Object> findChild(Object* start, std::string_view name, Among among) {
    if (!start || start->name() == name) return start;
    for (auto& child : start->children())
        if (isAmong(*child, among))
            if (auto found = findChild(child.get(), name, among)) return found;
    return {};
}

Ref<Object> childAt(Object* start, int index) {
    if (!start || index < 0 || index >= std::ssize(start->children())) return {};
    return start->children()[size_t(index)].get();
}

static Object* childCalled(std::string_view name, const Object& parent) {
    for (auto& child : parent.children())
        if (child->name() == name) return child.get();
    return nullptr;
}

Ref<Object> childAt(Object* start, std::string_view path) {
    while (start && !path.empty()) {
        auto name = path.substr(0, path.find('/'));
        // "a/b" loses two characters and leaves "b"; that loses just one, as there is no slash to
        // skip. An empty path gives the start itself.
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        start = childCalled(name, *start);
    }
    return start;
}

}  // namespace pelagor
