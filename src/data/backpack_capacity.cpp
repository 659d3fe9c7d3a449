/*
 * Checks coming goods against the stacks the player holds now, using a copy, so that asking
 * changes nothing.
 */
#include "data/backpack_capacity.h"

#include "config/all_tables.h"
#include "config/trade/property_tables.h"
#include "data/data_center.h"

namespace pelagor {

bool DataUI_BackpackCapacity_Handler::CheckCapacity(const Things& putinList, const Things& paid) {
    Things stacks;
    for (auto& goods : Data().GetPlayerBackbagGoodsList()) stacks.push_back({goods->Code(), goods->Amount()});
    return HasRoomFor(Data().Tables.BasicGoods, std::move(stacks), Data().GetMaxBackpackCapacity(), putinList, paid);
}

std::size_t DataUI_BackpackCapacity_Handler::CountFitting(const std::vector<Things>& parcels) {
    Things together;
    std::size_t count = 0;
    for (auto& parcel : parcels) {
        together.insert(together.end(), parcel.begin(), parcel.end());
        // Parcels add up, and the first that doesn't fit ends the count, even if a later, smaller
        // one would: with the third too many, the result is 2.
        if (!CheckCapacity(together)) break;
        ++count;
    }
    return count;
}

}  // namespace pelagor
