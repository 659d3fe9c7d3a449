// What the pages of the backpack show: a record for each stack that lies there.
#pragma once
#include "config/trade/goods.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace pelagor {

enum class ENUM_Backpack_Page { None_ = -1, All, Stuff, Consumables, Formula, Temporary };

struct DataUI_BackpackItem {
    std::shared_ptr<Data_Goods> Goods;  // none: an empty cell
    bool IsTemporarily = false;         // the goods found no room, and wait
    bool IsChouseReceive = false;       // this waiting stack is to be taken
    int SellCount = 0;                  // so many are to be sold
    bool Lock = false;                  // a cell that can still be bought

    std::int64_t TotalSellMoney() const { return Goods ? std::int64_t(SellCount) * Goods->SellPrice() : 0; }
    float TemporarilyCountdown() const;  // seconds; none are left when it is too late
};

// New stacks stand first; of those that wait for room, the most urgent ones.
std::vector<DataUI_BackpackItem> ItemsOn(ENUM_Backpack_Page page);
bool HasNewOn(ENUM_Backpack_Page page);

}  // namespace pelagor
