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

using enum OperationCode;
using enum ErrorMsgCode;

constexpr int gems = int(ENUM_UIResourcesType::Mall), shells = int(ENUM_UIResourcesType::Currency), money = int(ENUM_UIResourcesType::Cash);

int codeAsked(const Asked& asked) { return CodeDataToInt(asked.get<std::string>(1)); }

int amountAsked(const Asked& asked, ErrorMsgCode wrong) {
    constexpr int mostAtOnce = 999;
    int amount = asked.get<int>(2);
    if (amount < 1 || amount > mostAtOnce) throw Refusal{wrong};
    return amount;
}

// How often the player has taken an offer.
EntityVo& recordOf(Player& player, std::vector<EntityVo> Player::*records, int code) {
    auto at = std::ranges::find(player.*records, code, kindCode);
    return at == (player.*records).end() ? add(player, records, code) : *at;
}

void countPurchase(EntityVo& record, int amount, int limit, ErrorMsgCode tooMany) {
    constexpr int counted = CommodityAttr::PurchasedCount;  // and ExchangeAttr::PurchasedCount
    int all = numberOf(record, counted) + amount;
    if (limit > 0 && all > limit) throw Refusal{tooMany};
    attribute(record, counted) = std::to_string(all);
}

// ---- The store ----

const Data_Commodity& offer(Rules& rules, int code, bool isForMoney) {
    auto& commodity = known(rules->BasicCommodities.GetCommodity(code), Shop_not_found_commodity);
    if (!commodity.Opened() || (commodity.CurrencyStuffCode() == money) != isForMoney) throw Refusal{Shop_not_found_commodity};
    return commodity;
}

// Some offers bring twice as much the first time.
Things bought(EntityVo& record, const Data_Commodity& commodity, int amount, int limit, DateTime now) {
    countPurchase(record, amount, limit, Shop_over_max_buy_times);
    bool isDoubled = commodity.ShowAsFirstStored() && !numberOf(record, CommodityAttr::FirstStored);
    attribute(record, CommodityAttr::FirstStored) = "1";
    setDate(record, CommodityAttr::PurchaseDate, now);
    return {{commodity.GoodsCode(), commodity.GoodsAmount() * (amount + isDoubled)}};
}

Values buy(Asked& asked) {
    auto& player = asked.change();
    auto& commodity = offer(asked.rules, codeAsked(asked), false);
    int amount = amountAsked(asked, Shop_buy_qty_less_than_one);
    auto left = pay(player, {{commodity.CurrencyStuffCode(), commodity.Price() * amount}}, Player_bag_issufficient_qty);
    auto& record = recordOf(player, &Player::Commodities, commodity.Code());
    auto gains = gainIfItFits(player, asked.world, bought(record, commodity, amount, commodity.PurchaseCountLimit(), asked.now()));
    return {gains.Things, gains.Entities, record, left};
}

// These servers take play money only.
Values buyForMoney(Asked& asked) {
    auto& player = asked.change();
    auto& commodity = offer(asked.rules, codeAsked(asked), true);
    auto& record = recordOf(player, &Player::Commodities, commodity.Code());
    auto gains = gainIfItFits(player, asked.world, bought(record, commodity, 1, commodity.PurchaseCountLimit(), asked.now()));
    return {gains.Things, gains.Entities, record, nullptr};
}

// Asked for once more, it is told with what the player has by then.
Values answerWith(Player& player, const Delivery& delivery) {
    auto gains = delivery.Gained;
    for (auto& entity : gains.Entities)
        for (auto* things : {&player.Stuff, &player.Backpack})
            if (auto* own = withId(*things, entity.ID)) entity = *own;
    return {gains.Things, gains.Entities, recordOf(player, &Player::Commodities, delivery.Offer), gains.TemporaryBag};
}

