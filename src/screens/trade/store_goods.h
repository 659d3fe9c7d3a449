// What the store says of one thing that it sells.
#pragma once
#include "config/trade/commodities.h"
#include "core/codes.h"
#include "ui/items/goods_amount.h"

namespace pelagor {

struct DataUI_StoreGoods {
    enum Enum_PurchaseType { Normal, LimitedPurchase, FirstStored };  // the last one brings more the first time

    std::shared_ptr<const Data_Commodity> SourceData;
    DataUI_GoodsItemAmount Item;                // nothing but the code, if the tables don't have it
    std::string Description, DetailDescription;
    int LimitedPurchase_ServerCount = 0;        // bought already
    bool FirstStored_ServerPurchase = false;

    explicit DataUI_StoreGoods(std::shared_ptr<const Data_Commodity> commodity);

    ENUM_UIResourcesType CoinUnit() const;
    bool IsForMoney() const { return CoinUnit() == ENUM_UIResourcesType::Cash; }
    std::int64_t Cost(int count) const { return std::int64_t(SourceData->Price()) * count; }
    bool CanPay(int count) const;               // in gems or shells
    Enum_PurchaseType PurchaseType() const;
    int LimitedPurchase_CanBuyCount() const { return SourceData->PurchaseCountLimit() - LimitedPurchase_ServerCount; }
    bool IsSoldOut() const { return PurchaseType() == LimitedPurchase && LimitedPurchase_CanBuyCount() <= 0; }
    std::string Subtitle() const;
    int MostAtOnce() const;                     // at least 1, so that the price of one can be read
};

}  // namespace pelagor
