// Whether the backpack has room for what is about to come. Screens ask this before they offer something, and the
// servers judge by the same rule.
//
//     if (DataUI_BackpackCapacity_Handler::CheckCapacity({{15010002, 3}})) …
#pragma once
#include "config/trade/needs.h"

namespace pelagor {

using DataUI_PutInBackpack = Data_NeedThings;  // what isn't goods needs no room

struct DataUI_BackpackCapacity_Handler {
    static bool CheckCapacity(const Things& putinList, const Things& paid = {});  // paid goods make room first
    static std::size_t CountFitting(const std::vector<Things>& parcels);  // from the first on, how many fit in together
};

}  // namespace pelagor
