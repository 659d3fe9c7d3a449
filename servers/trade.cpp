// Buying, selling and exchanging. Nothing is paid for what finds no room.
#include "base/text.h"
#include "config/all_tables.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/property_tables.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "net/protocol_texts.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// Gems and shells are stuff like any other: their enum values are the codes by which pay, amountOf
// and addStuff find them in a player's things.
constexpr int gems = int(ENUM_UIResourcesType::Mall);
constexpr int shells = int(ENUM_UIResourcesType::Currency);
constexpr int money = int(ENUM_UIResourcesType::Cash);

// Lets 1 to 999 pass. Callers ask this before they multiply anything by the amount, because a
// negative one would turn a price around and a huge one could overflow it. Each passes the refusal
// that fits its own operation.
void judgeAmount(int amount, ErrorMsgCode wrong) {
    constexpr int mostAtOnce = 999;
    if (amount < 1 || amount > mostAtOnce) throw Refusal{wrong};
}

// How often the player has taken an offer.
EntityVo& recordOf(Player& player, std::vector<EntityVo> Player::*records, int code) {
    // A kind without a record gets one at the end of the list. That may move the records before
    // it, so a reference into the same list shouldn't be held across this call.
    auto at = std::ranges::find(player.*records, code, kindCode);
    return at == (player.*records).end() ? add(player, records, code) : *at;
}

// The limit holds for all purchases together, this one included: with a limit of 5 and 3 counted,
// 2 more pass and 3 are refused. A limit of 0 or less means none. The record changes only after
// the check.
void countPurchase(EntityVo& record, int amount, int limit, ErrorMsgCode tooMany) {
    constexpr int counted = CommodityAttr::PurchasedCount;  // and ExchangeAttr::PurchasedCount
    int all = numberOf(record, counted) + amount;
    if (limit > 0 && all > limit) throw Refusal{tooMany};
    attribute(record, counted) = std::to_string(all);
}

// ---- The store ----

const Data_Commodity& openOffer(Rules& rules, const std::string& code) {
    auto& commodity = known(rules->BasicCommodities.GetCommodity(CodeDataToInt(code)), Shop_not_found_commodity);
    if (!commodity.Opened()) throw Refusal{Shop_not_found_commodity};
    return commodity;
}

bool takesMoney(const Data_Commodity& commodity) { return commodity.CurrencyStuffCode() == money; }

// Counts the purchase, and gives what it brings. Some offers bring twice as much the first time.
Things countAndUnpack(EntityVo& record, const Data_Commodity& commodity, int amount, int limit, DateTime now) {
    countPurchase(record, amount, limit, Shop_over_max_buy_times);
    // This has to be read before the next line sets the mark, or no purchase would ever be
    // doubled.
    bool isDoubled = commodity.ShowAsFirstStored() && !numberOf(record, CommodityAttr::FirstStored);
    attribute(record, CommodityAttr::FirstStored) = "1";
    setDate(record, CommodityAttr::PurchaseDate, now);

    // Only one unit is doubled, not the whole purchase: at 10 goods a unit, a first purchase of 1
    // brings 20, and one of 3 brings 40.
    int times = isDoubled ? amount + 1 : amount;
    return {{commodity.GoodsCode(), commodity.GoodsAmount() * times}};
}

Bought buy(Call& call, const std::string& code, int amount) {
    auto& player = call.changeAndSave();
    auto& commodity = openOffer(call.rules, code);
    // Offers for money are refused here like unknown ones, and buyForMoney refuses all others, so
    // neither way sells what belongs to the other.
    if (takesMoney(commodity)) throw Refusal{Shop_not_found_commodity};
    judgeAmount(amount, Shop_buy_qty_less_than_one);

    int price = commodity.Price() * amount;
    auto left = pay(player, {{commodity.CurrencyStuffCode(), price}}, Player_bag_issufficient_qty);

    auto& record = recordOf(player, &Player::Commodities, commodity.Code());
    auto things = countAndUnpack(record, commodity, amount, commodity.PurchaseCountLimit(), call.now());
    auto gains = gainIfItFits(player, call.world, things);
    return {gains.Things, gains.Entities, record, left};
}

