// Buying and swapping. Each answers with what came of it.
#pragma once
#include "requests/request.h"

#include <string>

namespace pelagor::DMServerHandler {

int BuyCommodity(const std::string& typeCode, int qty, Callback<GainedThings> done);
int PlayerDeposit(const std::string& buyType, Callback<GainedThings> done);  // where there is no shop that takes money
int IAP_ValidateReceipt(int storeType, const std::string& iapReceipt, Callback<GainedThings> done);
int ExchangeGoods(const std::string& exchangeCode, int qty, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
