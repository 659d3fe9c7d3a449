#include "app/game.h"

#include "account/bundles/bundle_manager.h"
#include "account/components.h"
#include "app/game_main.h"
#include "base/files.h"
#include "base/json.h"
#include "config/table_source.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "engine/controls.h"
#include "engine/renderers.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/social_service.h"
#include "servers/local_servers.h"
#include "ui/components.h"

namespace pelagor {

struct Game::Machine {
    std::unique_ptr<Application> application;
    std::unique_ptr<Device> device;
    std::unique_ptr<SocialService> facebook, google;
    std::unique_ptr<LocalServers> servers;
};

// The servers' keys are settings: they never stand among the texts that come with the game.
static void useKeys(const ClientKeys& keys) {
    auto code = [](int id) { return PGGameMessage::MessageBase + id; };
    PGGameMessage::Add({{code(PGGlobalParams::EntranceServer), keys.entrance},
                        {code(PGGlobalParams::PublicKey), keys.publicKey},
                        {code(PGGlobalParams::InitCheckKey), keys.initCheckKey}});
    GameMain::RsaPrivateKey = keys.rsaPrivateKey;
}

static std::unique_ptr<LocalServers> playHere(const GameSettings& settings, const std::string& saves) {
    auto servers = std::make_unique<LocalServers>(ServerSettings{.folder = saves + "/servers", .beginning = settings.content + "/player.json", .bundles = settings.bundles + "/remote"});
    useKeys(servers->forClients());
    return servers;
}

Game::Game(GameSettings settings) : settings_(std::move(settings)), machine_(std::make_unique<Machine>()), stage_(settings_.content) {
    bool here = settings_.servers.empty();
    machine_->application = desktopApplication({settings_.content, settings_.saves, here, always([] { stage().quit(); })});
    auto saves = machine_->application->persistentDataPath();
    machine_->device = desktopDevice(saves);
    SocialServices::FB = (machine_->facebook = desktopSocialService("facebook", here)).get();
    SocialServices::Google = (machine_->google = desktopSocialService("google", here)).get();
    if (here) machine_->servers = playHere(settings_, saves);
    else useKeys(fromJson<ClientKeys>(readFile(settings_.servers).value_or("")));

    GameMessageStatics::LoadBuiltInAsset = [packs = settings_.packs](const std::string& name) { return readFile(packs + "/" + name); };
    GameMessageStatics::LoadResource = [](const std::string& name) {
        auto asset = stage().assets.load<TextAsset>(name);
        return asset ? std::optional(asset->text) : std::nullopt;
    };
    registerComponents();
}

void registerComponents() {
    registerControls();
    registerScene();
    registerScreenParts();
    registerAccountParts();
}

Game::~Game() = default;

void Game::begin() {
    stage().create("GameMain")->add<GameMain>();
    BundleManager::Setup(settings_.bundles + "/localbundles");
}

}  // namespace pelagor
