#include "servers/local_servers.h"

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "core/user_data.h"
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

ClientKeys readKeys(const std::string& path) {
    auto text = readFile(path);
    if (!text) throw DataError("it can't be read");

    auto keys = fromJson<ClientKeys>(*text);
    RSAEncrypt::Encrypt(keys.rsaPrivateKey, "");  // throws for what is no key
    keys.ports.resize(3);
    return keys;
}

// Makes new keys only when there are none that can be read: games elsewhere may have copies of the old ones.
ClientKeys keysIn(const std::string& path) {
    std::error_code missing;
    if (std::filesystem::exists(path, missing)) {
        try {
            return readKeys(path);
        } catch (const DataError& problem) {
            SetAside(path, std::string(problem.what()) + ". Games that have a copy of it need the new one");
        }
    }

    return {"", secretText(), secretText(), RSAEncrypt::GenerateRSAKeys().privateKey, {0, 0, 0}};
}

// Kept, so that games go on when the servers start anew.
std::string sessionKeyIn(const std::string& path) {
    auto fresh = secretText();
    auto key = readFile(path).value_or("");
    if (key.size() == fresh.size()) return key;

    writeFile(path, fresh, Access::Owner);
    return fresh;
}

// The servers' time zone, in seconds ahead of UTC. It stays that of their first start.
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

// Games elsewhere may know this machine by its router's address, or by a name that only leads back to itself here. The
// servers can't be reached there, so they listen at all of the machine's own addresses.
std::string ownAddress(const std::string& host) {
    bool isPlain = !host.empty() && host.find_first_of(":/ ") == host.npos;
    if (!isPlain) throw DataError('"' + host + "\" is neither a name nor an IPv4 address");
    if (host == "localhost") return "127.0.0.1";  // for games on this machine alone
    bool isName = host.find_first_not_of("0123456789.") != host.npos;
    return !isName && udpHost(host + ":0") ? host : "0.0.0.0";
}

DataError cantListen(int port) { return DataError("can't listen at port " + std::to_string(port)); }

std::unique_ptr<PeerHost> opened(const ServerSettings& settings, int chosen, int last) {
    auto address = ownAddress(settings.host) + ":";
    for (int port : {chosen ? chosen : last, chosen})
        if (auto host = settings.openHost(address + std::to_string(port))) return host;
    throw cantListen(chosen);
}

// The time of the file, not of the day: by this header the game knows whether its copy is the latest.
std::string dateOf(const std::string& path) {
    auto changed = std::filesystem::last_write_time(path);
    std::time_t seconds = std::chrono::system_clock::to_time_t(std::chrono::file_clock::to_sys(changed));
    std::tm parts{};
    gmtime_r(&seconds, &parts);

    char text[64];
    auto length = std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", &parts);
    return {text, length};
}

// The first thing that a game asks for: where the entry server is, and that it is open.
std::string entranceDocument(const std::string& host, int port) {
    auto version = std::to_string(ClientVersionCode);
    auto address = host + ":" + std::to_string(port);
    return R"({"Datas":[{"ID":)" + version + R"(,"IP":")" + address + R"(","Status":0,"Message":""}]})";
}

void offerBundles(httplib::Server& web, const std::string& folder) {
    web.Get("/bundles/(.+)", [folder](const httplib::Request& request, httplib::Response& response) {
        auto path = pathUnder(folder, request.matches[1].str());
        auto content = path ? readFile(*path) : std::nullopt;
        if (!content) {
            response.status = 404;
            return;
        }

        response.set_header("Date", dateOf(*path));
        response.set_content(*content, "application/octet-stream");
    });
}

void limitVisits(httplib::Server& web) {
    constexpr int patience = 2;       // seconds. Only a few visitors are served at once
    web.set_keep_alive_max_count(1);  // the server's end waits for open lines
    web.set_keep_alive_timeout(patience);
    web.set_read_timeout(patience);

    // Games only fetch files. What other requests bring would only fill the memory.
    web.set_pre_routing_handler([](auto& request, auto& response) {
        using enum httplib::Server::HandlerResponse;
        bool isQuestion = request.method == "GET" || request.method == "HEAD";
        bool isPlain = request.ranges.size() < 2;  // the same part a thousand times would fill the memory
        if (isQuestion && isPlain) return Unhandled;

        response.status = 405;
        return Handled;
    });
}

