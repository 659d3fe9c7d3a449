/*
 * Books what was bought, swapped or delivered. The helpers work on whichever list of offers they
 * are given: exchanges have their own, while purchases and receipts share the commodities.
 */
#include "requests/trade.h"

#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_offers.h"

namespace pelagor::DMServerHandler {

template <class Answer, class Offers> static GainedThings applyGains(const Answer& answer, Offers& offers) {
    Data().UpdateEntities(answer.Entities);
    offers.Update(answer.Offer);
    return answer.Things;
}
template <class Offers> static GainedThings applyPurchase(const Bought& bought, Offers& offers) {
    // What the purchase left over goes first and the new entities follow, so theirs is the last
    // word if both speak of the same thing.
    Data().UpdatePropertyQuantities(bought.Left);
    return applyGains(bought, offers);
}

int BuyCommodity(const std::string& typeCode, int qty, Callback<GainedThings> done) {
    return RequestForLatest(ask::Buy(typeCode, qty), done, [](const Bought& bought) {
        return applyPurchase(bought, Data().PlayerCommodities);
    });
}

int PlayerDeposit(const std::string& buyType, Callback<GainedThings> done) {
    // Does the same as in BuyCommodity(), yet as a lambda of its own it has its own latest caller,
    // so neither takes the other's answer.
    return RequestForLatest(ask::BuyForMoney(buyType), done, [](const Bought& bought) {
        return applyPurchase(bought, Data().PlayerCommodities);
    });
}

// Several offers may have been paid at once, so each caller gets an answer of its own.
int IAP_ValidateReceipt(int storeType, const std::string& iapReceipt, Callback<GainedThings> done) {
    return Request(ask::Deliver(storeType, iapReceipt), done, [](const Delivered& delivered) {
        Data().PlayerTemporaryBag.UpdateTempGoods(delivered.TemporaryBag);
        // Skips applyPurchase(), as a receipt uses up no goods of the player.
        return applyGains(delivered, Data().PlayerCommodities);
    });
}

int ExchangeGoods(const std::string& exchangeCode, int qty, Callback<GainedThings> done) {
    return RequestForLatest(ask::Exchange(exchangeCode, qty), done, [](const Bought& bought) {
        return applyPurchase(bought, Data().PlayerExchanges);
    });
}

}  // namespace pelagor::DMServerHandler
