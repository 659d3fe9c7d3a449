#include "data/backpack_capacity.h"

#include "config/all_tables.h"
#include "config/trade/needs.h"
#include "data/data_center.h"

namespace pelagor {

bool DataUI_BackpackCapacity_Handler::CheckCapacity(const std::vector<DataUI_PutInBackpack>& putinList) {
    Things stacks, gains;
    for (auto& goods : data().GetPlayerBackbagGoodsList()) stacks.push_back({goods->Code(), goods->Amount()});
    for (auto& [code, amount] : putinList) gains.push_back({code, amount});
    return findsRoom(data().Tables.BasicGoods, stacks, data().GetMaxBackpackCapacity(), gains);
}

}  // namespace pelagor
