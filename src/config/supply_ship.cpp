/*
 * Fills the supply ship's numbers from the configuration or a fight card and raises them level by
 * level. Both setups fill the same members but leave Level and Enhancements alone. Enhancements
 * must be set before MaxLevel or Upgrade is called, as both read through it.
 */
#include "config/supply_ship.h"

#include "base/numbers.h"

#include <cmath>

namespace pelagor {

void Data_SupplyShip::SetupData(const FightCardAssembly_XML& row) {
    MaxUpgrade = row.SupplyMaxLevel;
    MaxResources = float(row.SupplyMaxResources);
    InitResources = float(row.SupplyInitialResources);
    LotResources = float(row.SupplyOneLotResources);
    UnitTime = float(row.SupplyArrivedCycleTime);
    UpgradeNeedResources = float(row.SupplyUpgradeNeedResources);
    UpgradeMaxResources = float(row.SupplyUpgradeChange_MaxResources);
    UpgradeResourcesAdd = float(row.SupplyUpgradeChange_OneLotResources);
    UpgradeUnitTime = float(row.SupplyUpgradeChange_ArrivedCycleTime);
    UpgradeNeedResourcesDelta = float(row.SupplyUpgradeChange_UpgradeNeedResources);
}

void Data_SupplyShip::SetupData(const FightCardSupplyShip& ship) {
    MaxUpgrade = ship.Max_upgrade;
    MaxResources = float(ship.Max_rsc);
    InitResources = float(ship.Init_rsc);
    LotResources = float(ship.Lot_rsc);
    UnitTime = float(ship.Unit_time);
    UpgradeNeedResources = float(ship.Upgrade_need_rsc);
    UpgradeMaxResources = float(ship.Upgrade_max_rsc);
    UpgradeResourcesAdd = float(ship.Upgrade_rsc_add);
    UpgradeUnitTime = float(ship.Upgrade_unit_time);
    UpgradeNeedResourcesDelta = float(ship.Upgrade_need_rsc_delta);
}

// A part of a level doesn't count: 5 levels with 10 percent more give 5.5, and so 5.
int Data_SupplyShip::MaxLevel() const { return saturate<int>(std::floor(Enhancements->TotalOf(EnhanceAttr::MaxUpgrade, float(MaxUpgrade)))); }

// At the top level it changes nothing and returns false. It neither checks nor takes the price,
// which is left to the caller.
bool Data_SupplyShip::Upgrade() {
    if (Level >= MaxLevel()) return false;
    // Enhancements apply to the step and not to the sum reached so far: a step of 100 with 10
    // percent more adds 110 at each upgrade.
    UpgradeNeedResources += Enhancements->TotalOf(EnhanceAttr::UpgradeNeedResources, UpgradeNeedResourcesDelta);
    MaxResources += Enhancements->TotalOf(EnhanceAttr::UpgradeMaxResources, UpgradeMaxResources);
    // The step is added like the others, so it takes a negative one to shorten the time.
    UnitTime += Enhancements->TotalOf(EnhanceAttr::UpgradeUnitTime, UpgradeUnitTime);
    LotResources += Enhancements->TotalOf(EnhanceAttr::UpgradeLotResources, UpgradeResourcesAdd);
    ++Level;
    return true;
}

}  // namespace pelagor
