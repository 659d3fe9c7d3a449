/*
 * Replaces one scene by another, with or without a picture over the screen, on behalf of
 * Mono_SceneStateController. StartLoadScene picks one of two routines; both go through replace,
 * which removes the old scene and loads the new one, and then hand the set back to the controller
 * to begin its state. Behind the picture the routine goes on until the state reports its progress
 * complete. A load that fails or stands still ends in failed, where the player tries again or
 * quits. The controller's IsLoading must be false at the end of either path, or SetState would
 * ignore further changes.
 */
#include "ui/scene/scene_loader.h"

#include "base/log.h"
#include "core/clock.h"
#include "core/messages.h"
#include "engine/screens/screen_painter.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

constexpr float patience = 30;

const Fields Mono_EmptyScene_SceneLoader::fields{FIELDS(Mono_EmptyScene_SceneLoader, canvas, m_camera)};

void Mono_EmptyScene_SceneLoader::started() {
    // A load may have begun before this runs, and it needs the camera and perhaps the canvas.
    if (loading_) return;
    m_camera->setOn(false);
    canvas->setOn(false);
}

void Mono_EmptyScene_SceneLoader::StartLoadScene(SceneSetRef set) {
    stage().setActive(object()->scene());
    PGTime::ResetNormalTimeScale();
    m_camera->setOn(true);
    if (!set->LoadedSceneState->ProgressBarVisable) {
        loading_ = start(loadAtOnce(set));
        return;
    }

    canvas->setOn(true);
    if (!form_) form_ = CreateScreen<UIForm_SceneChange>(canvas);
    if (form_ && IsSigninBackground) form_->Show_SignIn();
    else if (form_) form_->Show_Random();
    loading_ = start(loadBehindScreen(set));
}

// The old scene and what only it needed go first, so that there is never memory for both.
Routine Mono_EmptyScene_SceneLoader::replace(SceneSetRef set) {
    auto unload = Mono_SceneStateController::Instance->UnloadOldScene();
    while (unload && !unload->done) co_await nextFrame();
    MonoUI_ConnectHold::Instance()->HideConnect();  // the screen that waited for an answer is gone
    stage().assets.releaseUnused();

    auto load = stage().load(set->LoadedSceneState->SceneName);
    while (!load->done) co_await nextFrame();
    set->LoadedScene = load->scene;
}

static Routine untilPainted() {
    constexpr float most = 0.5f;
    // Gives up after half a second of real time, so a stage that never gets whole can't hold the
    // picture.
    for (float waited = 0; !stageIsWhole() && waited < most; waited += stage().unscaledFrameTime())
        co_await nextFrame();
}

Routine Mono_EmptyScene_SceneLoader::loadBehindScreen(SceneSetRef set) {
    silent_.emplace();
    co_await replace(set);
    if (!set->LoadedScene) co_return failed(set);
    Mono_SceneStateController::Instance->ActiveToSceneState(set);

    float before = 0;
    float still = 0;  // seconds without progress: a screen that lacks its parts would never be ready
    for (;; co_await nextFrame()) {
        float progress = set->LoadedSceneState->LoadingProgress();
        if (progress >= 1) break;
        // Only a stretch without a rise counts: a slow load that still creeps from 0.41 to 0.42
        // starts again at 0.
        still = progress > before ? 0 : still + stage().unscaledFrameTime();
        before = progress;
        if (still > patience) co_return failed(set);
    }

    m_camera->setOn(false);
    co_await nextFrame();
    co_await untilPainted();
    uncover();
    // Last, so that SetState turns down changes while the picture still covers the screen.
    Mono_SceneStateController::Instance->IsLoading = false;
}

Routine Mono_EmptyScene_SceneLoader::loadAtOnce(SceneSetRef set) {
    co_await replace(set);
    if (!set->LoadedScene) co_return failed(set);

    m_camera->setOn(false);
    auto controller = Mono_SceneStateController::Instance;
    controller->IsLoading = false;        // first: StateBegin may ask for the next change,
    controller->ActiveToSceneState(set);  // which stops this very routine
}

void Mono_EmptyScene_SceneLoader::uncover() {
    if (form_) form_->Hide();
    IsSigninBackground = false;
    canvas->setOn(false);
    silent_.reset();
}

// The old scene is gone already, so the only ways are to try again and to leave.
void Mono_EmptyScene_SceneLoader::failed(SceneSetRef set) {
    logError("The scene \"" + set->LoadedSceneState->SceneName + "\" can't be loaded");
    uncover();
    // The failed scene may be active and GiveUp may unload it, so the loader's own takes over
    // first.
    stage().setActive(object()->scene());
    Mono_SceneStateController::Instance->GiveUp(set);

    using Button = DataUI_DialogWindow_Button;
    std::vector<Button::Ref> buttons{Button::Preset(Button::ReConnect), Button::Preset(Button::CloseGame)};
    auto answer = bind(this, &Mono_EmptyScene_SceneLoader::answerFailed, set);
    UIWin_DialogSystem::Dialog_Window(Message::WayIsBlocked, answer, MustAnswer, buttons);
}

void Mono_EmptyScene_SceneLoader::answerFailed(SceneSetRef set, DataUI_DialogWindow_Button::Ref button) {
    auto controller = Mono_SceneStateController::Instance;
    // GiveUp has taken the set off the list, so SetState builds a new one around the same state.
    if (button->Data == DataUI_DialogWindow_Button::ReConnect) controller->SetState(set->LoadedSceneState);
    else controller->DoQuitGame();
}

}  // namespace pelagor
