// How all code above the connections asks a server, and what comes back.
//
//     SendRequest(OperationCode::Get_Player_All_Team, {PGGlobal.PlayerID}, bind(this, &PlayerTeams::onReply));
//
// Every request is answered exactly once: by the server, or with a failure when no answer comes or it can't be sent at
// all.
#pragma once
#include "base/delegate.h"
#include "net/codes.h"
#include "net/records.h"
#include "net/wire.h"

namespace pelagor {

struct DMServerResultStatus {
    static constexpr int Succeeded = -1;
    bool Success = false;
    int ResultCode = 0;
    bool operator==(const DMServerResultStatus&) const = default;
};

// The items of one answer. Item 0 is the result, the others are read by position and type.
class Reply {
public:
    explicit Reply(std::shared_ptr<const Payload> items);  // none: the answer did not decode
    explicit Reply(const ErrMsgVo& refusal);

    const DMServerResultStatus& Status() const { return status_; }
    const std::string& Message() const { return message_; }
    bool Has(std::size_t items) const { return status_.Success && items_->size() >= items; }

    // When the item is missing or of another type, Find() gives none, and Get() gives 0, "" or a fresh list or record.
    template <class T> T Get(std::size_t index) const { return Find<T>(index).value_or(T()); }
    template <class T> std::optional<T> Find(std::size_t index) const {
        return items_ ? items_->Get<T>(index) : std::nullopt;
    }

private:
    std::shared_ptr<const Payload> items_;
    DMServerResultStatus status_;
    std::string message_;
};

using ReplyHandler = Delegate<void(const Reply&)>;

class RequestSender : public Living {
public:
    static inline Ref<RequestSender> Instance;
    RequestSender() { Instance = this; }

    static constexpr int UsualTimeout = 15'000;  // milliseconds
    virtual int Send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout = UsualTimeout) = 0;
};

// The number of the request; -1 when it can't be sent.
int SendRequest(OperationCode operation, const Values& args, ReplyHandler handler,
                int timeout = RequestSender::UsualTimeout);
// Tells the handler, in the next frame, that the request has failed. Always returns -1.
int RefuseRequest(OperationCode operation, const std::string& why, ReplyHandler handler);

// What a refusal does besides reaching its asker.
struct ServerRefusals {
    static inline Event<int> Listeners;  // hear the code of each one
    static inline std::string Context;   // what is being upgraded, for the dialog. Any answer clears it

    static void Show(const std::string& message);
    static ReplyHandler ToldBefore(ReplyHandler handler);  // tells of a refusal before the handler hears the answer
};

}  // namespace pelagor
