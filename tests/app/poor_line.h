// A line between the game and its servers that is slow, or loses what goes over it.
#pragma once
#include "base/main_thread.h"
#include "tests/servers/new_player.h"

namespace pelagor {

struct PoorLine : RequestSender {
    DirectLine& good;
    enum { Holds, LosesQuestions, LosesAnswers } state = Holds;
    int delay = 0;  // milliseconds
    int asked = 0;
    explicit PoorLine(DirectLine& good) : good(good) {}
    int send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout) override {
        auto late = [=, this](const Reply& reply) { after(delay, always([=] { handler(reply); })); };
        ++asked;
        if (state == Holds) return good.send(operation, args, always(late), timeout);
        if (state == LosesAnswers) good.ask(operation, args);
        using enum ErrorMsgCode;
        late(Reply(ErrMsgVo{state == LosesAnswers ? Client_Timeout_Sented_To_Server : Client_Timeout_Not_Sented_To_Server, "lost"}));
        return 1;
    }
};

}  // namespace pelagor
