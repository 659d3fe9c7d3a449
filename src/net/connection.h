// One line to one server. It numbers the requests, sends them as soon as the line stands, and answers each exactly
// once: with the server's reply, or with a failure when its time is up.
//
// A line that isn't used is closed after a while; the next request opens it again.
#pragma once
#include "base/awaited.h"
#include "base/main_thread.h"
#include "base/ordered_map.h"
#include "net/client_events.h"
#include "net/request_sender.h"
#include "net/server_session.h"

namespace pelagor {

class ConnSvrBase : public Living {
public:
    using Initialized = Delegate<void(const std::string& error)>;  // empty when the line stands

    // The entry server makes the session, and wants a key of its own with every request.
    ConnSvrBase(std::unique_ptr<RealtimePeer> peer, ServerSession& session, const ManagerClientEvent& events,
                bool isEntry)
        : peer_(std::move(peer)), session_(session), events_(events), isEntry_(isEntry) {}

    // Opens the line to this server, in place of the one before. The callback runs once.
    void Initinalize(const AppConfigVo& appConfig, Initialized callback);
    const AppConfigVo& AppConfigInfo() const { return settings_; }
    std::string Get_Server_IP() const;

    // Gives the request's number, or -1 when it can't be sent.
    int ServerRequest(OperationCode operation, const Values& inData, ReplyHandler handler, int timeout);
    void Process_Peer_Service();
    void Disconnet() { peer_->disconnect(); }
    bool Enable_Timeout_Timer = true;  // off: requests wait while somebody looks at the program in a debugger

protected:
    int requestCounter_ = 0;

private:
    struct SvrRequest {
        PeerMessage operation;
        ReplyHandler handler;
        Appointment timeUp;
        bool sent = false;
        Awaited answer{};
    };

    void open();
    void openForRequests();
    void sendPending();
    void hear(const RealtimePeer::Notice& notice);
    void onReply(const PeerMessage& reply);
    void onStatus(ClientStatusCode status);
    void fireInitCallback(const std::string& error);
    std::optional<SvrRequest> take(int code);
    void answer(int code, const Reply& reply);
    void log_Response(OperationCode operation, int code, const Payload* items) const;
    void onTimeUp(int code);
    void giveUp(int code);
    void rest();

    std::unique_ptr<RealtimePeer> peer_;
    ServerSession& session_;
    const ManagerClientEvent& events_;
    bool isEntry_;
    AppConfigVo settings_;
    Initialized initCallback_;

    OrderedMap<int, SvrRequest> requests_;  // in the order they came; their numbers start again at 1 one day

    int attempts_ = 0;  // to open the line, since it last stood
    Appointment reopen_, rest_;
};

}  // namespace pelagor
