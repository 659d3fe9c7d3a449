/*
 * Types the attributes of store commodities and answers the catalogue's questions by scanning the
 * whole table. The queries by page and by currency each filter with a predicate and then sort by
 * code. The tab list is built from the page query, so both agree on what a tab holds.
 */
#include "config/trade/commodities.h"

#include "config/reading/code_table_load.h"

#include <set>

namespace pelagor {

template class CodeTable<Family_XML, Data_Commodity>;

using enum AttrKind;

// The span that ends at Spare also gives the unnamed code 20013 a kind.
const AttrSchema CommodityAttrs{
    .Thing = "commodity",
    .Attrs = {{CommodityAttr::Code, Code},
              {CommodityAttr::Opened, CommodityAttr::PurchaseCountLimit, Int},
              {CommodityAttr::PurchaseCountDesc, CommodityAttr::BonuDesc, Description},
              {CommodityAttr::ShowAsFirstStored, CommodityAttr::Spare, Int},
              {CommodityAttr::Name, Message},
              {CommodityAttr::UIDesc, Description},
              {CommodityAttr::PurchasedCount, CommodityAttr::FirstStored, Int},
              {CommodityAttr::PurchaseDate, Date}}};

std::vector<int> Data_BasicCommodityCollection::GetCommodityKinds() const {
    // The set drops repeated kinds and leaves them in ascending order, whatever the order of the
    // table.
    std::set<int> kinds;
    for (auto& commodity : All()) kinds.insert(commodity->Kind());
    return {kinds.begin(), kinds.end()};
}

auto Data_BasicCommodityCollection::GetCommodityList(int kind, int tab) const -> List {
    auto isThere = [=](const Data_Commodity& commodity) { return commodity.Kind() == kind && commodity.Tab() == tab; };
    return SortedByCode(Where(isThere));
}

auto Data_BasicCommodityCollection::GetCommodityTabList(int kind) const -> OrderedMap<int, List> {
    OrderedMap<int, List> tabs;
    for (auto& commodity : All()) {
        int tab = commodity->Tab();
        // The first commodity of a tab fetches the tab's whole list, so later ones are skipped.
        // Rows with tabs 2, 1, 2 give the tabs 2 and 1, each list sorted by code. An unknown kind
        // gives an empty map.
        if (commodity->Kind() != kind || tabs.find(tab)) continue;
        tabs.tryAdd(tab, GetCommodityList(kind, tab));
    }
    return tabs;
}

auto Data_BasicCommodityCollection::GetCommodityListWithCurrencyStuffCode(int stuffCode) const -> List {
    auto isPaidWithIt = [=](const Data_Commodity& commodity) { return commodity.CurrencyStuffCode() == stuffCode; };
    return SortedByCode(Where(isPaidWithIt));
}

}  // namespace pelagor
