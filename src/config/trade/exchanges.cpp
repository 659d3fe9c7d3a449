#include "config/trade/exchanges.h"

#include "config/reading/code_table_load.h"

#include <set>

namespace pelagor {

template class CodeTable<Family_XML, Data_Exchange>;
template class CodeTable<Family_XML, Data_ADSExchange>;

using enum AttrKind;

const AttrSchema ExchangeAttrs{
    .Thing = "exchange",
    .Attrs = {{ExchangeAttr::Code, Code},
              {ExchangeAttr::Opened, ExchangeAttr::PurchaseCountLimit, Int},
              {ExchangeAttr::UIPurchaseDesc, Description},
              {ExchangeAttr::NeedGoods, ExchangeAttr::GainGoods, Pairs},
              {ExchangeAttr::Name, Message},
              {ExchangeAttr::Info, ExchangeAttr::UIDesc, Description},
              {ExchangeAttr::PurchasedCount, Int},
              {ExchangeAttr::ExchangeDate, Date}}};

const AttrSchema AdsExchangeAttrs = ExchangeAttrs;

std::vector<int> Data_BasicExchangeCollection::GetExchangeTypeList() const {
    std::set<int> types;
    for (auto& exchange : All()) types.insert(exchange->ExchangeType());
    return {types.begin(), types.end()};
}

Data_BasicExchangeCollection::List Data_BasicExchangeCollection::GetExchangeList(int type, int subType) const {
    return SortedByCode(Where([=](auto& exchange) { return exchange.ExchangeType() == type && exchange.ExchangeSubType() == subType; }));
}

OrderedMap<int, Data_BasicExchangeCollection::List> Data_BasicExchangeCollection::GetExchangeListsByType(int type) const {
    OrderedMap<int, List> lists;
    for (auto& exchange : All())
        if (exchange->ExchangeType() == type && !lists.find(exchange->ExchangeSubType()))
            lists.tryAdd(exchange->ExchangeSubType(), GetExchangeList(type, exchange->ExchangeSubType()));
    return lists;
}

}  // namespace pelagor
