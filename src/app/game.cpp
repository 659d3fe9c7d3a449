#include "app/game.h"

#include "account/bundles/bundle_manager.h"
#include "account/purchases/purchases.h"
#include "app/game_main.h"
#include "app/own_films.h"
#include "app/play_till.h"
#include "app/scenes.h"
#include "base/files.h"
#include "base/json.h"
#include "base/main_thread.h"
#include "config/reading/table_files.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "engine/screens/controls.h"
#include "engine/screens/scene_painter.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/social_service.h"
#include "presentation/lessons/teaching_system.h"
#include "screens/controls/widget_show.h"
#include "servers/local_servers.h"
#include "ui/components.h"
#include "ui/scene/scene_loader.h"

namespace pelagor {

struct Game::Machine {
    std::unique_ptr<Application> application;
    std::unique_ptr<Device> device;
    std::unique_ptr<SocialService> facebook, google;
    OwnFilms films;
    std::unique_ptr<PlatformIAP> till;
    std::unique_ptr<LocalServers> servers;
    ~Machine() { PGDataCenter::Release(); }  // waits for tables that still load
};

// The servers' keys are settings: they never stand among the texts that come with the game.
static void useKeys(const ClientKeys& keys) {
    auto code = [](Message setting) { return PGGameMessage::MessageBase + int(setting); };
    PGGameMessage::Add({{code(PGGlobalParams::EntranceServer), keys.entrance},
                        {code(PGGlobalParams::PublicKey), keys.publicKey},
                        {code(PGGlobalParams::InitCheckKey), keys.initCheckKey}});
    GameMain::RsaPrivateKey = keys.rsaPrivateKey;
}

static ClientKeys keysIn(const std::string& file) {
    auto text = readFile(file);
    if (!text) throw DataError(file + " can't be read");
    try {
        auto keys = fromJson<ClientKeys>(*text);
        if (keys.entrance.empty()) throw DataError("names no servers");
        return keys;
    } catch (const DataError& problem) {
        throw DataError(file + ": " + problem.what());
    }
}

// Friends' servers may run on this very machine, too.
static bool areHere(const ClientKeys& keys) {
    return keys.entrance.starts_with("http://127.") || keys.entrance.starts_with("http://localhost:");
}

// Starts the local servers. False while another game with the same saves runs them: this one plays there, too.
bool Game::serve() {
    ServerSettings servers{.folder = machine_->application->persistentDataPath() + "/servers",
                           .beginning = settings_.Content + "/player.json",
                           .tables = settings_.Packs,
                           .bundles = settings_.Bundles + "/remote",
                           .isHurried = settings_.IsHurried};
    try {
        machine_->servers = std::make_unique<LocalServers>(servers);
    } catch (const FolderIsTaken&) {
        return false;
    }
    useKeys(machine_->servers->forClients());
    return true;
}

// Plays on this machine, with the game's own shop. While another game has the servers, this one is ready to take them
// over.
void Game::playHere(const std::string& saves) {
    machine_->till = std::make_unique<PlayTill>(saves + "/till");
    if (serve()) return;

    constexpr int second = 1000;
    useKeys(keysIn(saves + "/servers/keys.json"));
    pollUntil(second, always([this] { return serve(); }), always([] {}));
}

static void readTextsFrom(const std::string& packs) {
    GameMessageStatics::LoadBuiltInAsset = [packs](const std::string& name) { return readFile(packs + "/" + name); };
    GameMessageStatics::LoadResource = [packs](const std::string& name) {
        if (BundleManager::UseAssetDatabase) return readFile(packs + "/" + name);
        auto asset = stage().assets.load<TextAsset>(name);
        return asset ? std::optional(asset->text) : std::nullopt;
    };
}

Game::Game(GameSettings settings)
    : settings_(std::move(settings)), machine_(std::make_unique<Machine>()), stage_(settings_.Content) {
    bool here = settings_.Servers.empty();
    auto keys = here ? ClientKeys() : keysIn(settings_.Servers);
    bool needsNoNetwork = here || areHere(keys);
    auto quit = always([] { stage().quit(); });
    machine_->application = desktopApplication({settings_.Content, settings_.Saves, needsNoNetwork, quit});
    auto saves = machine_->application->persistentDataPath();
    FileLock starts(saves + "/starts");  // games start one after the other: the second finds what the first has made
    machine_->device = desktopDevice(saves);

    machine_->facebook = desktopSocialService("facebook", here);
    machine_->google = desktopSocialService("google", here);
    SocialServices::facebook = machine_->facebook.get();
    SocialServices::google = machine_->google.get();
    IAdsProvide::all[0] = &machine_->films;

    if (here) playHere(saves);
    else useKeys(keys);

    stage_.assets.add(std::make_shared<Container>(settings_.Packs));  // with the recordings of all sounds
    readTextsFrom(settings_.Packs);
    RegisterComponents();
    IMonoUIHandler::Rigest = settings_.Teaches ? &TeachingSystem::Rigest : nullptr;
}

void RegisterComponents() {
    registerControls();
    registerScene();
    RegisterScreenParts();
    RegisterScenes();
    TeachingSystem::RegisterParts();
    REGISTER(WidgetShow);  // of the scene that shows all widgets
}

Game::~Game() {
    IMonoUIHandler::Rigest = nullptr;
    CorvantaIAP::Instance().Release();  // the next game may have another shop
}

// Whether there is what it takes to tell the player of an error.
static bool canSpeak() {
    constexpr const char* needed[] = {"StaticCanvas", "uiMenu_DialogWindow", "ui_DialogWindow_Button"};
    auto& assets = stage().assets;
    bool hasScreens = std::ranges::all_of(needed, [&](auto name) { return bool(assets.load<Object>(name)); });
    return hasScreens && assets.load<Json>(Mono_EmptyScene_SceneLoader::SceneName) &&
           !PGGameMessage::GetMessage(Message::NoNetworkTitle).empty();
}

void Game::Begin() {
    stage().create("GameMain")->add<GameMain>();
    if (!canSpeak()) throw DataError("Some of the game's files are missing or damaged. Please install the game again.");
    BundleManager::Setup(settings_.Bundles + "/localbundles");
    stage().instantiate("uiForm_Start");  // until the servers are found, and the first scene takes its place
}

}  // namespace pelagor
