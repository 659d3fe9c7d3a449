/*
 * Keeps the resources and the level of a ship during one battle. Update adds up time and delivers
 * a lot when a cycle is over; deliveries and spending both go through AddResource, which holds the
 * upper limit.
 */
#include "battle/manager/supply_ship.h"

namespace pelagor {

void SupplyShipBattleState::SetShip(const Data_SupplyShip* ship) {
    // A copy, so TryUpgrade changes nothing outside this object.
    ship_ = ship ? std::optional(*ship) : std::nullopt;
    resources_ = ship_ ? saturate<int>(ship_->EnhancedInitResources()) : 0;
    level_ = 1;
    arrived_ = 0;
}

// The time of a delivery stands still while the ship is full.
void SupplyShipBattleState::Update() {
    if (!ship_ || IsFull()) return;

    arrived_ += clock_.Frame * 1000;
    if (arrived_ < ArrivedCycleTime()) return;
    AddResource(saturate<int>(OneLotResources()));
    // A delivery that fills the ship leaves the timer at a whole cycle, and TrySpend sets it back
    // to 0.
    arrived_ = IsFull() ? ArrivedCycleTime() : 0;
}

void SupplyShipBattleState::AddResource(int amount) {
    if (!ship_) return;
    // The sum is made in double, so a huge amount can't overflow int before the limit applies.
    double most = saturate<int>(MaxResources());
    resources_ = int(std::min(double(resources_) + amount, most));
}

void SupplyShipBattleState::AddResourceByRate(float percent, int times) {
    AddResource(saturate<int>(roundHalfEven(float(times) * percent / 100 * MaxResources())));
}

bool SupplyShipBattleState::TrySpend(int cost) {
    if (!CanAfford(cost)) return false;
    if (IsFull()) arrived_ = 0;
    AddResource(-cost);
    resources_ = std::max(resources_, 0);
    return true;
}

bool SupplyShipBattleState::TryUpgrade() {
    if (!CanUpgrade() || !TrySpend(UpgradeCost()) || !ship_->Upgrade()) return false;
    ++level_;
    return true;
}

}  // namespace pelagor