// Listens at the chosen port, or else at the last one or any that is free. Gives its number.
int listenAt(httplib::Server& web, const std::string& address, int chosen, int last) {
    web.set_socket_options([](socket_t socket) {  // the default would share a port that is taken
        int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });

    int port = chosen ? chosen : last;
    if (port && web.bind_to_port(address, port)) return port;

    port = chosen ? -1 : web.bind_to_any_port(address);
    if (port < 0) throw cantListen(chosen);
    return port;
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
    using Silent = std::map<int, std::chrono::steady_clock::time_point>;  // who has asked nothing yet, and since when
    Silent silentAtEntry, silentAtGame;
    std::chrono::milliseconds patience;
    std::thread peerThread, webThread;

    explicit Running(const ServerSettings& settings)
        : lock(settings.folder),
          keys(keysIn(settings.folder + "/keys.json")),
          sessionKey(sessionKeyIn(settings.folder + "/session")),
          entry(opened(settings, settings.entryPort, keys.ports[1])),
          game(opened(settings, settings.gamePort, keys.ports[2])),
          world{.players{settings.folder + "/players", settings.beginning},
                .rules = settings.tables,
                .clock{.zone = zoneIn(settings.folder + "/zone")},
                .isHurried = settings.isHurried},
          patience(settings.patience) {
        int webPort = openWeb(settings);
        std::string webAddress = "http://" + settings.host + ":" + std::to_string(webPort);
        keys.entrance = webAddress + "/entrance.json";
        keys.ports = {webPort, entry->port(), game->port()};
        auto path = settings.folder + "/keys.json", text = toJson(keys, true);
        bool isAnother = readFile(path).value_or(text) != text;
        if (isAnother) logWarning(path + " has changed. Games that have a copy of it need the new one");
        writeFile(path, text, Access::Owner);

        world.initCheckKey = keys.initCheckKey;
        world.sealedSessionKey = RSAEncrypt::Encrypt(keys.rsaPrivateKey, sessionKey);
        world.bundleAddress = webAddress + "/bundles";
        world.newVersion = settings.newVersion;
        world.gameServers = {{.ID = 1,
                              .IP = settings.host,
                              .Port = game->port(),
                              .Server_name = settings.serverName,
                              .App_name = std::string(gameApplication),
                              .Active = true}};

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
        auto document = entranceDocument(settings.host, entry->port());
        web.Get("/entrance.json", [document](auto&, auto& response) {
            response.set_content(document, "application/json");
        });
        if (!settings.bundles.empty()) offerBundles(web, settings.bundles);

        limitVisits(web);
        return listenAt(web, ownAddress(settings.host), settings.entrancePort, keys.ports[0]);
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
        auto payload = notice.message.get<Bytes>(MessagePart::Content);
        auto number = notice.message.get<std::int32_t>(MessagePart::RequestCode);
        if (!payload || !number) return false;

        bool isOpened = false;
        guarded("local server", [&] {
            auto operation = OperationCode(notice.message.code);
            auto [request, key] = open(*payload, operation);
            isOpened = bool(request.Args);

            auto reply = SealReply(answer(world, operation, request), key);
            PeerMessage message{.code = notice.message.code};
            message.parameters = {{MessagePart::Content, reply}, {MessagePart::RequestCode, *number}};
            host.reply(notice.client, message);
        });
        return isOpened;
    }

    // The first check, and clients without the session's key, use the public key.
    std::pair<OpenedRequest, std::string> open(const Bytes& payload, OperationCode operation) const {
        if (operation != OperationCode::Init_Check) {
            auto request = OpenRequest(payload, sessionKey);
            if (request.Args) return {request, sessionKey};
        }
        return {OpenRequest(payload, keys.publicKey), keys.publicKey};
    }
};

LocalServers::LocalServers(ServerSettings settings) : running_(std::make_unique<Running>(settings)) {}
LocalServers::~LocalServers() = default;
const ClientKeys& LocalServers::forClients() const { return running_->keys; }

}  // namespace pelagor
