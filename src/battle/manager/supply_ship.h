// The supply ship of a camp in battle: it pays for everybody who is sent out. Without a ship there is nothing to pay
// with. The player's own ship stays as it is.
#pragma once
#include "base/numbers.h"
#include "battle/context.h"
#include "config/heroes/supply_ship.h"

#include <optional>

namespace pelagor {

class SupplyShipBattleState {
public:
    explicit SupplyShipBattleState(const BattleClock& clock) : clock_(clock) {}
    void SetShip(const Data_SupplyShip* ship);

    int CurrentResources() const { return resources_; }
    int CurrentLevel() const { return level_; }
    float ArrivedTime() const { return arrived_; }          // milliseconds since the last delivery
    float MaxResources() const { return ship_ ? ship_->EnhancedMaxResources() : 0; }
    float OneLotResources() const { return ship_ ? ship_->EnhancedLotResources() : 0; }
    float ArrivedCycleTime() const { return ship_ ? ship_->UnitTime : 0; }
    float UpgradeNeedResources() const { return ship_ ? ship_->UpgradeNeedResources : 0; }
    int MaxLevel() const { return ship_ ? ship_->MaxLevel() : 0; }
    bool IsFull() const { return resources_ >= saturate<int>(MaxResources()); }  // resources are whole numbers
    int UpgradeCost() const { return saturate<int>(UpgradeNeedResources()); }
    bool CanUpgrade() const { return level_ < MaxLevel() && CanAfford(UpgradeCost()); }

    void Update();
    void AddResource(int amount);                           // up to what the ship can hold
    void AddResourceByRate(float percent, int times);       // of what it can hold
    bool CanAfford(int cost) const { return ship_ && resources_ >= cost; }
    bool TrySpend(int cost);
    bool TryUpgrade();

private:
    const BattleClock& clock_;
    std::optional<Data_SupplyShip> ship_;
    int resources_ = 0;
    int level_ = 1;
    float arrived_ = 0;
};

}  // namespace pelagor
