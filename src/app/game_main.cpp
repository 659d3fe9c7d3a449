/*
 * Sets up the game's lower layers, then leads from the entrance request to the first scene. The
 * entrance answers with a list of servers, and a GameLoop is built for the first of them. Its
 * validation either opens the bundle download or ends in a dialog, whose answer starts the search
 * again, tries the next server or leads to a newer version. Once there is a loop, each frame goes
 * to it. On quitting, the loop ends first and the data centre last, because what ends in between
 * may still use what is left.
 */
#include "app/game_main.h"

#include "account/settings/audio_volume.h"
#include "account/settings/setting_pages.h"
#include "app/game_loop.h"
#include "app/scenes.h"
#include "base/log.h"
#include "base/text.h"
#include "battle/power.h"
#include "config/heroes/power_calculation.h"
#include "config/message_table.h"
#include "core/audio_listener.h"
#include "core/audio_manager.h"
#include "core/engine_clock.h"
#include "core/game_log.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "net/entrance.h"
#include "net/game_servers.h"
#include "platform/application.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/normal_dialog.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/escape_handler.h"
#include "ui/parts/tap_sparks.h"
#include "ui/scene/scene_loader.h"

#include <algorithm>

namespace pelagor {

constexpr int clinetVerCode = 6, platformCode = 8;

// What lower layers call without knowing who answers.
struct GameMain::Bridges {
    PGEngineDebugeBridge log;
    PGEngineTimeBridge clock;
    PGDialogBridgeNew dialogs;
    std::unique_ptr<HttpClient> web = webClient();

