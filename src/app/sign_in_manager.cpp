/*
 * Leads a player from the sign-in screen into the game and out again. On entering it loads the
 * basic tables, makes sure there is a list of servers, and tries a quick login with the kept
 * client id; if that can't be done, the player picks a server and a way to sign in. Both ways meet
 * in login_GameServer_Callback, which remembers the player and shows that the sign-in is over.
 * Starting the game then loads the player's data, and loadPlayerDataSuccess sets up the visit and
 * opens the first scene. selectServer_, clientFile_ and uiCallback_ carry the state between these
 * steps, most of which end in an answer that comes later.
 */
#include "app/sign_in_manager.h"

#include "account/bundles/bundle_manager.h"
#include "account/purchases/purchases.h"
#include "account/settings/audio_volume.h"
#include "account/settings/setting_pages.h"
#include "app/scenes.h"
#include "base/log.h"
#include "core/codes.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "data/player_ads.h"
#include "platform/device.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/new_faces.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

using enum ENUM_SignInType;
using Look = DataUI_DialogWindow_Button;

// These failures arise on this side, without a server having answered.
constexpr DMServerResultStatus notOffered{false, int(ErrorMsgCode::REG_ACCT_INVALID_SOCIAL_ACCOUNT_TYPE)};
constexpr DMServerResultStatus noFacebook{false, ClientFailure::SignIn_Facebook};
constexpr DMServerResultStatus noGoogle{false, ClientFailure::SignIn_Google};
constexpr DMServerResultStatus noPlayerData{false, ClientFailure::PlayerData};
constexpr auto serverKey = "ServerID";

void SignInGameManager::SetHandlerEvent(MonoUI_SignInHandler& handler) {
    // The screen is also reached after a sign-out, so the last visit is ended before a new one can
    // begin.
    UI_DMServerHandler::ReleaseSignIn();
    Data().PlayerAds.StopAsking();

    // Signing in and registering with a name and password get the same refusal at once, and no
    // request is sent.
    auto refuse = [](int, const std::string&, const std::string&, Callback<> callback) { callback(notOffered); };
    handler.OnSignIn_Pelagor = refuse;
    handler.OnRegister_Pelagor = refuse;
    handler.OnChouseSignInType = bind(this, &SignInGameManager::onChouseSignInTypeEvent);
    handler.OnStartGame = bind(this, &SignInGameManager::onSignInGoPlayEvent);
    handler.OnLogout = bind(this, &SignInGameManager::logout);
    handler.OnReBundleDownload = bind(this, &SignInGameManager::cleanBundle);

    // Subscribed before the load below, or errors of that first load would go uncounted.
    Data().OnBasicDataLoadError += bind(this, [this] {
        loadPlayerError_ = true;
        ++tableErrors_;
    });
    Data().LoadBasicXML();

    if (Data().GetAllGameServerList().empty()) fetchServerList();
    else quickLogin();
}

// The game starts without the list of servers, but nobody can sign in without it.
void SignInGameManager::fetchServerList() {
    auto fetched = [this](DMServerResultStatus, const std::vector<GameServerVo>&) {
        // The list itself decides, not the status: whatever the answer said, the way is open once
        // there are servers to choose from. Otherwise the one button asks again, for as long as it
        // takes.
        if (!Data().GetAllGameServerList().empty()) return quickLogin();

        auto again = [this](Look::Ref) { fetchServerList(); };
        std::vector buttons{Look::Preset(Look::ReConnect)};
        UIWin_DialogSystem::Dialog_Window(Message::NoConnection, bind(this, again), MustAnswer, buttons);
    };
    DMServerHandler::GetGameServerList(bind(this, fetched));
}

void SignInGameManager::offerServers() {
    // The server of the last sign-in is marked, or number 1 if none was kept.
    handler_->ShowServerList(Data().GetAllGameServerList(), PGPlayerPrefs::Instance().GetInt(serverKey, 1));
}

