/*
 * Carries out a change of state in steps that the loader and this class share. SetState turns down
 * a change it can't make now; change then finds the target's set and remembers the scene to leave
 * in old_. A scene not loaded yet goes to the loader, which calls back UnloadOldScene and
 * ActiveToSceneState; a hidden one is shown at once and doesn't begin a second time. active_ is
 * the set whose state gets StateUpdate, while sceneList_ also keeps the hidden ones.
 */
#include "ui/scene/scene_state_controller.h"

#include "core/clock.h"
#include "ui/scene/scene_loader.h"

#include <algorithm>

namespace pelagor {

void Mono_SceneStateController::created() {
    Instance = this;
    stage().load(Mono_EmptyScene_SceneLoader::SceneName);
}

void Mono_SceneStateController::SetState(std::shared_ptr<ISceneState> state) {
    if (!state || !state->CanChangeSceneState()) return;
    auto loader = Mono_EmptyScene_SceneLoader::Instance;
    if (IsLoading || !loader) return;

    loader->stopRoutines();
    IsLoading = true;
    change(state);
}

void Mono_SceneStateController::change(const std::shared_ptr<ISceneState>& state) {
    // Such a state runs without being listed: nothing is loaded or unloaded for it.
    if (state->SceneName.empty()) {
        IsLoading = false;
        return ActiveToSceneState(std::make_shared<SceneSet>(SceneSet{state, {}}));
    }

    auto& target = sceneList_[state->SceneName];
    if (!target) target = std::make_shared<SceneSet>();
    if (!target->LoadedSceneState) target->LoadedSceneState = state;  // a hidden scene comes back with its old one

    auto activeScene = stage().activeScene();
    if (state->SceneName == activeScene->name) {
        IsLoading = false;
        if (!ActiveState() || ActiveState()->SceneName != activeScene->name) ActiveToSceneState(target);
        return;
    }

    // Taken before another scene becomes active, and before endHiddenScenes, which must spare it.
    old_ = setOf(activeScene);
    if (state->EndsHiddenScenes) endHiddenScenes(*target);
    if (!target->LoadedScene) return Mono_EmptyScene_SceneLoader::Instance->StartLoadScene(target);

    IsLoading = false;
    activeToScene(target);
    UnloadOldScene();
}

// None for the loader's own scene, which is left active by a load that failed.
SceneSetRef Mono_SceneStateController::setOf(Ref<Scene> scene) const {
    if (scene->name == Mono_EmptyScene_SceneLoader::SceneName) return nullptr;

    auto listed = sceneList_.find(scene->name);
    // A scene that no state created gets a set without one, so endScenes unloads it with no
    // StateEnd.
    auto set = listed != sceneList_.end() ? listed->second : std::make_shared<SceneSet>();
    set->LoadedScene = scene;
    return set;
}

void Mono_SceneStateController::ActiveToSceneState(SceneSetRef set) {
    stage().setActive(set->LoadedScene);
    active_ = set;
    set->LoadedSceneState->StateBegin();
    if (active_ == set) set->LoadedSceneState->Show();  // StateBegin may have asked for the next one
}

void Mono_SceneStateController::activeToScene(SceneSetRef set) {
    stage().setActive(set->LoadedScene);
    set->LoadedSceneState->Show();
    active_ = set;
}

void Mono_SceneStateController::GiveUp(const SceneSetRef& set) {
    bool begun = active_ == set;
    // A begun state needs its StateEnd and its scene unloaded; one whose scene never came has only
    // its entry to drop.
    if (begun) endScenes(*set);
    else sceneList_.erase(set->LoadedSceneState->SceneName);
    IsLoading = false;
}

bool Mono_SceneStateController::collaborates(const ISceneState& old) const {
    // change has listed the target by now, so an old state that names it stays; another listed
    // scene that it names keeps it too.
    return std::ranges::any_of(sceneList_, [&](auto& entry) { return old.CollaboratedScenes.contains(entry.first); });
}

// The scene is forgotten before it is unloaded, so that a change that comes meanwhile loads it afresh.
LoadingRef Mono_SceneStateController::endScenes(const SceneSet& set) {
    auto scene = set.LoadedScene;
    if (active_.get() == &set) active_ = nullptr;
    if (auto state = set.LoadedSceneState) {
        state->StateEnd();
        sceneList_.erase(state->SceneName);
    }
    return stage().unload(scene);
}

LoadingRef Mono_SceneStateController::UnloadOldScene() {
    auto old = std::exchange(old_, nullptr);
    if (!old) return nullptr;

    auto state = old->LoadedSceneState;
    bool stays = state && (state->SceneMode == ISceneState::Single || collaborates(*state));
    if (!stays) return endScenes(*old);
    state->Hide();
    return nullptr;
}

void Mono_SceneStateController::endHiddenScenes(const SceneSet& target) {
    // endScenes erases from sceneList_, which would break a loop over the map itself.
    auto all = sceneList_;
    for (auto& [name, set] : all)
        if (set.get() != &target && set != old_ && set != active_) endScenes(*set);
}

void Mono_SceneStateController::StateUpdate() {
    if (!PGTime::IsPaused && active_) active_->LoadedSceneState->StateUpdate();
}

void Mono_SceneStateController::StateRelease() {
    auto all = sceneList_;  // ending one may end others
    for (auto& [name, set] : all)
        if (set != active_ && set->LoadedSceneState) set->LoadedSceneState->StateEnd();
    // A state without a scene isn't in the list, so only this line ends it.
    if (active_) active_->LoadedSceneState->StateEnd();
}

}  // namespace pelagor
