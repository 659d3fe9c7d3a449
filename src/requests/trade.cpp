#include "requests/trade.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_offers.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

// What came of it, and how often the offer has been taken now.
template <class Offers> static GainedThings gained(const Reply& reply, Offers& offers) {
    data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
    offers.Update(reply.find<EntityVo>(3));
    return reply.get<GainedThings>(1);
}
template <class Offers> static GainedThings paid(const Reply& reply, Offers& offers) {
    data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(4));
    return gained(reply, offers);
}

int BuyCommodity(const std::string& typeCode, int qty, Callback<GainedThings> done) {
    return request(player_buy_property_from_shop, {PGGlobal.PlayerID, typeCode, qty}, Needs(5), done, [](const Reply& reply) {
        return paid(reply, data().PlayerCommodities);
    });
}

int PlayerDeposit(const std::string& buyType, Callback<GainedThings> done) {
    return request(player_deposit, {PGGlobal.PlayerID, buyType}, Needs(5), done, [](const Reply& reply) {
        return paid(reply, data().PlayerCommodities);
    });
}

// Several may have been paid at once.
int IAP_ValidateReceipt(int store_type, const std::string& iap_receipt, Callback<GainedThings> done) {
    return requestEach(Validate_iap_receipt, {PGGlobal.PlayerID, store_type, iap_receipt}, Needs(5), done, [](const Reply& reply) {
        data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(4));
        return gained(reply, data().PlayerCommodities);
    });
}

int ExchangeGoods(const std::string& exchangeCode, int qty, Callback<GainedThings> done) {
    return request(player_exchange_tools, {PGGlobal.PlayerID, exchangeCode, qty}, Needs(5), done, [](const Reply& reply) {
        return paid(reply, data().PlayerExchanges);
    });
}

}  // namespace pelagor::DMServerHandler
