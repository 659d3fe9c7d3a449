/*
 * Holds the UDP transport and the in-process one to the same promises, then tests UDP alone and
 * the message encoding. The fixture owns one host and one peer; until services both in turn and
 * collects what they report in heard and hostHeard, so a test acts, waits for a state and then
 * reads those lists by position. The lists grow over a whole test, so they are cleared before a
 * step that counts from the start.
 */
#include "platform/peer_body.h"
#include "tests/platform/peer_network.h"

#include <enet/enet.h>
#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <thread>

namespace pelagor {
namespace {

using Kind = RealtimePeer::Notice::Kind;
using HostKind = PeerHost::Notice::Kind;

// Both transports keep the same promises.
class PeerTest : public testing::TestWithParam<bool> {
protected:
    bool udp = GetParam();
    PeerNetwork network;
    // Members are built in this order: udp chooses the transport, and address needs the host's
    // port. UDP port 0 lets the system pick a free one; in process the host reports 0, which gives
    // back the key it was registered under.
    std::unique_ptr<PeerHost> host = udp ? udpHost("127.0.0.1:0") : network.host("127.0.0.1:0");
    std::string address = "127.0.0.1:" + std::to_string(host->port());
    std::unique_ptr<RealtimePeer> peer = udp ? udpPeer() : network.peer();
    std::vector<RealtimePeer::Notice> heard;
    std::vector<PeerHost::Notice> hostHeard;

