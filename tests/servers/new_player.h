// A new player of the local servers, whose operations are asked without a line between them.
//
//     NewPlayer player;
//     data().PlayerTeams.ActiveAssembly();
#pragma once
#include "base/files.h"
#include "servers/operations.h"
#include "tests/data/player_fixture.h"

#include <filesystem>
#include <unistd.h>

namespace pelagor {

struct DirectLine : RequestSender {
    std::string folder = testing::TempDir() + "pelagor_new_player_" + std::to_string(getpid());
    World world{.players = {folder, CONTENT "/player.json"}, .rules{PACKS}, .isHurried = true};
    std::string clientId = world.players.add({})->ClientID;

    DirectLine() { signIn(); }
    ~DirectLine() override { std::filesystem::remove_all(folder); }

    Player& player() { return *world.players.withClientId(clientId); }  // as the servers know them
    std::shared_ptr<const Payload> ask(OperationCode operation, const Values& args) {
        return Payload::decode(encode(answer(world, operation, {Payload::decode(encode(args)), clientId})));
    }
    void signIn() {
        Bytes ticket{1};
        world.tickets[player().Info.ID] = ticket;
        ask(OperationCode::Retrieve_Login_Succ_PlayerInfo, {ticket});
    }
    int send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        auto items = ask(operation, args);
        post([=] { handler(Reply(items)); });
        return 1;
    }
};

struct NewPlayer {
    DirectLine line;

    NewPlayer() {
        PGDataCenter::Release();
        load();
    }
    void load() {
        auto& info = judged().Info;
        PGGlobal.PlayerID = info.ID;
        PGGlobal.PlayerLevel = info.lv;
        GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
        std::string told;
        data().OnEntityDataLoadComplete = always([&] { told += "loaded;"; });
        data().OnEntityDataLoadError = always([&] { told += "failed;"; });
        data().LoadBasicXML();
        data().LoadEntity();
        for (int i = 0; i < 5000 && told.empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            runPosted(0.001);
        }
        EXPECT_EQ(told, "loaded;");
        data().OnEntityDataLoadComplete.clear();
        data().OnEntityDataLoadError.clear();
    }
    Player& judged() { return line.player(); }
    ~NewPlayer() {
        PGDataCenter::Release();
        PGGlobal = {};
    }
};

}  // namespace pelagor
