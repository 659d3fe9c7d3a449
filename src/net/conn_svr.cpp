#include "net/conn_svr.h"

#include "net/questions.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr int sessionTimeout = 5000;

constexpr OperationCode entryOperations[] = {
    OperationCode::Init_Check, OperationCode::Login, OperationCode::register_account, OperationCode::register_guest,
    OperationCode::link_social_to_guest, OperationCode::link_social_to_account, OperationCode::link_social_to_change,
    OperationCode::login_with_client_id, OperationCode::login_with_guid, OperationCode::login_social_account, OperationCode::logout,
    OperationCode::Get_game_server_list, OperationCode::Add_Game_Server_Session};

}  // namespace

ConnSvr::ConnSvr(std::string rsaPrivateKey, const std::function<std::unique_ptr<RealtimePeer>()>& newPeer)
    : session_(std::move(rsaPrivateKey)), entry_(newPeer(), session_, OnEv, true), game_(newPeer(), session_, OnEv, false) {
    Instance = this;
}

void ConnSvr::Initinalize_FrontSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback) {
    session_.ConfigKey = svrConfig.EncryptPublicKey;
    session_.Client_id.clear();  // an entry server knows its own clients only
    entry_.Initinalize(svrConfig, std::move(callback));
}

// The entry server hears of the player's new place before the caller does.
void ConnSvr::Initinalize_GameSvr(const AppConfigVo& svrConfig, ConnSvrBase::Initialized callback) {
    game_.Initinalize(svrConfig, bind(this, [this, callback = std::move(callback)](const std::string& error) {
        auto& place = game_.AppConfigInfo();
        auto question = ask::GoToGameServer(place.ServerIP, place.Port);
        if (error.empty()) ServerRequest(question.Operation, question.Args, [](const Reply&) {}, sessionTimeout);
        callback(error);
    }));
}

int ConnSvr::Send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout) {
    return ServerRequest(operation, args, ServerRefusals::ToldBefore(std::move(handler)), timeout);
}

int ConnSvr::ServerRequest(OperationCode operation, const Values& inData, ReplyHandler handler, int timeout) {
    auto& connection = std::ranges::find(entryOperations, operation) == std::end(entryOperations) ? game_ : entry_;
    return connection.ServerRequest(operation, inData, std::move(handler), timeout);
}

void ConnSvr::Process_Peer_Service() {
    Ref<ConnSvr> self = this;
    entry_.Process_Peer_Service();
    if (self) game_.Process_Peer_Service();
}

void ConnSvr::Disconnet() {
    entry_.Disconnet();
    game_.Disconnet();
}

}  // namespace pelagor
