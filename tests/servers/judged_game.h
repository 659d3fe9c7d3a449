// A new player whose game asks the local servers, and hears what they say.
//
//     BuyCommodity("09-01-0001", 1, done);
//     EXPECT_EQ(answered(), -1);  // or why it was refused
#pragma once
#include "base/main_thread.h"
#include "data/player_goods.h"
#include "data/player_stuff.h"
#include "servers/things.h"
#include "tests/servers/new_player.h"

namespace pelagor {

struct JudgedGame : testing::Test {
    NewPlayer player;
    LogCapture log;  // refusals stand there
    int result = 0;
    Callback<> done = always([this](DMServerResultStatus status) { result = status.ResultCode; });

    template <class... T> Callback<T...> into(T&... values) {
        return always([this, &values...](DMServerResultStatus status, const T&... answer) {
            result = status.ResultCode;
            ((values = answer), ...);
        });
    }
    int answered() {
        runPosted(0);
        return std::exchange(result, 0);
    }
    Player& own() { return player.judged(); }
    void give(int code, int amount) {
        auto gains = gain(own(), player.line.world, {{code, amount}});
        Data().UpdateEntities(gains.Entities);
    }
    int amount(int code) {
        int all = 0;
        for (auto& goods : Data().PlayerBackpack.GetGoodsByCode(code)) all += goods->Amount();
        return IsGoodsType(code) ? all : Data().GetPlayerStuffByCode(code)->Amount();
    }
};

}  // namespace pelagor
