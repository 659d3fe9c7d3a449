// The stage: all scenes, the clocks, and one frame as one call.
#pragma once
#include "base/delegate.h"
#include "base/main_thread.h"
#include "engine/input.h"
#include "engine/object.h"
#include "engine/pointer.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

struct Json;

// A loaded scene. A Ref to it is the handle: none before it has loaded and after it was unloaded.
class Scene final : public Living {
public:
    using BlankWhenNone = Scene;
    std::string name;
    std::vector<std::unique_ptr<Object>> roots;
    bool survives = false;  // holds what outlives a change of scene

private:
    friend class Stage;
};

// Something that takes a while. Its holder looks at `done`, mostly from a routine: while (!load->done) co_await nextFrame();
struct Operation {
    bool done = false, failed = false;
    float progress = 0;
};
struct Loading : Operation { Ref<Scene> scene; };
using LoadingRef = std::shared_ptr<const Loading>;

class Stage {
public:
    explicit Stage(std::string content);
    ~Stage();  // raises quitting() once on every component, then destroys all objects, survivors last

    // One frame: clocks, arrivals, input, start, update, routines, animation, late update, layout, picture, end of frame.
    void step(float dt);
    Event<> Draw;  // the picture's turn
    Input input;   // sampled once a step

    long steps() const { return steps_; }
    double gameTime() const { return gameTime_; }            // stands still at time scale 0
    double realTime() const { return realTime_; }
    float frameTime() const { return frameTime_; }           // 1/60 before the first step: speeds are divided by it
    float unscaledFrameTime() const { return realFrameTime_; }
    float timeScale = 1;                                     // a change counts from the next step
    static constexpr float fixedStep = 0.02f;

    void setFocus(bool focused);
    void setPaused(bool paused);                             // no steps run meanwhile
    void quit() { quits_ = true; }                           // after this step
    bool quits() const { return quits_; }

    // Scenes. A finished load arrives at the start of the next step: objects, then the notice, then "done".
    LoadingRef load(std::string name);
    LoadingRef unload(Ref<Scene> scene);  // none for the active scene and for unloaded ones
    Ref<Scene> activeScene() const { return active_; }
    void setActive(Ref<Scene> scene) { if (scene) active_ = scene; }
    Ref<Scene> scene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& scenes() const { return scenes_; }  // survivors first
    Event<Ref<Scene>> SceneLoaded, SceneUnloaded;

    // Objects. A copy without a parent lands at the top of the active scene, its name bears a mark.
    Ref<Object> instantiate(const std::string& asset, Object* parent = nullptr);
    Ref<Object> instantiate(const Object* source, Object* parent = nullptr);
    Ref<Object> create(std::string name, Object* parent = nullptr);
    Ref<Object> makeWhole(std::string name, Object* parent, const std::function<void(Object&)>& fill);  // callbacks run once all is there
    void destroy(Object* object);
    void destroy(Object* object, float seconds);
    void survive(Object* root);

    Ref<Object> findRoot(std::string_view name) const;      // roots of the active scene, inactive ones too
    Ref<Object> findInScene(std::string_view name) const;   // below each root of the active scene
    Ref<Object> findAnywhere(std::string_view name) const;  // the active scene, the others, the survivors
    template <class T> std::vector<Ref<T>> allOfKind() const {
        std::vector<Ref<T>> all;
        for (auto& scene : scenes_) for (auto& root : scene->roots) if (root->isOn()) std::ranges::copy(allBelow<T>(root.get()), std::back_inserter(all));
        return all;
    }

private:
    friend class Object;
    friend class Component;
    struct Pending { std::shared_ptr<Loading> loading; std::string name; Ref<Scene> unload; };
    struct Scheduled { Ref<Component> owner; Delegate<void()> then; double time, interval; long begun; };

    Ref<Running> run(Routine routine, Component& owner);
    void stopRoutines(const Component* owner);
    void enlist(Ref<Component> component, unsigned phases);
    bool building() const { return building_; }
    Ref<Object> adopt(std::unique_ptr<Object> root, Scene& scene);
    Ref<Object> makeWhole(std::string name, Object* parent, Scene& scene, const std::function<void(Object&)>& fill);
    void arrive();
    void startWaiting();
    void resume(Wait::Kind phase);
    void runScheduled();
    void retire();
    template <class F> void tellAll(const char* what, const F& call);

    std::string content_;
    Pointers pointers_;
    std::vector<std::unique_ptr<Scene>> scenes_;  // the first one holds the survivors
    Ref<Scene> active_;
    std::vector<Ref<Component>> starting_, updating_, lateUpdating_;
    std::vector<std::unique_ptr<Running>> routines_;
    std::vector<Scheduled> scheduled_;
    std::vector<std::unique_ptr<Object>> retired_;
    std::vector<std::unique_ptr<Component>> retiredComponents_;
    std::vector<std::unique_ptr<Scene>> retiredScenes_;
    std::vector<Pending> pending_;
    long steps_ = 0;
    double gameTime_ = 0, realTime_ = 0;
    float frameTime_ = 1.0f / 60, realFrameTime_ = 1.0f / 60;
    bool building_ = false, quits_ = false;
};

Stage& stage();  // the one that lives

}  // namespace pelagor
