// Using what lies in the backpack.
#pragma once
#include "requests/request.h"

#include <string>
#include <vector>

namespace pelagor::DMServerHandler {

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<std::vector<GainPropertyVo>> done);
int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode, Callback<std::vector<GainPropertyVo>> done);

}  // namespace pelagor::DMServerHandler
