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
    std::string clientId = world.players.add({}).ClientID;

    ~DirectLine() override { std::filesystem::remove_all(folder); }
    int send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        auto items = pelagor::answer(world, operation, {Payload::decode(encode(args)), clientId});
        post([=] { handler(Reply(Payload::decode(encode(items)))); });
        return 1;
    }
};

struct NewPlayer {
    DirectLine line;

    NewPlayer() {
        PGDataCenter::Release();
        auto& info = judged().Info;
        PGGlobal.PlayerID = info.ID, PGGlobal.PlayerLevel = info.lv;
        GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
        std::string told;
        data().OnEntityDataLoadComplete = always([&] { told += "loaded;"; });
        data().OnEntityDataLoadError = always([&] { told += "failed;"; });
        data().LoadBasicXML();
        data().LoadEntity();
        for (int i = 0; i < 5000 && told.empty(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1)), runPosted(0.001);
        EXPECT_EQ(told, "loaded;");
        data().OnEntityDataLoadComplete.clear(), data().OnEntityDataLoadError.clear();
    }
    Player& judged() { return *line.world.players.withClientId(line.clientId); }  // as the servers know the player
    ~NewPlayer() { PGDataCenter::Release(), PGGlobal = {}; }
};

}  // namespace pelagor
