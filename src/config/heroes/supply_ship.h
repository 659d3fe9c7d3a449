// The supply ship of a team brings the resources that a battle is fought with.
#pragma once
#include "config/reading/rows.h"
#include "config/reading/typed_value.h"
#include "net/records.h"

#include <memory>

namespace pelagor {

// A copy shares the enhancements: a battle upgrades its own ship, and the player's bonuses still count.
class Data_SupplyShip {
public:
    int MaxUpgrade = 1, Level = 1;
    float MaxResources = 0, InitResources = 0, LotResources = 0;  // LotResources come with every delivery
    float UnitTime = 10000;                                       // milliseconds between deliveries
    float UpgradeNeedResources = 10;
    // What an upgrade adds.
    float UpgradeMaxResources = 10, UpgradeResourcesAdd = 10, UpgradeUnitTime = 100, UpgradeNeedResourcesDelta = 10;
    std::shared_ptr<TypedValueTable> Enhancements = std::make_shared<TypedValueTable>();

    void SetupData(const FightCardAssembly_XML& row);
    void SetupData(const FightCardSupplyShip& ship);

    int MaxLevel() const;
    float EnhancedMaxResources() const { return Enhancements->TotalOf(EnhanceAttr::MaxResources, MaxResources); }
    float EnhancedInitResources() const { return Enhancements->TotalOf(EnhanceAttr::InitResources, InitResources); }
    float EnhancedLotResources() const { return Enhancements->TotalOf(EnhanceAttr::LotResources, LotResources); }
    float InitResourcesBonus() const { return Enhancements->ValueOf(EnhanceAttr::InitResources, InitResources); }
    float LotResourcesBonus() const { return Enhancements->ValueOf(EnhanceAttr::LotResources, LotResources); }
    bool Upgrade();  // false at the highest level
};

}  // namespace pelagor
