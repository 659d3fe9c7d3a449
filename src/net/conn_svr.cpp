/*
 * Splits the client's traffic between two connections by operation: the account and server-list
 * operations listed below go to the entry server, the rest to the game server. Both connections
 * seal and read with one shared session, so what the entry connection learns from its replies also
 * serves requests to the game server. The entry server therefore comes first. Both report to the
 * same events, and neither moves unless Process_Peer_Service runs regularly.
 */
#include "net/conn_svr.h"

#include "net/questions.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr int sessionTimeout = 5000;  // milliseconds

// The count converts to bool: 0 when the operation isn't listed. A new operation goes to the game
// server until it is added here.
bool isForEntryServer(OperationCode operation) {
    using enum OperationCode;
    constexpr OperationCode entryOperations[] = {
        Init_Check, Login, register_account, register_guest, link_social_to_guest, link_social_to_account,
        link_social_to_change, login_with_client_id, login_with_guid, login_social_account, logout,
        Get_game_server_list, Add_Game_Server_Session};
    return std::ranges::count(entryOperations, operation);
}

}  // namespace

ConnSvr::ConnSvr(std::string rsaPrivateKey, const std::function<std::unique_ptr<RealtimePeer>()>& newPeer)
    : session_(std::move(rsaPrivateKey)),
      entry_(newPeer(), session_, OnEv, true),
      game_(newPeer(), session_, OnEv, false) {
    Instance = this;
}

void ConnSvr::Initinalize_FrontSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback) {
    // The key must be in place before the line opens, as events are read with it.
    session_.ConfigKey = svrConfig.EncryptPublicKey;
    session_.Client_id.clear();  // an entry server knows its own clients only
    entry_.Initinalize(svrConfig, std::move(callback));
}

// Opens the line to the game server, and tells the entry server of it before the caller hears that the line stands.
void ConnSvr::Initinalize_GameSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback) {
    auto opened = [this, callback = std::move(callback)](const std::string& error) {
        if (error.empty()) {
            auto& place = game_.AppConfigInfo();
            auto question = ask::GoToGameServer(place.ServerIP, place.Port);
            ReplyHandler ignore = [](const Reply&) {};
            ServerRequest(question.Operation, question.Args, ignore, sessionTimeout);
        }
        callback(error);
    };
    game_.Initinalize(svrConfig, bind(this, opened));
}

int ConnSvr::Send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout) {
    return ServerRequest(operation, args, ServerRefusals::ToldBefore(std::move(handler)), timeout);
}

int ConnSvr::ServerRequest(OperationCode operation, const Values& inData, ReplyHandler handler, int timeout) {
    auto& connection = isForEntryServer(operation) ? entry_ : game_;
    return connection.ServerRequest(operation, inData, std::move(handler), timeout);
}

void ConnSvr::Process_Peer_Service() {
    // A handler that runs while the entry connection is serviced may destroy this object, and
    // game_ with it.
    Ref<ConnSvr> self = this;
    entry_.Process_Peer_Service();
    if (self) game_.Process_Peer_Service();
}

void ConnSvr::Disconnet() {
    entry_.Disconnet();
    game_.Disconnet();
}

}  // namespace pelagor
