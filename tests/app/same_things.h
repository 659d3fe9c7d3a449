// Whether the game counts what the player owns as its servers do.
#pragma once
#include "data/common_goods.h"
#include "servers/things.h"

#include <gtest/gtest.h>

namespace pelagor {

inline void compareThings(Player& known) {
    for (auto things : {&known.Stuff, &known.Backpack})
        for (auto& thing : *things) {
            int code = kindCode(thing);
            EXPECT_EQ(Data_CommonGoods::GetPlayerCount(code), amountOf(known, code)) << thing.TypeCode;
        }
}

}  // namespace pelagor
