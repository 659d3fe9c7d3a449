/*
 * Opens the settings over the present scene and carries their wishes to the servers. One overlay
 * object holds both the manager and the screen, and the cameras of island and map keep still as
 * long as it exists. Each request follows the same path: the screen's event brings a callback, the
 * manager asks a service or the servers, and the answer goes back through that callback. Signing
 * out also wipes what this device remembers of the player and leads back to the sign-in.
 */
#include "app/setting_manager.h"

#include "app/scenes.h"
#include "app/sign_in_manager.h"
#include "base/log.h"
#include "platform/social_service.h"
#include "requests/account.h"
#include "screens/home/home_handler.h"
#include "screens/world_map/world_map_handler.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

using enum ENUM_SignInType;

// Both screens are told, since the settings may stand over either; nothing here asks which one is
// open.
static void setCamerasMoveEnable(bool enabled) {
    OpenScreen<MonoUI_HomeHandler>()->SetCameraMoveEnable(enabled);
    OpenScreen<MonoUI_WorldMapHandler>()->SetCameraMoveEnable(enabled);
}

// Stands beside the screen, so that both end together.
class SettingOverlay : public Component {
    void created() override {
        manager_.Initial();
        setCamerasMoveEnable(false);
    }
    void destroyed() override {
        manager_.Release();
        setCamerasMoveEnable(true);
    }

    SettingGameManager manager_;
};

void SettingGameManager::Open() {
    // A second call while the settings are open changes nothing.
    if (Instance) return;
    auto overlay = stage().create("MonoUI_SettingHandler");
    // Added before the screen, so that the manager is ready when the screen looks for it.
    overlay->add<SettingOverlay>();
    overlay->add<MonoUI_SettingHandler>();
}

void SettingGameManager::SetHandlerEvent(MonoUI_SettingHandler& handler) {
    handler.OnChangeName = bind(this, &SettingGameManager::onChangeNameEvent);
    handler.OnLogout = bind(this, &SettingGameManager::onLogoutEvent);
    handler.OnBindAccount = bind(this, &SettingGameManager::onBindAccountEvent);
    handler.OnPlayOpening = [] {
        Mono_SceneStateController::Instance->SetState(MakeScene(ENUM_UIScene::OpeningAnimation));
    };
}

void SettingGameManager::onChangeNameEvent(const std::string& name, Callback<> callback) {
    auto changed = [callback](DMServerResultStatus status) {
        callback(status);
        // The island's top bar is refreshed only after a success; a refused name leaves it as it
        // is.
        if (status.Success) OpenScreen<MonoUI_HomeHandler>()->RefreshTop();
    };
    DMServerHandler::UpdatePlayerName(name, bind(this, changed));
}

void SettingGameManager::onLogoutEvent(Callback<> callback) {
    // The server's answer brings just a status, so the screen's callback waits here until
    // logout_Callback needs it.
    uiCallback_ = callback;
    DMServerHandler::DirectLogout(clientFile_.ClientID, bind(this, &SettingGameManager::logout_Callback));
}

void SettingGameManager::logout_Callback(DMServerResultStatus status) {
    // Local data goes only once the servers have agreed. After a failure the player stays signed
    // in and can try again.
    if (status.Success) SignInGameManager::ForgetPlayer(clientFile_);
    uiCallback_(status);  // the settings close
    if (status.Success) UISystem_Scene::ReturnToSignIn();
}

void SettingGameManager::onBindAccountEvent(ENUM_SignInType type, Callback<> callback) {
    uiCallback_ = callback;
    auto service = SignInGameManager::ServiceOf(type);
    // Guest has no service to bind to, so it is answered at once and no request is sent.
    if (!service) return callback({});
    service->signIn(bind(this, &SettingGameManager::binding_Social_CallBack, type));
}

void SettingGameManager::binding_Social_CallBack(ENUM_SignInType type, bool success, const std::string& socialID) {
    constexpr DMServerResultStatus noFacebook{false, ClientFailure::Binding_Facebook};
    constexpr DMServerResultStatus noGoogle{false, ClientFailure::Binding_Google};
    if (!success) return uiCallback_(type == FB ? noFacebook : noGoogle);

    logDebug("社群綁定,平台:" + std::to_string(int(type)));
    // The screen's callback goes along with the request, so this answer doesn't pass through the
    // manager again. The cast needs both enums to number the services alike.
    DMServerHandler::BindingSocial2Change(GameAccountType(type), socialID, "", uiCallback_);
}

}  // namespace pelagor
