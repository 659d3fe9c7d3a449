/*
 * Works out what the store says about a commodity, from its table entry, the item it contains and
 * the player's purchase record. The constructor gathers these once; the methods then derive the
 * kind of purchase, the subtitle, and what can be paid. PurchaseType is the base for the subtitle
 * and the largest quantity. What the player owns is read at each call, but the record is a
 * snapshot, so goods must be built again after a purchase.
 */
#include "screens/trade/store_goods.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/number_format.h"
#include "data/data_center.h"
#include "data/growth.h"
#include "data/player_info.h"
#include "data/player_offers.h"
#include "ui/player/display_names.h"

#include <algorithm>

namespace pelagor {

// Where only some of a bag's things are drawn, each line ends with its chance.
static std::string lineOf(const DataUI_GoodsItemAmount& item, bool isDrawn) {
    std::string color(DataUI_GoodsItem_Extention::GetNameColorCode(item.Quality));
    auto count = groupedText(item.MaxAmount);
    if (!isDrawn) return fill("<color={0}>{1}</color> × {2}\n", {color, item.Name, count});

    // Divided as a double to keep the fraction: a Probability of 2500 becomes 2.5.
    auto chance = PercentText(double(item.Probability) / 1000);
    return fill("<color={0}>{1}</color>×{2} <pos=75%>{3}\n", {color, item.Name, count, chance});
}

static std::string contentsOf(const DataUI_LuckyBag& bag) {
    bool isDrawn = bag.LuckyBagType == ENUM_LuckyBagCategoryType::Random;
    std::string text;
    for (auto& item : bag.Items) text += lineOf(item, isDrawn);
    return text;
}

// Description reads SourceData because commodity has been moved from by then; this relies on
// SourceData being declared before it.
DataUI_StoreGoods::DataUI_StoreGoods(std::shared_ptr<const Data_Commodity> commodity)
    : SourceData(std::move(commodity)), Description(SourceData->UIDesc()) {
    Data_GainProperty sold{.Code = SourceData->GoodsCode(), .Qty = SourceData->GoodsAmount()};
    DataUI_GoodsItemAmount unknown{.Code = sold.Code, .Amount = sold.Qty};
    constexpr bool withContents = true;  // of a lucky bag
    Item = DataUI_GoodsItemAmount_Generater::BuildItem(sold, withContents).value_or(unknown);

    // The commodity's own text wins. Only when it is blank does the item's text step in, with the
    // contents of a lucky bag as the detail.
    if (trim(Description).empty()) {
        Description = Item.Info;
        if (Item.LuckyBagData) DetailDescription = contentsOf(*Item.LuckyBagData);
    }

    // Without a record the defaults stand: nothing bought yet, and the first purchase still open.
    if (auto record = Data().PlayerCommodities.GetByCode(SourceData->Code())) {
        LimitedPurchase_ServerCount = record->PurchasedCount();
        FirstStored_ServerPurchase = record->FirstStored();
    }
}

ENUM_UIResourcesType DataUI_StoreGoods::CoinUnit() const {
    return ENUM_ResourcesType_Extention::GetResourcesTypeByCode(SourceData->CurrencyStuffCode());
}

bool DataUI_StoreGoods::CanPay(int count) const {
    // Cost multiplies in 64 bits, and the result is narrowed here for MissingOf, which finds
    // nothing missing if the player has enough.
    int cost = saturate<int>(Cost(count));
    return MissingOf({{SourceData->CurrencyStuffCode(), cost}}).empty();
}

DataUI_StoreGoods::Enum_PurchaseType DataUI_StoreGoods::PurchaseType() const {
    // A purchase limit comes first: limited goods never count as FirstStored, even if they are
    // marked for it.
    if (SourceData->PurchaseCountLimit() > 0) return LimitedPurchase;
    return SourceData->ShowAsFirstStored() && !FirstStored_ServerPurchase ? FirstStored : Normal;
}

std::string DataUI_StoreGoods::Subtitle() const {
    if (PurchaseType() == FirstStored) return "<color=#fff600>" + SourceData->BonuDesc();
    if (PurchaseType() == Normal) return "";

    // With a limit of 5 and 3 bought this reads (2/5); once all 5 are bought it is (0/5) in red.
    auto left = std::to_string(LimitedPurchase_CanBuyCount());
    auto all = std::to_string(SourceData->PurchaseCountLimit());
    auto words = IsSoldOut() ? "{0}<color=#ff4040>({1}/{2})" : "{0}({1}/{2})";
    return fill(words, {SourceData->PurchaseCountDesc(), left, all});
}

int DataUI_StoreGoods::MostAtOnce() const {
    int allowed = 999;
    if (PurchaseType() == LimitedPurchase) allowed = LimitedPurchase_CanBuyCount();
    if (PurchaseType() == FirstStored) allowed = 1;

    int price = SourceData->Price();
    // At a price of 30, a player with 100 can afford 3, and a limit with 2 left brings that down
    // to 2. With 10 the result is 0, which is raised to 1, and CanPay then refuses it. A price of
    // 0 avoids the division and also ends at 1.
    int affordable = price > 0 ? DataUI_PlayerInfo::GetNowCount(CoinUnit()) / price : 0;
    return std::min(std::max(affordable, 1), allowed);
}

}  // namespace pelagor
