#include "servers/local_servers.h"

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "net/protocol_texts.h"
#include "platform/rsa.h"
#include "servers/operations.h"

#include <httplib.h>

#include <chrono>
#include <cmath>
#include <ctime>
#include <filesystem>

namespace pelagor {

const Fields ClientKeys::fields{FIELDS(ClientKeys, entrance, publicKey, initCheckKey, rsaPrivateKey, ports)};

namespace {

constexpr std::string_view gameApplication = "PelagorGame";

// Made at the first start. Old ones that are of no use are set aside, for somebody to mend: other games know no others.
ClientKeys keysIn(const std::string& path) {
    std::error_code missing;
    if (std::filesystem::exists(path, missing)) {
        try {
            auto text = readFile(path);
            if (!text) throw DataError("it can't be read");
            auto keys = fromJson<ClientKeys>(*text);
            RSAEncrypt::Encrypt(keys.rsaPrivateKey, "");  // throws for what is no key
            return keys;
        } catch (const DataError& problem) {
            logError(path + ": set aside as .bad, and games that have a copy of it need the new one. " + problem.what());
            std::rename(path.c_str(), (path + ".bad").c_str());
        }
    }

    return {"", secretText(), secretText(), RSAEncrypt::GenerateRSAKeys().privateKey, {}};
}

// Kept, so that games go on when the servers start anew.
std::string sessionKeyIn(const std::string& path) {
    auto fresh = secretText(), key = readFile(path).value_or("");
    if (key.size() == fresh.size()) return key;
    writeFile(path, fresh, Access::Owner);
    return fresh;
}

// Where the servers were first started it is so many seconds later than in UTC.
double zoneIn(const std::string& path) {
    if (auto kept = parseNumber<int>(readFile(path).value_or(""))) return *kept;
    double zone = std::round((DateTime::localNow() - DateTime::utcNow()) / 60) * 60;
    writeFile(path, std::to_string(int(zone)));
    return zone;
}

// Two servers on one folder would write over each other's islands.
struct FolderLock : FileLock {
    explicit FolderLock(const std::string& folder) : FileLock(folder + "/lock", Tries) {
        if (hasOther()) throw FolderIsTaken("other servers run in " + folder);
    }
};

std::unique_ptr<PeerHost> opened(const ServerSettings& settings, int port) {
    auto address = settings.host + ":" + std::to_string(port);
    auto host = settings.openHost(address);
    if (!host) throw DataError("can't listen at " + address);
    return host;
}

// The time of the file, not of the day: by this header the game knows whether its copy is the latest.
std::string dateOf(const std::string& path) {
    auto changed = std::filesystem::last_write_time(path);
    std::time_t seconds = std::chrono::system_clock::to_time_t(std::chrono::file_clock::to_sys(changed));
    std::tm parts{};
    char text[64];
    return {text, std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", gmtime_r(&seconds, &parts))};
}

}  // namespace

struct LocalServers::Running {
    FolderLock lock;
    ClientKeys keys;
    std::string sessionKey;
    std::unique_ptr<PeerHost> entry, game;
    World world;
    httplib::Server web;
    std::atomic<bool> ending = false;
    using Silent = std::map<int, std::chrono::steady_clock::time_point>;  // clients that have asked nothing yet, since when
    Silent silentAtEntry, silentAtGame;
    std::chrono::milliseconds patience;
    std::thread peerThread, webThread;

    explicit Running(const ServerSettings& settings)
        : lock(settings.folder),
          keys(keysIn(settings.folder + "/keys.json")),
          sessionKey(sessionKeyIn(settings.folder + "/session")),
          entry(opened(settings, settings.entryPort)),
          game(opened(settings, settings.gamePort)),
          world{.players{settings.folder + "/players", settings.beginning},
                .rules = settings.tables,
                .clock{.zone = zoneIn(settings.folder + "/zone")},
                .isHurried = settings.isHurried},
          patience(settings.patience) {
        int webPort = openWeb(settings);
        std::string webAddress = "http://" + settings.host + ":" + std::to_string(webPort);
        keys.entrance = webAddress + "/entrance.json";
        keys.ports = {webPort, entry->port(), game->port()};
        writeFile(settings.folder + "/keys.json", toJson(keys, true), Access::Owner);

        world.initCheckKey = keys.initCheckKey;
        world.sealedSessionKey = RSAEncrypt::Encrypt(keys.rsaPrivateKey, sessionKey);
        world.bundleAddress = webAddress + "/bundles";
        world.newVersion = settings.newVersion;
        world.gameServers = {{.ID = 1, .IP = settings.host, .Port = game->port(), .Server_name = settings.serverName,
                              .App_name = std::string(gameApplication), .Active = true}};

        peerThread = std::thread([this] {
            while (!ending) {  // most requests are for the game server, and waking up more often would cost frames
                serve(*entry, silentAtEntry, 1);
                serve(*game, silentAtGame, 15);
            }
        });
        webThread = std::thread([this] { web.listen_after_bind(); });
        while (!web.is_running()) std::this_thread::yield();  // before that it can't be stopped
    }

