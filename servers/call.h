// One question to the servers, as their operations see it: who asks, what they may change, and how to refuse. An
// operation takes what the question carries, and gives its answer. Each file of operations has a table of its own:
//
//     Crop harvest(Call& call, int building, int units) { … }
//
//     const OperationTable islandOperations{{ask::Harvest, harvest}};
//
// An operation changes the player as it goes. A refusal, also a late one, takes all of it back.
#pragma once
#include "base/text.h"
#include "net/questions.h"
#include "servers/operations.h"

namespace pelagor {

struct Refusal {
    ErrorMsgCode code;
    Values details = {};
    std::string text = {};  // for the player, who only reads it with Server_Response_Error
};

inline constexpr auto cantBeWritten = ErrorMsgCode::SERVER_WAIT_OPEN;  // until there is room on the disk again

class Call {
public:
    Call(World& world, const OpenedRequest& request)
        : world(world), request_(request), player_(world.players.withClientId(request.ClientID)) {}

    World& world;
    Rules& rules = world.rules;

    template <class T> T get(std::size_t index) const {  // an argument
        auto value = request_.Args->Get<T>(index).value_or(T());
        if constexpr (std::is_same_v<T, std::string>) {  // it may end up in the player's file: short, and valid
            constexpr std::size_t longest = 10'000;  // characters: room for the numbers of all things in a bag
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

    Player& changeAndSave() {
        isToBeWritten_ = true;
        return changeUntilRestart();
    }
    Player& changeUntilRestart() {  // for what is forgotten when the servers end
        if (!before_) before_ = player();
        return *player_;
    }

    // Saves what has to last. Refused when that fails, so that no player is promised what would be lost.
    void keep() const {
        if (isToBeWritten_ && !world.players.save(*player_)) throw Refusal{cantBeWritten};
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

// What answers one question. The compiler checks that it takes what the question carries.
struct Operation {
    OperationCode code;
    std::function<Values(Call&)> run;

    Operation(OperationCode code, std::function<Values(Call&)> run) : code(code), run(std::move(run)) {}

    template <class Answer, class... Carried, class Run>
    Operation(const Question<Answer(Carried...)>& question, Run answer) : code(question.Operation) {
        static_assert(std::is_invocable_r_v<Answer, Run, Call&, Carried...>,
                      "take what the question carries, and return its answer");

        std::size_t first = question.NamesPlayer ? 1 : 0;  // whom the call knows already
        run = [answer, first](Call& call) {
            auto take = [&]<std::size_t... i>(std::index_sequence<i...>) {
                return answer(call, call.get<Carried>(first + i)...);
            };
            return ValuesOf<Answer>(take(std::index_sequence_for<Carried...>()));
        };
    }
};
using OperationTable = std::vector<Operation>;
extern const OperationTable fightOperations, mapOperations, teamOperations, growthOperations, islandOperations,
    goodsOperations, tradeOperations, letterOperations, filmOperations, atticOperations, pictureOperations;

}  // namespace pelagor
