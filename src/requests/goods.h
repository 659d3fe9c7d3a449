// Using and selling what lies in the backpack, and making room there.
#pragma once
#include "requests/request.h"

#include <string>
#include <vector>

namespace pelagor::DMServerHandler {

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<GainedThings> done);
int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode,
                            Callback<GainedThings> done);
int SellGoods(const std::vector<SellPropertyQtyVo>& sellProperties, Callback<int> done);  // hears what it earned
int ReceiveTemporaryGoods(const std::vector<int>& idList, Callback<GainedThings> done);
int BuyBackbagCell(int cellQty, Callback<> done);

}  // namespace pelagor::DMServerHandler
