// One state of the game: it drives one scene from its start to its end.
#pragma once
#include "engine/objects/stage.h"

#include <memory>
#include <set>
#include <string>

namespace pelagor {

class ISceneState : public Living {
public:
    enum Mode { Single, Additive };  // an additive one ends when it is left, a single one only hides

    std::string SceneName;           // empty: has no scene of its own
    Mode SceneMode = Additive;
    bool ProgressBarVisable = true;
    std::set<std::string, std::less<>> CollaboratedScenes;  // may be entered while this one stays loaded and hidden
    bool EndsHiddenScenes = false;   // a new player must not come back to the screens of the last one

    virtual float LoadingProgress() { return 1; }
    virtual bool CanChangeSceneState() { return true; }
    virtual void StateBegin() {}
    virtual void StateEnd() {}
    virtual void StateUpdate() {}
    virtual void Hide() {}
    virtual void Show() {}
};

struct SceneSet {
    std::shared_ptr<ISceneState> LoadedSceneState;  // none for a scene that no state created
    Ref<Scene> LoadedScene;                         // none until it has loaded
};
using SceneSetRef = std::shared_ptr<SceneSet>;

}  // namespace pelagor
