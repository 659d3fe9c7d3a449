// One question to the servers, as their operations see it: who asks, with what, and how it is refused. Each file of operations
// has a table of its own:
//
//     const OperationTable mapOperations{
//         {Get_Player_World_Map, [](Asked& asked) -> Values { return {asked.player().Areas}; }},
//     };
#pragma once
#include "servers/operations.h"

namespace pelagor {

struct Refusal {
    ErrorMsgCode code;
    Values details = {};
};

class Asked {
public:
    Asked(World& world, const OpenedRequest& request) : world(world), request_(request), player_(world.players.withClientId(request.clientId)) {}
    ~Asked() {
        if (changed_) world.players.save(*player_);
    }

    World& world;

    // The arguments as the client lists them; of most operations the first one is the player's number.
    template <class T> T get(std::size_t index) const { return request_.args->get<T>(index).value_or(T()); }

    const Player& player() const {
        if (!player_) throw Refusal{ErrorMsgCode::COMMON_INVALID_CLIENT_ID};
        return *player_;
    }
    Player& change() {
        player();  // or nobody is there to change
        changed_ = true;
        return *player_;
    }

private:
    const OpenedRequest& request_;
    Player* player_;
    bool changed_ = false;
};

using OperationTable = std::map<OperationCode, Values (*)(Asked&)>;
extern const OperationTable fightOperations, mapOperations, teamOperations, goodsOperations;

}  // namespace pelagor
