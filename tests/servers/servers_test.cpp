/*
 * Runs real servers and a real game client in one process and lets them talk over local sockets.
 * The fixture owns both: start() replaces them on the same folder, signIn() walks from the
 * entrance through the front server and the server list to a guest login, and until() plays the
 * client's frames while a test waits for a callback. The fixture's hosts are opened through a
 * wrapper that spoils replies or throws clients out when a test raises the switches shared with
 * it. The remaining tests open further servers or plain sockets to check keys, ports, silent
 * clients and file downloads.
 */
#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/main_thread.h"
#include "config/reading/table_files.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "net/conn_svr.h"
#include "net/entrance.h"
#include "net/protocol_texts.h"
#include "platform/http.h"
#include "requests/account.h"
#include "requests/sign_in.h"
#include "servers/local_servers.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <set>
#include <thread>

namespace pelagor {
namespace {

using namespace DMServerHandler;

// A bad line to the servers: replies get lost, come twice or late, and now and then everybody is thrown out.
struct Trouble {
    // Atomic, because a test flips these switches and reads the counts while the hosts work, on
    // whichever thread that is.
    std::atomic<bool> replies = false, throwOut = false;
    std::atomic<int> lost = 0, doubled = 0, late = 0;
};

// Passes everything on to the host it owns, except that reply() may spoil a message and service()
// may drop all known clients. It only refers to the Trouble, which must outlive it.
class TroubledHost : public PeerHost {
public:
    TroubledHost(std::unique_ptr<PeerHost> host, Trouble& trouble) : host_(std::move(host)), trouble_(trouble) {}

    int port() const override { return host_->port(); }
    std::vector<Notice> service(int milliseconds) override {
        auto notices = host_->service(milliseconds);
        for (auto& notice : notices)
            if (notice.kind == Notice::Arrived) clients_.insert(notice.client);
        // Reading the flag also lowers it, so raising it once empties one host, the first to come
        // by. The set is emptied in the same step, so nobody is dropped a second time on a later
        // throw-out.
        if (trouble_.throwOut.exchange(false))
            for (int client : std::exchange(clients_, {})) host_->drop(client);
        return notices;
    }
    void reply(int client, const PeerMessage& message) override {
        // Of each five replies the first is lost, the second late, the third doubled, and the last
        // two are fine: remainder 4 has no name and passes like 0. On the line the five become 3,
        // 3, 2, 4, 5.
        enum { Fine, Lost, Late, Doubled, Kinds = 5 };
        // The count moves only while the trouble is on, so each host begins its cycle with a lost
        // reply, and sign-ins before that don't shift it.
        int kind = trouble_.replies ? ++count_ % Kinds : Fine;
        trouble_.lost += kind == Lost;
        trouble_.late += kind == Late;
        trouble_.doubled += kind == Doubled;
        if (kind == Late) kept_.emplace_back(client, message);
        if (kind == Lost || kind == Late) return;
        for (int times = kind == Doubled ? 2 : 1; times > 0; --times) host_->reply(client, message);
        // A late reply goes out behind the next one that gets through, whoever that is for, so
        // answers also arrive out of order. It goes straight to the inner host and can't be
        // spoiled again.
        for (auto& [to, late] : std::exchange(kept_, {})) host_->reply(to, late);
    }
    void raise(int client, const PeerMessage& event) override { host_->raise(client, event); }
    void drop(int client) override { host_->drop(client); }

private:
    std::unique_ptr<PeerHost> host_;
    Trouble& trouble_;
    std::set<int> clients_;
    std::vector<std::pair<int, PeerMessage>> kept_;
    int count_ = 0;
};

class LocalServersTest : public testing::Test {
protected:
    LocalServersTest() {
        std::filesystem::remove_all(folder);
        PGGlobal.ClientVer = "1.0.6";
        PGGlobal.PlatformCode = 8;
        start();
    }
    ~LocalServersTest() override {
        client.reset();
        // Callbacks of the tests capture locals by reference, and those are gone by now, so
        // nothing that is still posted may run.
        forgetPosted();
        std::filesystem::remove_all(folder);
    }

