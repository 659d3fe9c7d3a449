// What the servers tell without being asked, and how the connections fare.
#pragma once
#include "base/delegate.h"
#include "net/records.h"
#include "platform/realtime_peer.h"

namespace pelagor {

struct ManagerClientEvent {
    Event<ClientStatusCode> OnConnSvrStatusChangeEvent;  // of either connection
    Event<const PlayerInfo&> OnNewRoomPlayerEntryEvent;
    Event<int> OnRoomPlayerLeaveEvent;
    // The file, or the error in place of it.
    Event<const std::string&, const Bytes&, const std::string&> OnRetrieveUpdatedFileEvent;

    void Dispatch(const PeerMessage& event, const std::string& configKey) const;
};

}  // namespace pelagor
