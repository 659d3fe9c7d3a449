#include "base/log.h"
#include "base/numbers.h"
#include "platform/peer_body.h"

#include <enet/enet.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <span>
#include <thread>

namespace pelagor {

namespace {

enum : enet_uint32 { Lost, Dropped };  // why a line ended; the library itself says 0

using Socket = std::unique_ptr<ENetHost, decltype(&enet_host_destroy)>;

Socket openSocket(const ENetAddress* address, std::size_t lines) {
    static const int ready = enet_initialize();
    Socket socket(ready == 0 ? enet_host_create(address, lines, 1, 0, 0) : nullptr, enet_host_destroy);
    if (!socket) return socket;

    socket->maximumPacketSize = PeerBody::limit;
    socket->maximumWaitingData = PeerBody::limit;
    return socket;
}

bool sendBody(ENetPeer* line, PeerBody::Kind kind, const PeerMessage& message) {
    Bytes bytes = PeerBody{kind, message}.bytes();
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
    if (enet_peer_send(line, 0, packet) == 0) return true;
    enet_packet_destroy(packet);
    return false;
}

std::optional<PeerBody> takeBody(ENetPacket* packet) {
    auto body = PeerBody::read(packet->data, packet->dataLength);
    enet_packet_destroy(packet);
    return body;
}

// The address of a name may take seconds to find out, and the game must not stand still for it.
struct AddressSearch {
    std::atomic<bool> done = false;
    bool found = false;
    ENetAddress address{};

    static std::shared_ptr<AddressSearch> begin(const std::string& host, std::uint16_t port) {
        auto search = std::make_shared<AddressSearch>();
        search->address.port = port;
        search->found = enet_address_set_host_ip(&search->address, host.c_str()) == 0;
        search->done = search->found;
        if (search->done) return search;

        std::thread([search, host] {
            search->found = enet_address_set_host(&search->address, host.c_str()) == 0;
            search->done = true;
        }).detach();
        return search;
    }
};

struct HostAndPort {
    std::string host;
    std::optional<std::uint16_t> port;

    explicit HostAndPort(std::string_view address) : host(address.substr(0, address.rfind(':'))) {
        bool hasPort = host.size() < address.size();
        if (hasPort) port = parseNumber<std::uint16_t>(address.substr(host.size() + 1));
    }
};

// How long a line may be silent, in milliseconds: it is never given up before the least, and always after the most.
// Between the two it ends once the wait for an answer, which doubles with each call, is `calls` times the first one.
struct Patience { enet_uint32 calls, least, most; };  // 0 calls: the library's own number
constexpr Patience whileCalling{4, 5000, 8000};
constexpr Patience whileOpen{0, 10'000, 14'000};  // requests wait for 15 s: a short tunnel is no reason to end the line
constexpr Patience endless{0, 1u << 30, 1u << 30};
constexpr Patience ofHost{0, 30'000, 30'000};     // longer than clients', so that they notice when they are dropped
constexpr Patience little{0, 2000, 2000};

void setPatience(ENetPeer* line, const Patience& patience) {
    enet_peer_timeout(line, patience.calls, patience.least, patience.most);
}

class UdpPeer : public RealtimePeer {
public:
    ~UdpPeer() override { leave(); }

    bool connect(const std::string& address, const std::string& application) override {
        bool isSameLine = address == address_ && application == application_;
        if (isSameLine && (line_ || search_)) return true;

        leave();
        arrived_.clear();
        address_ = address;
        application_ = application;

        HostAndPort place(address);
        if (!place.port) return false;
        socket_ = openSocket(nullptr, 1);  // a fresh one: a late packet of the old line could end the new one unnoticed
        if (!socket_) return false;
        search_ = AddressSearch::begin(place.host, *place.port);
        return true;
    }

    void disconnect() override {
        if (!line_ && !search_) return;
        leave();
        arrived_ = {{Notice::Status, ClientStatusCode::Disconnect, {}}};
    }

