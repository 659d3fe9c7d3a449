// How everybody above the connections asks a server, and what comes back.
#pragma once
#include "base/delegate.h"
#include "net/codes.h"
#include "net/records.h"
#include "net/wire.h"

namespace pelagor {

struct DMServerResultStatus {
    bool Success = false;
    int ResultCode = 0;
};

// The items of one answer. Item 0 is the result, the others are read by position and type.
class Reply {
public:
    explicit Reply(std::shared_ptr<const Payload> items);

    const DMServerResultStatus& status() const { return status_; }
    bool has(std::size_t items) const { return status_.Success && items_->size() >= items; }

    // 0, "" or an empty list when the item is missing or of another type; a single record is none then.
    template <class T> T get(std::size_t index) const { return find<T>(index).value_or(T()); }
    template <class T> std::optional<T> find(std::size_t index) const {
        return items_ ? items_->get<T>(index) : std::nullopt;
    }

private:
    std::shared_ptr<const Payload> items_;
    DMServerResultStatus status_;
};

using ReplyHandler = Delegate<void(const Reply&)>;

class RequestSender {
public:
    virtual ~RequestSender() = default;
    // The handler is called once, with a failure if no answer comes. -1 when the request cannot be sent at all.
    virtual int send(OperationCode operation, const Values& args, ReplyHandler handler) = 0;
};

}  // namespace pelagor
