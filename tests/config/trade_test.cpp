// Whatever is bought, swapped, opened and sold in a ring: nobody ends with more than they began with.
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "config/world/area_table.h"
#include "core/codes.h"
#include "tests/config/game_tables.h"

#include <gtest/gtest.h>

#include <set>

namespace pelagor {
namespace {

constexpr int Shells = int(ENUM_UIResourcesType::Currency), Gems = int(ENUM_UIResourcesType::Mall);

struct Amount {
    int code = 0;
    double many = 0;  // on average, where luck decides
};
// One way to turn `takes` into `gives`. `takes` needs a first entry, since settle() puts the whole
// gain of a deal on it.
struct Deal {
    std::string name;
    std::vector<Amount> takes, gives;
};

// Gathers offers and exchanges as deals, follows what they give, and works out what each thing is
// worth in shells. All of this happens in the constructor; afterwards the tests only read.
class Market {
public:
    std::vector<Deal> deals;

    explicit Market(const ConfigTables& tables) : tables_(tables) {
        for (int currency : {Shells, Gems})
            for (auto& offer : tables.BasicCommodities.GetCommodityListWithCurrencyStuffCode(currency)) {
                Amount price{currency, double(offer->Price())}, goods{offer->GoodsCode(), double(offer->GoodsAmount())};
                if (offer->Opened()) add({offer->Name(), {price}, {goods}});
            }
        for (int type : tables.BasicExchanges.GetExchangeTypeList())
            for (auto& [tab, exchanges] : tables.BasicExchanges.GetExchangeListsByType(type))
                for (auto& exchange : exchanges) swap(*exchange);
        for (int station = 2; station <= 5; ++station)
            for (auto& exchange : tables.BasicAdsExchanges.GetOpenedExchanges(station)) swap(*exchange);
        // Comes last, because the worth of a thing may depend on any deal added above.
        settle();
    }

    // How many shells the things bring, each in its best way.
    double worth(const std::vector<Amount>& things) const {
        double sum = 0;
        for (auto& [code, many] : things)
            if (auto at = worth_.find(code); at != worth_.end()) sum += many * at->second;
        return sum;
    }

private:
    template <class Exchange> void swap(const Exchange& exchange) {
        auto amounts = [](const std::vector<CodeValuePair>& pairs) {
            std::vector<Amount> things;
            for (auto& [code, many] : pairs) things.push_back({code, double(many)});
            return things;
        };
        auto needs = amounts(exchange.GetExchangeNeedGoodsList());
        auto gains = amounts(exchange.GetExchangeGainGoodsList());
        add({exchange.Name(), needs, gains});
    }

    // Adds the deal, and what can be done with its goods: selling, using or opening them.
    void add(const Deal& deal) {
        // Calls itself for whatever the goods lead to. The loop must walk the caller's deal, not
        // deals.back(): inner calls push to `deals` and may move its elements.
        deals.push_back(deal);
        for (auto& thing : deal.gives) {
            auto goods = tables_.BasicGoods.GetGoods(thing.code);
            // insert() reports true only at the first sight of a code, so each thing is followed
            // once, and goods that turn into each other don't recurse for ever.
            if (!goods || !known_.insert(thing.code).second) continue;
            double price = goods->SellPrice();
            if (goods->ForSellValid()) add({"selling " + goods->Name(), {{thing.code, 1}}, {{Shells, price}}});

            int made = goods->ProduceThingsCode();
            double yield = goods->ObtainAmount();
            if (auto bag = tables_.BasicLuckyBags.GetLuckyBag(made)) open(thing.code, *bag);
            else if (made > 0) add({"using " + goods->Name(), {{thing.code, 1}}, {{made, yield}}});
        }
    }

