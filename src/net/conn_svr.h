// The client's way to its servers: two connections, to the entry server and to the game server, and which operation
// takes which.
//
// The game has one at a time. Its loop makes it, services it once a frame, and closes the connections by destroying it.
#pragma once
#include "net/connection.h"

#include <functional>

namespace pelagor {

class ConnSvr : public RequestSender {
public:
    static inline Ref<ConnSvr> Instance;

    // The private key opens the session key that an entry server sends.
    explicit ConnSvr(std::string rsaPrivateKey,
                     const std::function<std::unique_ptr<RealtimePeer>()>& newPeer = udpPeer);

    ManagerClientEvent OnEv;

    void Initinalize_FrontSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback);
    void Initinalize_GameSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback);

    int Send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout = UsualTimeout) override;
    int ServerRequest(OperationCode operation, const Values& inData, ReplyHandler handler, int timeout);
    void Process_Peer_Service();
    void Disconnet();

    const std::string& Client_id() const { return session_.Client_id; }
    const AppConfigVo& Entry_svr_config() const { return entry_.AppConfigInfo(); }
    const AppConfigVo& Game_svr_config() const { return game_.AppConfigInfo(); }
    std::string EntrySvrIp() const { return entry_.Get_Server_IP(); }
    std::string GameSvrIp() const { return game_.Get_Server_IP(); }
    void Enable_Timeout_Timer(bool enabled) { entry_.Enable_Timeout_Timer = game_.Enable_Timeout_Timer = enabled; }

    // Spare: nothing uses these.
    PlayerInfo ConnectedPlayer;
    std::string Guest_id;
    static constexpr int Server_ID = 1;

private:
    ServerSession session_;
    ConnSvrBase entry_, game_;
};

}  // namespace pelagor
