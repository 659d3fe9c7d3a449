/*
 * Keeps a table of numbered requests and drives one peer with it. ServerRequest seals a request
 * and stores it, sendPending sends what is still unsent once the peer is connected, and
 * Process_Peer_Service brings in the replies, which find their request by its number. Timers do
 * the rest: they give up requests, repeat attempts to open the line, and close it when idle.
 * Callbacks may send again or destroy the connection, so state is brought up to date before they
 * run, and a Ref tells afterwards whether the object still exists.
 */
#include "net/connection.h"

#include "base/log.h"
#include "net/protocol_texts.h"

namespace pelagor {

namespace {

constexpr int lastRequestCode = 999'999;
constexpr int idleMilliseconds = 5000;
constexpr int quickAttempts = 3, quickMilliseconds = 300, slowMilliseconds = 2000;

}  // namespace

std::string ConnSvrBase::Get_Server_IP() const { return settings_.ServerIP + ":" + std::to_string(settings_.Port); }

void ConnSvrBase::Initinalize(const AppConfigVo& appConfig, Initialized callback) {
    // Taken before the settings change, to see below whether the server is another one. Only
    // address and port count; a new application name alone abandons nothing.
    auto before = Get_Server_IP();
    settings_ = appConfig;
    if (settings_.ServerIP.empty()) settings_.ServerIP = "127.0.0.1";
    if (settings_.Port <= 0) settings_.Port = 5055;
    if (settings_.App_name.empty()) settings_.App_name = EntryApplication;

    attempts_ = 0;
    initCallback_ = bind(this, [callback = std::move(callback), answer = Awaited()](const std::string& error) {
        callback(error);
    });

    std::vector<int> abandoned;  // requests to the old server aren't sent to the new one
    if (Get_Server_IP() != before)
        for (auto& [code, request] : requests_) abandoned.push_back(code);

    // Opening may run the callback at once, and so may each request given up; either can destroy
    // this object. The numbers were copied because giving up erases from the table.
    Ref<ConnSvrBase> self = this;
    open();
    for (int code : abandoned)
        if (self) giveUp(code);
}

// Is also called while an attempt runs: the peer then goes on with that one.
void ConnSvrBase::open() {
    if (settings_.ServerIP.empty()) return;  // no server has been named yet
    // True means that an attempt is under way, not that the line stands. If it stands already, no
    // status needs to come, and the callback is told right here.
    bool begun = peer_->connect(Get_Server_IP(), settings_.App_name);
    if (begun && peer_->connected()) return fireInitCallback("");

    ++attempts_;
    reopen_.cancel();
    // The attempt is counted already, so attempts 1 to 3 are followed by a pause of 300 ms, and
    // from the 4th on by 2000 ms. onStatus sets the count back once the line stands.
    int pause = attempts_ <= quickAttempts ? quickMilliseconds : slowMilliseconds;
    reopen_ = after(pause, bind(this, &ConnSvrBase::openForRequests));
    // Comes after the next attempt has been arranged, since the callback may destroy this object.
    if (!begun) fireInitCallback("No way to the server " + Get_Server_IP());
}

// Without an unsent request nothing is opened, and so the chain of attempts ends by itself. The
// loop is left with the call, because open may run a callback that changes the table.
void ConnSvrBase::openForRequests() {
    for (auto& [code, request] : requests_)
        if (!request.sent) return open();
}

int ConnSvrBase::ServerRequest(OperationCode operation, const Values& inData, ReplyHandler handler, int timeout) {
    // Runs from 1 to 999999 and then starts again: 999999 % 999999 + 1 = 1. So 0 and -1 never
    // stand for a request.
    requestCounter_ = requestCounter_ % lastRequestCode + 1;
    int code = requestCounter_;
    SvrRequest request{{.code = std::uint8_t(operation)}, std::move(handler), {}, false};
    auto& parts = request.operation.parameters;

    try {
        auto clientId = session_.Client_id.empty() ? std::nullopt : std::optional(session_.Client_id);
        parts[MessagePart::Content] = SealRequest(inData, clientId, session_.Encrypt_key1(operation));
    } catch (const std::exception& problem) {
        // Nothing has been stored or timed yet, so a request that can't be sealed leaves only a
        // gap in the numbers.
        return RefuseRequest(operation, problem.what(), request.handler);
    }
    // Stands beside the sealed content, not in it: a reply can be matched to its request even when
    // its items can't be read.
    parts[MessagePart::RequestCode] = code;
    if (isEntry_) parts[MessagePart::EntryKey] = settings_.InitCheckKey;

    // The time runs from here, not from the sending, so waiting for the line to open uses it up
    // too.
    request.timeUp = after(timeout, bind(this, &ConnSvrBase::onTimeUp, code));
    requests_.tryAdd(code, std::move(request));
    // Otherwise the idle timer could close the line under the new request.
    rest_.cancel();
    sendPending();
    return code;
}

void ConnSvrBase::sendPending() {
    if (!peer_->connected()) {
        // A pending attempt keeps its pause; new requests don't hasten it.
        if (!reopen_.pending()) openForRequests();
        return;
    }

    std::vector<int> unheard;  // requests without a handler for their answers
    for (auto& [code, request] : requests_) {
        // A request that the peer doesn't take stays unsent and is tried again at the next call.
        if (request.sent || !peer_->send(request.operation)) continue;

        request.sent = true;
        // The content isn't needed again, as a request is sent only once. The operation's code
        // stays, for the message in giveUp.
        request.operation.parameters.clear();
        if (!request.handler) unheard.push_back(code);
    }
    // Nobody waits for these, so they leave the table as soon as they are sent. That happens after
    // the loop, because take erases from the table it walks through.
    for (int code : unheard) take(code);
}

void ConnSvrBase::Process_Peer_Service() {
    Ref<ConnSvrBase> self = this;
    auto server = Get_Server_IP();
    for (auto& notice : peer_->service()) {
        guarded("server message", [&] { hear(notice); });
        if (!self || Get_Server_IP() != server) return;  // a handler has ended this line, or changed its server
    }
}

// In all that follows the callback comes last: it may send the next request, or end the connection.
void ConnSvrBase::hear(const RealtimePeer::Notice& notice) {
    switch (notice.kind) {
        case RealtimePeer::Notice::Status: return onStatus(notice.status);
        case RealtimePeer::Notice::Event: return events_.Dispatch(notice.message, session_.ConfigKey);
        case RealtimePeer::Notice::Reply: return onReply(notice.message);
    }
}

void ConnSvrBase::onReply(const PeerMessage& reply) {
    auto operation = OperationCode(reply.code);
    auto code = reply.get<std::int32_t>(MessagePart::RequestCode);
    auto items = session_.Read(reply);
    // Must come before the answer, so that the handler's next request already uses what the
    // session has learned. Only the entry server's replies change the session.
    if (isEntry_ && items) session_.Learn(operation, *items);

    log_Response(operation, code ? *code : -1, items.get());
    // A reply without a number belongs to no request and is only logged, as -1. Unreadable items
    // still answer the request, with an empty pointer, so that it doesn't wait for its time to run
    // out.
    if (code) answer(*code, Reply(items));
}

void ConnSvrBase::log_Response(OperationCode operation, int code, const Payload* items) const {
    if (!events_.OnLog) return;

    auto time = DateTime::localNow().text("HH:mm:ss ");
    auto request = std::to_string(code) + " " + std::string(codeName(operation));
    auto count = items ? std::to_string(items->size()) + " items" : "not readable";
    events_.OnLog(time + request + ": " + count);
}

void ConnSvrBase::onStatus(ClientStatusCode status) {
    std::string name(codeName(status));
    logInfo(Get_Server_IP() + ": " + name);

    bool stands = status == ClientStatusCode::Connect;
    if (stands) {
        attempts_ = 0;
        reopen_.cancel();
        // Requests that waited for the line go out before the callbacks below can add new ones.
        sendPending();
    }

    // Moved out first: the event may destroy this object or start another opening, whose callback
    // must not be taken for this one. Any status but Connect counts as a failure to open.
    auto opened = std::exchange(initCallback_, nullptr);
    events_.OnConnSvrStatusChangeEvent(*this, status);
    opened(stands ? "" : "No connection to the server (" + name + ")");
}

// The member is emptied before the call, so the callback may itself call Initinalize and set a new
// one.
void ConnSvrBase::fireInitCallback(const std::string& error) { std::exchange(initCallback_, nullptr)(error); }

// Removes the request and hands it over, none if it is gone. Its timer is stopped, and the request
// is moved out before erase ends the entry that the pointer shows. When the table becomes empty,
// the 5000 ms until rest begin.
std::optional<ConnSvrBase::SvrRequest> ConnSvrBase::take(int code) {
    auto request = requests_.find(code);
    if (!request) return {};

    request->timeUp.cancel();
    auto taken = std::move(*request);
    requests_.erase(code);
    if (requests_.empty()) rest_ = after(idleMilliseconds, bind(this, &ConnSvrBase::rest));
    return taken;
}

// An answer that comes late or twice finds its request gone.
void ConnSvrBase::answer(int code, const Reply& reply) {
    // The request has left the table before its handler runs, so the handler may send more or
    // destroy the connection.
    if (auto request = take(code)) request->handler(reply);
}

// Looks for the answer once more before it gives up, as one may have come during a long frame, or while the game was in
// the background.
void ConnSvrBase::onTimeUp(int code) {
    Ref<ConnSvrBase> self = this;
    Process_Peer_Service();
    if (!self) return;
    if (Enable_Timeout_Timer) return giveUp(code);

    constexpr double tryAgain = 1000;  // milliseconds
    // Looked up anew, as the servicing above may have answered it.
    auto request = requests_.find(code);
    if (request) request->timeUp = after(tryAgain, bind(this, &ConnSvrBase::onTimeUp, code));
}

void ConnSvrBase::giveUp(int code) {
    auto request = requests_.find(code);
    if (!request) return;

    using enum ErrorMsgCode;
    // Tells the caller whether the server may have acted on the request: one that was never sent
    // can't have had an effect.
    auto why = request->sent ? Client_Timeout_Sented_To_Server : Client_Timeout_Not_Sented_To_Server;
    std::string operation(codeName(OperationCode(request->operation.code)));
    auto message = "No answer to request " + std::to_string(code) + " (" + operation + ")";
    answer(code, Reply(ErrMsgVo{why, message}));
}

void ConnSvrBase::rest() {
    if (requests_.empty() && peer_->connected()) peer_->disconnect();
}

}  // namespace pelagor
