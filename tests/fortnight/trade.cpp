// Films, swaps and the store.
#include "config/all_tables.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/goods.h"
#include "config/trade/lucky_bags.h"
#include "data/player_ads.h"
#include "requests/films.h"
#include "requests/trade.h"
#include "tests/fortnight/captain.h"
#include "tests/fortnight/own.h"

namespace pelagor {

using namespace DMServerHandler;

void Captain::watchFilms() {
    // A film takes 36 seconds of the visit: 30 to run and 3 for each of two presses. The key from
    // the first request is what the second one needs. One call plays each film at most once.
    constexpr double length = 30;
    if (films_ == Films::None) return;
    for (auto& ad : Data().Tables.BasicAds.GetAllAds()) {
        auto film = Data().PlayerAds.GetAds(ad->Code);
        bool isLeft = film->PlayedTimes < ad->LimitPlayTimes && film->PlayedTimesAll < ad->AllLimitPlayTimes;
        bool isReady = PGGlobal.CurrentServerTime() > film->NextPlayTime() && game.hasTimeFor(length);
        if (ad->Category != ENUM_AdsCategory::Reward || !isOpen(stationOf(ad->Code)) || !isLeft || !isReady) continue;
        auto [key] = game.press(InitPlayAds, ad->Code, 0);
        game.pass(length);
        game.press(FinishPlayAds, key, 0);
    }
}

// Swaps what nothing else asks for.
void Captain::swapThings() {
    if (!isOpen(ENUM_UIScene::Exchange)) return;
    // raiseAll has to come before, as its last look around fills askedFor_.
    std::map<int, int> kept;
    for (auto& rare : rareSwaps())
        for (auto& thing : priceOf(*rare)) kept[thing.Code] += thing.Quantity;

    auto isSpare = [&](auto& thing) {
        return !askedFor_.contains(thing.Code) && owned(thing.Code) - kept[thing.Code] >= thing.Quantity;
    };
    // With 25 owned, 10 kept and a price of 5 this swaps three times and stops at 10. It ends only
    // because a swap costs something.
    auto swapAll = [&](auto& offer) {
        while (std::ranges::all_of(priceOf(*offer), isSpare)) game.press(ExchangeGoods, offer->CodeStr(), 1);
    };

    for (auto& film : Data().Tables.BasicAds.GetAllAds()) {
        if (!isOpen(stationOf(film->Code))) continue;
        for (auto& offer : Data().GetDataExchangeListWithOpened(film->Code)) swapAll(offer);
    }
    for (int kind : Data().Tables.BasicExchanges.GetExchangeTypeList())
        for (auto& [tab, offers] : Data().Tables.BasicExchanges.GetExchangeListsByType(kind))
            for (auto& offer : offers)
                if (!offer->PurchaseCountLimit()) swapAll(offer);
}

static bool holdsSomebodyNew(const Data_Commodity& offer) {
    // Follows the goods to the bag they produce, and each keepsake in it to what that produces; if
    // none of that is owned, it is somebody new. A lookup that finds nothing counts as no.
    auto goods = Data().GetBasicGoodsByCode(offer.GoodsCode());
    auto bag = goods ? Data().Tables.BasicLuckyBags.GetLuckyBag(goods->ProduceThingsCode()) : nullptr;
    return bag && std::ranges::any_of(bag->GainPropList, [](auto& thing) {
        auto keepsake = Data().GetBasicGoodsByCode(thing.Code);
        return keepsake && keepsake->GoodsType() == ENUM_GoodsType::GeneStone && !owned(keepsake->ProduceThingsCode());
    });
}

// Gems are for wishes. When all whom one could wish for are there, they buy shells.
void Captain::spendGems() {
    auto offers = offersFor(gems);
    // Settled before anything is bought, so a wish fulfilled on the way does not release gems for
    // shells in the same call. A wish that is still too dear holds them back as well.
    bool hasWish = std::ranges::any_of(offers, [](auto& offer) { return holdsSomebodyNew(*offer); });
    for (auto& offer : offers) {
        // Rounds down: 250 gems at a price of 100 buy 2. Read again for each offer, as the one
        // before may have spent some.
        int many = owned(gems) / offer->Price();
        if (hasWish && many && holdsSomebodyNew(*offer)) game.press(BuyCommodity, offer->CodeStr(), 1);
        if (!hasWish && many && offer->GoodsCode() == shells) game.press(BuyCommodity, offer->CodeStr(), many);
    }
}

}  // namespace pelagor
