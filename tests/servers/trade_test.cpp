// Store, exchange, backpack: whatever is refused costs nothing.
#include "base/random.h"
#include "config/all_tables.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "tests/servers/asking.h"

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// The numbers are the codes without their dashes: 15040031 is 15-04-0031.
constexpr int bun = 15010001, mop = 15050041, scrap = 14040031, rivet = 15040031;

struct TradeTest : ServersTest {
    // Leaves as many cells as there are things, so nothing that needs a new cell fits.
    void fillBackpack() { own().BackpackCells = int(own().Backpack.size()); }
};

TEST_F(TradeTest, TheStoreSellsForWhatItSays) {
    auto bag = rules->BasicCommodities.GetCommodity(9010003);
    int before = has(gems);
    give(gems, 1000);
    fillBackpack();
    // The last thing goes together with its cell, so the backpack stays exactly full.
    own().Backpack.pop_back();
    own().BackpackCells -= 1;
    EXPECT_EQ(ask(player_buy_property_from_shop, {"09-03-0026", 1}), Player_bag_full);
    // The refusal comes before any payment: all of the 1000 gems are still there.
    EXPECT_EQ(has(gems), before + 1000);

    own().BackpackCells = 40;
    EXPECT_EQ(ask(player_buy_property_from_shop, {"09-01-0003", 1}), Fine);
    EXPECT_EQ(has(gems), before + 1000 - bag->Price());
    EXPECT_EQ(numberOf(said<EntityVo>(3), CommodityAttr::PurchasedCount), 1);

    // The first row repeats the purchase made above, which has used up its limit. Two thousand
    // million still fits an int, but twice as much doesn't, so such an amount has to be refused
    // before a price is multiplied by it.
    struct {
        const char* code;
        int amount;
        ErrorMsgCode refusal;
    } refused[] = {{"09-01-0003", 1, Shop_over_max_buy_times},     {"09-01-0001", 0, Shop_buy_qty_less_than_one},
                   {"09-01-0001", 2000000000, Shop_buy_qty_less_than_one}, {"09-09-9999", 1, Shop_not_found_commodity},
                   {"09-05-0031", 1, Shop_not_found_commodity},    {"09-01-0002", 900, Player_bag_issufficient_qty}};
    for (auto [code, amount, refusal] : refused)
        EXPECT_EQ(ask(player_buy_property_from_shop, {code, amount}), refusal) << code;
}

TEST_F(TradeTest, AReceiptCountsOnceAndTheFirstTimeTwice) {
    auto handful = rules->BasicCommodities.GetCommodity(9050031);
    int before = has(gems), each = handful->GoodsAmount();
    // The last column counts all handfuls so far, not those of the row. The first receipt brings
    // 2, a repeated one adds nothing but is answered as Fine, and a new one adds 1.
    struct {
        const char* receipt;
        ErrorMsgCode refusal;
        int gained;
    } receipts[] = {{"gl09_05_0031 1", Fine, 2},
                    {"gl09_05_0031 1", Fine, 2},  // the answer was lost
                    {"gl09_05_0031 2", Fine, 3},
                    {"gl09_05_0031 1", Fine, 3},  // and once more
                    {"gl09_01_0001 3", Shop_not_found_commodity, 3},
                    {"", Purchase_Validation_Error, 3}};
    for (auto [receipt, refusal, gained] : receipts) {
        EXPECT_EQ(ask(Validate_iap_receipt, {285, receipt}), refusal) << receipt;
        EXPECT_EQ(has(gems), before + gained * each);
        if (refusal != Fine) continue;
        // One less than the handfuls, since the first purchase was paid out twice: 2 handfuls are
        // 1 purchase, 3 are 2.
        EXPECT_EQ(numberOf(said<EntityVo>(3), CommodityAttr::PurchasedCount), gained - 1) << receipt;
    }
    EXPECT_EQ(ask(player_deposit, {"09-05-0031"}), Fine);
    EXPECT_EQ(has(gems), before + 4 * each);

    // From here on the line speaks for another player. A receipt that its owner may repeat is
    // refused to anybody else.
    line.clientId = line.world.players.add({GameAccountType::guest, "somebody else"})->ClientID;
    EXPECT_EQ(ask(Validate_iap_receipt, {285, "gl09_05_0031 2"}), Purchase_Dupliacte_Receipt) << "on the same machine";
}

