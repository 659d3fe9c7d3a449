#include "requests/trade.h"

#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_offers.h"

namespace pelagor::DMServerHandler {

template <class Answer, class Offers> static GainedThings gained(const Answer& answer, Offers& offers) {
    data().UpdateEntities(answer.Entities);
    offers.Update(answer.Offer);
    return answer.Things;
}
template <class Offers> static GainedThings paid(const Bought& bought, Offers& offers) {
    data().UpdatePropertyQuantities(bought.Left);
    return gained(bought, offers);
}

int BuyCommodity(const std::string& typeCode, int qty, Callback<GainedThings> done) {
    return request(ask::buy(typeCode, qty), done, [](const Bought& bought) { return paid(bought, data().PlayerCommodities); });
}

int PlayerDeposit(const std::string& buyType, Callback<GainedThings> done) {
    return request(ask::buyForMoney(buyType), done, [](const Bought& bought) { return paid(bought, data().PlayerCommodities); });
}

// Several may have been paid at once.
int IAP_ValidateReceipt(int store_type, const std::string& iap_receipt, Callback<GainedThings> done) {
    return requestEach(ask::deliver(store_type, iap_receipt), done, [](const Delivered& delivered) {
        data().PlayerTemporaryBag.UpdateTempGoods(delivered.TemporaryBag);
        return gained(delivered, data().PlayerCommodities);
    });
}

int ExchangeGoods(const std::string& exchangeCode, int qty, Callback<GainedThings> done) {
    return request(ask::exchange(exchangeCode, qty), done, [](const Bought& bought) { return paid(bought, data().PlayerExchanges); });
}

}  // namespace pelagor::DMServerHandler
