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

    int Send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        asked.push_back({operation, Payload::Decode(Encode(args)), ServerRefusals::ToldBefore(std::move(handler))});
        return int(asked.size());
    }
    void answer(const Values& items) {
        Asked first = std::move(asked.front());
        asked.pop_front();
        first.handler(Reply(Payload::Decode(Encode(items))));
    }
};

}  // namespace pelagor