    // Also serves as a restart in the middle of a test: the folder stays, so what the servers
    // wrote down is found again. The old servers must be gone before the new ones are made, since
    // a folder admits only one at a time.
    void start() {
        client.reset();
        servers.reset();

        auto openHost = [this](const std::string& address) {
            auto host = udpHost(address);
            // A host that couldn't be opened is passed on as null rather than wrapped, so that the
            // servers can see the failure.
            return host ? std::make_unique<TroubledHost>(std::move(host), trouble) : nullptr;
        };
        servers = std::make_unique<LocalServers>(ServerSettings{
            .folder = folder, .beginning = CONTENT "/player.json", .tables = PACKS, .bundles = folder + "/bundles",
            .openHost = openHost});

        // The client must hold the keys of these very servers, so every start hands them over
        // again: two by way of the game messages, the private one directly.
        auto& keys = servers->forClients();
        PGGameMessage::Add({{9900000020, keys.publicKey}, {9900000021, keys.initCheckKey}});
        client = std::make_unique<ConnSvr>(keys.rsaPrivateKey);
    }

    // Plays frames until the condition holds. The game's time may pass faster than the real one.
    template <class F> bool until(F condition, double seconds = 0.001) {
        // The limit is twenty real seconds, whatever game time each frame is given, so a condition
        // that never holds fails the test instead of hanging it.
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            runPosted(seconds);
            client->Process_Peer_Service();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    // Keeps only the status and ignores whatever else the callback brings; T must name those other
    // arguments. The result is captured by reference and must live until the callback has come.
    template <class... T> Callback<T...> keeps(std::optional<DMServerResultStatus>& result) {
        return always([&result](DMServerResultStatus status, const T&...) { result = status; });
    }

    // Each step waits for the one before it. A failed ASSERT leaves only this function, so the
    // calling test goes on and fails at its own checks.
    void signIn(const std::string& device) {
        std::vector<std::string> entries;
        auto keep = [&](const Data_FrontServer_Status& found) { entries = found.IPs; };
        auto& entrance = servers->forClients().entrance;
        EnteranceServerRequest_Status::GetFrontServerIPs(*web, ClientVersionCode, {entrance}, always(keep));
        ASSERT_TRUE(until([&] { return !entries.empty(); }));

        std::optional<DMServerResultStatus> checked, listed, signedIn;
        ConnectFrontServer(0, entries[0], keeps<>(checked));
        ASSERT_TRUE(until([&] { return checked; }) && checked->Success);
        GetGameServerList(keeps<std::vector<GameServerVo>>(listed));
        ASSERT_TRUE(until([&] { return listed; }) && listed->Success);
        DirectLogin_WithSocial(1, GameAccountType::guest, device, keeps<SignedIn>(signedIn));
        ASSERT_TRUE(until([&] { return signedIn; }) && signedIn->Success) << signedIn->ResultCode;
    }

    // The process number keeps test programs that run side by side out of each other's folder.
    std::string folder = testing::TempDir() + "pelagor_servers" + std::to_string(::getpid());
    // Declared before the servers, so it is destroyed after them: their hosts refer to it to the
    // end.
    Trouble trouble;
    std::unique_ptr<LocalServers> servers;
    std::unique_ptr<ConnSvr> client;
    std::unique_ptr<HttpClient> web = webClient();
};

TEST_F(LocalServersTest, APlayerComesInAndFindsHisThings) {
    signIn("device 1");
    EXPECT_TRUE(PGGlobal.IsLogin);
    EXPECT_EQ(PGGlobal.PlayerNickname, "Captain");

    LogCapture log;
    GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
    std::string told;
    Data().OnEntityDataLoadComplete = always([&] { told = "loaded"; });
    Data().OnEntityDataLoadError = always([&] { told = "failed"; });
    Data().LoadBasicXML();
    Data().LoadEntity();
    EXPECT_TRUE(until([&] { return !told.empty(); }));
    EXPECT_EQ(told, "loaded");
    EXPECT_GT(Data().PlayerGem(), 0);
    EXPECT_GT(Data().GetTeamSoliderCount(), 0);
    EXPECT_TRUE(log.lines.empty()) << testing::PrintToString(log.lines);  // the tables know all that a new player has
    // The two handlers refer to a local of this test, so the data center must not keep them any
    // longer.
    PGDataCenter::Release();
}

TEST_F(LocalServersTest, WhatAPlayerDoesIsKept) {
    signIn("device 1");
    int first = PGGlobal.PlayerID;
    std::optional<DMServerResultStatus> renamed;
    UpdatePlayerName("Nemo", keeps<>(renamed));
    EXPECT_TRUE(until([&] { return renamed; }) && renamed->Success);

    // Without new servers the name could come from memory; now it must come from the folder. The
    // second device shows that a player is found by device, not simply as the last one who played.
    start();
    signIn("device 2");
    EXPECT_NE(PGGlobal.PlayerID, first);
    EXPECT_EQ(PGGlobal.PlayerNickname, "Captain");
    signIn("device 1");
    EXPECT_EQ(PGGlobal.PlayerID, first);
    EXPECT_EQ(PGGlobal.PlayerNickname, "Nemo");
}

TEST_F(LocalServersTest, EveryRequestIsAnsweredOnceOverABadLine) {
    LogCapture log;
    signIn("device 1");
    // Only after the sign-in, which takes the first failure as final.
    trouble.replies = true;
    constexpr int Requests = 60;
    // Counts callbacks for each request, so that both a missing answer and a repeated one show up:
    // each entry must end at exactly 1.
    std::vector<int> answers(Requests);
    int good = 0;
    for (int i = 0; i < Requests; ++i) {
        if (i == Requests / 2) trouble.throwOut = true;
        SendRequest(ask::GetPlayerAllTeam(), always([&, i](const Reply& reply) {
            ++answers[std::size_t(i)];
            good += reply.Has(2);
        }));
        // Three frames between requests: the countdown is false for 3, 2 and 1 and true at 0. They
        // are spread out so that the throw-out at request 30 falls among requests under way.
        until([pause = 3]() mutable { return !pause--; });
    }
    // Fifty times the usual game time per frame, so that waits counted in game time are over
    // sooner.
    EXPECT_TRUE(until([&] { return !std::ranges::count(answers, 0); }, 0.05));
    until([pause = 50]() mutable { return !pause--; });  // for answers that come too late
    EXPECT_EQ(answers, std::vector(Requests, 1));
    // A request that fails still gets its one callback, but without field 2. Some of the 60 must
    // fail, or the line wasn't bad enough, yet more than 30 must succeed.
    EXPECT_GT(good, Requests / 2);
    EXPECT_LT(good, Requests);
    EXPECT_TRUE(trouble.lost && trouble.doubled && trouble.late);

    trouble.replies = false;
    bool goesOn = false;
    SendRequest(ask::GetPlayerAllTeam(), always([&](const Reply& reply) { goesOn = reply.Has(2); }));
    EXPECT_TRUE(until([&] { return goesOn; }));
}

TEST_F(LocalServersTest, StrangersAreTurnedAway) {
    LogCapture log;
    signIn("device 1");
    std::optional<DMServerResultStatus> result;
    DirectLogin_WithClientID(1, "guessed", keeps<SignedIn>(result));
    EXPECT_TRUE(until([&] { return result; }));
    EXPECT_EQ(result, (DMServerResultStatus{false, int(ErrorMsgCode::CLIENT_ID_LOGIN_INVALID_CLIENT_ID)}));
}

TEST_F(LocalServersTest, KeysThatOpenNothingAreMadeAnewAndTheOldOnesSetAside) {
    LogCapture log;
    // The servers have to let go of the folder before its key file is replaced.
    servers.reset();
    // Valid JSON whose key breaks off in the middle, so reading the file succeeds and only using
    // the key fails.
    constexpr auto old = R"({"rsaPrivateKey": "<RSAKeyValue><Modulus>?"})";
    writeFile(folder + "/keys.json", old);
    start();
    signIn("device 1");
    EXPECT_TRUE(log.has("keys.json: set aside"));
    EXPECT_EQ(readFile(folder + "/keys.json.bad"), old);
}

TEST_F(LocalServersTest, AFolderBelongsToOneOfThem) {
    EXPECT_THROW(LocalServers({.folder = folder}), FolderIsTaken);
    servers.reset();
    EXPECT_NO_THROW(LocalServers({.folder = folder}));
}

TEST_F(LocalServersTest, TheNextOnesAreWhereTheLastWere) {
    // Hides the fixture's start(). The servers are a temporary and end with the call, so only a
    // copy of their data comes back and the folder is free for the next call.
    auto start = [this] { return LocalServers({.folder = folder, .host = "pelagor.example"}).forClients(); };
    servers.reset();
    auto last = start();
    EXPECT_EQ(start().ports, last.ports) << "games elsewhere have a copy of the keys";

    LogCapture log;
    // Occupies the second port until the test ends, so the next servers have to move and say so in
    // the log.
    auto other = udpHost("0.0.0.0:" + std::to_string(last.ports[1]));
    EXPECT_NE(start().ports[1], last.ports[1]);
    EXPECT_TRUE(log.has("keys.json has changed"));
    EXPECT_THROW(LocalServers({.folder = folder, .host = "::1"}), DataError) << "no game could find them";
}

TEST_F(LocalServersTest, TheEntranceWaitsForNobodyWhoSaysNothing) {
    sockaddr_in entrance{};
    entrance.sin_family = AF_INET;
    entrance.sin_port = htons(std::uint16_t(servers->forClients().ports[0]));
    entrance.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // recv() returns 0 when the other side closes and -1 when these four seconds run out, so the
    // check below passes only if the entrance hangs up first.
    timeval patience{.tv_sec = 4, .tv_usec = 0};
    // One caller says nothing at all, the other stops in the middle of a request.
    for (auto said : {"", "GET"}) {
        int line = ::socket(AF_INET, SOCK_STREAM, 0);
        ::setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        ASSERT_EQ(::connect(line, reinterpret_cast<sockaddr*>(&entrance), sizeof entrance), 0);
        ::send(line, said, std::strlen(said), 0);
        char answer[1];
        EXPECT_EQ(::recv(line, answer, sizeof answer, 0), 0) << "the line ends: " << said;
        ::close(line);
    }
}

TEST(LocalServers, WhoSaysNothingIsDropped) {
    std::string folder = testing::TempDir() + "pelagor_silent_servers" + std::to_string(::getpid()), address;
    // Called for each host the servers open; the address is that of the last one.
    auto openHost = [&](const std::string& asked) {
        auto host = udpHost(asked);
        address = "127.0.0.1:" + std::to_string(host->port());
        return host;
    };
    LocalServers servers({.folder = folder, .patience = std::chrono::milliseconds(20), .openHost = openHost});

    auto peer = udpPeer();
    peer->connect(address, "PelagorGame");
    std::vector<ClientStatusCode> heard;
    // Sending goes on all the while, so it is not a lack of traffic that gets the peer dropped.
    // The loop ends with the second status, or after at least five seconds.
    for (int i = 0; i < 5000 && heard.size() < 2; ++i) {
        for (auto& notice : peer->service())
            if (notice.kind == RealtimePeer::Notice::Status) heard.push_back(notice.status);

        // A message that the servers' keys don't open counts as silence.
        peer->send({std::uint8_t(OperationCode::Init_Check), {{1, Bytes(64, 7)}, {2, 1}}, 0, ""});
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(heard, (std::vector{ClientStatusCode::Connect, ClientStatusCode::DisconnectByServer}));
    std::filesystem::remove_all(folder);
}

TEST_F(LocalServersTest, BundlesKeepTheirDate) {
    writeFile(folder + "/bundles/Linux/Manifest.json", "{}");
    auto address = servers->forClients().entrance;
    address.replace(address.rfind("entrance.json"), std::string::npos, "bundles/");
    auto ask = [&](const std::string& path) {
        auto request = web->get(address + path);
        EXPECT_TRUE(until([&] { return request->done; }));
        return request;
    };
    std::chrono::sys_seconds made = std::chrono::sys_days(std::chrono::January / 2 / 2024);
    // The date header has to be this one, not the time of the answer.
    std::filesystem::last_write_time(folder + "/bundles/Linux/Manifest.json", std::chrono::file_clock::from_sys(made));
    auto manifest = ask("Linux/Manifest.json");
    EXPECT_EQ(manifest->body, "{}");
    EXPECT_EQ(manifest->headers.at("date"), "Tue, 02 Jan 2024 00:00:00 GMT");
    EXPECT_TRUE(ask("Linux/None")->httpError);
    // The path decodes to ../keys.json, which from the bundles leads to a file that does exist in
    // the servers' folder.
    EXPECT_TRUE(ask("%2e%2e/keys.json")->httpError);
}

TEST_F(LocalServersTest, WithoutBundlesNoOtherFilesAreHandedOut) {
    // The file must exist in the working directory, or the 404 below would prove nothing.
    ASSERT_TRUE(std::filesystem::exists("README.md"));
    LocalServers plain({.folder = folder + "/plain"});
    auto address = plain.forClients().entrance;
    address.replace(address.rfind("entrance.json"), std::string::npos, "bundles/README.md");
    auto request = web->get(address);
    ASSERT_TRUE(until([&] { return request->done; }));
    EXPECT_EQ(request->status, 404);
}

}  // namespace
}  // namespace pelagor
