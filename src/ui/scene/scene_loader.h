// Lives in a scene of its own and covers the screen while another one loads.
#pragma once
#include "engine/trees.h"
#include "ui/scene/scene_state.h"

namespace pelagor {

class UIForm_SceneChange;

class Mono_EmptyScene_SceneLoader : public Component {
public:
    using BlankWhenNone = Mono_EmptyScene_SceneLoader;
    static constexpr auto SceneName = "EmptyScene_SceneLoader";
    static inline Ref<Mono_EmptyScene_SceneLoader> Instance;
    static inline bool IsSigninBackground = false;  // the next loading picture is that of the sign-in

    Ref<Object> canvas;
    Ref<Object> m_camera;  // on while a load runs, so that the screen is never without one
    static const Fields fields;

    void StartLoadScene(SceneSetRef set);

    // Filled at start-up, where bundles hold scenes too.
    static inline LoadingRef (*LoadScene)(const std::string& name) = [](const std::string& name) { return stage().load(name); };
    static inline void (*MuteControls)(bool muted) = [](bool) {};  // their sounds, while the loading picture shows

private:
    void created() override;
    void started() override;
    void SceneHasLoaded(Ref<Scene> scene);
    Routine LoadBehindScreen(SceneSetRef set);
    Routine LoadAtOnce(SceneSetRef set);
    void Uncover();
    void Failed(const SceneSetRef& set);

    Ref<UIForm_SceneChange> form_;
    SceneSetRef loading_;
};

}  // namespace pelagor