// ---- the way in ----

void SignInGameManager::quickLogin() {
    // -1 means that no server was kept. A kept one that is no longer in the list isn't found, and
    // the next line then offers the whole list.
    if (clientFile_.GameServerID != -1) selectServer_ = Data().GetGameServerWithID(clientFile_.GameServerID);
    if (!selectServer_ || clientFile_.ClientID.empty()) return offerServers();
    if (!UI_DMServerHandler::ConnectBefore()) return offerServers();

    logDebug("QuickLogin, ServerID:" + std::to_string(selectServer_->ID));
    auto then = bind(this, &SignInGameManager::quickLogin_Callback);
    DMServerHandler::DirectLogin_WithClientID(selectServer_->ID, clientFile_.ClientID, then);
}

void SignInGameManager::quickLogin_Callback(DMServerResultStatus status, const SignedIn& player) {
    // Closes what ConnectBefore has opened, so it comes before either outcome. It shows no dialog
    // of its own, because the failures are sorted below.
    UI_DMServerHandler::ConnectAfter(status, HideConnect, ENUM_ConnectAfterError_Dialog::None_);
    if (status.Success) return login_GameServer_Callback(status, player);

    logDebug("快登失敗");
    // The list is put up before a dialog may cover it, so a player who cancels can sign in from
    // there.
    offerServers();

    // Only codes above those of the servers' own troubles speak of the player.
    constexpr int lastTrouble = int(ErrorMsgCode::SERVER_CLOSED);
    constexpr int isTold = int(ErrorMsgCode::Server_Response_Error);  // the servers' own words are on the screen
    // A code above SERVER_CLOSED deletes the kept id, so the next start won't try it again. Up to
    // that code the id stays, and another try is offered unless the player has already read the
    // reason.
    if (status.ResultCode > lastTrouble) clientFile_.Delete();
    else if (status.ResultCode != isTold) offerAnotherTry(status);
}

// Without this offer players would sign in another way, and find an island that isn't theirs.
void SignInGameManager::offerAnotherTry(DMServerResultStatus status) {
    DialogText why(Message::NoConnection);
    // If the servers did answer, their reason replaces the words about the connection, which
    // remain as the fallback.
    if (!UI_DMServerHandler::IsUnanswered(status)) why = UI_DMServerHandler::GetErrorMessage(status.ResultCode, why);

    auto answered = [this](Look::Ref answer) {
        // Cancel needs no code, as the server list already stands behind the dialog.
        if (answer->Data == Look::ReConnect) quickLogin();
    };
    std::vector buttons{Look::Preset(int(ENUM_DialogButtonType::Cancel)), Look::Preset(Look::ReConnect)};
    UIWin_DialogSystem::Dialog_Window(why, bind(this, answered), MayLeave, buttons);
}

// Null means that there is nothing to sign in with: for Guest, and also for a service that isn't
// set up. The settings use this as well, to bind an account.
Ref<SocialService> SignInGameManager::ServiceOf(ENUM_SignInType type) {
    if (type == FB) return SocialServices::facebook;
    return type == Google ? SocialServices::google : nullptr;
}

void SignInGameManager::onChouseSignInTypeEvent(int serverID, ENUM_SignInType type, Callback<> callback) {
    selectServer_ = Data().GetGameServerWithID(serverID);
    if (!selectServer_) logError("沒找到伺服器");
    auto service = ServiceOf(type);
    bool isOffered = type == Guest || service;
    // Turned down before uiCallback_ is replaced, so a choice that can't be followed leaves no
    // callback behind.
    if (!selectServer_ || !isOffered) return callback({});

    uiCallback_ = callback;
    if (service) service->signIn(bind(this, &SignInGameManager::signIn_Social_CallBack, type));
    else signIn_Social_CallBack(type, true, Device::instance->id());
}

