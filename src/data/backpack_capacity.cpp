#include "data/backpack_capacity.h"

#include "config/all_tables.h"
#include "data/data_center.h"

namespace pelagor {

bool DataUI_BackpackCapacity_Handler::CheckCapacity(const Things& putinList, const Things& paid) {
    Things stacks;
    for (auto& goods : data().GetPlayerBackbagGoodsList()) stacks.push_back({goods->Code(), goods->Amount()});
    return findsRoom(data().Tables.BasicGoods, std::move(stacks), data().GetMaxBackpackCapacity(), putinList, paid);
}

}  // namespace pelagor
