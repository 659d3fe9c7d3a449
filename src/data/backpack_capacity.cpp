#include "data/backpack_capacity.h"

#include "config/trade/goods.h"
#include "data/data_center.h"

#include <algorithm>
#include <map>

namespace pelagor {

static int cellsFor(int code, int amount) {
    auto goods = data().GetBasicGoodsByCode(code);
    if (!goods) return 0;
    int stack = goods->IsStackingValid() ? std::max(goods->StakingAmount(), 1) : 1;
    return (amount + stack - 1) / stack;
}

bool DataUI_BackpackCapacity_Handler::CheckCapacity(const std::vector<DataUI_PutInBackpack>& putinList) {
    auto owned = data().GetPlayerBackbagGoodsList();
    int capacity = data().GetMaxBackpackCapacity();
    if (putinList.empty()) return true;
    if (int(owned.size()) > capacity) return false;
    std::map<int, int> amounts;  // what is there already fills up first
    for (auto& goods : owned) amounts[goods->Code()] += goods->Amount();
    for (auto& [code, amount] : putinList) amounts[code] += amount;
    int cells = 0;
    for (auto& [code, amount] : amounts) cells += cellsFor(code, amount);
    return cells <= capacity;
}

}  // namespace pelagor