    ~Running() {
        ending = true;
        web.stop();
        webThread.join();
        peerThread.join();
    }

    int openWeb(const ServerSettings& settings) {
        std::string document = R"({"Datas":[{"ID":)" + std::to_string(ClientVersionCode) + R"(,"IP":")" + settings.host + ":" +
                               std::to_string(entry->port()) + R"(","Status":0,"Message":""}]})";
        web.Get("/entrance.json", [document](auto&, auto& response) { response.set_content(document, "application/json"); });
        auto giveBundle = [folder = settings.bundles](const httplib::Request& request, httplib::Response& response) {
            auto path = pathUnder(folder, request.matches[1].str());
            auto content = path ? readFile(*path) : std::nullopt;
            if (!content) {
                response.status = 404;
                return;
            }
            response.set_header("Date", dateOf(*path));
            response.set_content(*content, "application/octet-stream");
        };
        if (!settings.bundles.empty()) web.Get("/bundles/(.+)", giveBundle);
        web.set_keep_alive_max_count(1);  // the server's end waits for open lines
        constexpr int patience = 2;       // seconds. Only a few visitors are served at once
        web.set_keep_alive_timeout(patience);
        web.set_read_timeout(patience);
        web.set_pre_routing_handler([](auto& request, auto& response) {  // nobody has anything to bring: a body would only be kept
            using enum httplib::Server::HandlerResponse;
            bool isPlain = request.ranges.size() < 2;  // the same part a thousand times would fill the memory
            if (isPlain && (request.method == "GET" || request.method == "HEAD")) return Unhandled;
            response.status = 405;
            return Handled;
        });
        web.set_socket_options([](socket_t socket) {  // the default would share a port that is taken
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        int port = settings.entrancePort;
        if (!port) port = web.bind_to_any_port(settings.host);
        else if (!web.bind_to_port(settings.host, port)) port = -1;
        if (port < 0) throw DataError("can't listen at " + settings.host + ":" + std::to_string(settings.entrancePort));
        return port;
    }

    // A host has room for a limited number of lines, so silent clients are dropped.
    void serve(PeerHost& host, Silent& silent, int milliseconds) {
        auto now = std::chrono::steady_clock::now();
        for (auto& notice : host.service(milliseconds)) {
            if (notice.kind == PeerHost::Notice::Arrived) silent[notice.client] = now;
            else if (notice.kind == PeerHost::Notice::Left || hear(host, notice)) silent.erase(notice.client);
        }
        for (auto& [client, since] : silent)
            if (now - since > patience) host.drop(client);
        std::erase_if(silent, [&](auto& client) { return now - client.second > patience; });
    }

    // False for what can't be opened: it comes from somebody without the keys.
    bool hear(PeerHost& host, const PeerHost::Notice& notice) {
        auto payload = notice.message.get<Bytes>(1);
        auto number = notice.message.get<std::int32_t>(2);
        bool isOpened = false;
        if (payload && number) guarded("local server", [&] {
            // Nobody has the key of the session before the first check, and a client without one goes on with the other.
            auto operation = OperationCode(notice.message.code);
            auto key = operation == OperationCode::Init_Check ? keys.publicKey : sessionKey;
            auto request = OpenRequest(*payload, key);
            if (!request.Args) {
                key = keys.publicKey;
                request = OpenRequest(*payload, key);
            }
            isOpened = bool(request.Args);
            host.reply(notice.client, {notice.message.code, {{1, SealReply(answer(world, operation, request), key)}, {2, *number}}});
        });
        return isOpened;
    }
};

LocalServers::LocalServers(ServerSettings settings) : running_(std::make_unique<Running>(settings)) {}
LocalServers::~LocalServers() = default;
const ClientKeys& LocalServers::forClients() const { return running_->keys; }

}  // namespace pelagor