// It is paid already: no limit counts any more, and what finds no room waits for it. Each receipt counts once, whoever plays on
// this machine.
Values deliver(Asked& asked) {
    constexpr int noLimit = 0;
    auto& player = asked.change();
    auto receipt = asked.get<std::string>(2);
    if (auto earlier = player.Deliveries.find(receipt); earlier != player.Deliveries.end()) return answerWith(player, earlier->second);
    auto parts = split(receipt, ReceiptSeparator);
    if (parts.size() != 2 || !parts[0].starts_with(ProductPrefix)) throw Refusal{Purchase_Validation_Error};
    if (asked.world.players.withReceipt(receipt)) throw Refusal{Purchase_Dupliacte_Receipt};
    std::string code(parts[0].substr(ProductPrefix.size()));
    std::ranges::replace(code, ProductCodeSeparator, CodeSeparator);
    auto& commodity = known(asked.rules->BasicCommodities.GetCommodity(CodeDataToInt(code)), Shop_not_found_commodity);
    if (commodity.CurrencyStuffCode() != money) throw Refusal{Shop_not_found_commodity};
    auto& record = recordOf(player, &Player::Commodities, commodity.Code());
    auto gains = gain(player, asked.world, bought(record, commodity, 1, noLimit, asked.now()));
    player.Receipts.push_back(receipt);
    return answerWith(player, player.Deliveries[receipt] = {gains, commodity.Code()});
}

// ---- The exchange, and the swaps for what films bring ----

template <class Exchange> Values exchange(Asked& asked, const Exchange& offer, const Value& record = nullptr) {
    auto& player = asked.change();
    if (!offer.Opened()) throw Refusal{Exchange_property_not_enable};
    auto things = [amount = amountAsked(asked, Exchange_over_limit_times)](const std::vector<CodeValuePair>& each) {
        Things all;
        for (auto [code, quantity] : each) all.push_back({code, quantity * amount});
        return all;
    };
    auto left = pay(player, things(offer.GetExchangeNeedGoodsList()), Exchange_need_property_insufficient);
    auto gains = gainIfItFits(player, asked.world, things(offer.GetExchangeGainGoodsList()));
    return {gains.Things, gains.Entities, record, left};
}

Values exchangeThings(Asked& asked) {
    int code = codeAsked(asked);
    auto offer = asked.rules->BasicExchanges.GetExchange(code);
    if (!offer) return exchange(asked, known(asked.rules->BasicAdsExchanges.GetExchange(code), Exchange_property_not_enable));
    auto& record = recordOf(asked.change(), &Player::Exchanges, code);
    countPurchase(record, amountAsked(asked, Exchange_over_limit_times), offer->PurchaseCountLimit(), Exchange_over_limit_times);
    setDate(record, ExchangeAttr::ExchangeDate, asked.now());
    return exchange(asked, *offer, record);
}

// ---- The backpack ----

Values sell(Asked& asked) {
    auto& player = asked.change();
    auto before = stuffOf(player, shells);
    std::vector<PropertyQtyVo> left;
    int earned = 0;
    for (auto& [id, amount] : asked.get<std::vector<SellPropertyQtyVo>>(1)) {
        if (amount < 1) throw Refusal{Player_bag_deduction_qty_less_than_one};
        int code = kindCode(owned(player.Backpack, id, Player_bag_issufficient_qty));
        auto& goods = known(asked.rules->BasicGoods.GetGoods(code), USE_TOOL_IMPROPER_TOOL_TYPE);
        if (!goods.ForSellValid()) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};
        left.push_back(useUp(player, id, amount, Player_bag_issufficient_qty));
        earned += amount * goods.SellPrice();
    }
    addStuff(player, shells, earned);
    return {earned, left, before};
}

Values buyCells(Asked& asked) {
    auto& player = asked.change();
    int cells = asked.get<int>(1);
    if (cells < 1) throw Refusal{Shop_buy_qty_less_than_one};
    if (cells > MostBackpackCells - player.BackpackCells) throw Refusal{Shop_over_max_buy_times};
    pay(player, {{gems, cells * BackpackCellPrice}}, Player_bag_issufficient_qty);
    player.BackpackCells += cells;
    return {player.BackpackCells, nullptr, amountOf(player, gems)};
}

}  // namespace

const OperationTable tradeOperations{
    // A commodity's or exchange's code as a text, and how many: what it brought, the things that changed, the record of the offer, and
    // what is left of what was paid.
    {player_buy_property_from_shop, buy},
    {player_exchange_tools, exchangeThings},
    {player_deposit, buyForMoney},  // always one
    // The shop's number and a receipt: the same, but last what found no room.
    {Validate_iap_receipt, deliver},

    // Numbers and amounts of goods: what they earned, what is left of them, and the shells before, to which the game adds the earnings.
    {Sell_Property_From_BackPack, sell},
    // How many: all that there are now, nothing, and the gems that are left.
    {Buy_backpack_cell, buyCells},
};

}  // namespace pelagor
