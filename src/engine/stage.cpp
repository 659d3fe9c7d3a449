/*
 * Runs the game frame by frame and owns its scenes, routines and scheduled calls. step() fixes the
 * order in which components, routines, layout and drawing get their turn. Callbacks may create or
 * destroy things at nearly any point, so lists are walked by index or as copies, scenes are loaded
 * and unloaded at the start of a step, and destroyed objects keep their memory until retire().
 * Refs to them are ended at once.
 */
#include "engine/stage.h"

#include "base/log.h"
#include "engine/assets.h"
#include "engine/controls.h"
#include "engine/layout.h"
#include "engine/theme.h"

#include <algorithm>

namespace pelagor {

static Stage* current = nullptr;

Stage& stage() { return *current; }

Stage::Stage(std::string content) : content_(std::move(content)) {
    // Set first, so that what is called from here on can already use stage().
    current = this;
    theme().load(content_);
    // The surviving scene has to stay at the front: survive() moves objects there, and the
    // destructor clears it last.
    scenes_.emplace_back(std::make_unique<Scene>())->name = "Survivors";
    scenes_.front()->survives = true;
    scenes_.emplace_back(std::make_unique<Scene>())->name = "First";
    active_ = scenes_.back().get();
}

static void collect(const std::vector<std::unique_ptr<Object>>& objects, std::vector<Ref<Component>>& all) {
    for (auto& object : objects) {
        for (auto& component : object->components()) all.push_back(component.get());
        collect(object->children(), all);
    }
}

// Collects the components before calling any, since a call may change the trees. Those made
// meanwhile are not told, and those destroyed meanwhile are skipped.
template <class F> void Stage::tellAll(const char* what, const F& call) {
    std::vector<Ref<Component>> all;
    for (auto& scene : scenes_) collect(scene->roots, all);
    for (auto& c : all) if (c && c->running_) guarded(what, [&] { call(*c); });
}

Stage::~Stage() {
    // Everybody hears of the end while all objects still exist.
    tellAll("quitting", [](Component& c) { c.quitting(); });
    for (auto i = scenes_.size(); i-- > 0;)  // survivors last: everybody else may still call them
        while (!scenes_[i]->roots.empty()) destroy(scenes_[i]->roots.back().get());
    retire();
    routines_.clear();
    forgetPosted();
    // Cleared last, because callbacks and destructors above may still ask for the stage().
    current = nullptr;
}

void Stage::setFocus(bool focused) { tellAll("focus", [=](Component& c) { c.focusChanged(focused); }); }
void Stage::setPaused(bool paused) { tellAll("pause", [=](Component& c) { c.paused(paused); }); }

// ---- one frame ----

template <class F> static void callEach(std::vector<Ref<Component>>& list, const char* what, F call) {
    // The count is taken beforehand: a component enlisted during the calls waits for the next
    // round. The index stays good when the list grows.
    for (size_t i = 0, n = list.size(); i < n; ++i)
        if (Component* c = list[i]) guarded(what, [&] { call(*c); });
    std::erase_if(list, [](auto& c) { return !c; });
}

// Takes real seconds. With a timeScale of 0.5, 0.016 of them add 0.008 to the game's time; with 0
// scheduled calls that aren't due yet stay waiting, while updates go on.
void Stage::step(float dt) {
    ++steps_;
    realFrameTime_ = dt;
    frameTime_ = dt * timeScale;
    gameTime_ += frameTime_;
    realTime_ += dt;

    runPosted(dt);
    arrive();
    input.sample();
    pointers_.send(input);
    // Before the updates, which leave out what hasn't started. A component made in an update
    // therefore gets its first one in a later step.
    startWaiting();
    callEach(updating_, "update", [](Component& c) { if (c.started_ && c.running_) c.update(); });
    resume(Wait::Frame);
    runScheduled();
    callEach(lateUpdating_, "late update", [](Component& c) { if (c.started_ && c.running_) c.lateUpdate(); });
    // After the late updates, so that what they moved is laid out before it is drawn.
    for (auto& scene : scenes_) for (auto& root : scene->roots) layOut(*root);
    guarded("draw", [&] { Draw(); });
    resume(Wait::EndOfFrame);
    retire();
}

void Stage::startWaiting() {
    for (size_t i = 0; i < starting_.size(); ++i) {  // also those made meanwhile
        // A copy, as started() may add to the list and move it. Components that aren't running
        // stay in it until they are.
        Ref<Component> c = starting_[i];
        if (c && c->running_ && !c->started_) { c->started_ = true; guarded("started", [&] { c->started(); }); }
    }
    std::erase_if(starting_, [](auto& c) { return !c || c->started_; });
}

void Stage::arrive() {
    // The list is taken out whole, so a load() or unload() called from here lands in a new one and
    // waits for the next step.
    for (auto& [loading, name, unloading] : std::exchange(pending_, {})) {
        if (unloading) {
            while (!unloading->roots.empty()) destroy(unloading->roots.back().get());
            SceneUnloaded(unloading);
            auto at = std::find_if(scenes_.begin(), scenes_.end(), [&](auto& s) { return s.get() == unloading; });
            // Kept until retire(), so that the scene outlives its objects, while endLife() already
            // ends the Refs to it.
            retiredScenes_.push_back(std::move(*at));
            scenes_.erase(at);
            retiredScenes_.back()->endLife();
        } else if (const Json* tree = asset(content_ + "/scenes/" + name + ".json")) {
            auto* scene = scenes_.emplace_back(std::make_unique<Scene>()).get();
            scene->name = name;
            for (auto& root : tree->items) makeWhole(root.name, nullptr, *scene, [&](Object& o) { furnish(o, root); });
            loading->scene = scene;
            SceneLoaded(scene);
        } else {
            loading->failed = true;
        }
        // A failed loading is done as well, so whoever waits for it has to look at failed.
        loading->progress = 1;
        loading->done = true;
    }
}

void Stage::resume(Wait::Kind phase) {
    // A routine started meanwhile has already had its first turn in run(), so it isn't counted
    // here.
    for (size_t i = 0, n = routines_.size(); i < n; ++i)
        if (routines_[i]->due(phase)) routines_[i]->advance();
}

void Stage::runScheduled() {
    for (size_t i = 0, n = scheduled_.size(); i < n; ++i) {
        auto call = scheduled_[i];  // a copy: the call may schedule more
        // A call never runs in the step that scheduled it, even when its time has come.
        if (call.begun == steps_ || call.time > gameTime_) continue;
        // Counted from now, not from when it was due: after a long frame, missed turns are not
        // made up for.
        if (call.interval > 0) scheduled_[i].time = gameTime_ + call.interval;
        else scheduled_[i].then = {};
        guarded("scheduled call", [&] { call.then(); });
    }
    std::erase_if(scheduled_, [](auto& call) { return !call.then; });
}

void Stage::retire() {
    std::erase_if(routines_, [](auto& r) { return r->over(); });
    // Each round empties the lists before anything is destroyed, so destructors can add to them.
    // Within a round the objects go before the components, as locals end in reverse order.
    while (!retired_.empty() || !retiredComponents_.empty()) {  // a destructor may retire more
        auto components = std::exchange(retiredComponents_, {});
        auto objects = std::exchange(retired_, {});
    }
    retiredScenes_.clear();
}

// ---- routines ----

Ref<Running> Stage::run(Routine routine, Component& owner) {
    auto& made = routines_.emplace_back(std::make_unique<Running>(std::move(routine), owner));
    // Taken before advance(), which may start further routines and so move the list that made
    // refers into. The Running itself stays where it is.
    Ref<Running> ref = made.get();
    ref->advance();
    return ref;
}

// Only marks routines and calls as ended. Taking them out here would shift the lists under
// resume() or runScheduled(), from which this may be called.
void Stage::stopRoutines(const Component* owner) {
    for (size_t i = 0, n = routines_.size(); i < n; ++i)
        if (routines_[i]->owner() == owner) routines_[i]->stop();
    for (auto& call : scheduled_) if (call.owner == owner) call.then = {};
}

// ---- scenes ----

LoadingRef Stage::load(std::string name) {
    return pending_.emplace_back(Pending{std::make_shared<Loading>(), std::move(name), {}}).loading;
}

LoadingRef Stage::unload(Ref<Scene> scene) {
    // The active scene can't be unloaded; the caller gets null then.
    if (!scene || scene == active_) return nullptr;
    return pending_.emplace_back(Pending{std::make_shared<Loading>(), {}, scene}).loading;
}

Ref<Object> Stage::findRoot(std::string_view name) const {
    for (auto& root : active_->roots) if (root->name() == name) return root.get();
    return {};
}

static Ref<Object> findIn(const Scene& scene, std::string_view name) {
    for (auto& root : scene.roots) if (auto found = findChild(root.get(), name)) return found;
    return {};
}
Ref<Object> Stage::findInScene(std::string_view name) const { return findIn(*active_, name); }

// Searches the active scene first, then the others from the newest to the survivors, and passes
// over roots that are off.
Ref<Object> Stage::findAnywhere(std::string_view name) const {
    std::vector<const Scene*> order{active_};
    for (auto i = scenes_.size(); i-- > 0;) if (scenes_[i].get() != active_) order.push_back(scenes_[i].get());
    for (auto* scene : order)
        for (auto& root : scene->roots)
            if (root->isOn()) if (auto found = findChild(root.get(), name)) return found;
    return {};
}

Ref<Scene> Stage::scene(std::string_view name) const {
    for (auto& s : scenes_) if (s->name == name) return s.get();
    return {};
}

// ---- objects ----

void Stage::enlist(Ref<Component> component, unsigned phases) {
    starting_.push_back(component);
    if (phases & Updates) updating_.push_back(component);
    if (phases & LateUpdates) lateUpdating_.push_back(component);
}

Ref<Object> Stage::adopt(std::unique_ptr<Object> root, Scene& scene) {
    root->scene_ = &scene;
    return scene.roots.emplace_back(std::move(root)).get();
}

Ref<Object> Stage::makeWhole(std::string name, Object* parent, const std::function<void(Object&)>& fill) {
    return makeWhole(std::move(name), parent, *active_, fill);
}

Ref<Object> Stage::makeWhole(std::string name, Object* parent, Scene& scene, const std::function<void(Object&)>& fill) {
    Ref<Object> top = parent ? parent->addChild(std::move(name)) : adopt(std::make_unique<Object>(std::move(name)), scene);
    // A nested call puts back what it found, so building_ stays true until the outermost fill is
    // through.
    bool outer = std::exchange(building_, true);
    fill(*top);
    building_ = outer;
    top->settle();
    return top;
}

// Uses the first item of the file alone, and gives none when the file is missing or empty. A
// screen "Shop" becomes "Shop(copy)".
Ref<Object> Stage::instantiate(const std::string& name, Object* parent) {
    const Json* tree = asset(content_ + "/screens/" + name + ".json");
    if (!tree || tree->items.empty()) return {};
    auto& top = tree->items.front();
    auto made = makeWhole(top.name, parent, [&](Object& o) { furnish(o, top); });
    made->rename(name + "(copy)");
    return made;
}

Ref<Object> Stage::instantiate(const Object* source, Object* parent) { return source ? copyOf(*source, parent) : nullptr; }

Ref<Object> Stage::create(std::string name, Object* parent) {
    return parent ? parent->addChild(std::move(name)) : adopt(std::make_unique<Object>(std::move(name)), *active_);
}

void Stage::survive(Object* root) {
    if (!root || root->parent_ || root->scene_->survives) return;
    auto& from = root->scene_->roots;
    auto at = std::find_if(from.begin(), from.end(), [&](auto& o) { return o.get() == root; });
    // Moved out first, because erasing the entry would otherwise delete the object.
    auto self = std::move(*at);
    from.erase(at);
    adopt(std::move(self), *scenes_.front());
}

// Waits in game time, and until the next step at least. The Ref is empty if the object is gone by
// then, and nothing happens.
void Stage::destroy(Object* object, float seconds) {
    Ref<Object> doomed = object;
    auto then = always([doomed] { stage().destroy(doomed); });
    scheduled_.push_back({{}, then, gameTime_ + seconds, 0, steps_});
}

static void endAll(Object& top, const auto& end) {
    for (auto& child : top.children()) endAll(*child, end);
    end(top);
}

void Stage::destroy(Object* object) {
    // The callbacks below may destroy the same object again; dying_ makes that do nothing.
    if (!object || object->dying_) return;
    object->dying_ = true;
    std::vector<Ref<Component>> all;
    // Children come before their parents. Refs are kept since a callback may destroy part of the
    // tree itself.
    endAll(*object, [&](Object& o) { for (auto& c : o.components()) all.push_back(c.get()); });
    for (auto& c : all) {
        if (!c || !c->created_) continue;  // what was never active is never told
        // Cleared before the call, so disabled() comes once even if it leads back here. All are
        // disabled before the first is told that it is destroyed.
        if (std::exchange(c->running_, false)) guarded("disabled", [&] { c->disabled(); });
    }
    for (auto& c : all) if (c && c->created_) guarded("destroyed", [&] { c->destroyed(); });
    // After the callbacks, so that routines they started are stopped, too.
    for (auto& c : all) if (c) c->stopRoutines();
    endAll(*object, [](Object& o) {
        for (auto& c : o.components()) c->endLife();
        o.endLife();
    });
    if (object->parent_) object->parent_->touch();
    // Looked up only now, as the callbacks may have changed the list. The object moves to retired_
    // and lives until retire(), so that a method of its own which led here can still return.
    auto& siblings = object->siblings();
    auto at = std::find_if(siblings.begin(), siblings.end(), [&](auto& s) { return s.get() == object; });
    retired_.push_back(std::move(*at));
    siblings.erase(at);
}

}  // namespace pelagor
