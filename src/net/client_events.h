// What the servers tell without being asked, and how the connections fare.
#pragma once
#include "base/delegate.h"
#include "net/records.h"
#include "net/wire.h"
#include "platform/realtime_peer.h"

namespace pelagor {

class ConnSvrBase;

struct ManagerClientEvent {
    Event<const ConnSvrBase&, ClientStatusCode> OnConnSvrStatusChangeEvent;  // of this line
    Event<const std::string&> OnLog;  // one line of text for each answer, without its content, which may be a key
    Event<const PlayerInfo&> OnNewRoomPlayerEntryEvent;
    Event<int> OnRoomPlayerLeaveEvent;
    // The file, or the error in place of it.
    Event<const std::string&, const Bytes&, const std::string&> OnRetrieveUpdatedFileEvent;

    // Spare: nothing raises these. An answer only reaches the code that asked for it.
    Event<const Payload&> OnLoginResponse;
    Event<const PlayerInfo&> OnGetLoginPlayerEvent;
    Event<OperationCode, const Payload&> OnServerResponse;
    Event<const std::string&, const PlayerFightCardVO&, const std::vector<SoldierVo>&, const std::vector<EntityVo>&>
        OnGetPlayerTeamResponse;
    Event<const std::string&, const std::string&> OnSetPlayerTeamRoleResponse;  // the error first, here and below
    Event<const std::string&, const std::vector<PlayerMapArea>&, const std::vector<PlayerStageVo>&>
        OnGetPlayerWorldMapResponse;
    Event<const std::string&, int> OnSetDefaultTeamResponse;
    Event<const std::string&, bool> OnInitCheckResponse;
    Event<const std::string&, const std::string&> OnStartFightResponse;

    void Dispatch(const PeerMessage& event, const std::string& configKey) const;
};

}  // namespace pelagor
