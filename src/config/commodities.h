// What the store sells, and its catalogue.
#pragma once
#include "config/code_table.h"
#include "config/items.h"

#include <map>

namespace pelagor {

// Item takes the schema object itself as its template argument. Extern gives the constant one
// identity, so that Data_Commodity is the same type in each source file.
extern const AttrSchema CommodityAttrs;

class Data_Commodity : public Item<CommodityAttrs> {
public:
    std::string CodeStr() const { return attrs.text(20000); }
    bool Opened() const { return attrs.isOn(20001); }
    int Kind() const { return attrs.whole(20002); }  // page of the store
    int Tab() const { return attrs.whole(20003); }   // section of the page
    int GoodsCode() const { return attrs.whole(20004); }
    int GoodsAmount() const { return attrs.whole(20005); }
    int CurrencyStuffCode() const { return attrs.whole(20006); }
    int Price() const { return attrs.whole(20007); }
    int PurchaseCountLimit() const { return attrs.whole(20009); }
    std::string PurchaseCountDesc() const { return attrs.text(20010); }
    std::string BonuDesc() const { return attrs.text(20011); }
    bool ShowAsFirstStored() const { return attrs.isOn(20012); }
    int PurchasedCount() const { return attrs.whole(30000); }
    bool FirstStored() const { return attrs.isOn(30001); }
    DateTime PurchaseDate() const { return attrs.date(30002); }
};

class Data_BasicCommodityCollection : public CodeTable<Family_XML, Data_Commodity> {
public:
    using List = std::vector<std::shared_ptr<Data_Commodity>>;  // by code

    // Under the default rules no code is refused, of rows with one code the first stays without a
    // message, and a file without the list "types" still loads, as an empty table.
    Data_BasicCommodityCollection() : CodeTable("types") {}
    // Hands out the table's own record, not a copy. The pointer keeps it alive even when a new
    // load replaces the table's records.
    auto GetCommodity(int code) const { return get(code); }
    std::vector<int> GetCommodityKinds() const;
    List GetCommodityList(int kind, int tab) const;
    std::map<int, List> GetCommodityTabList(int kind) const;
    List GetCommodityListWithCurrencyStuffCode(int stuffCode) const;
};

}  // namespace pelagor
