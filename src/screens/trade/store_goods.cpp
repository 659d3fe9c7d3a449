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

// A line for each thing in the bag, with its chance if one is drawn.
static std::string contentsOf(const DataUI_LuckyBag& bag) {
    bool isDrawn = bag.LuckyBagType == ENUM_LuckyBagCategoryType::Random;
    std::string text;
    for (auto& item : bag.Items) {
        std::string color(DataUI_GoodsItem_Extention::GetNameColorCode(item.Quality)), count = groupedText(item.MaxAmount);
        text += fill(isDrawn ? "<color={0}>{1}</color>×{2} " : "<color={0}>{1}</color> × {2}", {color, item.Name, count});
        if (isDrawn) text += "<pos=75%>" + PercentText(double(item.Probability) / 1000);
        text += "\n";
    }
    return text;
}

DataUI_StoreGoods::DataUI_StoreGoods(std::shared_ptr<const Data_Commodity> commodity)
    : SourceData(std::move(commodity)), Description(SourceData->UIDesc()) {
    Data_GainProperty sold{.Code = SourceData->GoodsCode(), .Qty = SourceData->GoodsAmount()};
    Item = DataUI_GoodsItemAmount_Generater::BuildItem(sold, true).value_or(DataUI_GoodsItemAmount{.Code = sold.Code, .Amount = sold.Qty});
    if (trim(Description).empty()) {
        Description = Item.Info;
        if (Item.LuckyBagData) DetailDescription = contentsOf(*Item.LuckyBagData);
    }
    if (auto record = Data().PlayerCommodities.GetByCode(SourceData->Code())) {
        LimitedPurchase_ServerCount = record->PurchasedCount();
        FirstStored_ServerPurchase = record->FirstStored();
    }
}

ENUM_UIResourcesType DataUI_StoreGoods::CoinUnit() const {
    return ENUM_ResourcesType_Extention::GetResourcesTypeByCode(SourceData->CurrencyStuffCode());
}

bool DataUI_StoreGoods::CanPay(int count) const {
    return MissingOf({{SourceData->CurrencyStuffCode(), saturate<int>(Cost(count))}}).empty();
}

DataUI_StoreGoods::Enum_PurchaseType DataUI_StoreGoods::PurchaseType() const {
    if (SourceData->PurchaseCountLimit() > 0) return LimitedPurchase;
    return SourceData->ShowAsFirstStored() && !FirstStored_ServerPurchase ? FirstStored : Normal;
}

std::string DataUI_StoreGoods::Subtitle() const {
    if (PurchaseType() == FirstStored) return "<color=#fff600>" + SourceData->BonuDesc();
    if (PurchaseType() == Normal) return "";
    auto left = std::to_string(LimitedPurchase_CanBuyCount()), all = std::to_string(SourceData->PurchaseCountLimit());
    return fill(IsSoldOut() ? "{0}<color=#ff4040>({1}/{2})" : "{0}({1}/{2})", {SourceData->PurchaseCountDesc(), left, all});
}

int DataUI_StoreGoods::MostAtOnce() const {
    constexpr int mostAtOnce = 999;
    int most = mostAtOnce;
    if (PurchaseType() == LimitedPurchase) most = LimitedPurchase_CanBuyCount();
    if (PurchaseType() == FirstStored) most = 1;
    int price = SourceData->Price();
    int affordable = price > 0 ? DataUI_PlayerInfo::GetNowCount(CoinUnit()) / price : 0;
    return std::min(std::max(affordable, 1), most);
}

}  // namespace pelagor
