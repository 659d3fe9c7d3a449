// Stands in for the connections: notes what is asked, and answers when told to, over the real wire form.
#pragma once
#include "net/request_sender.h"

#include <deque>

namespace pelagor {

class ScriptedSender : public RequestSender {
public:
    struct Asked {
        OperationCode operation;
        std::shared_ptr<const Payload> args;
        ReplyHandler handler;
    };
    std::deque<Asked> asked;  // and not yet answered

    int send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        asked.push_back({operation, Payload::decode(encode(args)), ServerRefusals::toldBefore(std::move(handler))});
        return int(asked.size());
    }
    void answer(const Values& items) {
        Asked first = std::move(asked.front());
        asked.pop_front();
        first.handler(Reply(Payload::decode(encode(items))));
    }
};

}  // namespace pelagor
