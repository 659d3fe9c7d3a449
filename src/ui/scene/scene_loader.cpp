#include "ui/scene/scene_loader.h"

#include "base/log.h"
#include "core/clock.h"
#include "core/dialog.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

const Fields Mono_EmptyScene_SceneLoader::fields{{"canvas", &Mono_EmptyScene_SceneLoader::canvas}, {"m_camera", &Mono_EmptyScene_SceneLoader::m_camera}};

void Mono_EmptyScene_SceneLoader::created() {
    Instance = this;
    stage().SceneLoaded += bind(this, &Mono_EmptyScene_SceneLoader::SceneHasLoaded);
}

void Mono_EmptyScene_SceneLoader::started() {
    if (loading_) return;  // a load has begun already, and covers the screen
    form_ = createScreen<UIForm_SceneChange>(canvas);
    m_camera->setOn(false);
    form_->Hide();
    canvas->setOn(false);
}

void Mono_EmptyScene_SceneLoader::SceneHasLoaded(Ref<Scene> scene) {
    if (loading_) loading_->LoadedScene = scene;
}

void Mono_EmptyScene_SceneLoader::StartLoadScene(SceneSetRef set) {
    loading_ = set;
    stage().setActive(object()->scene());
    PGTime::ResetNormalTimeScale();
    if (!set->LoadedSceneState->ProgressBarVisable) {
        start(LoadAtOnce(set));
        return;
    }
    canvas->setOn(true);
    if (!form_) form_ = createScreen<UIForm_SceneChange>(canvas);
    IsSigninBackground ? form_->Show_SignIn() : form_->Show_Random();
    start(LoadBehindScreen(set));
}

Routine Mono_EmptyScene_SceneLoader::LoadBehindScreen(SceneSetRef set) {
    MuteControls(true);
    m_camera->setOn(true);
    auto unload = Mono_SceneStateController::Instance->UnloadOldScene();
    while (unload && !unload->done) co_await nextFrame();
    auto load = LoadScene(set->LoadedSceneState->SceneName);
    while (!load->done) co_await nextFrame();
    if (load->failed) {
        Failed(set);
        co_return;
    }
    Mono_SceneStateController::Instance->ActiveToSceneState(set);
    while (set->LoadedSceneState->LoadingProgress() < 1) co_await nextFrame();
    m_camera->setOn(false);
    co_await nextFrame();
    Uncover();
    Mono_SceneStateController::Instance->IsLoading = false;
}

Routine Mono_EmptyScene_SceneLoader::LoadAtOnce(SceneSetRef set) {
    m_camera->setOn(true);
    auto unload = Mono_SceneStateController::Instance->UnloadOldScene();
    while (unload && !unload->done) co_await nextFrame();
    auto load = LoadScene(set->LoadedSceneState->SceneName);
    while (!load->done) co_await nextFrame();
    if (load->failed) {
        Failed(set);
        co_return;
    }
    m_camera->setOn(false);
    Mono_SceneStateController::Instance->IsLoading = false;        // first: the state's begin may ask for the next change,
    Mono_SceneStateController::Instance->ActiveToSceneState(set);  // which stops this very routine
}

void Mono_EmptyScene_SceneLoader::Uncover() {
    form_->Hide();
    IsSigninBackground = false;
    canvas->setOn(false);
    MuteControls(false);
}

void Mono_EmptyScene_SceneLoader::Failed(const SceneSetRef& set) {
    logError("The scene \"" + set->LoadedSceneState->SceneName + "\" can't be loaded");
    Uncover();
    Mono_SceneStateController::Instance->GiveUp(set);
    PGDialog::StaticErrorMessageDialog("Pelagor", "This part of the game could not be loaded. Please restart the game.");
}

}  // namespace pelagor
