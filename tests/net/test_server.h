// A server that a test plays: it sees what is asked, and answers what it likes, when it likes, as often as it likes.
#pragma once
#include "base/log.h"
#include "base/main_thread.h"
#include "net/conn_svr.h"
#include "platform/rsa.h"
#include "tests/platform/peer_network.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace pelagor {

struct TestServer {
    struct Asked {
        int client = 0;
        OperationCode operation{};
        int code = 0;
        std::shared_ptr<const Payload> args;
        PeerMessage message;
    };

    std::unique_ptr<PeerHost> host;
    std::string sessionKey = "S1";
    std::vector<Asked> asked;  // and not yet answered
    std::vector<int> clients;
    int left = 0;

    TestServer(PeerNetwork& network, const std::string& address) : host(network.host(address)) {}

    // Init_Check has a key of its own, because the session key reaches the client only with its
    // answer. A reference is returned, so that key has to be static.
    const std::string& keyFor(OperationCode operation) const {
        static const std::string configKey = "config";
        return operation == OperationCode::Init_Check ? configKey : sessionKey;
    }
    void service() {
        for (auto& notice : host->service()) {
            if (notice.kind == PeerHost::Notice::Arrived) clients.push_back(notice.client);
            if (notice.kind == PeerHost::Notice::Left) ++left;
            if (notice.kind != PeerHost::Notice::Operation) continue;
            auto operation = OperationCode(notice.message.code);
            auto sealed = *notice.message.get<Bytes>(MessagePart::Content);
            int code = *notice.message.get<int>(MessagePart::RequestCode);
            asked.push_back({notice.client, operation, code, OpenReply(sealed, keyFor(operation)), notice.message});
        }
    }
    // Goes to the newest client and not to request.client, so a request read from a lost line is
    // answered over the one that replaced it. At least one client must have arrived.
    void answer(const Asked& request, const Values& items) const {
        PeerMessage message{.code = std::uint8_t(request.operation)};
        message.parameters = {{MessagePart::Content, SealReply(items, keyFor(request.operation))},
                              {MessagePart::RequestCode, request.code}};
        host->reply(clients.back(), message);
    }
    // The oldest request of the kind.
    Asked take(OperationCode operation) {
        auto at = std::ranges::find(asked, operation, &Asked::operation);
        // A missing request fails the test and gives an empty Asked without args, for which
        // answerNext() sends nothing.
        if (at == asked.end()) return ADD_FAILURE() << "nobody asked " << codeName(operation), Asked();
        auto request = std::move(*at);
        asked.erase(at);
        return request;
    }
    Asked answerNext(OperationCode operation, const Values& items) {
        auto request = take(operation);
        if (request.args) answer(request, items);
        return request;
    }
};

// An entry server, a game server and a client, in a time that stands still between two frames.
class TwoServersTest : public testing::Test {
protected:
    // RSA keys take long to make, so one pair serves all tests of the program.
    static const RSAEncrypt::Keys& keys() {
        static const auto pair = RSAEncrypt::GenerateRSAKeys();
        return pair;
    }
    ~TwoServersTest() override { forgetPosted(); }

    // In each frame time moves first, then the client, then the servers. What a server answers
    // between two calls is therefore read by the client in the first frame of the next call.
    void frames(int count = 3, double seconds = 0.016) {
        for (int i = 0; i < count; ++i) {
            runPosted(seconds);
            client->Process_Peer_Service();
            entry.service();
            game.service();
        }
    }
    // The sixth item brings the session key, encrypted for the client's private key. It has to
    // equal the sessionKey of TestServer, or later requests couldn't be opened.
    Values initCheckAnswer() const {
        return {nullptr, true, "http://bundles", std::int64_t(5), nullptr, RSAEncrypt::Encrypt(keys().publicKey, "S1")};
    }

    LogCapture log;
    PeerNetwork network;
    TestServer entry{network, "entry:5057"}, game{network, "game:5055"};
    // Declared last and so destroyed first, while the network and both servers are still there.
    std::unique_ptr<ConnSvr> client = std::make_unique<ConnSvr>(keys().privateKey, [this] { return network.peer(); });
};

}  // namespace pelagor