// These servers take play money only.
Bought buyForMoney(Call& call, const std::string& code) {
    auto& player = call.changeAndSave();
    auto& commodity = openOffer(call.rules, code);
    if (!takesMoney(commodity)) throw Refusal{Shop_not_found_commodity};

    auto& record = recordOf(player, &Player::Commodities, commodity.Code());
    // The amount is fixed at 1, so an offer that doubles brings exactly twice its goods the first
    // time. Nothing is paid from the player's things, which is why the answer has no list of what
    // is left.
    auto things = countAndUnpack(record, commodity, 1, commodity.PurchaseCountLimit(), call.now());
    auto gains = gainIfItFits(player, call.world, things);
    return {gains.Things, gains.Entities, record, {}};
}

// The game may ask for a delivery once more, and then hears what the player has by now.
Delivered answerWith(Player& player, const Delivery& delivery) {
    // The delivery remembers its things as they were then, so each is looked up again by its id,
    // which no two things of a player share. One that is in neither list any more is told as it
    // was when delivered.
    auto gains = delivery.gained;
    for (auto& entity : gains.Entities)
        for (auto* things : {&player.Stuff, &player.Backpack})
            if (auto* own = withId(*things, entity.ID)) entity = *own;

    auto& record = recordOf(player, &Player::Commodities, delivery.offer);
    return {gains.Things, gains.Entities, record, gains.TemporaryBag};
}

// The offer that was paid for: shops call it by the code that stands in front of a receipt.
int offerOnReceipt(const std::string& receipt) {
    auto parts = split(receipt, ReceiptSeparator);
    if (parts.size() != 2 || !parts[0].starts_with(ProductPrefix)) throw Refusal{Purchase_Validation_Error};

    // Without the prefix, and with its separators exchanged, the shop's product code is one that
    // CodeDataToInt can read.
    std::string code(parts[0].substr(ProductPrefix.size()));
    std::ranges::replace(code, ProductCodeSeparator, CodeSeparator);
    return CodeDataToInt(code);
}

// The offer is paid already, so no limit counts, and what finds no room goes into the temporary bag. A receipt counts
// only once, whoever plays on this machine.
Delivered deliver(Call& call, int, const std::string& receipt) {
    auto& player = call.changeAndSave();
    // The player's own deliveries come first: a repeated question must get its answer before the
    // search below, which refuses any receipt that is already noted.
    auto earlier = player.Deliveries.find(receipt);
    if (earlier != player.Deliveries.end()) return answerWith(player, earlier->second);

    int code = offerOnReceipt(receipt);
    if (call.world.players.withReceipt(receipt)) throw Refusal{Purchase_Dupliacte_Receipt};

    // Unlike openOffer this doesn't ask whether the offer is still open, because it may have
    // closed between payment and delivery.
    auto& commodity = known(call.rules->BasicCommodities.GetCommodity(code), Shop_not_found_commodity);
    if (!takesMoney(commodity)) throw Refusal{Shop_not_found_commodity};

    constexpr int noLimit = 0;
    auto& record = recordOf(player, &Player::Commodities, code);
    auto things = countAndUnpack(record, commodity, 1, noLimit, call.now());
    Delivery delivery{gain(player, call.world, things), code};

    // The receipt is noted so that it can't count again, the delivery so that this player can hear
    // the answer again.
    player.Receipts.push_back(receipt);
    player.Deliveries[receipt] = delivery;
    return answerWith(player, delivery);
}

// ---- The exchange, and the swaps for what films bring ----

Things times(const std::vector<CodeValuePair>& things, int amount) {
    Things all;
    for (auto [code, quantity] : things) all.push_back({code, quantity * amount});
    return all;
}

