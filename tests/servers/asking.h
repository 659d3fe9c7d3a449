// The servers' operations, asked one by one, by a player who has no game around them.
//
//     EXPECT_EQ(ask(exec_harvest, {402, 1}), HARVEST_ACCU_TIME_INSUFFICIENT);
//     said<int>(2);
#pragma once
#include "base/log.h"
#include "servers/things.h"
#include "tests/servers/new_player.h"

namespace pelagor {

// Lets a test talk to the servers without the game: ask() sends an operation and keeps the answer,
// said() reads items from it, and the rest changes or reads the player's goods and the servers'
// clock. PrintTo makes a failed comparison show the name of an error instead of its bytes.
inline void PrintTo(ErrorMsgCode code, std::ostream* out) { *out << codeName(code); }

struct ServersTest : testing::Test {
    LogCapture log;  // refusals stand there
    DirectLine line;
    Rules& rules = line.world.rules;
    std::shared_ptr<const Payload> answer;

    ErrorMsgCode ask(OperationCode operation, Values args) {
        // The player's ID goes in front, so tests write just the arguments after it.
        args.insert(args.begin(), own().Info.ID);
        answer = line.ask(operation, args);
        return answer->Get<ErrMsgVo>(0)->Code;
    }
    // Needs an ask() before it. An item that can't be had comes as T(), so a 0 may also mean that
    // it was missing.
    template <class T> T said(std::size_t item) const { return answer->Get<T>(item).value_or(T()); }

    Player& own() { return line.player(); }
    void give(int code, int amount) { gain(own(), line.world, {{code, amount}}); }
    int has(int code) { return amountOf(own(), code); }
    // The player must have the code in the backpack.
    int stackOf(int code) { return std::ranges::find(own().Backpack, code, kindCode)->ID; }
    EntityVo& thing(std::vector<EntityVo> Player::*list, int code) {
        return *std::ranges::find(own().*list, code, kindCode);
    }

    void wait(double seconds) { line.world.clock.later += seconds; }
    // Hours may be negative, which sets the clock back.
    void comeAgain(double hours) {
        wait(hours * 3600);
        line.signIn();
    }
};

inline constexpr auto Fine = ErrorMsgCode::Server_Response_OK;
inline constexpr int pluck = 14010001, rice = 14010002, stone = 14010003;
inline constexpr int timber = 14010004, gems = 14010005, shells = 14010007;

}  // namespace pelagor
