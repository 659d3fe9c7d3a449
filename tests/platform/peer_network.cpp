/*
 * Joins peers and hosts inside one process: each side appends notices straight to the other's
 * queue, and a queue is emptied when its owner's service runs. A connect registers the peer with
 * the host found under that address; the host's next service answers with a Connect status, and
 * the peer counts as connected once its own service has read it. Peer and Host hold bare pointers
 * to each other, so leave, drop and both destructors undo the link on both sides.
 */
#include "tests/platform/peer_network.h"

#include <utility>

namespace pelagor {

class PeerNetwork::Host : public PeerHost {
public:
    Host(PeerNetwork& network, const std::string& address) : network_(network), address_(address) {
        network_.hosts_[address_] = this;
    }
    ~Host() override;

    int port() const override { return 0; }
    std::vector<Notice> service(int) override;
    void reply(int client, const PeerMessage& message) override {
        tell(client, {RealtimePeer::Notice::Reply, {}, message});
    }
    void raise(int client, const PeerMessage& event) override {
        tell(client, {RealtimePeer::Notice::Event, {}, event});
    }
    void drop(int client) override;

private:
    friend Peer;
    int welcome(Peer* peer, const std::string& application);
    void tell(int client, RealtimePeer::Notice notice);
    void tellStatus(int client, ClientStatusCode status) { tell(client, {RealtimePeer::Notice::Status, status, {}}); }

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
        // host_ is set as soon as the host is found, so repeating the same call keeps an attempt
        // that is still waiting for its Connect.
        if (host_ && address == address_ && application == application_) return true;

        leave();
        arrived_.clear();
        address_ = address;
        application_ = application;

        auto at = network_.hosts_.find(address);
        if (at == network_.hosts_.end()) {
            arrived_ = {{Notice::Status, ClientStatusCode::ExceptionOnConnect, {}}};
            return true;
        }
        host_ = at->second;
        client_ = host_->welcome(this, application);
        return true;
    }
    void disconnect() override {
        if (!host_) return;
        leave();
        arrived_ = {{Notice::Status, ClientStatusCode::Disconnect, {}}};
    }
    bool connected() const override { return connected_; }
    bool send(const PeerMessage& operation) override {
        // After a drop host_ is null at once, but connected_ stays true until service reads the
        // status, so both are asked.
        if (!host_ || !connected_) return false;
        host_->arrived_.push_back({PeerHost::Notice::Operation, client_, operation, {}});
        return true;
    }
    std::vector<Notice> service() override {
        // The last status decides: Connect followed by DisconnectByServer in one batch leaves
        // connected_ false.
        for (auto& notice : arrived_)
            if (notice.kind == Notice::Status) connected_ = notice.status == ClientStatusCode::Connect;
        return std::exchange(arrived_, {});
    }

private:
    friend Host;
    void leave() {
        connected_ = false;
        if (!host_) return;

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

int PeerNetwork::Host::welcome(Peer* peer, const std::string& application) {
    // Numbers start at 1 and are not used again, so a reply meant for a client that left reaches
    // nobody.
    int client = ++lastClient_;
    peers_[client] = peer;
    arrived_.push_back({Notice::Arrived, client, {}, application});
    return client;
}

std::vector<PeerHost::Notice> PeerNetwork::Host::service(int) {
    // A client that arrived and left before this call is no longer in peers_, so tell finds
    // nobody, though the host still gets both notices.
    for (auto& notice : arrived_)
        if (notice.kind == Notice::Arrived) tellStatus(notice.client, ClientStatusCode::Connect);
    return std::exchange(arrived_, {});
}

void PeerNetwork::Host::drop(int client) {
    auto at = peers_.find(client);
    if (at == peers_.end()) return;

    // This must come before the erase, because tell finds the peer through peers_. The host gets
    // no Left notice for a line it dropped itself.
    tellStatus(client, ClientStatusCode::DisconnectByServer);
    at->second->host_ = nullptr;
    peers_.erase(at);
}

void PeerNetwork::Host::tell(int client, RealtimePeer::Notice notice) {
    auto at = peers_.find(client);
    if (at != peers_.end()) at->second->arrived_.push_back(std::move(notice));
}

std::unique_ptr<RealtimePeer> PeerNetwork::peer() { return std::make_unique<Peer>(*this); }
std::unique_ptr<PeerHost> PeerNetwork::host(const std::string& address) {
    return std::make_unique<Host>(*this, address);
}

}  // namespace pelagor
