/*
 * Drives the game frame by frame and owns the scenes, with the objects in them, and the running
 * routines. Each step moves the clocks, runs posted work such as finished loads, then calls
 * components and routines in a fixed order before the picture is drawn. Callbacks may create or
 * destroy things at any point, so lists are walked by index or through Refs that turn empty, and
 * destroyed objects are only set aside until retire() frees them at the end of the step.
 */
#include "engine/objects/stage.h"

#include "base/log.h"
#include "engine/objects/object_files.h"
#include "engine/objects/original.h"
#include "engine/objects/space.h"
#include "engine/pictures/theme.h"
#include "engine/screens/layout.h"

#include <algorithm>

namespace pelagor {

static Stage* current = nullptr;

Stage& stage() { return *current; }

Stage::Stage(const std::string& content) : assets(content) {
    // Set before the rest of the constructor, because code called from there may ask for stage().
    current = this;
    theme().load(content);
    // The order matters: the survivors' scene has to stay at the front, where survive(), end() and
    // findAnywhere() expect it.
    for (auto name : {"Survivors", "First"}) scenes_.emplace_back(std::make_unique<Scene>())->name = name;
    scenes_.front()->survives = true;
    active_ = scenes_.back().get();
}

Stage::~Stage() {
    end();
    current = nullptr;
}

// ---- one frame ----

void Stage::step(float dt) {
    if (ended_) return;
    if (paused_) {
        // The time spent in pause is saved up and reaches the real clock in one go with the next
        // step; the game clock never gets it.
        pausedFor_ += dt;
        return;
    }

    ++steps_;
    ++turn_;
    float real = dt + std::exchange(pausedFor_, 0.0f);
    advanceClocks(dt, real);

    // Comes before startWaiting(), so that components which arrive with a scene can start in this
    // same step.
    runPosted(real);
    input.sample();
    pointers_.send(input);

    startWaiting();
    takeTurns(ComponentKind::Update, "update", &Component::update);
    resume(Wait::Frame);
    // After updates and routines but before animation, so an object whose time is up is not in
    // this step's picture.
    destroyDoomed();
    takeTurns(ComponentKind::Animate, "animation", &Component::animate);
    takeTurns(ComponentKind::LateUpdate, "late update", &Component::lateUpdate);

    layOutScreens();
    guarded("draw", [&] { draw(); });

    // The second turn of the step. In the first step, a wait for the end of the frame that begins
    // in turn 1 is due here in turn 2; one for the next frame that begins now is due in turn 3,
    // the next step.
    ++turn_;
    resume(Wait::EndOfFrame);
    retire();
    if (quits_) end();
}

// With dt 0.5 and time scale 0.5, game time gains 0.25 s, real time 0.5 s or more after a pause,
// and seen time 0.1 s.
void Stage::advanceClocks(float dt, float real) {
    constexpr float longestPicture = 0.1f;
    realFrameTime_ = dt;
    frameTime_ = dt * timeScale;
    gameTime_ += frameTime_;
    realTime_ += real;
    seenTime_ += std::min(dt, longestPicture);
}

void Stage::startWaiting() {
    for (size_t i = 0; i < starting_.size(); ++i) {  // also those made meanwhile
        Component* c = starting_[i];
        // A component may be listed twice, if it was disabled and enabled before its start;
        // started_ makes sure it is told once.
        if (!c || !c->running_ || c->started_) continue;

        c->started_ = true;
        c->tell("started", &Component::started);
    }

    starting_.clear();  // a component that was disabled before its start is listed again when it is enabled
}

// The count is taken beforehand: a component enlisted by one of these calls has its first turn in
// the next round. Empty places are removed after the loop, since removing them within it would
// shift the indices.
void Stage::takeTurns(ComponentKind::Turn turn, const char* what, void (Component::*call)()) {
    auto& all = turns_[turn];
    bool gone = false;
    for (size_t i = 0, n = all.size(); i < n; ++i) {
        Component* c = all[i];
        if (!c) gone = true;
        else if (c->started_ && c->running_) c->tell(what, call);
    }

    if (gone) std::erase_if(all, [](auto& c) { return !c; });
}

void Stage::enlist(Component& component) {
    for (int turn = 0; turn < ComponentKind::Turns; ++turn)
        if (component.kind_->takes[turn]) turns_[turn].push_back(&component);
}

// Frees what was destroyed during the step. Until then the memory stays valid, so a component may
// destroy itself or its object from within its own method.
void Stage::retire() {
    std::erase_if(routines_, [](auto& r) { return r->over(); });
    while (!retired_.empty() || !retiredComponents_.empty()) {  // a destructor may retire more
        // The lists are moved out first, so that a destructor which retires something adds to a
        // fresh list and not to the one being freed. The objects go before the components, in
        // reverse order of declaration.
        auto components = std::exchange(retiredComponents_, {});
        auto objects = std::exchange(retired_, {});
    }
    freeBlanks();
}

// ---- routines ----

Ref<Running> Stage::run(Routine routine, Component& owner) {
    Ref<Running> started = routines_.emplace_back(std::make_unique<Running>(std::move(routine), owner)).get();
    started->advance();
    return started;
}

void Stage::resume(Wait::Kind phase) {
    // A resumed routine may start others and make the list grow, so it is indexed anew each time
    // and no iterator is held.
    for (size_t i = 0, n = routines_.size(); i < n; ++i)
        if (routines_[i]->due(phase)) routines_[i]->advance();
}

void Stage::stopRoutines(const std::function<bool(const Running&)>& which) {
    for (size_t i = 0, n = routines_.size(); i < n; ++i)
        if (!routines_[i]->over() && which(*routines_[i])) routines_[i]->stop();
}

// ---- focus, pause, quit ----

template <class F> void Stage::tellAll(const char* what, const F& call) {
    std::vector<Ref<Component>> all;
    for (auto& scene : scenes_)
        for (auto& root : scene->roots)
            if (root->isOn()) std::ranges::copy(allBelow<Component>(root.get()), std::back_inserter(all));

    for (auto& c : all)
        if (c && c->running_) c->tell(what, call);
}

void Stage::setFocus(bool focused) {
    tellAll("focus", [=](Component& c) { c.focusChanged(focused); });
    if (!focused) input.letGo();
}

void Stage::setPaused(bool paused) {
    paused_ = paused;
    tellAll("pause", [=](Component& c) { c.paused(paused); });
}

// Runs once, whether by quit() or by the destructor. The components hear of it while all scenes
// still stand; routines and posted work are dropped after the last object.
void Stage::end() {
    if (std::exchange(ended_, true)) return;
    quits_ = true;
    tellAll("quit", &Component::quitting);

    active_ = scenes_.front().get();
    while (!scenes_.empty()) close(*scenes_.back());  // survivors last: all others may still call them
    retire();
    routines_.clear();
    forgetPosted();
}

// ---- scenes ----

LoadingRef Stage::load(std::string name) {
    auto loading = std::make_shared<Loading>();
    post([=, this] { arrive(*loading, name); });
    return loading;
}

// The scene's roots in one tree, because they may name each other. None, with a line in the log, when it can't be made.
static std::unique_ptr<Object> makeRoots(const std::string& name) {
    std::unique_ptr<Object> all;
    if (auto roots = stage().assets.load<Json>(name)) {
        Json tree{Json::Kind::Tree, name, {}, roots->items};
        guarded("scene", [&] { all = makeTree(tree, name); });
    }
    if (!all) logError("There is no scene \"" + name + '"');
    return all;
}

void Stage::arrive(Loading& loading, const std::string& name) {
    auto roots = makeRoots(name);
    loading.failed = !roots;
    if (roots) {
        loading.scene = open(name, *roots);
        guarded("scene loaded", [&] { sceneLoaded(loading.scene); });
    }
    // Set last, so that whoever waits for done finds the scene in place and its notice already
    // sent.
    loading.progress = 1;
    loading.done = true;
}

Ref<Scene> Stage::open(const std::string& name, Object& tree) {
    Ref<Scene> scene = scenes_.emplace_back(std::make_unique<Scene>()).get();
    scene->name = name;
    // Takes the roots out of the temporary tree, which is freed by the caller and would otherwise
    // take them along.
    for (auto& root : std::exchange(tree.children_, {})) {
        auto* self = root.get();
        self->join(std::move(root), nullptr, scene);
    }

    std::vector<Ref<Component>> changed;  // by all roots: no component is told before the whole scene is there
    for (auto& root : scene->roots) root->mark(changed);
    Object::tell(changed);
    return scene;
}

LoadingRef Stage::unload(Ref<Scene> scene) {
    if (!scene || scene == active_ || scene->survives) return nullptr;

    auto loading = std::make_shared<Loading>();
    post([=, this] {
        // Asked again, because the scene may have been closed or made active between the request
        // and this step.
        loading->failed = !scene || scene == active_;
        if (!loading->failed) close(*scene);
        loading->progress = 1;
        loading->done = true;
    });
    return loading;
}

void Stage::close(Scene& scene) {
    while (!scene.roots.empty()) destroy(scene.roots.back().get());
    if (!ended_) guarded("scene unloaded", [&] { sceneUnloaded(&scene); });
    std::erase_if(scenes_, [&](auto& s) { return s.get() == &scene; });
}

Ref<Scene> Stage::scene(std::string_view name) const {
    for (auto& s : scenes_)
        if (s->name == name) return s.get();
    return {};
}

// ---- look-ups ----

static Ref<Object> findIn(const Scene& scene, std::string_view name, bool onlyActive) {
    for (auto& root : scene.roots)
        if (!onlyActive || root->isOn())
            if (auto found = findChild(root.get(), name)) return found;
    return {};
}

Ref<Object> Stage::findRoot(std::string_view name) const {
    for (auto& root : active_->roots)
        if (root->name() == name) return root.get();
    return {};
}

Ref<Object> Stage::findInScene(std::string_view name) const { return findIn(*active_, name, false); }

Ref<Object> Stage::findAnywhere(std::string_view name) const {
    auto found = findIn(*active_, name, true);
    // Starts at 1 to leave out the survivors, which are searched last.
    for (size_t i = 1; i < scenes_.size() && !found; ++i) found = findIn(*scenes_[i], name, true);
    return found ? found : findIn(*scenes_.front(), name, true);
}

std::vector<Ref<Object>> Stage::allKnown() {
    std::vector<Ref<Object>> all;
    auto add = [&](Object& object) { all.push_back(&object); };
    for (auto& scene : scenes_)
        for (auto& root : scene->roots) eachBelow(root.get(), Among::All, add);
    for (auto& asset : assets.loadedObjects()) eachBelow(asset.get(), Among::All, add);
    return all;
}

// ---- objects ----

Ref<Object> Stage::enter(std::unique_ptr<Object> tree, Object* parent) { return enter(std::move(tree), parent, {}); }

Ref<Object> Stage::enter(std::unique_ptr<Object> tree, Object* parent, const std::function<void(Object&)>& place) {
    Scene& scene = *active_;
    Ref<Object> top = tree.get();
    top->join(std::move(tree), parent, &scene);
    // Between joining and settling: a world position can be converted only once the parent is
    // known, and the callbacks should already see the object in its place.
    if (place) place(*top);
    top->settle();
    return top;
}

Ref<Object> Stage::create(std::string name, Object* parent) {
    return parent ? parent->addChild(std::move(name)) : enter(std::make_unique<Object>(std::move(name)));
}

static std::unique_ptr<Object> copyOf(const Object& source) {
    auto copy = copyTree(source);
    if (auto original = source.get<Original>()) original->markCopy(*copy);
    return copy;
}

Ref<Object> Stage::instantiate(std::string_view name, Object* parent) {
    auto asset = assets.load<Object>(name);
    // A missing asset goes on as null, for which the next overload returns an empty Ref.
    if (!asset) logError("There is no object \"" + std::string(name) + '"');
    return instantiate(asset, parent);
}

Ref<Object> Stage::instantiate(const Object* source, Object* parent, bool keepsPlace) {
    if (!source) return {};
    if (keepsPlace) return instantiate(source, worldPosition(*source), worldRotation(*source), parent);
    return enter(copyOf(*source), parent);
}

Ref<Object> Stage::instantiate(const Object* source, Vec3 position, Quat rotation, Object* parent) {
    if (!source) return {};
    auto place = [&](Object& copy) {
        setWorldPosition(copy, position);
        setWorldRotation(copy, rotation);
    };
    return enter(copyOf(*source), parent, place);
}

void Stage::survive(Object* root) {
    if (root && root->scene_ && !root->scene_->survives) root->join(root->leave(), nullptr, scenes_.front().get());
}

void Stage::destroy(Object* object, float seconds) {
    if (object) doomed_.push_back({object, gameTime_ + seconds});
}

// Goes by game time, so nothing falls due while the time scale is 0. Destroying an object empties
// its Ref, by which the second pass finds the entries to remove.
void Stage::destroyDoomed() {
    for (size_t i = 0; i < doomed_.size(); ++i)
        if (doomed_[i].time <= gameTime_) destroy(doomed_[i].object);
    std::erase_if(doomed_, [](auto& doomed) { return !doomed.object; });
}

void Stage::destroy(Object* object) {
    if (!object || object->dying_) return;
    bool isAsset = !object->parent_ && !object->scene_;  // others copy it
    if (isAsset) return;

    // Marked first, so that a callback which destroys the same object again returns at once
    // instead of starting over.
    object->dying_ = true;
    object->settle();
    while (object->end()) {}  // again, for what joined meanwhile
    object->bury();
    retired_.push_back(object->leave());
}

void Stage::destroy(Component& component) {
    // Empties the Refs to the component, and by that the routines it owned are recognised on the
    // next line: their owner is gone.
    component.endLife();
    stopRoutines([](const Running& r) { return !r.owner(); });

    auto& all = component.object_->components_;
    auto at = std::ranges::find(all, &component, &std::unique_ptr<Component>::get);
    retiredComponents_.push_back(std::move(*at));
    all.erase(at);
}

}  // namespace pelagor