TEST_F(TradeTest, TheExchangeCountsAndSwapsScrap) {
    auto offer = rules->BasicExchanges.GetExchange(9110101);
    int cost = offer->GetExchangeNeedGoodsList()[0].Value;
    int gain = offer->GetExchangeGainGoodsList()[0].Value;
    int before = has(rivet);
    EXPECT_EQ(ask(player_exchange_tools, {"09-11-0101", 1}), Exchange_need_property_insufficient);
    // Enough for three exchanges; two are made, so the scrap for one remains.
    give(scrap, 3 * cost);
    EXPECT_EQ(ask(player_exchange_tools, {"09-11-0101", 2}), Fine);
    EXPECT_EQ(std::pair(has(scrap), has(rivet)), std::pair(cost, before + 2 * gain));

    auto tower = rules->BasicExchanges.GetExchange(9110106);
    // Paid for twice over, so that the second refusal comes from the limit and not from a lack of
    // goods.
    for (auto& [code, amount] : tower->GetExchangeNeedGoodsList()) give(code, 2 * amount);
    for (auto refusal : {Fine, Exchange_over_limit_times})
        EXPECT_EQ(ask(player_exchange_tools, {"09-11-0106", 1}), refusal);
    EXPECT_EQ(std::ranges::count(own().BattleTowers, 2010002, kindCode), 1);

    // This offer stands in a table of its own but is taken with the same request.
    auto swap = rules->BasicAdsExchanges.GetExchange(9130121);
    give(scrap, swap->GetExchangeNeedGoodsList()[0].Value);
    EXPECT_EQ(ask(player_exchange_tools, {"09-13-0121", 1}), Fine);
}

TEST_F(TradeTest, SellingPaysInShells) {
    give(mop, 5);
    int stack = stackOf(mop), price = rules->BasicGoods.GetGoods(mop)->SellPrice(), before = has(shells);
    using Sale = std::vector<SellPropertyQtyVo>;
    // Each sale alone would fit the stack of 5, but together they ask for 6. The amounts must be
    // added up before anything is taken, and a refused list leaves all 5 in place.
    EXPECT_EQ(ask(Sell_Property_From_BackPack, {Sale{{stack, 3}, {stack, 3}}}), Player_bag_issufficient_qty);
    EXPECT_EQ(ask(Sell_Property_From_BackPack, {Sale{{stack, -1}}}), Player_bag_deduction_qty_less_than_one);
    EXPECT_EQ(has(mop), 5);
    EXPECT_EQ(ask(Sell_Property_From_BackPack, {Sale{{stack, 3}, {stack, 2}}}), Fine);
    EXPECT_EQ(std::tuple(has(mop), has(shells), said<int>(1)), std::tuple(0, before + 5 * price, 5 * price));
    // The reply carries the shells as they were before the sale and the proceeds apart from them;
    // only the sum is what the player has now.
    EXPECT_EQ(numberOf(said<EntityVo>(3), StuffAttr::Amount) + said<int>(1), has(shells));
}

TEST_F(TradeTest, ManyBagsAreToldOfInAFewWords) {
    constexpr int bag = 15020011;
    give(bag, 50);
    int before = has(rivet);
    EXPECT_EQ(ask(player_use_tool, {stackOf(bag), 50, 0, "", 0}), Fine);
    auto gains = said<GainedThings>(1);
    // Gains are added up by kind, so 50 bags give no more entries than one bag has kinds to offer.
    EXPECT_LE(gains.size(), rules->BasicLuckyBags.GetLuckyBag(19010001)->GainPropList.size());
    // The single entry for rivets must account for the whole growth, over all 50 bags.
    EXPECT_EQ(std::ranges::find(gains, "15-04-0031", &GainPropertyVo::Code)->Qty, has(rivet) - before);
}

