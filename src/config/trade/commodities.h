// What the store sells, and its catalogue.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/items.h"

namespace pelagor {

struct CommodityAttr : ItemAttr {
    enum : int {
        Opened = 20001,
        Kind,  // page of the store
        Tab,   // section of the page
        GoodsCode, GoodsAmount, CurrencyStuffCode, Price,
        PurchaseCountDays,  // after which the count begins anew
        PurchaseCountLimit, PurchaseCountDesc, BonuDesc, ShowAsFirstStored,
        Spare = 20014,  // nobody reads it, nor those between
        PurchasedCount = 30000, FirstStored, PurchaseDate
    };
};
extern const AttrSchema CommodityAttrs;

class Data_Commodity : public Item<CommodityAttrs> {
public:
    std::string CodeStr() const { return attrs.Text(CommodityAttr::Code); }
    bool Opened() const { return attrs.IsOn(CommodityAttr::Opened); }
    int Kind() const { return attrs.Whole(CommodityAttr::Kind); }
    int Tab() const { return attrs.Whole(CommodityAttr::Tab); }
    int GoodsCode() const { return attrs.Whole(CommodityAttr::GoodsCode); }
    int GoodsAmount() const { return attrs.Whole(CommodityAttr::GoodsAmount); }
    int CurrencyStuffCode() const { return attrs.Whole(CommodityAttr::CurrencyStuffCode); }
    int Price() const { return attrs.Whole(CommodityAttr::Price); }
    int PurchaseCountLimit() const { return attrs.Whole(CommodityAttr::PurchaseCountLimit); }
    std::string PurchaseCountDesc() const { return attrs.Text(CommodityAttr::PurchaseCountDesc); }
    std::string BonuDesc() const { return attrs.Text(CommodityAttr::BonuDesc); }
    bool ShowAsFirstStored() const { return attrs.IsOn(CommodityAttr::ShowAsFirstStored); }
    int PurchasedCount() const { return attrs.Whole(CommodityAttr::PurchasedCount); }
    bool FirstStored() const { return attrs.IsOn(CommodityAttr::FirstStored); }
    DateTime PurchaseDate() const { return attrs.Date(CommodityAttr::PurchaseDate); }
};

class Data_BasicCommodityCollection : public CodeTable<Family_XML, Data_Commodity> {
public:
    using List = std::vector<std::shared_ptr<Data_Commodity>>;  // by code

    Data_BasicCommodityCollection() : CodeTable("types") {}
    auto GetCommodity(int code) const { return Get(code); }
    std::vector<int> GetCommodityKinds() const;
    List GetCommodityList(int kind, int tab) const;
    OrderedMap<int, List> GetCommodityTabList(int kind) const;  // in table order
    List GetCommodityListWithCurrencyStuffCode(int stuffCode) const;
};

}  // namespace pelagor