    void open(int code, const Data_LuckyBag& bag) {
        double lots = 0;
        for (auto& thing : bag.GainPropList) lots += thing.Probability;

        bool isRandom = bag.Category == ENUM_LuckyBagCategoryType::Random;
        std::vector<Amount> things;
        for (auto& thing : bag.GainPropList) {
            double onAverage = (thing.MinQty + thing.MaxQty) / 2.0;
            // With lots of 1 and 3 and 2 to 4 pieces each, the average is 3 pieces, so a random
            // bag counts as 0.75 of the first and 2.25 of the second. In other bags both stay at
            // 3.
            things.push_back({thing.Code, onAverage * (isRandom ? thing.Probability / lots : 1)});
        }

        bool isChosen = bag.Category == ENUM_LuckyBagCategoryType::Exchange;
        if (!isChosen) return add({"opening " + bag.Name, {{code, 1}}, things});
        // One thing is picked, so each choice is a deal of its own, and settle() finds the best of
        // them.
        for (auto& chosen : things) add({"opening " + bag.Name, {{code, 1}}, {chosen}});
    }

    // A thing is worth at least as much as what can be made of it. This comes to rest,
    // unless some ring makes more and more.
    void settle() {
        // Shells are the measure. Other worths start at 0 and only rise.
        worth_[Shells] = 1;
        bool isSettled = false;
        // A worth found in one round can raise another in the next. If A gives two B, B gives one
        // A, and A sells for 10, the worths double again and again until the 100 rounds run out.
        for (int round = 0; round < 100 && !isSettled; ++round) {
            isSettled = true;
            for (auto& deal : deals) {
                double gain = worth(deal.gives) - worth(deal.takes);
                // Rounding can leave tiny gains, which would otherwise keep the rounds going.
                if (gain < 0.001) continue;
                auto& raised = deal.takes.front();
                // A failure leaves settle() only; the constructor and the test run on with the
                // worths found so far.
                ASSERT_NE(raised.code, Shells) << deal.name << " makes shells out of shells";
                // Brings both sides level: if 2 pieces worth 3 each yield 10 shells, the gain is
                // 4, and each piece rises by 2 to 5.
                worth_[raised.code] += gain / raised.many;
                isSettled = false;
            }
        }
        EXPECT_TRUE(isSettled) << "some ring of deals makes more and more";
    }

    // Only referred to, so the tables must outlive the market.
    const ConfigTables& tables_;
    std::set<int> known_;
    std::map<int, double> worth_;
};

TEST(TradeTest, MakesNobodyRich) {
    auto tables = loadGameTables();
    Market market(*tables);
    // Keeps the loop below from passing on empty tables.
    EXPECT_GT(market.deals.size(), 60u);
    for (auto& deal : market.deals) {
        // Looks at purchases paid in shells alone: what costs 100 must bring less than 40.
        if (deal.takes.size() != 1 || deal.takes[0].code != Shells) continue;
        EXPECT_LT(market.worth(deal.gives), 0.4 * deal.takes[0].many)
            << deal.name << " loses too little when it is sold again";
    }
}

// Whoever likes films has them, whoever doesn't lacks nothing.
TEST(TradeTest, FilmsBringLessThanFightsAndNothingElse) {
    constexpr double aFight = 250;  // in shells, with its keepsakes and scrap
    auto tables = loadGameTables();
    Market market(*tables);

    std::set<int> found;
    for (auto& area : tables->BasicWorldMap.GetAllAreas())
        for (auto& [lineNo, line] : area->LineList)
            for (auto& [stageNo, stage] : line->StageList)
                for (auto& gain : stage->GainPropList) found.insert(gain.Code);
    // Relies on the building types from Farm to Sawmill having consecutive numbers, each with an
    // entry in the table.
    for (int building = int(ENUM_BuildingCodeType::Farm); building <= int(ENUM_BuildingCodeType::Sawmill); ++building)
        found.insert(tables->BasicBuildings.GetBuilding(building)->Attrs.Whole(BuildingAttr::ProductType));

    for (auto& film : tables->BasicAds.GetAllAds()) {
        std::vector<Amount> things;
        for (auto& item : film->BaseItems) things.push_back({item.GoodsStuffCode, double(item.Qty)});
        EXPECT_LT(market.worth(things), aFight) << film->Name;
        for (auto& thing : things)
            EXPECT_TRUE(found.contains(thing.code)) << film->Name << " alone brings " << thing.code;
    }
}

}  // namespace
}  // namespace pelagor
