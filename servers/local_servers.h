// Small servers on this machine, so that the game can be played and tested alone: the entrance document and the bundles
// over HTTP, an entry server and a game server. They run on threads of their own until the object ends.
//
//     LocalServers servers({.folder = saves + "/servers", .beginning = content + "/player.json"});
//     auto& client = servers.forClients();
#pragma once
#include "base/json.h"
#include "platform/realtime_peer.h"

#include <chrono>
#include <functional>
#include <memory>
#include <string>

namespace pelagor {

struct ServerSettings {
    std::string folder;     // where the players and the keys are kept
    std::string beginning;  // what a new player has: a file like those of the players
    std::string tables;     // the folder with the game's packs
    std::string bundles;    // a folder; without one there are none
    std::string host = "127.0.0.1";                     // where games find them
    int entrancePort = 0, entryPort = 0, gamePort = 0;  // 0 takes that of the last servers, if it is free, or any
    std::string serverName = "Morning Breeze";
    std::chrono::milliseconds patience = std::chrono::seconds(10);  // with those who connect and say nothing
    std::string newVersion;  // where to get it, once this one may no longer play
    bool isHurried = false;  // the game doesn't wait: a fight of minutes may end in seconds
    std::function<std::unique_ptr<PeerHost>(const std::string& address)> openHost = udpHost;
};

// What a client must know to play here.
struct ClientKeys {
    std::string entrance;                 // an address
    std::string publicKey, initCheckKey;  // in place of the game's messages of these names
    std::string rsaPrivateKey;
    std::vector<int> ports;  // of entrance, entry and game
    static const Fields fields;
};

struct FolderIsTaken : DataError {  // by other servers, which run
    using DataError::DataError;
};

class LocalServers {
public:
    explicit LocalServers(ServerSettings settings);  // throws FolderIsTaken, or another DataError when a port is taken
    ~LocalServers();
    const ClientKeys& forClients() const;

private:
    struct Running;
    std::unique_ptr<Running> running_;
};

}  // namespace pelagor
