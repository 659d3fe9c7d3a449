// What the local servers can be asked. A further operation is one more entry in one of the tables of call.h.
#pragma once
#include "net/payload_codec.h"
#include "servers/clock.h"
#include "servers/player.h"
#include "servers/rules.h"

namespace pelagor {

// What entry server and game server know together.
struct World {
    Players players;
    Rules rules;
    ServerClock clock;
    std::string initCheckKey;
    std::string sealedSessionKey;
    std::string bundleAddress;
    std::string newVersion;        // set: nobody gets in without it
    std::vector<GameServerVo> gameServers;
    std::map<int, Bytes> tickets;  // by player: shown to the game server after the entry server gave it out
    bool isHurried = false;        // fights may take less time than they say
};

// All items of the answer, the result first.
Values answer(World& world, OperationCode operation, const OpenedRequest& request);

}  // namespace pelagor
