/*
 * Joins peers and hosts within one process by putting notices into each other's queues. Nothing is
 * handled at the moment of sending: each end collects its notices with service(). A connection
 * therefore takes two steps, first the host's service(), which answers an arrival, then the
 * peer's, which makes it connected. The network holds plain pointers to its hosts, and hosts and
 * peers point at each other, so whichever end goes first must unhook itself from the other.
 */
#include "platform/peer_network.h"

#include <utility>

namespace pelagor {

class PeerNetwork::Host : public PeerHost {
public:
    Host(PeerNetwork& network, const std::string& address) : network_(network), address_(address) { network_.hosts_[address_] = this; }
    ~Host() override;

    int port() const override { return 0; }
    std::vector<Notice> service(int) override;
    void reply(int client, const PeerMessage& message) override { tell(client, {RealtimePeer::Notice::Reply, {}, message}); }
    void raise(int client, const PeerMessage& event) override { tell(client, {RealtimePeer::Notice::Event, {}, event}); }
    void drop(int client) override;

private:
    friend Peer;
    void tell(int client, RealtimePeer::Notice notice);

    PeerNetwork& network_;
    std::string address_;
    std::map<int, Peer*> peers_;
    int lastClient_ = 0;
    std::vector<Notice> arrived_;
};

class PeerNetwork::Peer : public RealtimePeer {
public:
    explicit Peer(PeerNetwork& network) : network_(network) {}
    ~Peer() override { leave(); }

    bool connect(const std::string& address, const std::string& application) override {
        // Asking again for the same connection changes nothing, even while it is still being made.
        if (host_ && address == address_ && application == application_) return true;
        leave();
        arrived_.clear();
        address_ = address;
        application_ = application;
        if (auto at = network_.hosts_.find(address); at != network_.hosts_.end()) {
            host_ = at->second;
            // Numbers are not used twice by a host. A peer that leaves as client 1 and returns
            // becomes client 2, so a late reply to 1 does not reach it.
            host_->peers_[client_ = ++host_->lastClient_] = this;
            host_->arrived_.push_back({PeerHost::Notice::Arrived, client_, {}, application});
        } else {
            // An unknown address still returns true; the failure arrives as a status with the next
            // service().
            arrived_ = {{Notice::Status, ClientStatusCode::ExceptionOnConnect, {}}};
        }
        return true;
    }
    void disconnect() override {
        if (!host_) return;
        leave();
        // Replaces whatever was still waiting, so the peer gets this status and no older replies.
        arrived_ = {{Notice::Status, ClientStatusCode::Disconnect, {}}};
    }
    bool connected() const override { return connected_; }
    bool send(const PeerMessage& operation) override {
        if (!host_ || !connected_) return false;
        host_->arrived_.push_back({PeerHost::Notice::Operation, client_, operation, {}});
        return true;
    }
    std::vector<Notice> service() override {
        // The last status in the queue decides. connected() is up to date before the caller looks
        // at the notices.
        for (auto& notice : arrived_)
            if (notice.kind == Notice::Status) connected_ = notice.status == ClientStatusCode::Connect;
        return std::exchange(arrived_, {});
    }

private:
    friend Host;
    void leave() {
        connected_ = false;
        if (!host_) return;
        // The host learns of it through its queue, behind the operations that this peer sent
        // before.
        host_->arrived_.push_back({PeerHost::Notice::Left, client_, {}, {}});
        host_->peers_.erase(client_);
        host_ = nullptr;
    }

    PeerNetwork& network_;
    std::string address_, application_;
    Host* host_ = nullptr;
    int client_ = 0;
    bool connected_ = false;
    std::vector<Notice> arrived_;
};

PeerNetwork::Host::~Host() {
    while (!peers_.empty()) drop(peers_.begin()->first);
    network_.hosts_.erase(address_);
}

std::vector<PeerHost::Notice> PeerNetwork::Host::service(int) {
    // The Connect status is queued before the caller sees the arrival, so it comes ahead of any
    // reply the caller then sends. A peer that has left meanwhile is passed over by tell.
    for (auto& notice : arrived_)
        if (notice.kind == Notice::Arrived) tell(notice.client, {RealtimePeer::Notice::Status, ClientStatusCode::Connect, {}});
    return std::exchange(arrived_, {});
}

void PeerNetwork::Host::drop(int client) {
    // Must come before the erasure, since tell finds the peer by its entry. The peer can't send
    // from here on, though connected() changes only with its next service().
    tell(client, {RealtimePeer::Notice::Status, ClientStatusCode::DisconnectByServer, {}});
    if (auto at = peers_.find(client); at != peers_.end()) {
        at->second->host_ = nullptr;
        peers_.erase(at);
    }
}

void PeerNetwork::Host::tell(int client, RealtimePeer::Notice notice) {
    if (auto at = peers_.find(client); at != peers_.end()) at->second->arrived_.push_back(std::move(notice));
}

std::unique_ptr<RealtimePeer> PeerNetwork::peer() { return std::make_unique<Peer>(*this); }
std::unique_ptr<PeerHost> PeerNetwork::host(const std::string& address) { return std::make_unique<Host>(*this, address); }

}  // namespace pelagor