    bool connected() const override { return connected_; }

    bool send(const PeerMessage& operation) override {
        return connected_ && sendBody(line_, PeerBody::Kind::Operation, operation);
    }

    std::vector<Notice> service() override {
        if (search_ && search_->done) {
            call(*search_);
            search_ = nullptr;
        }

        bool wasAway = Clock::now() - listened_ > std::chrono::seconds(1);  // as on a very slow machine
        if (wasAway) listen(endless);  // so that answers that came meanwhile still count
        listen(connected_ ? whileOpen : whileCalling);
        listened_ = Clock::now();
        return std::exchange(arrived_, {});
    }

private:
    using Clock = std::chrono::steady_clock;

    void listen(const Patience& patience) {
        if (line_) setPatience(line_, patience);
        for (ENetEvent event; socket_ && enet_host_service(socket_.get(), &event, 0) > 0;) hear(event);
    }

    void call(const AddressSearch& search) {
        if (search.found) line_ = enet_host_connect(socket_.get(), &search.address, 1, 0);
        if (!line_) status(ClientStatusCode::ExceptionOnConnect);
    }

    void hear(const ENetEvent& event) {
        switch (event.type) {
            case ENET_EVENT_TYPE_CONNECT: return greet();
            case ENET_EVENT_TYPE_DISCONNECT: return lose(event.data);
            case ENET_EVENT_TYPE_RECEIVE: return receive(event.packet);
            default: return;
        }
    }

    void greet() {
        sendBody(line_, PeerBody::Kind::Hello, {.debugText = application_});
        connected_ = true;
        status(ClientStatusCode::Connect);
    }

    void lose(enet_uint32 why) {
        bool wasConnected = connected_;
        connected_ = false;
        line_ = nullptr;

        if (!wasConnected) status(ClientStatusCode::ExceptionOnConnect);
        else if (why == Dropped) status(ClientStatusCode::DisconnectByServer);
        else status(ClientStatusCode::TimeoutDisconnect);
    }

    void receive(ENetPacket* packet) {
        auto body = takeBody(packet);
        if (!body) return logWarning(address_ + " sent what is no message");

        auto kind = body->kind == PeerBody::Kind::Event ? Notice::Event : Notice::Reply;
        arrived_.push_back({kind, {}, std::move(body->message)});
    }

    void leave() {
        search_ = nullptr;
        connected_ = false;
        if (!line_) return;

        enet_host_flush(socket_.get());
        enet_peer_disconnect_now(line_, Dropped);
        line_ = nullptr;
    }

    void status(ClientStatusCode code) { arrived_.push_back({Notice::Status, code, {}}); }

    std::string address_, application_;
    Socket socket_{nullptr, enet_host_destroy};
    ENetPeer* line_ = nullptr;
    std::shared_ptr<AddressSearch> search_;
    bool connected_ = false;
    Clock::time_point listened_ = Clock::now();
    std::vector<Notice> arrived_;
};

class UdpHost : public PeerHost {
public:
    explicit UdpHost(Socket socket) : socket_(std::move(socket)) {}
    ~UdpHost() override {
        for (auto& [client, line] : lines_) enet_peer_disconnect_now(line, Dropped);
    }

    int port() const override {
        ENetAddress address{};
        enet_socket_get_address(socket_->socket, &address);
        return address.port;
    }

    std::vector<Notice> service(int milliseconds) override {
        hurryCallers();

        auto arrived = listen();
        if (arrived.empty()) {
            // The library itself would wait by the wall clock, and so for hours if that is set back.
            enet_uint32 untilSomethingComes = ENET_SOCKET_WAIT_RECEIVE;
            enet_socket_wait(socket_->socket, &untilSomethingComes, enet_uint32(milliseconds));
            arrived = listen();
        }

        dropStrangers();
        return arrived;
    }

    void reply(int client, const PeerMessage& message) override { send(client, PeerBody::Kind::Reply, message); }
    void raise(int client, const PeerMessage& event) override { send(client, PeerBody::Kind::Event, event); }

