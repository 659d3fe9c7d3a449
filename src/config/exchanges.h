// Fixed trades: things for things, as often as the player may. Some trade through ads.
#pragma once
#include "config/code_table.h"
#include "config/items.h"

namespace pelagor {

extern const AttrSchema ExchangeAttrs, AdsExchangeAttrs;

// Both kinds of exchange are read through these accessors, so both schemas must keep 20000 to
// 20002, 20008 and 20009 in the same roles. The using-declaration is needed because the base
// depends on Schema: without it the bare name attrs wouldn't be found.
template <const AttrSchema& Schema> class ExchangeItem : public Item<Schema> {
public:
    using Item<Schema>::attrs;
    std::string CodeStr() const { return attrs.text(20000); }
    bool Opened() const { return attrs.isOn(20001); }
    int ExchangeType() const { return attrs.whole(20002); }
    std::vector<CodeValuePair> GetExchangeNeedGoodsList() const { return attrs.pairs(20008); }
    std::vector<CodeValuePair> GetExchangeGainGoodsList() const { return attrs.pairs(20009); }
};

// What reads codes beyond the shared ones stands here, out of reach of ads exchanges.
class Data_Exchange : public ExchangeItem<ExchangeAttrs> {
public:
    int ExchangeSubType() const { return attrs.whole(20003); }
    int PurchaseCountLimit() const { return attrs.whole(20006); }
    std::string UIPurchaseDesc() const { return attrs.text(20007); }
    int PurchasedCount() const { return attrs.whole(30000); }
    DateTime ExchangeDate() const { return attrs.date(30001); }
};

// Adds no members; the other schema alone makes it a type distinct from Data_Exchange.
class Data_ADSExchange : public ExchangeItem<AdsExchangeAttrs> {};

class Data_BasicExchangeCollection : public CodeTable<Family_XML, Data_Exchange> {
public:
    using List = std::vector<std::shared_ptr<Data_Exchange>>;  // by code

    Data_BasicExchangeCollection() : CodeTable("types") {}
    auto GetExchange(int code) const { return get(code); }
    std::vector<int> GetExchangeTypeList() const;
    List GetExchangeList(int type, int subType) const;
    OrderedMap<int, List> GetExchangeListsByType(int type) const;  // by sub-type, in table order
};

}  // namespace pelagor
