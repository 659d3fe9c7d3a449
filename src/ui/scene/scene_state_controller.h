// Keeps the loaded scenes, one state each, and changes from one to the next.
#pragma once
#include "ui/scene/scene_state.h"

#include <map>

namespace pelagor {

class Mono_SceneStateController : public Component {
public:
    static inline Ref<Mono_SceneStateController> Instance;
    bool IsLoading = false;  // cleared by the loader at the end of a load

    // Does nothing while another change runs, and before the loader's own scene is there.
    void SetState(std::shared_ptr<ISceneState> state);
    void StateUpdate();
    void StateRelease();
    void DoQuitGame() { stage().quit(); }
    const ISceneState* ActiveState() const { return active_ ? active_->LoadedSceneState.get() : nullptr; }

    // For the loader.
    LoadingRef UnloadOldScene();  // none when there is nothing to wait for
    void ActiveToSceneState(SceneSetRef set);
    void GiveUp(const SceneSetRef& set);  // its scene can't be loaded

private:
    void created() override;
    void change(const std::shared_ptr<ISceneState>& state);
    SceneSetRef setOf(Ref<Scene> scene) const;
    void activeToScene(SceneSetRef set);
    bool collaborates(const ISceneState& old) const;
    LoadingRef endScenes(const SceneSet& set);
    void endHiddenScenes(const SceneSet& target);

    std::map<std::string, SceneSetRef> sceneList_;
    SceneSetRef active_, old_;
};

}  // namespace pelagor
