// Fixed trades: things for things, as often as the player may. Some take what ads have brought.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/items.h"

namespace pelagor {

// 20004 has no name here but lies within the schema's first span, which runs from Opened to
// PurchaseCountLimit. Hence PurchaseCountDays needs its number written out. GainGoods comes to
// 20009.
struct ExchangeAttr : ItemAttr {
    enum : int {
        Opened = 20001, ExchangeType, ExchangeSubType,
        PurchaseCountDays = 20005,  // after which the count begins anew
        PurchaseCountLimit, UIPurchaseDesc, NeedGoods, GainGoods,
        PurchasedCount = 30000, ExchangeDate
    };
};
extern const AttrSchema ExchangeAttrs, AdsExchangeAttrs;

// Gives both kinds of exchange the same getters, each over its own schema object. The using
// declaration is needed because the base class depends on the template parameter, so a bare Attrs
// would not be looked up there.
template <const AttrSchema& Schema> class ExchangeItem : public Item<Schema> {
public:
    using Item<Schema>::Attrs;
    std::string CodeStr() const { return Attrs.Text(ExchangeAttr::Code); }
    bool Opened() const { return Attrs.IsOn(ExchangeAttr::Opened); }
    int ExchangeType() const { return Attrs.Whole(ExchangeAttr::ExchangeType); }
    // Returned by value: changing the list leaves the attribute as it was.
    std::vector<CodeValuePair> GetExchangeNeedGoodsList() const { return Attrs.Pairs(ExchangeAttr::NeedGoods); }
    std::vector<CodeValuePair> GetExchangeGainGoodsList() const { return Attrs.Pairs(ExchangeAttr::GainGoods); }
};

// Adds what only ordinary exchanges are asked for: the sub-type, the purchase limit and what the
// player has used of it.
class Data_Exchange : public ExchangeItem<ExchangeAttrs> {
public:
    int ExchangeSubType() const { return Attrs.Whole(ExchangeAttr::ExchangeSubType); }
    int PurchaseCountLimit() const { return Attrs.Whole(ExchangeAttr::PurchaseCountLimit); }
    std::string UIPurchaseDesc() const { return Attrs.Text(ExchangeAttr::UIPurchaseDesc); }
    int PurchasedCount() const { return Attrs.Whole(ExchangeAttr::PurchasedCount); }
    DateTime ExchangeDate() const { return Attrs.Date(ExchangeAttr::ExchangeDate); }
};

// Needs no getters beyond the shared ones.
class Data_ADSExchange : public ExchangeItem<AdsExchangeAttrs> {};

class Data_BasicExchangeCollection : public CodeTable<Family_XML, Data_Exchange> {
public:
    using List = std::vector<std::shared_ptr<Data_Exchange>>;  // by code

    Data_BasicExchangeCollection() : CodeTable("types") {}
    auto GetExchange(int code) const { return Get(code); }
    std::vector<int> GetExchangeTypeList() const;
    // Both type and sub-type must match. Exchanges that aren't open are included, so callers that
    // want only open ones have to test Opened().
    List GetExchangeList(int type, int subType) const;
    // Leaves out sub-types without an exchange of this type; the list under each key is sorted by
    // code.
    OrderedMap<int, List> GetExchangeListsByType(int type) const;  // by sub-type, in table order
};

class AdsExchangeTable : public CodeTable<Family_XML, Data_ADSExchange> {
public:
    AdsExchangeTable() : CodeTable("types", {.NeedsList = true}) {}
    auto GetExchange(int code) const { return Get(code); }
    // Unlike the lists of ordinary exchanges, this one keeps to open exchanges and isn't sorted by
    // code afterwards.
    auto GetOpenedExchanges(int type) const {
        return Where([=](const Data_ADSExchange& exchange) {
            return exchange.ExchangeType() == type && exchange.Opened();
        });
    }
};

}  // namespace pelagor
