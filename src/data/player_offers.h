// What the player has bought in the store and traded at the exchange. Offers that are limited count these.
#pragma once
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "data/entity_store.h"

namespace pelagor {

class PlayerCommodityManager : public EntityStore<&Data_BasicCommodityCollection::GetCommodity> {
public:
    explicit PlayerCommodityManager(const Data_BasicCommodityCollection& commodities)
        : EntityStore(commodities, Fetch<ask::GetPlayerAllBuyTypeRecord>) {}
};

class PlayerExchangeCollection : public EntityStore<&Data_BasicExchangeCollection::GetExchange> {
public:
    explicit PlayerExchangeCollection(const Data_BasicExchangeCollection& exchanges)
        : EntityStore(exchanges, Fetch<ask::GetPlayerExchangeProperties>, {.ReportsRepeated = false}) {}
};

}  // namespace pelagor
