// Messages between the game and its servers, reliable and in order, and both ends of the line.
//
// There are no callbacks: service() sends what waits and returns what came. A client does that once a frame:
//
//     auto peer = udpPeer();
//     peer->connect("127.0.0.1:5055", "Entry");
//     for (auto& notice : peer->service()) …
#pragma once
#include "base/code_names.h"
#include "base/fields.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace pelagor {

// What has happened to a line. The peers of this program report only 1023 to 1025, 1040 and 1041.
PG_CODES(ClientStatusCode, std::int32_t,
    SecurityExceptionOnConnect = 1022, ExceptionOnConnect = 1023, Connect = 1024, Disconnect = 1025, Exception = 1026,
    QueueOutgoingReliableWarning = 1027, QueueOutgoingUnreliableWarning = 1029, SendError = 1030,
    QueueOutgoingAcksWarning = 1031, QueueIncomingReliableWarning = 1033, QueueIncomingUnreliableWarning = 1035,
    QueueSentWarning = 1037, InternalReceiveException = 1039, TimeoutDisconnect = 1040, DisconnectByServer = 1041,
    DisconnectByServerUserLimit = 1042, DisconnectByServerLogic = 1043, TcpRouterResponseOk = 1044,
    TcpRouterResponseNodeIdUnknown = 1045, TcpRouterResponseEndpointUnknown = 1046,
    TcpRouterResponseNodeNotReady = 1047, EncryptionEstablished = 1048, EncryptionFailedToEstablish = 1049,
    ClientTimeOut = 1050)

struct PeerMessage {
    using Value = std::variant<Bytes, std::int32_t, std::string>;

    std::uint8_t code = 0;  // of the operation or event; a reply repeats its operation's
    std::map<std::uint8_t, Value> parameters;
    std::int16_t returnCode = 0;  // replies only, like the text
    std::string debugText;

    // None when it is missing or of another type.
    template <class T> const T* get(std::uint8_t key) const {
        auto at = parameters.find(key);
        return at == parameters.end() ? nullptr : std::get_if<T>(&at->second);
    }
    bool operator==(const PeerMessage&) const = default;
};

// The game's end of a line. An address is "host:port".
class RealtimePeer {
public:
    struct Notice {
        enum Kind { Status, Reply, Event } kind;
        ClientStatusCode status = {};
        PeerMessage message;
    };

    virtual ~RealtimePeer() = default;  // the server hears that it left

    // False when no attempt could begin; otherwise the outcome comes as a status. A line to the same server, or an
    // attempt at one, goes on undisturbed. Any other is given up, and nothing more is heard of it.
    virtual bool connect(const std::string& address, const std::string& application) = 0;
    virtual void disconnect() = 0;
    virtual bool connected() const = 0;
    virtual bool send(const PeerMessage& operation) = 0;  // false when not connected
    virtual std::vector<Notice> service() = 0;
};

// The server's end of all its lines.
class PeerHost {
public:
    struct Notice {
        enum Kind { Arrived, Operation, Left } kind;
        int client = 0;  // not used again for another
        PeerMessage message;
        std::string application;  // that a client names when it arrives
    };

    virtual ~PeerHost() = default;
    virtual int port() const = 0;
    virtual std::vector<Notice> service(int milliseconds = 0) = 0;  // waits so long for something to come
    virtual void reply(int client, const PeerMessage& message) = 0;
    virtual void raise(int client, const PeerMessage& event) = 0;
    virtual void drop(int client) = 0;
};

std::unique_ptr<RealtimePeer> udpPeer();
std::unique_ptr<PeerHost> udpHost(const std::string& address);  // port 0 takes a free one; none when the port is taken

}  // namespace pelagor