void SignInGameManager::signIn_Social_CallBack(ENUM_SignInType type, bool success, const std::string& socialID) {
    // Guest always comes with success, so a failure here belongs to Facebook or Google.
    if (!success) return uiCallback_(type == FB ? noFacebook : noGoogle);
    logDebug("社群登入,平台:" + std::to_string(int(type)));
    if (!UI_DMServerHandler::ConnectBefore()) return;

    auto then = bind(this, &SignInGameManager::login_GameServer_Callback);
    DMServerHandler::DirectLogin_WithSocial(selectServer_->ID, GameAccountType(type), socialID, then);
}

void SignInGameManager::login_GameServer_Callback(DMServerResultStatus status, const SignedIn& player) {
    uiCallback_(status);
    if (!status.Success) return;

    // Has to be read before remember() writes the new id. Afterwards the two would be equal, and
    // the last player's settings would pass to the new one.
    auto last = SignIn_UserID::TryGet();
    bool isSomebodyElse = !last || last->UserID != PGGlobal.UserID;
    if (isSomebodyElse) DeletePlayerLocalData();  // a full disk may have kept the last player's volumes

    // Kept to tell, when the game is started, whether a new day has begun since.
    signInTime_ = PGGlobal.CurrentServerTime();
    remember(player.ClientID);
    handler_->ShowSignInEnd();
}

// Whoever can't be remembered should know it before the game ends: a guest has no other way back.
void SignInGameManager::remember(const std::string& clientID) {
    auto& settings = PGPlayerPrefs::Instance();
    settings.SetInt(serverKey, selectServer_->ID);

    bool kept = Device::instance->keepId();
    // Each step stands to the left of && so that it runs even after an earlier one has failed; the
    // other way round, the first failure would skip the rest. If the player agrees to another try,
    // they are all repeated.
    kept = clientFile_.UpdateData(clientID, selectServer_->ID) && kept;
    kept = SignIn_UserID::Save({selectServer_->Server_name, PGGlobal.UserID, PGGlobal.PlayerAccountType}) && kept;
    kept = settings.Save() && kept;
    if (!kept) UIWin_DialogSystem::Ask(Message::NotRemembered, bind(this, &SignInGameManager::remember, clientID));
}

// ---- into the game ----

void SignInGameManager::onSignInGoPlayEvent(Callback<> callback) {
    uiCallback_ = callback;
    // If each load reports one error, the load on entering makes it 1 and the repeated load below
    // makes it 2, so the next press leads back to the download.
    if (tableErrors_ > 1) {  // trying again won't help: they are missing or damaged
        uiCallback_({});
        return returnToDownload();
    }

    // The flag is cleared before the load, so an error during it can set the flag again, and
    // loadPlayerDataSuccess will see it.
    if (std::exchange(loadPlayerError_, false)) Data().LoadBasicXML();
    // Assigned and not added, so pressing start again doesn't leave two listeners.
    Data().OnEntityDataLoadComplete = bind(this, &SignInGameManager::loadPlayerDataSuccess);
    Data().OnEntityDataLoadError = bind(this, &SignInGameManager::loadPlayerDataError);
    if (UI_DMServerHandler::IsNewDaySince(signInTime_)) greetNewDay();
    else Data().LoadEntity();
}

// The servers renew the player only at a sign-in, and a new day has begun since the last one.
void SignInGameManager::greetNewDay() {
    auto signedIn = [this](DMServerResultStatus status, const SignedIn&) {
        // A failed renewal ends like a failed load, so the screen gets its answer and the player
        // can press start again.
        if (!status.Success) return loadPlayerDataError();
        signInTime_ = PGGlobal.CurrentServerTime();
        Data().LoadEntity();
    };
    DMServerHandler::DirectLogin_WithClientID(selectServer_->ID, clientFile_.ClientID, bind(this, signedIn));
}

