// Nothing that is bought can be turned into more than it has cost: by selling, using, unpacking or swapping it, in any order.
#include "base/log.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "core/codes.h"
#include "tests/config/game_tables.h"

#include <gtest/gtest.h>

#include <map>
#include <numeric>

namespace pelagor {
namespace {

constexpr int shells = int(ENUM_UIResourcesType::Currency), money = int(ENUM_UIResourcesType::Cash);

// Finds the most shells that can be made of each thing. Worth starts at 0 for everything but
// shells, and each round of `trade` raises it wherever an offer, a swap, a bag or a sale yields
// more.
struct Market {
    std::unique_ptr<ConfigTables> tables = loadGameTables();
    std::vector<std::shared_ptr<Data_Commodity>> offers;
    std::vector<std::pair<std::vector<CodeValuePair>, std::vector<CodeValuePair>>> swaps;  // what they take and give
    std::map<int, double> worth{{shells, 1}};  // the shells that the best way makes of each thing

    Market() {
        // Offers that aren't open are left out, and so are those for money, since only what is
        // bought with things in the game can go round in a circle.
        for (int kind : tables->BasicCommodities.GetCommodityKinds())
            for (auto& [tab, list] : tables->BasicCommodities.GetCommodityTabList(kind))
                for (auto& offer : list)
                    if (offer->Opened() && offer->CurrencyStuffCode() != money) offers.push_back(offer);
        auto add = [this](auto& swap) { swaps.push_back({swap->GetExchangeNeedGoodsList(), swap->GetExchangeGainGoodsList()}); };
        for (int type : tables->BasicExchanges.GetExchangeTypeList())
            for (auto& [subType, list] : tables->BasicExchanges.GetExchangeListsByType(type)) std::ranges::for_each(list, add);
        for (int station = 2; station <= 5; ++station) std::ranges::for_each(tables->BasicAdsExchanges.GetOpenedExchanges(station), add);
    }

    double valueOf(const Data_Commodity& offer) { return worth[offer.GoodsCode()] * offer.GoodsAmount(); }
    // Things without a known worth count as 0, because `worth[...]` creates them with it.
    double valueOf(const std::vector<CodeValuePair>& things) {
        return std::accumulate(things.begin(), things.end(), 0.,
                               [this](double all, auto& thing) { return all + worth[thing.Code] * thing.Value; });
    }
    // What a bag is worth on average: a random one by its chances, a combination as the sum of its
    // contents, and any other as its best thing, since the player is assumed to take that.
    double valueOf(const Data_LuckyBag& bag) {
        double all = 0, best = 0, drawn = 0, chances = 0;
        for (auto& thing : bag.GainPropList) {
            double value = worth[thing.Code] * (thing.MinQty + thing.MaxQty) / 2;
            all += value;
            best = std::max(best, value);
            drawn += value * thing.Probability;
            chances += thing.Probability;
        }
        // Divided by the sum of the chances, so they needn't add up to 1: values of 10 and 30 with
        // chances 3 and 1 give (30 + 30) / 4 = 15.
        if (bag.Category == ENUM_LuckyBagCategoryType::Random) return drawn / chances;
        return bag.Category == ENUM_LuckyBagCategoryType::Combination ? all : best;
    }
    // The better of using and selling. What is used counts as a bag if its product is one, and
    // else as the amount of things it gives.
    double valueOf(const Data_Goods& goods) {
        auto bag = tables->BasicLuckyBags.GetLuckyBag(goods.ProduceThingsCode());
        double used = bag ? valueOf(*bag) : worth[goods.ProduceThingsCode()] * goods.ObtainAmount();
        return std::max(used, goods.ForSellValid() ? goods.SellPrice() : 0.);
    }

    // Worth only rises, so the order of the trades doesn't matter in the end. Shells stay at 1, as
    // everything else is measured in them.
    void raise(int code, double value) {
        if (code != shells) worth[code] = std::max(worth[code], value);
    }
    void trade() {
        for (auto& offer : offers) raise(offer->CurrencyStuffCode(), valueOf(*offer) / offer->Price());
        // Credits the whole gain to one taken thing, with the others at their present worth. If 2
        // of worth 3 and 1 of worth 4 give 16, the first rises to 3 + (16 - 10) / 2 = 6, and then
        // 2 * 6 + 4 is 16.
        for (auto& [taken, given] : swaps)
            for (auto& [code, amount] : taken) raise(code, worth[code] + (valueOf(given) - valueOf(taken)) / amount);
        for (int code = 15'010'000; code < 15'080'000; ++code)
            if (auto goods = tables->BasicGoods.GetGoods(code)) raise(code, valueOf(*goods));
    }
};

}  // namespace

TEST(Bargains, NothingComesFromNothing) {
    LogCapture log;
    Market market;
    auto tradeLong = [&] {
        for (int i = 0; i < 20; ++i) market.trade();  // longer than any way from thing to thing
        return market.worth;
    };
    // After the first 20 rounds every worth should be final. 20 more must change nothing, since a
    // circle with a gain would go on raising it.
    auto settled = tradeLong();
    for (auto& [code, worth] : tradeLong()) EXPECT_NEAR(worth, settled[code], 1e-6) << code << " goes round in a circle, and becomes more";
    for (auto& offer : market.offers) {
        // Matters most for offers priced in shells: their worth is fixed, so `trade` can't raise
        // it to cover a bargain.
        double cost = market.worth[offer->CurrencyStuffCode()] * offer->Price();
        EXPECT_LE(market.valueOf(*offer), cost + 1e-6) << offer->Name();
    }
}

}  // namespace pelagor