// Offer only has to have Opened() and the two lists of goods, so that counted exchanges and
// uncounted swaps both fit. The record is a copy, already counted by the caller, and stays empty
// for a swap.
template <class Offer>
Bought exchange(Call& call, const Offer& offer, int amount, std::optional<EntityVo> record = {}) {
    if (!offer.Opened()) throw Refusal{Exchange_property_not_enable};

    auto& player = call.changeAndSave();
    auto price = times(offer.GetExchangeNeedGoodsList(), amount);
    auto things = times(offer.GetExchangeGainGoodsList(), amount);

    // The price goes first, so gainIfItFits judges the room of the backpack as it is after paying.
    auto left = pay(player, price, Exchange_need_property_insufficient);
    auto gains = gainIfItFits(player, call.world, things);
    return {gains.Things, gains.Entities, record, left};
}

Bought exchangeThings(Call& call, const std::string& name, int amount) {
    judgeAmount(amount, Exchange_over_limit_times);
    int code = CodeDataToInt(name);
    auto offer = call.rules->BasicExchanges.GetExchange(code);
    if (!offer) {  // then it is one of the swaps, which aren't counted
        auto& swap = known(call.rules->BasicAdsExchanges.GetExchange(code), Exchange_property_not_enable);
        return exchange(call, swap, amount);
    }

    auto& record = recordOf(call.changeAndSave(), &Player::Exchanges, code);
    countPurchase(record, amount, offer->PurchaseCountLimit(), Exchange_over_limit_times);
    setDate(record, ExchangeAttr::ExchangeDate, call.now());
    return exchange(call, *offer, amount, record);
}

// ---- The backpack ----

Sold sell(Call& call, const std::vector<SellPropertyQtyVo>& things) {
    auto& player = call.changeAndSave();
    // A copy, not a reference: the answer tells the shells from before the sale, and addStuff
    // below must not change them.
    auto before = stuffOf(player, shells);
    std::vector<PropertyQtyVo> left;
    int earned = 0;

    // The entries are worked off one by one, so a stack that is listed twice must still have
    // enough for the second entry after the first was taken.
    for (auto& [id, amount] : things) {
        if (amount < 1) throw Refusal{Player_bag_deduction_qty_less_than_one};
        int code = kindCode(owned(player.Backpack, id, Player_bag_issufficient_qty));
        auto& goods = known(call.rules->BasicGoods.GetGoods(code), USE_TOOL_IMPROPER_TOOL_TYPE);
        if (!goods.ForSellValid()) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};

        left.push_back(useUp(player, id, amount, Player_bag_issufficient_qty));
        earned += amount * goods.SellPrice();
    }

    addStuff(player, shells, earned);
    return {earned, left, before};
}

BoughtCells buyCells(Call& call, int cells) {
    auto& player = call.changeAndSave();
    if (cells < 1) throw Refusal{Shop_buy_qty_less_than_one};
    // Subtracting from the limit, rather than adding to the player's cells, can't overflow for a
    // huge number. It also bounds the price below. With room for 10 more cells, 10 pass and 11 are
    // refused.
    if (cells > MostBackpackCells - player.BackpackCells) throw Refusal{Shop_over_max_buy_times};

    pay(player, {{gems, cells * BackpackCellPrice}}, Player_bag_issufficient_qty);
    player.BackpackCells += cells;
    return {.Cells = player.BackpackCells, .GemsLeft = amountOf(player, gems)};
}

}  // namespace

// The operations above are hidden in an unnamed namespace, so this table is the way to reach them:
// a new one needs its line here.
const OperationTable tradeOperations{
    {ask::Buy, buy},
    {ask::BuyForMoney, buyForMoney},
    {ask::Deliver, deliver},
    {ask::Exchange, exchangeThings},
    {ask::Sell, sell},
    {ask::BuyCells, buyCells},
};

}  // namespace pelagor
