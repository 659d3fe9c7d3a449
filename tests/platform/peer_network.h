// A network inside the process, for tests: peers and hosts that meet by address, where nothing moves unless a test
// moves it. Only one thread may use it, and it must outlive its peers and hosts. A host that is never serviced is an
// address that never answers.
#pragma once
#include "platform/realtime_peer.h"

namespace pelagor {

class PeerNetwork {
public:
    std::unique_ptr<RealtimePeer> peer();
    std::unique_ptr<PeerHost> host(const std::string& address);

private:
    class Peer;
    class Host;
    std::map<std::string, Host*> hosts_;
};

}  // namespace pelagor
