// The way in: from an entry server's address to a signed-in player on a game server, and out again.
#pragma once
#include "requests/request.h"

#include <string>
#include <vector>

namespace pelagor::DMServerHandler {

// Connects to the entry server of this number and asks whether this version may play. The address is "host:port".
void ConnectFrontServer(int index, const std::string& address, Callback<> done);

// Adds that entry server's game servers to the list of all.
int GetGameServerList(Callback<std::vector<GameServerVo>> done);

struct SignedIn {
    std::string ClientID;  // to sign in with next time
    int GameServerID = -1;
};
int DirectLogin_WithClientID(int gameServerID, const std::string& ClientID, Callback<SignedIn> done);
int DirectLogin_WithSocial(int gameServerID, GameAccountType socialType, const std::string& socialId,
                           Callback<SignedIn> done);
int DirectLogout(const std::string& ClientID, Callback<> done);

}  // namespace pelagor::DMServerHandler
