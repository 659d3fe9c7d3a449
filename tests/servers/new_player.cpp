/*
 * Puts a game and its servers into one process: requests are answered by a World in a temporary
 * folder, and the replies wait in the main thread's queue. A NewPlayer signs in through its
 * DirectLine, then loads the game's global data from it. That data is shared by the whole process,
 * so it is released before loading and again at the end, and only one NewPlayer can live at a
 * time.
 */
#include "tests/servers/new_player.h"

#include "base/files.h"
#include "base/main_thread.h"

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

namespace pelagor {

// Players are written down after each press. Memory does that at once, a disk takes its time.
static std::string quickFolder() { return std::filesystem::exists("/dev/shm") ? "/dev/shm/" : testing::TempDir(); }

// The members depend on each other in the order of their declaration: world needs folder, and
// clientId comes from a player added to world.
DirectLine::DirectLine()
    : folder(quickFolder() + "pelagor_new_player_" + std::to_string(getpid())),
      world{.players = {folder, CONTENT "/player.json"}, .rules{PACKS}, .isHurried = true},
      clientId(world.players.add({})->ClientID) {
    signIn();
}

DirectLine::~DirectLine() { std::filesystem::remove_all(folder); }

Player& DirectLine::player() { return *world.players.withClientId(clientId); }

Bytes DirectLine::answerTo(OperationCode operation, const Values& args) {
    return Encode(answer(world, operation, {Payload::Decode(Encode(args)), clientId}));
}

void DirectLine::signIn() {
    Bytes ticket{1};
    world.tickets[player().Info.ID] = ticket;
    ask(OperationCode::Retrieve_Login_Succ_PlayerInfo, {ticket});
}

int DirectLine::Send(OperationCode operation, const Values& args, ReplyHandler handler, int) {
    auto items = ask(operation, args);
    // The answer is ready at once, but the handler waits for runPosted, so it doesn't run inside
    // Send. The copy keeps items alive until then.
    post([=] { handler(Reply(items)); });
    return 1;
}

NewPlayer::NewPlayer() {
    PGDataCenter::Release();
    load();
}

NewPlayer::~NewPlayer() {
    PGDataCenter::Release();
    PGGlobal = {};
}

void NewPlayer::load() {
    auto& info = judged().Info;
    PGGlobal.PlayerID = info.ID;
    PGGlobal.PlayerLevel = info.lv;
    GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
    std::string told;
    Data().OnEntityDataLoadComplete = always([&] { told += "loaded;"; });
    Data().OnEntityDataLoadError = always([&] { told += "failed;"; });
    Data().LoadBasicXML();
    Data().LoadEntity();
    for (int i = 0; i < 5000 && told.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        runPosted(0.001);
    }
    EXPECT_EQ(told, "loaded;");
    // Both callbacks hold a reference to the local told and must be gone before it is.
    Data().OnEntityDataLoadComplete.clear();
    Data().OnEntityDataLoadError.clear();
}

}  // namespace pelagor
