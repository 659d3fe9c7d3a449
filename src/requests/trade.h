// Buying and swapping. Each answers with what came of it.
#pragma once
#include "requests/request.h"

#include <string>
#include <vector>

namespace pelagor::DMServerHandler {

using Gains = std::vector<GainPropertyVo>;

int BuyCommodity(const std::string& typeCode, int qty, Callback<Gains> done);
int PlayerDeposit(const std::string& buyType, Callback<Gains> done);  // where there is no shop that takes money
int IAP_ValidateReceipt(int store_type, const std::string& iap_receipt, Callback<Gains> done);
int ExchangeGoods(const std::string& exchangeCode, int qty, Callback<Gains> done);

}  // namespace pelagor::DMServerHandler
