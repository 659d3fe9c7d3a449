/*
 * Fills a supply ship from a table row or a server record and raises it level by level. Both
 * sources go through one list of member pointers, which pairs each number of the ship with its two
 * origins. Upgrade() then adds to the ship's own numbers, with the shared enhancements applied to
 * each step.
 */
#include "config/heroes/supply_ship.h"

#include "base/numbers.h"

#include <cmath>

namespace pelagor {

using Ship = Data_SupplyShip;
using Row = FightCardAssembly_XML;
using Vo = FightCardSupplyShip;

// What a number is called by the tables and by the servers.
static constexpr struct {
    // A number added here is read from both sources; only MaxUpgrade, an int, is copied
    // separately.
    float Ship::*inShip;
    int Row::*inTable;
    int Vo::*onWire;
} numbers[] = {
    {&Ship::MaxResources, &Row::SupplyMaxResources, &Vo::Max_rsc},
    {&Ship::InitResources, &Row::SupplyInitialResources, &Vo::Init_rsc},
    {&Ship::LotResources, &Row::SupplyOneLotResources, &Vo::Lot_rsc},
    {&Ship::UnitTime, &Row::SupplyArrivedCycleTime, &Vo::Unit_time},
    {&Ship::UpgradeNeedResources, &Row::SupplyUpgradeNeedResources, &Vo::Upgrade_need_rsc},
    {&Ship::UpgradeMaxResources, &Row::SupplyUpgradeChange_MaxResources, &Vo::Upgrade_max_rsc},
    {&Ship::UpgradeResourcesAdd, &Row::SupplyUpgradeChange_OneLotResources, &Vo::Upgrade_rsc_add},
    {&Ship::UpgradeUnitTime, &Row::SupplyUpgradeChange_ArrivedCycleTime, &Vo::Upgrade_unit_time},
    {&Ship::UpgradeNeedResourcesDelta, &Row::SupplyUpgradeChange_UpgradeNeedResources, &Vo::Upgrade_need_rsc_delta}};

void Data_SupplyShip::SetupData(const FightCardAssembly_XML& row) {
    MaxUpgrade = row.SupplyMaxLevel;
    for (auto& number : numbers) this->*number.inShip = float(row.*number.inTable);
}

void Data_SupplyShip::SetupData(const FightCardSupplyShip& ship) {
    MaxUpgrade = ship.Max_upgrade;
    for (auto& number : numbers) this->*number.inShip = float(ship.*number.onWire);
}

// Part of a level doesn't count: a total of 5.8 allows level 5.
int Data_SupplyShip::MaxLevel() const {
    float highest = Enhancements->TotalOf(EnhanceAttr::MaxUpgrade, float(MaxUpgrade));
    return saturate<int>(std::floor(highest));
}

bool Data_SupplyShip::Upgrade() {
    // The limit is asked for anew each time, so enhancements gained since then count. Resources
    // are neither checked nor taken here.
    if (Level >= MaxLevel()) return false;

    // The step is enhanced, not the sum: a need of 10 with an enhanced step of 8 becomes 18, then
    // 26.
    UpgradeNeedResources += Enhancements->TotalOf(EnhanceAttr::UpgradeNeedResources, UpgradeNeedResourcesDelta);
    MaxResources += Enhancements->TotalOf(EnhanceAttr::UpgradeMaxResources, UpgradeMaxResources);
    UnitTime += Enhancements->TotalOf(EnhanceAttr::UpgradeUnitTime, UpgradeUnitTime);
    LotResources += Enhancements->TotalOf(EnhanceAttr::UpgradeLotResources, UpgradeResourcesAdd);
    ++Level;
    return true;
}

}  // namespace pelagor
