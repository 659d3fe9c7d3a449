// Whether the game counts what the player owns as its servers do.
#pragma once
#include "data/common_goods.h"
#include "servers/things.h"

#include <gtest/gtest.h>

namespace pelagor {

inline void compareThings(Player& known) {
    for (auto things : {&known.Stuff, &known.Backpack})
        for (auto& thing : *things)
            EXPECT_EQ(Data_CommonGoods::GetPlayerCount(kindCode(thing)), amountOf(known, kindCode(thing))) << thing.TypeCode;
}

}  // namespace pelagor
