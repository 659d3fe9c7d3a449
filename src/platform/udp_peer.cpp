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
    if (socket) socket->maximumPacketSize = socket->maximumWaitingData = PeerBody::limit;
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
        search->done = search->found = enet_address_set_host_ip(&search->address, host.c_str()) == 0;
        if (!search->done)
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

    explicit HostAndPort(const std::string& address) : host(address, 0, address.rfind(':')) {
        if (host.size() < address.size()) port = parseNumber<std::uint16_t>(std::string_view(address).substr(host.size() + 1));
    }
};

// How long a line may be silent, in milliseconds: it is never given up before the least, and always after the most. Between
// them it is as soon as so many calls had no answer.
struct Patience { enet_uint32 calls, least, most; };
constexpr Patience whileCalling{4, 5000, 8000};
constexpr Patience whileOpen{0, 10'000, 14'000};  // requests wait for 15 seconds, so a short tunnel is no reason to end the line
constexpr Patience endless{0, 1u << 30, 1u << 30};

class UdpPeer : public RealtimePeer {
public:
    ~UdpPeer() override { leave(); }

    bool connect(const std::string& address, const std::string& application) override {
        if ((line_ || search_) && address == address_ && application == application_) return true;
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

    bool send(const PeerMessage& operation) override { return connected_ && sendBody(line_, PeerBody::Kind::Operation, operation); }

    std::vector<Notice> service() override {
        if (search_ && search_->done) call(*std::exchange(search_, nullptr));
        bool wasLong = Clock::now() - listened_ > std::chrono::seconds(1);  // since the last time, as on a very slow machine
        if (wasLong) listen(endless);  // the answers that came meanwhile
        listen(connected_ ? whileOpen : whileCalling);
        listened_ = Clock::now();
        return std::exchange(arrived_, {});
    }

private:
    using Clock = std::chrono::steady_clock;

    void listen(const Patience& patience) {
        if (line_) enet_peer_timeout(line_, patience.calls, patience.least, patience.most);
        for (ENetEvent event; socket_ && enet_host_service(socket_.get(), &event, 0) > 0;) hear(event);
    }

    void call(const AddressSearch& search) {
        if (search.found) line_ = enet_host_connect(socket_.get(), &search.address, 1, 0);
        if (!line_) status(ClientStatusCode::ExceptionOnConnect);
    }

    void hear(const ENetEvent& event) {
        switch (event.type) {
            case ENET_EVENT_TYPE_CONNECT:
                sendBody(line_, PeerBody::Kind::Hello, {.debugText = application_});
                connected_ = true;
                status(ClientStatusCode::Connect);
                break;
            case ENET_EVENT_TYPE_DISCONNECT:
                line_ = nullptr;
                if (!std::exchange(connected_, false)) status(ClientStatusCode::ExceptionOnConnect);
                else status(event.data == Dropped ? ClientStatusCode::DisconnectByServer : ClientStatusCode::TimeoutDisconnect);
                break;
            case ENET_EVENT_TYPE_RECEIVE:
                if (auto body = takeBody(event.packet)) {
                    auto kind = body->kind == PeerBody::Kind::Event ? Notice::Event : Notice::Reply;
                    arrived_.push_back({kind, {}, std::move(body->message)});
                } else {
                    logWarning(address_ + " sent what is no message");
                }
                break;
            default: break;
        }
    }

    void leave() {
        search_ = nullptr;
        connected_ = false;
        if (!line_) return;
        enet_host_flush(socket_.get());
        enet_peer_disconnect_now(std::exchange(line_, nullptr), Dropped);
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
        std::vector<Notice> arrived;
        auto patience = [&] { return arrived.empty() ? enet_uint32(milliseconds) : 0; };
        for (ENetEvent event; enet_host_service(socket_.get(), &event, patience()) > 0;) hear(event, arrived);
        dropStrangers();
        return arrived;
    }

    void reply(int client, const PeerMessage& message) override { send(client, PeerBody::Kind::Reply, message); }
    void raise(int client, const PeerMessage& event) override { send(client, PeerBody::Kind::Event, event); }

    void drop(int client) override {
        auto at = lines_.find(client);
        if (at == lines_.end()) return;
        at->second->data = nullptr;
        enet_peer_disconnect_later(at->second, Dropped);
        enet_peer_timeout(at->second, 0, 2000, 2000);  // whoever has vanished must not keep the place
        lines_.erase(at);
    }

private:
    using Clock = std::chrono::steady_clock;

    // There is room for a limited number of lines, so who is through must soon say hello. Who calls must only follow it up soon
    // when few places are left: a slow disk here, or one long picture there, may take more than that.
    void hurryCallers() {
        std::span lines(socket_->peers, socket_->peerCount);
        auto free = std::ranges::count(lines, ENET_PEER_STATE_DISCONNECTED, &ENetPeer::state);
        if (std::size_t(free) > lines.size() / 2) return;
        for (auto& line : lines)
            if (line.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT) enet_peer_timeout(&line, 0, 2000, 2000);
    }
    void dropStrangers() {
        std::erase_if(strangers_, [now = Clock::now()](auto& stranger) {
            bool isDropped = now - stranger.second > std::chrono::seconds(5);
            if (isDropped) enet_peer_disconnect_now(stranger.first, Dropped);
            return isDropped;
        });
    }

    // A line counts once it has said hello; its number then stands in the library's own record of it.
    void hear(const ENetEvent& event, std::vector<Notice>& arrived) {
        int client = int(reinterpret_cast<std::intptr_t>(event.peer->data));
        if (event.type != ENET_EVENT_TYPE_RECEIVE) {
            enet_peer_timeout(event.peer, 0, 30'000, 30'000);  // longer than clients wait: they wouldn't notice that they were dropped
            event.peer->data = nullptr;                        // the record is used again for the next one
            if (event.type == ENET_EVENT_TYPE_CONNECT) strangers_[event.peer] = Clock::now();
            else strangers_.erase(event.peer);
            if (lines_.erase(client)) arrived.push_back({Notice::Left, client, {}, {}});
        } else {
            auto body = takeBody(event.packet);
            if (body && client && body->kind == PeerBody::Kind::Operation) {
                arrived.push_back({Notice::Operation, client, std::move(body->message), {}});
            } else if (body && !client && body->kind == PeerBody::Kind::Hello) {
                strangers_.erase(event.peer);
                lines_[++lastClient_] = event.peer;
                event.peer->data = reinterpret_cast<void*>(std::intptr_t(lastClient_));
                arrived.push_back({Notice::Arrived, lastClient_, {}, std::move(body->message.debugText)});
            } else {
                enet_peer_disconnect(event.peer, Dropped);
            }
        }
    }

    void send(int client, PeerBody::Kind kind, const PeerMessage& message) {
        if (auto at = lines_.find(client); at != lines_.end()) sendBody(at->second, kind, message);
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
