/*
 * When the download ends, the bundle dictionary is filled first, and only then does the scene
 * change to the sign-in, over its own background.
 */
#include "app/bundle_download_manager.h"

#include "app/scenes.h"
#include "base/log.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void BundleDownloadGameManager::onDownloadEndEvent() {
    logDebug("下載結束，開始初始化Bundle字典");
    BundleManager::Instance->InitialInventory();
    Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
    Mono_SceneStateController::Instance->SetState(MakeScene(ENUM_UIScene::SignIn));
}

}  // namespace pelagor
