// The stage: all scenes, the clocks, and one frame as one call.
#pragma once
#include "base/main_thread.h"
#include "engine/objects/assets.h"
#include "engine/objects/input.h"
#include "engine/objects/object.h"
#include "engine/objects/pointer.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

// A loaded scene. A Ref to it is the handle: none before it has loaded and after it was unloaded.
class Scene final : public Living {
public:
    using BlankWhenNone = void;
    std::string name;
    std::vector<std::unique_ptr<Object>> roots;
    bool survives = false;         // holds what outlives a change of scene
    std::shared_ptr<void> behind;  // what its objects read: it ends after them
};

// A scene takes a while. Code that loads one looks at `done`, mostly from a routine:
//
//     while (!load->done) co_await nextFrame();
struct Loading {
    bool done = false, failed = false;
    float progress = 0;
    Ref<Scene> scene;
};
using LoadingRef = std::shared_ptr<const Loading>;

class Stage {
public:
    explicit Stage(const std::string& content);  // the folder of the game's own assets
    ~Stage();  // quits, if the game hasn't yet

    // One frame, after so many real seconds: clocks, what arrived, input, start, update, routines, animation, late
    // update, layout, the picture, end of frame.
    void step(float dt);
    Event<> draw;  // the picture's turn
    Input input;   // sampled once a step
    Assets assets;

    long steps() const { return steps_; }
    double gameTime() const { return gameTime_; }    // stands still at time scale 0
    double realTime() const { return realTime_; }
    double seenTime() const { return seenTime_; }    // as the player sees it: a frame that hangs counts only 0.1 s
    float frameTime() const { return frameTime_; }   // 1/60 before the first step: speeds are divided by it
    float unscaledFrameTime() const { return realFrameTime_; }
    float timeScale = 1;                             // a change counts from the next step

    void setFocus(bool focused);
    void setPaused(bool paused);    // no steps run meanwhile; real time goes on
    void quit() { quits_ = true; }  // after this step: tells all components, then ends all objects, survivors last
    bool quits() const { return quits_; }

    // Scenes. A finished load arrives at the start of the next step: objects, then the notice, then "done".
    LoadingRef load(std::string name);
    LoadingRef unload(Ref<Scene> scene);  // none for the active scene and for unloaded ones
    Ref<Scene> activeScene() const { return active_; }
    void setActive(Ref<Scene> scene) { if (scene) active_ = scene; }
    Ref<Scene> scene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& scenes() const { return scenes_; }  // survivors first
    Event<Ref<Scene>> sceneLoaded, sceneUnloaded;

    // Objects. A copy of an asset or of a live object bears a mark behind its name. Without a parent it lands at the
    // top of the active scene. Its callbacks have run when the call returns, but for started().
    Ref<Object> instantiate(std::string_view asset, Object* parent = nullptr);
    Ref<Object> instantiate(const Object* source, Object* parent = nullptr, bool keepsPlace = false);
    Ref<Object> instantiate(const Object* source, Vec3 position, Quat rotation, Object* parent = nullptr);
    Ref<Object> create(std::string name, Object* parent = nullptr);
    Ref<Object> enter(std::unique_ptr<Object> tree, Object* parent = nullptr);  // puts a finished tree into the scene

    // Ends the object and all below it: Refs to them are empty when the call returns. All of them first go off, then
    // hear of their end, parents before children. What moves elsewhere before its turn lives on, as a pooled glow does;
    // what joins them, or is made there, ends with the rest.
    void destroy(Object* object);
    void destroy(Object* object, float seconds);
    void survive(Object* root);

    Ref<Object> findRoot(std::string_view name) const;      // roots of the active scene, inactive ones too
    Ref<Object> findInScene(std::string_view name) const;   // below each root of the active scene
    Ref<Object> findAnywhere(std::string_view name) const;  // the active scene, the others, the survivors
    template <class T> std::vector<Ref<T>> allOfKind() const {
        std::vector<Ref<T>> all;
        for (auto& scene : scenes_)
            for (auto& root : scene->roots)
                if (root->isOn()) std::ranges::copy(allBelow<T>(root.get()), std::back_inserter(all));
        return all;
    }
    std::vector<Ref<Object>> allKnown();                    // of all scenes and loaded assets, inactive ones too

    long turn() const { return turn_; }  // waits end in a later one than they began; each step has two

private:
    friend class Object;
    friend class Component;

    Ref<Running> run(Routine routine, Component& owner);
    void stopRoutines(const std::function<bool(const Running&)>& which);
    void enlist(Component& component);
    Ref<Object> enter(std::unique_ptr<Object> tree, Object* parent, const std::function<void(Object&)>& place);
    void arrive(Loading& loading, const std::string& name);
    Ref<Scene> open(const std::string& name, Object& tree);
    void advanceClocks(float dt, float real);
    void startWaiting();
    void takeTurns(ComponentKind::Turn turn, const char* what, void (Component::*call)());
    void resume(Wait::Kind phase);
    void close(Scene& scene);
    void destroyDoomed();
    void destroy(Component& component);
    void retire();
    void end();
    template <class F> void tellAll(const char* what, const F& call);

    Pointers pointers_;
    std::vector<std::unique_ptr<Scene>> scenes_;  // the first one holds the survivors
    Ref<Scene> active_;
    std::vector<Ref<Component>> starting_, turns_[ComponentKind::Turns];
    std::vector<std::unique_ptr<Running>> routines_;

    struct Doomed { Ref<Object> object; double time; };
    std::vector<Doomed> doomed_;
    std::vector<std::unique_ptr<Object>> retired_;
    std::vector<std::unique_ptr<Component>> retiredComponents_;
    long steps_ = 0, turn_ = 0;
    double gameTime_ = 0, realTime_ = 0, seenTime_ = 0;
    float frameTime_ = 1.0f / 60, realFrameTime_ = 1.0f / 60, pausedFor_ = 0;
    bool paused_ = false, quits_ = false, ended_ = false;
};

Stage& stage();  // the one that lives

}  // namespace pelagor