TEST_F(TradeTest, OneKeepsakeIsEnoughForSomebodyNew) {
    constexpr int bill = 15050047, doctor = 3010007;
    give(bill, 5);
    EXPECT_EQ(ask(player_use_tool, {stackOf(bill), 5, 0, "", 0}), Fine);
    // Five were offered, but somebody can join only once, so one is taken and four stay.
    EXPECT_EQ(has(bill), 4);
    EXPECT_EQ(std::ranges::count(own().Soldiers, doctor, kindCode), 1);
    EXPECT_EQ(ask(player_use_tool, {stackOf(bill), 1, 0, "", 0}), USE_TOOL_DUPLICATE_VISUAL_SERIAL_SOLDIER);
}

// The game asks its own backpack first.
TEST_F(TradeTest, ThereIsRoomWhenTheGameSaysSo) {
    // The fixed seed makes every run draw the same 200 cases.
    Random random(7);
    int fitted = 0;
    for (int i = 0; i < 200; ++i) {
        auto stack = [&](int id) {
            const char* code = random.flip() ? "15-01-0001" : "15-01-0000";
            auto amount = std::to_string(random.below(1, 99));
            return BagEntityVo{{.ID = id, .TypeCode = code, .Attrs = {{.Code = "15-03-0000", .Value = amount}}}, ""};
        };
        own().Backpack = {stack(1), stack(2), stack(3)};
        own().BackpackCells = random.below(3, 6);
        Things stacks, gains{{bun, random.below(0, 300)}, {15010000, random.below(0, 2000)}};
        // Written down before gain() changes the backpack, since the game's forecast has to be
        // made from the state before.
        for (auto& thing : own().Backpack) stacks.push_back({kindCode(thing), numberOf(thing, GoodsAttr::Amount)});
        // The servers' own verdict: everything fitted if nothing was left over for the temporary
        // bag.
        bool fits = gain(own(), line.world, gains).TemporaryBag.empty();
        EXPECT_EQ(HasRoomFor(rules->BasicGoods, stacks, own().BackpackCells, gains), fits);
        fitted += fits;
        own().TemporaryBag.clear();
    }
    // Both outcomes must be frequent among the 200, or the agreement would say little.
    EXPECT_GT(fitted, 20);
    EXPECT_LT(fitted, 180);
}

TEST_F(TradeTest, WhatFoundNoRoomWaitsForIt) {
    fillBackpack();
    give(mop, 2);
    give(gems, 100);
    // Only the mops wait; gems need no cell.
    ASSERT_EQ(own().TemporaryBag.size(), 1u);
    auto id = std::to_string(own().TemporaryBag[0].ID);
    EXPECT_EQ(ask(receive_from_temp_backpack, {id}), Player_bag_full);
    int cells = own().BackpackCells, before = has(gems);
    EXPECT_EQ(ask(Buy_backpack_cell, {2}), Fine);
    // The reply gives the new number of cells and the gems that are left after paying for two.
    EXPECT_EQ(std::pair(said<int>(1), said<int>(3)), std::pair(cells + 2, before - 2 * BackpackCellPrice));
    EXPECT_EQ(ask(Buy_backpack_cell, {MostBackpackCells}), Shop_over_max_buy_times);
    EXPECT_EQ(ask(receive_from_temp_backpack, {id}), Fine);
    EXPECT_EQ(has(mop), 2);
    EXPECT_EQ(ask(receive_from_temp_backpack, {id}), RECEIVE_FROM_TEMP_BACKPACK_PROPERTY_NOT_FOUND);
    EXPECT_EQ(ask(receive_from_temp_backpack, {""}), Fine);

    give(bun, 99 * MostBackpackCells);
    ASSERT_FALSE(own().TemporaryBag.empty());
    // An hour more than a week. What has waited that long is no longer handed out: the request is
    // still answered as Fine, but with no gains, and the next visit clears the bag.
    wait((24 * 7 + 1) * 3600);
    EXPECT_EQ(ask(receive_from_temp_backpack, {std::to_string(own().TemporaryBag[0].ID)}), Fine);
    EXPECT_TRUE(said<GainedThings>(1).empty()) << "too late";
    comeAgain(0);
    EXPECT_TRUE(own().TemporaryBag.empty());
}

}  // namespace
}  // namespace pelagor
