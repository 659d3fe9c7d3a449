// Lives in a scene of its own and covers the screen while another one loads.
#pragma once
#include "engine/objects/object_files.h"
#include "ui/dialogs/dialog_button.h"
#include "ui/scene/scene_state.h"
#include "ui/sounds/ui_sounds.h"

#include <optional>

namespace pelagor {

class UIForm_SceneChange;

class Mono_EmptyScene_SceneLoader : public Component {
public:
    static constexpr auto SceneName = "EmptyScene_SceneLoader";
    static inline Ref<Mono_EmptyScene_SceneLoader> Instance;
    static inline bool IsSigninBackground = false;  // the next loading picture is that of the sign-in

    Ref<Object> canvas;
    Ref<Object> m_camera;  // on while a load runs, so that the screen is never without one
    static const Fields fields;

    void StartLoadScene(SceneSetRef set);

private:
    void created() override { Instance = this; }
    void started() override;
    Routine loadBehindScreen(SceneSetRef set);
    Routine loadAtOnce(SceneSetRef set);
    Routine replace(SceneSetRef set);
    void uncover();
    void failed(SceneSetRef set);
    void answerFailed(SceneSetRef set, DataUI_DialogWindow_Button::Ref button);

    Ref<UIForm_SceneChange> form_;
    Ref<Running> loading_;
    std::optional<SilentControls> silent_;  // while there is a loading picture
};

}  // namespace pelagor
