// A new player of the local servers, whose operations are asked without a line between them.
//
//     NewPlayer player;
//     Data().PlayerTeams.ActiveAssembly();
#pragma once
#include "core/global_state.h"
#include "data/data_center.h"
#include "net/request_sender.h"
#include "servers/operations.h"

#include <gtest/gtest.h>

namespace pelagor {

struct DirectLine : RequestSender {
    std::string folder;
    World world;
    std::string clientId;

    DirectLine();
    ~DirectLine() override;

    Player& player();  // as the servers know them
    Bytes answerTo(OperationCode operation, const Values& args);
    std::shared_ptr<const Payload> ask(OperationCode operation, const Values& args) {
        return Payload::Decode(answerTo(operation, args));
    }
    void signIn();
    int Send(OperationCode operation, const Values& args, ReplyHandler handler, int) override;
};

struct NewPlayer {
    DirectLine line;

    NewPlayer();
    ~NewPlayer();

    void load();
    Player& judged() { return line.player(); }
};

}  // namespace pelagor