    void drop(int client) override {
        auto at = lines_.find(client);
        if (at == lines_.end()) return;

        ENetPeer* line = at->second;
        line->data = nullptr;
        enet_peer_disconnect_later(line, Dropped);
        setPatience(line, little);  // a client that has vanished must not keep its place
        lines_.erase(at);
    }

private:
    using Clock = std::chrono::steady_clock;

    std::vector<Notice> listen() {
        std::vector<Notice> arrived;
        for (ENetEvent event; enet_host_service(socket_.get(), &event, 0) > 0;) hear(event, arrived);
        return arrived;
    }

    // Places are limited, so a client that has connected must soon say hello: see dropStrangers(). One that still
    // connects is hurried only when few places are left, as a slow disk here or a long frame there may hold it up.
    void hurryCallers() {
        std::span lines(socket_->peers, socket_->peerCount);
        auto free = std::ranges::count(lines, ENET_PEER_STATE_DISCONNECTED, &ENetPeer::state);
        if (std::size_t(free) > lines.size() / 2) return;

        for (auto& line : lines)
            if (line.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT) setPatience(&line, little);
    }
    void dropStrangers() {
        auto longAgo = Clock::now() - std::chrono::seconds(5);
        auto isSilent = [longAgo](auto& stranger) { return stranger.second < longAgo; };
        for (auto& stranger : strangers_)
            if (isSilent(stranger)) enet_peer_disconnect_now(stranger.first, Dropped);
        std::erase_if(strangers_, isSilent);
    }

    // A line counts once it has said hello; its number then stands in the library's own record of it.
    void hear(const ENetEvent& event, std::vector<Notice>& arrived) {
        ENetPeer* line = event.peer;
        int client = int(reinterpret_cast<std::intptr_t>(line->data));
        if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            auto body = takeBody(event.packet);
            if (!body || !accept(line, client, *body, arrived)) enet_peer_disconnect(line, Dropped);
            return;
        }

        setPatience(line, ofHost);
        line->data = nullptr;  // the record is used again for the next one
        if (event.type == ENET_EVENT_TYPE_CONNECT) strangers_[line] = Clock::now();
        else strangers_.erase(line);
        if (lines_.erase(client)) arrived.push_back({Notice::Left, client, {}, {}});
    }

    // Takes a hello first, then operations; false for anything else.
    bool accept(ENetPeer* line, int client, PeerBody& body, std::vector<Notice>& arrived) {
        if (client) {
            if (body.kind != PeerBody::Kind::Operation) return false;
            arrived.push_back({Notice::Operation, client, std::move(body.message), {}});
            return true;
        }

        if (body.kind != PeerBody::Kind::Hello) return false;
        client = ++lastClient_;
        strangers_.erase(line);
        lines_[client] = line;
        line->data = reinterpret_cast<void*>(std::intptr_t(client));
        arrived.push_back({Notice::Arrived, client, {}, std::move(body.message.debugText)});
        return true;
    }

    void send(int client, PeerBody::Kind kind, const PeerMessage& message) {
        auto at = lines_.find(client);
        if (at != lines_.end()) sendBody(at->second, kind, message);
    }

    Socket socket_;
    std::map<int, ENetPeer*> lines_;
    std::map<ENetPeer*, Clock::time_point> strangers_;  // who have yet to say hello, since when
    int lastClient_ = 0;
};

}  // namespace

std::unique_ptr<RealtimePeer> udpPeer() { return std::make_unique<UdpPeer>(); }

std::unique_ptr<PeerHost> udpHost(const std::string& address) {
    HostAndPort place(address);
    ENetAddress own{};
    if (!place.port || enet_address_set_host(&own, place.host.c_str()) != 0) return nullptr;

    own.port = *place.port;
    auto socket = openSocket(&own, 64);
    return socket ? std::make_unique<UdpHost>(std::move(socket)) : nullptr;
}

}  // namespace pelagor
