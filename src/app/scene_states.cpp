/*
 * Makes the states that the game moves between, each joining a scene's name with the manager
 * behind its screen. The way in starts with SceneState_Startup, which goes straight on to the
 * download of bundles. Later moves come through MakeState, which looks an id up in the table,
 * makes the state and hands it out if its scene has content. fillSceneSlots puts these functions
 * where navigation, battles and the loader call them, so it has to run before any of those slots
 * is used.
 */
#include "app/scene_states.h"

#include "app/battle_manager.h"
#include "app/bundle_download_manager.h"
#include "app/island_managers.h"
#include "app/map_manager.h"
#include "app/setting_manager.h"
#include "app/sign_in_manager.h"
#include "app/troop_manager.h"
#include "screens/world_map/stage_detail.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/root_canvas.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>

namespace pelagor {

void SceneState_Startup::StateBegin() {
    // Set before the change of state, so that it already holds when the next scene begins to load.
    Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
    Mono_SceneStateController::Instance->SetState(SceneState_BundleDownload());
}

// For the scenes before the game proper. They end the scenes that are merely hidden, so that
// whoever signs in next doesn't come back to the screens of the player before.
template <class Manager> static std::shared_ptr<ISceneState> wayIn(const char* scene) {
    auto state = std::make_shared<IUISceneState<Manager>>(scene);
    state->EndsHiddenScenes = true;
    return state;
}
std::shared_ptr<ISceneState> SceneState_BundleDownload() { return wayIn<BundleDownloadGameManager>("BundleDownload"); }
std::shared_ptr<ISceneState> SceneState_SignIn() { return wayIn<SignInGameManager>("SignIn"); }

std::shared_ptr<ISceneState> SceneState_Opening() { return std::make_shared<IUISceneState<OpeningGameManager>>("OpeningAnimation"); }
std::shared_ptr<ISceneState> SceneState_Home() { return std::make_shared<IUISceneState<HomeGameManager>>("Home"); }
std::shared_ptr<ISceneState> SceneState_TroopConfigUI() { return std::make_shared<IUISceneState<TroopCfgGameManager>>("TroopConfigUI"); }
static std::shared_ptr<ISceneState> SceneState_WorldMapUI() { return std::make_shared<IUISceneState<WorldMapGameManager>>("WorldMapUI"); }

// Where the menus and buildings lead. Only the store reads the numbers that come along: its pages.
using Pages = const std::vector<int>&;
// The building is a template argument and not a captured value, because the table holds plain
// function pointers and a lambda that captures can't become one.
template <ENUM_BuildingCodeType First> static std::shared_ptr<ISceneState> SceneState_BuildingUI(Pages) {
    return std::make_shared<IUISceneState<BuildingGameManager>>("BuildingUI", First);
}
struct StateOfID {
    ENUM_UIScene id;
    std::shared_ptr<ISceneState> (*make)(Pages);
};
// The five building ids share one scene and differ in the building that is given to the state. An
// id without a row here is treated like a scene without content.
constexpr StateOfID states[] = {
    {ENUM_UIScene::Home, [](Pages) { return SceneState_Home(); }},
    {ENUM_UIScene::TroopConfig, [](Pages) { return SceneState_TroopConfigUI(); }},
    {ENUM_UIScene::WorldMap, [](Pages) { return SceneState_WorldMapUI(); }},
    {ENUM_UIScene::Building_Center, SceneState_BuildingUI<ENUM_BuildingCodeType::ControlCenter>},
    {ENUM_UIScene::Building_Research, SceneState_BuildingUI<ENUM_BuildingCodeType::ResearchCenter>},
    {ENUM_UIScene::Building_Wood, SceneState_BuildingUI<ENUM_BuildingCodeType::Sawmill>},
    {ENUM_UIScene::Building_Food, SceneState_BuildingUI<ENUM_BuildingCodeType::Farm>},
    {ENUM_UIScene::Building_Mine, SceneState_BuildingUI<ENUM_BuildingCodeType::Mine>},
};

// What has no screen yet says so, in words of its own.
static std::shared_ptr<ISceneState> MakeState(ENUM_UIScene scene, Pages otherDatas) {
    // The scene's own number is added to this one, so each scene has its own message: a scene
    // numbered 7 would show message 1001907.
    constexpr int stillToCome = 1001900;
    auto row = std::ranges::find(states, scene, &StateOfID::id);
    auto state = row == std::end(states) ? nullptr : row->make(otherDatas);
    // The state has to be made first, because the name to look for is its own. If nothing is found
    // under that name, the state is dropped, the player is told, and the caller gets null.
    if (state && stage().assets.load<Json>(state->SceneName)) return state;
    UIWin_DialogSystem::Dialog_Center({PGGameMessage::GetMessage(stillToCome + int(scene))});
    return nullptr;
}

static Routine SignInAnew() {
    auto controller = Mono_SceneStateController::Instance;
    while (controller->IsLoading) co_await nextFrame();
    // Waits until no scene is loading, so that this change doesn't cut into one that is under way.
    controller->SetState(SceneState_SignIn());
}

static void ReturnToSignIn() {
    for (auto& window : allBelow<IUserInterface_Window>(rootCanvas())) window->DestroyMe();  // whoever was asked has gone
    // The controller runs the routine, not one of the windows that have just been destroyed, so
    // the wait goes on without them.
    Mono_SceneStateController::Instance->start(SignInAnew());
}
static Ref<IUserInterface> CreatePlayerInfo(Object* parent) { return createScreen<UI_SignIn_PlayerInfo>(parent); }

void fillSceneSlots() {
    UISystem_Scene::MakeState = MakeState;
    BattleStageLauncher::MakeState = SceneState_Battle;
    UIMenu_StageInfo_Base::OpenDetail = UIMenu_Stage_DetailInfo::Open;
    UISystem_Scene::OpenSetting = SettingGameManager::Open;
    UISystem_Scene::ReturnToSignIn = ReturnToSignIn;
    UIForm_SceneChange::CreatePlayerInfo = CreatePlayerInfo;
}

}  // namespace pelagor