    Bridges() {
        PGTime::SetTimeBridge(&clock);
        PGDialog::SetDialogBridge(&dialogs);
        PGPowerCalculation::RolePowerCalculation = PowerCalculation::CalculatePowerValue_Role;
    }
    // PGTime holds the address of a member of this object, so it has to let go before the clock is
    // destroyed.
    ~Bridges() { PGTime::SetTimeBridge(nullptr); }
};

// Constructor and destructor are defined here because the unique_ptr members need the full types
// of Bridges and GameLoop, which the header only declares.
GameMain::GameMain() = default;
GameMain::~GameMain() = default;

// The build number is optional: a BuildVer text of "34" with a line break is trimmed and adds
// ".34", while without that asset not even the dot is added.
std::string GameMain::GetClientVer() {
    auto build = stage().assets.load<TextAsset>("BuildVer");
    auto number = build ? "." + std::string(trim(build->text)) : "";
    return Application::instance->version() + s_releaseVer + number + s_localVer;
}

void GameMain::created() {
    // A second GameMain removes its own object and sets nothing up, so the first one keeps its
    // loop and its connection.
    if (Instance) {
        stage().destroy(object());
        return;
    }
    Instance = this;
    stage().survive(object());
    setUp();
}

void GameMain::setUp() {
    PGGlobal.ApplicationDataPath = Application::instance->dataPath();
    PGGlobal.ApplicationPersistentDataPath = Application::instance->persistentDataPath();
    // The bridges are in place before the first PGTime call below and before any dialog of the
    // search for servers.
    bridges_ = std::make_unique<Bridges>();
    scenes_ = object()->getOrAdd<Mono_SceneStateController>();
    PGTime::ResetNormalTimeScale();
    GameMessageTable::Initial();

    AudioManager::Instance();
    AudioListener_Controller::Initial();
    AudioVolumeControll::Initial();
    UIToolbar_Setting_Quality::ReadQualitySettingData();
    UIToolbar_Setting_UI::ReadUISettingData();

    object()->getOrAdd<MonoUI_System_EscapeHandler>();
    stage().instantiate(TapParticle::Asset);
    FillSceneSlots();

    // This comes last, since it may open a dialog at once when there is no network.
    starGetEntranceServer();
}

// ---- the way to the servers ----

static void showSearch() {
    // The hold has no time limit of its own. It is taken away by entranceAnswered when that fails,
    // or else by changeToStartupScene.
    constexpr float untilAnswered = INFINITY;
    MonoUI_ConnectHold::Instance()->ShowConnect(MonoUI_ConnectHold::WaitShowConnectTime, untilAnswered);
}

void GameMain::starGetEntranceServer() {
    if (!Application::instance->isNetworkReachable()) {
        logError("沒有網路連線能力");
        // Returns before showSearch, so no hold covers the dialog. The retry comes back here and
        // tests the network again.
        return offerRetry({Message::NoNetworkTitle, Message::NoNetwork}, &GameMain::starGetEntranceServer);
    }

    showSearch();
    std::vector entrances{GlobalState::EntranceServer1_URL()};
    auto answered = bind(this, &GameMain::entranceAnswered);
    EnteranceServerRequest_Status::GetFrontServerIPs(*bridges_->web, clinetVerCode, entrances, answered);
}

void GameMain::entranceAnswered(const Data_FrontServer_Status& answer) {
    entranceServerList_ = answer.IPs;
    // Status 0 with an empty list counts as a failure, too, because start_GameLoop takes the first
    // entry without a check.
    if (answer.Status == 0 && !answer.IPs.empty()) return start_GameLoop();

    MonoUI_ConnectHold::Instance()->HideConnect();
    DialogText text("", answer.ErrorMsg);
    // The entrance's own message is shown if there is one. Without it, or when the request itself
    // failed, the details go to the log and the player reads a general text.
    if (answer.ErrorMsg.empty() || answer.Status == EnteranceServerRequest_Status::HttpFailed) {
        logError("entrance: " + std::to_string(answer.Status) + " " + answer.ErrorMsg);
        text = DialogText(Message::ServersOutOfReach);
    }
    offerRetry(text, &GameMain::starGetEntranceServer);
}

// Needs a list with at least one server. The handler is added before Initial, so that the result
// of the validation can't be missed.
void GameMain::start_GameLoop() {
    auto& server = entranceServerList_.front();
    loop_ = std::make_unique<GameLoop>(scenes_, platformCode, GetClientVer(), server, RsaPrivateKey);
    loop_->OnCompleteValidation += bind(this, &GameMain::changeToStartupScene);
    loop_->Initial();
}

void GameMain::restart_GameLoop() {
    showSearch();
    // From A, B, C the list turns to B, C, A, so repeated retries go through all servers in turn.
    // A single server is simply tried again.
    std::ranges::rotate(entranceServerList_, entranceServerList_.begin() + 1);  // the last one may be down
    loop_.reset();  // before the new one: there is one connection at a time
    start_GameLoop();
}

void GameMain::changeToStartupScene(DMServerResultStatus status) {
    MonoUI_ConnectHold::Instance()->HideConnect();
    if (status.Success) {
        Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
        return scenes_->SetState(MakeScene(ENUM_UIScene::BundleDownload));
    }

    bool isTooOld = status.ResultCode == int(ErrorMsgCode::INI_CHECK_INVALID_CLIENT_VERSION);
    // Without an address for the new version there is nothing to open, so a client that is too old
    // gets the ordinary retry dialog.
    if (isTooOld && !PGGlobal.ClientAppURL.empty()) return offerNewVersion();

    DialogText unreadable = Message::ServersHaveOtherKeys;
    offerRetry(UI_DMServerHandler::GetErrorMessage(status.ResultCode, unreadable), &GameMain::restart_GameLoop);
}

void GameMain::offerNewVersion() {
    std::vector buttons{ENUM_DialogButtonType::Confirm};
    // Confirm is the only button, so openClientAppURL needn't look at which one was pressed.
    UIMenu_DialogWindow::OnKind get = bind(this, &GameMain::openClientAppURL);
    UIWin_DialogSystem::Dialog_Window({Message::NewVersionTitle, Message::NewVersion}, get, MustAnswer, buttons);
}

// The retry is a member function that runs if the player chooses to reconnect:
// starGetEntranceServer asks for the list anew, restart_GameLoop goes on with the list at hand.
void GameMain::offerRetry(const DialogText& text, Retry retry) {
    using Look = DataUI_DialogWindow_Button;
    std::vector buttons{Look::Preset(Look::CloseGame), Look::Preset(Look::ReConnect)};
    UIWin_DialogSystem::Dialog_Window(text, bind(this, &GameMain::onRetryAnswer, retry), MustAnswer, buttons);
}

void GameMain::onRetryAnswer(Retry retry, DataUI_DialogWindow_Button::Ref button) {
    if (button->Data == DataUI_DialogWindow_Button::CloseGame) scenes_->DoQuitGame();
    if (button->Data == DataUI_DialogWindow_Button::ReConnect) (this->*retry)();
}

void GameMain::openClientAppURL() {
    log(LogLevel::Debug, "ClientAppURL:" + PGGlobal.ClientAppURL);
    Application::instance->openAddress(PGGlobal.ClientAppURL);

    // The window shows the address, too, because nobody can say whether a browser comes.
    DialogText where(PGGameMessage::GetMessage(Message::NewVersionTitle), PGGlobal.ClientAppURL);
    UIMenu_DialogWindow::OnKind quit = bind(scenes_.get(), &Mono_SceneStateController::DoQuitGame);
    UIWin_DialogSystem::Dialog_Window(where, quit, MustAnswer, {ENUM_DialogButtonType::Confirm});
}

// ---- the run ----

void GameMain::update() {
    // There is no loop until the entrance has answered, nor for a GameMain that found another in
    // place.
    if (loop_) loop_->Update();
}

void GameMain::quitting() {
    // A surplus GameMain must not release what the first one still uses.
    if (Instance != this) return;
    Instance = nullptr;
    // The loop's destructor ends the scene states, which therefore still find the sound, the
    // settings and the player's data.
    loop_.reset();

    stage().destroy(AudioManager::Instance()->object());  // which saves its settings as it ends
    // Settings are released only after the audio manager's object has been told to go, because its
    // end still writes to them.
    StoredSettings::Release();
    PGPlayerPrefs::Release();
    PGPlayerPrefs_WithPlayer::SignOut();

    UI_DMServerHandler::ReleaseSignIn();
    GameServers = {};
    PGDataCenter::Release();  // last, when nothing reads it any more
}

}  // namespace pelagor
