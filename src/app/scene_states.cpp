#include "app/scene_states.h"

#include "app/bundle_download_manager.h"
#include "app/island_managers.h"
#include "app/sign_in_manager.h"
#include "ui/dialog_system.h"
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

std::shared_ptr<ISceneState> SceneState_Opening() { return std::make_shared<IUISceneState<OpeningGameManager>>("OpeningAnimation"); }
std::shared_ptr<ISceneState> SceneState_Home() { return std::make_shared<IUISceneState<HomeGameManager>>("Home"); }

// Each id that the menus and buildings lead to. What has no screen yet says so, in words of its own.
static std::shared_ptr<ISceneState> MakeState(ENUM_UIScene scene, const std::vector<int>& /*otherDatas*/) {
    constexpr int stillToCome = 1001900;
    if (scene == ENUM_UIScene::Home) return SceneState_Home();
    UIWin_DialogSystem::Dialog_Center({PGGameMessage::GetMessage(stillToCome + int(scene))});
    return nullptr;
}

static void ReturnToSignIn() { Mono_SceneStateController::Instance->SetState(SceneState_SignIn()); }
static Ref<IUserInterface> CreatePlayerInfo(Object* parent) { return createScreen<UI_SignIn_PlayerInfo>(parent); }

void fillSceneSlots() {
    UISystem_Scene::MakeState = MakeState;
    UISystem_Scene::ReturnToSignIn = ReturnToSignIn;
    UIForm_SceneChange::CreatePlayerInfo = CreatePlayerInfo;
}

}  // namespace pelagor