    // The condition is asked before servicing, so one that already holds takes in no further
    // notices. A host that a test has destroyed is skipped, and the peer alone goes on for up to
    // five seconds.
    bool until(const std::function<bool()>& reached) {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (std::chrono::steady_clock::now() < end) {
            if (reached()) return true;
            for (auto& notice : peer->service()) heard.push_back(notice);
            if (host)
                for (auto& notice : host->service(1)) hostHeard.push_back(notice);
        }
        return false;
    }
    bool connect() {
        // Waiting for the host's notice as well lets callers read hostHeard[0] at once. On a
        // second connect the list has to be cleared first, or an old notice satisfies this.
        return peer->connect(address, "Entry") && until([&] { return peer->connected() && !hostHeard.empty(); });
    }
    bool hears(ClientStatusCode status) {
        auto tells = [&](auto& notice) { return notice.kind == Kind::Status && notice.status == status; };
        return until([&] { return !heard.empty() && tells(heard.back()); });
    }
};
INSTANTIATE_TEST_SUITE_P(, PeerTest, testing::Bool(), [](auto& info) { return info.param ? "Udp" : "InProcess"; });

TEST_P(PeerTest, CarriesMessagesBothWaysInOrder) {
    ASSERT_TRUE(connect());
    EXPECT_EQ(hostHeard[0].application, "Entry");
    int client = hostHeard[0].client;

    // 300,000 bytes do not fit into one datagram, so over UDP the long message travels in pieces,
    // and the short one must not overtake it.
    PeerMessage long1{13, {{1, Bytes(300'000, 7)}, {2, 5}, {3, std::string("key")}}, 0, ""}, short2{91, {}, 0, ""};
    EXPECT_TRUE(peer->send(long1) && peer->send(short2));
    ASSERT_TRUE(until([&] { return hostHeard.size() == 3; }));
    EXPECT_TRUE(hostHeard[1].message == long1 && hostHeard[2].message == short2);

    PeerMessage answer{13, {{1, Bytes{1, 2}}, {2, -1}}, -7, "why"}, event{2, {{1, Bytes{3}}}, 0, ""};
    host->reply(client, answer);
    host->raise(client, event);
    host->reply(client + 1, event);  // no such client
    // Three, because heard[0] is the Connect status; the reply to the unknown client must not
    // count.
    ASSERT_TRUE(until([&] { return heard.size() == 3; }));
    EXPECT_TRUE(heard[1].kind == Kind::Reply && heard[1].message == answer);
    EXPECT_TRUE(heard[2].kind == Kind::Event && heard[2].message == event);
}

TEST_P(PeerTest, SaysWhyALineEnded) {
    EXPECT_FALSE(peer->send({}));
    ASSERT_TRUE(connect());
    peer->disconnect();
    EXPECT_FALSE(peer->connected());
    EXPECT_TRUE(hears(ClientStatusCode::Disconnect));
    EXPECT_TRUE(until([&] { return hostHeard.back().kind == HostKind::Left; }));

    hostHeard.clear();
    ASSERT_TRUE(connect());
    host->drop(hostHeard[0].client);
    EXPECT_TRUE(hears(ClientStatusCode::DisconnectByServer));

    hostHeard.clear();
    ASSERT_TRUE(connect());
    host = nullptr;
    EXPECT_TRUE(hears(ClientStatusCode::DisconnectByServer));
}

TEST_P(PeerTest, ASecondCallKeepsTheAttemptAndAnotherServerEndsIt) {
    ASSERT_TRUE(connect());
    int client = hostHeard[0].client;
    EXPECT_TRUE(peer->connect(address, "Entry"));
    EXPECT_TRUE(peer->connected());

    hostHeard.clear();
    heard.clear();
    peer->disconnect();
    // No service runs between the two calls, so the Disconnect notice is still unread and the new
    // attempt discards it. The host does hear of both: first Left with the old number, then the
    // arrival with another.
    EXPECT_TRUE(peer->connect(address, "Game"));
    EXPECT_FALSE(peer->connected());
    ASSERT_TRUE(until([&] { return peer->connected() && hostHeard.size() == 2; }));
    EXPECT_EQ(heard.size(), 1u);  // not a word of the old line
    EXPECT_TRUE(hostHeard[0].kind == HostKind::Left && hostHeard[0].client == client);
    EXPECT_TRUE(hostHeard[1].application == "Game" && hostHeard[1].client != client);
}

TEST(UdpPeer, TellsOfAddressesThatAreNone) {
    auto peer = udpPeer();
    for (auto bad : {"", "nowhere", "127.0.0.1:", "127.0.0.1:99999", "127.0.0.1:x"})
        EXPECT_FALSE(peer->connect(bad, "Entry")) << bad;

    // The form is right, so connect accepts it; that the name leads nowhere is found out later and
    // told by service.
    ASSERT_TRUE(peer->connect("no.such.host.invalid:5055", "Entry"));
    std::vector<RealtimePeer::Notice> heard;
    for (int i = 0; i < 5000 && heard.empty(); ++i) {
        heard = peer->service();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].status, ClientStatusCode::ExceptionOnConnect);
}

TEST(UdpHost, WhoeverHasCalledIsHeardAfterALongPause) {
    auto host = udpHost("127.0.0.1:0");
    auto peer = udpPeer();
    peer->connect("127.0.0.1:" + std::to_string(host->port()), "Entry");
    peer->service();
    host->service(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(2500));  // a slow disk, or one long frame
    std::vector<PeerHost::Notice> heard;
    for (int i = 0; i < 1000 && heard.empty(); ++i) {
        peer->service();
        heard = host->service(1);
    }
    EXPECT_EQ(heard.size(), 1u);
}

struct SilentCallers : testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(, SilentCallers, testing::Bool(),
                         [](auto& info) { return info.param ? "Connected" : "NeverHeardOfAgain"; });

TEST_P(SilentCallers, MakeRoomForOthers) {
    auto host = udpHost("127.0.0.1:0");
    constexpr std::size_t more = 70;  // than there is room for
    using Callers = std::unique_ptr<ENetHost, decltype(&enet_host_destroy)>;
    Callers silent(enet_host_create(nullptr, more, 1, 0, 0), enet_host_destroy);
    ENetAddress address{};
    enet_address_set_host_ip(&address, "127.0.0.1");
    address.port = std::uint16_t(host->port());
    for (std::size_t i = 0; i < more; ++i) enet_host_connect(silent.get(), &address, 1, 0);
    enet_host_flush(silent.get());

    auto peer = udpPeer();
    auto begun = std::chrono::steady_clock::now();
    auto until = [&](int seconds) { return std::chrono::steady_clock::now() - begun < std::chrono::seconds(seconds); };
    auto serve = [&] {
        host->service(1);
        // Servicing the silent callers completes their handshakes, so they are connected but say
        // nothing; without it they never answer the host.
        for (ENetEvent event; GetParam() && enet_host_service(silent.get(), &event, 0) > 0;) {}
    };

    while (until(1)) serve();
    while (until(20) && !peer->connected()) {
        // A repeated call keeps a running attempt, and begins a new one once the last has ended.
        peer->connect("127.0.0.1:" + std::to_string(host->port()), "Entry");
        peer->service();
        serve();
    }
    EXPECT_TRUE(peer->connected());
}

TEST(PeerBody, WhatIsCutShortOrTooLongIsNoMessage) {
    const PeerMessage message{5, {{1, Bytes{1, 2, 3}}, {2, 7}, {3, std::string("x")}}, -1, "text"};
    Bytes good = PeerBody{PeerBody::Kind::Reply, message}.bytes();
    ASSERT_TRUE(PeerBody::read(good.data(), good.size()));
    for (std::size_t size = 0; size < good.size(); ++size) EXPECT_FALSE(PeerBody::read(good.data(), size)) << size;

    for (std::size_t at = 0; at < good.size(); ++at) {
        Bytes bent = good;
        bent[at] = 0xFF;  // lengths of four billion among them
        // The result is not checked, because some changed bytes still make a valid message;
        // reading must just not run past the end or throw.
        PeerBody::read(bent.data(), bent.size());
    }

    good.push_back(0);
    EXPECT_FALSE(PeerBody::read(good.data(), good.size()));
}

}  // namespace
}  // namespace pelagor
