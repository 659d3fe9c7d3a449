// One question to the servers, as their operations see it: who asks, with which arguments, and how to refuse. Each file of
// operations has a table of its own:
//
//     const OperationTable mapOperations{
//         {Get_Player_World_Map, [](Asked& asked) -> Values { return {asked.player().Areas}; }},
//     };
//
// An operation changes the player as it goes. A refusal, also a late one, takes all of it back.
#pragma once
#include "base/text.h"
#include "servers/operations.h"

namespace pelagor {

struct Refusal {
    ErrorMsgCode code;
    Values details = {};
    std::string text = {};  // for the player, who only reads it with Server_Response_Error
};

inline constexpr auto CantBeWritten = ErrorMsgCode::SERVER_WAIT_OPEN;  // until there is room on the disk again

class Asked {
public:
    Asked(World& world, const OpenedRequest& request)
        : world(world), request_(request), player_(world.players.withClientId(request.clientId)) {}

    World& world;
    Rules& rules = world.rules;

    // The arguments as the client lists them; of most operations the first one is the player's number.
    template <class T> T get(std::size_t index) const {
        auto value = request_.args->get<T>(index).value_or(T());
        if constexpr (std::is_same_v<T, std::string>) {  // some are written down
            constexpr std::size_t longest = 10'000;      // enough to number all that lies in a bag
            if (value.size() > longest) throw Refusal{ErrorMsgCode::SYSTEM_ERROR};
            value = fromUtf16(toUtf16(value));  // an island with broken text can't be read again
        }
        return value;
    }
    DateTime now() const { return world.clock.now(); }

    const Player& player() const {
        if (!player_) throw Refusal{ErrorMsgCode::COMMON_INVALID_CLIENT_ID};
        return *player_;
    }
    Player& change() {
        isToBeWritten_ = true;
        return changeForNow();
    }
    Player& changeForNow() {  // for what is forgotten when the servers end
        if (!before_) before_ = player();
        return *player_;
    }

    // Nothing is promised that can't be saved.
    void keep() const {
        if (isToBeWritten_ && !world.players.save(*player_)) throw Refusal{CantBeWritten};
    }
    void takeBack() {
        if (before_) *player_ = std::move(*before_);
    }

private:
    const OpenedRequest& request_;
    Player* player_;
    std::optional<Player> before_;
    bool isToBeWritten_ = false;
};

using OperationTable = std::map<OperationCode, Values (*)(Asked&)>;
extern const OperationTable fightOperations, mapOperations, teamOperations, growthOperations, islandOperations, goodsOperations,
    tradeOperations, letterOperations, filmOperations, atticOperations, pictureOperations;

}  // namespace pelagor
