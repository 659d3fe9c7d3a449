/*
 * Types the attributes of exchanges and groups the table of ordinary exchanges by type and
 * sub-type. The queries scan the whole table at each call and keep no index. Exchanges that take
 * ads share the attribute layout but live in a table of their own.
 */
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

// Has to stand below ExchangeAttrs: objects in one source file are initialised from top to bottom,
// and above it this would copy a schema not yet filled.
const AttrSchema AdsExchangeAttrs = ExchangeAttrs;

std::vector<int> Data_BasicExchangeCollection::GetExchangeTypeList() const {
    // Removes repeats and sorts the types in ascending order.
    std::set<int> types;
    for (auto& exchange : All()) types.insert(exchange->ExchangeType());
    return {types.begin(), types.end()};
}

auto Data_BasicExchangeCollection::GetExchangeList(int type, int subType) const -> List {
    auto isThere = [=](const Data_Exchange& exchange) {
        return exchange.ExchangeType() == type && exchange.ExchangeSubType() == subType;
    };
    return SortedByCode(Where(isThere));
}

auto Data_BasicExchangeCollection::GetExchangeListsByType(int type) const -> OrderedMap<int, List> {
    OrderedMap<int, List> lists;
    for (auto& exchange : All()) {
        int subType = exchange->ExchangeSubType();
        // Only the first exchange of a sub-type builds its list: sub-types 3, 1, 3 in the table
        // give the keys 3 and 1.
        if (exchange->ExchangeType() != type || lists.find(subType)) continue;
        lists.tryAdd(subType, GetExchangeList(type, subType));
    }
    return lists;
}

}  // namespace pelagor