// What was paid for but never delivered is delivered now. The game goes on without a shop, too.
static void openShop() {
    // Success is silent; a failure is told with the shop's own reason on a line below.
    auto opened = [](DMServerResultStatus status, const std::string& failure) {
        if (status.Success) return;
        DialogText text(Message::TillIsClosed);
        text.Words += "\n" + failure;
        UIWin_DialogSystem::Tell(text);
    };

    auto& shop = CorvantaIAP::Instance();
    // Platforms with purchases of their own get the bridge to them, the others a different one. It
    // has to be set before Initialize, which works through it.
    if (PlatformIAP::instance) shop.SetBridge(std::make_shared<CorvantaIAP_Mobile>());
    else shop.SetBridge(std::make_shared<CorvantaIAP_Window>());

    constexpr int money = int(ENUM_UIResourcesType::Cash);
    shop.Initialize(Data().GetBasicDataCommodityListWithCurrencyStuffCode(money), opened);
}

void SignInGameManager::loadPlayerDataSuccess() {
    // The player's data may arrive although the repeated load of the tables has failed.
    if (loadPlayerError_) return loadPlayerDataError();  // of no use without the tables

    // From here on the order counts: the visit is set up before the screen is answered, and the
    // scene changes last.
    UI_DMServerHandler::SetupSignIn(signInTime_);
    UIToolbar_Setting_Battle::ReadBattleSettingData();
    NewFaces::CountCrew();
    UISystem_Scene::CorrectScene = ENUM_UIScene::Home;  // wherever the last visit ended
    uiCallback_({true, DMServerResultStatus::Succeeded});
    openShop();

    // The opening is for players at level 1 who haven't seen it. At level 2 without the mark, or
    // at level 1 with it, the game begins at home.
    bool isNew = PGGlobal.PlayerLevel == 1 && !PGPlayerPrefs_WithPlayer::Instance().GetBool(OpeningSeenKey, false);
    auto first = isNew ? ENUM_UIScene::OpeningAnimation : ENUM_UIScene::Home;
    Mono_SceneStateController::Instance->SetState(MakeScene(first));
}

void SignInGameManager::loadPlayerDataError() {
    Data().PlayerAds.StopAsking();
    // Makes the next press of start load the tables again, even if it was the player's data that
    // failed.
    loadPlayerError_ = true;
    uiCallback_(noPlayerData);
}

// ---- and out again ----

void SignInGameManager::logout(Callback<> callback) {
    uiCallback_ = callback;
    DMServerHandler::DirectLogout(clientFile_.ClientID, bind(this, &SignInGameManager::logout_Callback));
}

void SignInGameManager::logout_Callback(DMServerResultStatus status) {
    // A failed sign-out keeps the id and the local data, so the next quick login still finds them.
    if (status.Success) ForgetPlayer(clientFile_);
    uiCallback_(status);
    // This is already the sign-in screen, so the list is enough and no scene has to change.
    if (status.Success) offerServers();
}

// The file comes as an argument because the settings sign out with one of their own. Afterwards
// neither the client id nor the last user's id is left for a quick login or a comparison.
void SignInGameManager::ForgetPlayer(SignIn_ClientDataFile& clientFile) {
    clientFile.Delete();
    SignIn_UserID::Clear();
    DeletePlayerLocalData();
}

// Also used without a sign-out, when somebody else than the last player signs in.
void SignInGameManager::DeletePlayerLocalData() {
    PGPlayerPrefs_WithPlayer::SignOut();
    AudioVolumeControll::Reset();
}

void SignInGameManager::cleanBundle() {
    // Cleared first, so that the download scene finds nothing kept and fetches the bundles afresh.
    BundleManager::Instance->ClearCach();
    returnToDownload();
}

void SignInGameManager::returnToDownload() {
    // Set as at the start of the game, before the loader begins with the download scene.
    Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
    Mono_SceneStateController::Instance->SetState(MakeScene(ENUM_UIScene::BundleDownload));
}

}  // namespace pelagor
