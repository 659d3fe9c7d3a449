#include "app/scene_states.h"

#include "app/bundle_download_manager.h"
#include "app/sign_in_manager.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void SceneState_Startup::StateBegin() {
    Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
    Mono_SceneStateController::Instance->SetState(SceneState_BundleDownload());
}

template <class Manager> static std::shared_ptr<ISceneState> wayIn(const char* scene) {
    auto state = std::make_shared<IUISceneState<Manager>>(scene);
    state->EndsHiddenScenes = true;
    return state;
}
std::shared_ptr<ISceneState> SceneState_BundleDownload() { return wayIn<BundleDownloadGameManager>("BundleDownload"); }
std::shared_ptr<ISceneState> SceneState_SignIn() { return wayIn<SignInGameManager>("SignIn"); }

std::shared_ptr<ISceneState> SceneState_Opening() { return SceneState_Home(); }  // until there is an opening to see

std::shared_ptr<ISceneState> SceneState_Home() {
    auto state = std::make_shared<ISceneState>();
    state->SceneName = "Home";
    return state;
}

static void ReturnToSignIn() { Mono_SceneStateController::Instance->SetState(SceneState_SignIn()); }
static Ref<IUserInterface> CreatePlayerInfo(Object* parent) { return createScreen<UI_SignIn_PlayerInfo>(parent); }

void fillSceneSlots() {
    UISystem_Scene::ReturnToSignIn = ReturnToSignIn;
    UIForm_SceneChange::CreatePlayerInfo = CreatePlayerInfo;
}

}  // namespace pelagor
