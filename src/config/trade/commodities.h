// What the store sells, and its catalogue.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/items.h"

namespace pelagor {

// Numbers run on from each one that is written out: Price is 20007, PurchaseCountLimit 20009 and
// PurchaseDate 30002. The spans in CommodityAttrs depend on this order, so a name inserted in the
// middle would renumber its followers and could change their kinds.
struct CommodityAttr : ItemAttr {
    enum : int {
        Opened = 20001,
        Kind,  // page of the store
        Tab,   // section of the page
        GoodsCode, GoodsAmount, CurrencyStuffCode, Price,
        PurchaseCountDays,  // after which the count begins anew
        PurchaseCountLimit, PurchaseCountDesc, BonuDesc, ShowAsFirstStored,
        Spare = 20014,  // not used, nor is 20013
        PurchasedCount = 30000, FirstStored, PurchaseDate
    };
};
extern const AttrSchema CommodityAttrs;

// Holds no copies of its own: each getter reads Attrs anew, so a changed attribute shows at the
// next call.
class Data_Commodity : public Item<CommodityAttrs> {
public:
    // Reads as text the attribute that the schema types as a code.
    std::string CodeStr() const { return Attrs.Text(CommodityAttr::Code); }
    bool Opened() const { return Attrs.IsOn(CommodityAttr::Opened); }
    int Kind() const { return Attrs.Whole(CommodityAttr::Kind); }
    int Tab() const { return Attrs.Whole(CommodityAttr::Tab); }
    int GoodsCode() const { return Attrs.Whole(CommodityAttr::GoodsCode); }
    int GoodsAmount() const { return Attrs.Whole(CommodityAttr::GoodsAmount); }
    int CurrencyStuffCode() const { return Attrs.Whole(CommodityAttr::CurrencyStuffCode); }
    int Price() const { return Attrs.Whole(CommodityAttr::Price); }
    // Only reports the limit. Comparing it with PurchasedCount, and starting the count anew, is
    // left to the caller.
    int PurchaseCountLimit() const { return Attrs.Whole(CommodityAttr::PurchaseCountLimit); }
    std::string PurchaseCountDesc() const { return Attrs.Text(CommodityAttr::PurchaseCountDesc); }
    std::string BonuDesc() const { return Attrs.Text(CommodityAttr::BonuDesc); }
    bool ShowAsFirstStored() const { return Attrs.IsOn(CommodityAttr::ShowAsFirstStored); }
    int PurchasedCount() const { return Attrs.Whole(CommodityAttr::PurchasedCount); }
    bool FirstStored() const { return Attrs.IsOn(CommodityAttr::FirstStored); }
    DateTime PurchaseDate() const { return Attrs.Date(CommodityAttr::PurchaseDate); }
};

class Data_BasicCommodityCollection : public CodeTable<Family_XML, Data_Commodity> {
public:
    using List = std::vector<std::shared_ptr<Data_Commodity>>;  // by code

    Data_BasicCommodityCollection() : CodeTable("types") {}
    auto GetCommodity(int code) const { return Get(code); }
    // Each kind once, in ascending order.
    std::vector<int> GetCommodityKinds() const;
    // Opened() plays no part in the choice, so commodities that aren't open are listed too.
    // Nothing found gives an empty list.
    List GetCommodityList(int kind, int tab) const;
    OrderedMap<int, List> GetCommodityTabList(int kind) const;  // in table order
    // Searches across all kinds and tabs, again without regard to Opened().
    List GetCommodityListWithCurrencyStuffCode(int stuffCode) const;
};

}  // namespace pelagor
