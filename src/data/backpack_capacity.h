// Whether the backpack has room for what is about to come. Whoever offers goods asks first.
//
//     if (DataUI_BackpackCapacity_Handler::CheckCapacity({{15010002, 3}})) …
#pragma once
#include <vector>

namespace pelagor {

struct DataUI_PutInBackpack {
    int GoodsCode = 0, Amount = 0;
};

struct DataUI_BackpackCapacity_Handler {
    static bool CheckCapacity(const std::vector<DataUI_PutInBackpack>& putinList);
};

}  // namespace pelagor
