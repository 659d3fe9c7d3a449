// A network inside the process, for tests: peers and hosts that meet by address, with every message where a test can see it.
// One thread uses it. It outlives its ends.
#pragma once
#include "platform/realtime_peer.h"

namespace pelagor {

class PeerNetwork {
public:
    std::unique_ptr<RealtimePeer> peer();
    std::unique_ptr<PeerHost> host(const std::string& address);

    struct Line;
    struct Host;

private:
    std::map<std::string, Host*> hosts_;
};

}  // namespace pelagor
