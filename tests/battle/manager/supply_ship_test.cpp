/*
 * Checks how the ship gathers, spends and upgrades, by stepping it in half seconds. The values in
 * own are handed over by SetShip, so a test that changes one calls SetShip again. Resources count
 * in whole numbers: 8.7 at the start is 8.
 */
#include "battle/manager/supply_ship.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

class SupplyShipTest : public testing::Test {
protected:
    BattleClock clock{.Frame = 0.5f};
    SupplyShipBattleState ship{clock};
    Data_SupplyShip own;

    SupplyShipTest() {
        own.MaxUpgrade = 3;
        own.MaxResources = 10;
        own.InitResources = 8.7f;
        own.LotResources = 4.9f;
        own.UnitTime = 2000;
        own.UpgradeNeedResources = 5.5f;
        own.UpgradeUnitTime = -600;
        ship.SetShip(&own);
    }
    void wait(float seconds) {
        for (float time = 0; time < seconds; time += clock.Frame) ship.Update();
    }
};

TEST_F(SupplyShipTest, FillsUpAndWaitsUntilSomethingIsSpent) {
    own.MaxResources = 10.4f;  // with a bonus in percent
    ship.SetShip(&own);
    EXPECT_EQ(ship.CurrentResources(), 8) << "whole ones only";

    wait(1.5f);
    EXPECT_EQ(ship.CurrentResources(), 8);
    // After 2 seconds the first delivery would bring 8 to 12, and the ship stops at 10.
    wait(0.5f);
    EXPECT_EQ(ship.CurrentResources(), 10) << "no more than it holds";
    wait(5);
    EXPECT_TRUE(ship.IsFull());
    EXPECT_EQ(ship.ArrivedTime(), 2000) << "the next delivery is there and can't be unloaded";

    EXPECT_TRUE(ship.TrySpend(3));
    // Spending doesn't unload the waiting delivery, whose time starts over: 10 - 3 leaves 7, too
    // little for 8.
    EXPECT_EQ(ship.ArrivedTime(), 0);
    EXPECT_FALSE(ship.TrySpend(8));
    EXPECT_EQ(ship.CurrentResources(), 7);
}

TEST_F(SupplyShipTest, AnUpgradeNeverStopsDeliveries) {
    ship.TrySpend(3);
    EXPECT_TRUE(ship.CanUpgrade()) << "for 5.5, of which only whole ones are paid";

    ship.AddResource(3);
    // 1.5 seconds have passed when the upgrade cuts the cycle to 2000 - 600 = 1400 milliseconds.
    // The elapsed time is then beyond the cycle, and the delivery must still come.
    wait(1.5f);                       // longer than a delivery will take
    EXPECT_TRUE(ship.TryUpgrade());
    EXPECT_EQ(ship.CurrentResources(), 3);
    EXPECT_EQ(ship.ArrivedCycleTime(), 1400);

    wait(0.5f);
    EXPECT_EQ(ship.CurrentResources(), 3 + 14) << "4.9 and 10 more";
    EXPECT_TRUE(ship.TryUpgrade());
    EXPECT_FALSE(ship.CanUpgrade() || ship.TryUpgrade()) << "it is at its highest level";
    EXPECT_EQ(ship.CurrentLevel(), 3);
    EXPECT_EQ(own.Level, 1) << "the player's own ship stays as it is";
}

TEST_F(SupplyShipTest, WhatNobodyCanPayIsNotFree) {
    // More than an int can hold, so a price cut down to a whole number without a check could seem
    // affordable.
    own.UpgradeNeedResources = 1e10f;
    ship.SetShip(&own);
    EXPECT_FALSE(ship.CanUpgrade() || ship.TryUpgrade());
    EXPECT_EQ(ship.CurrentResources(), 8);
}

TEST_F(SupplyShipTest, GivesAPartOfWhatItHolds) {
    ship.TrySpend(8);
    ship.AddResourceByRate(15, 3);
    EXPECT_EQ(ship.CurrentResources(), 4) << "4.5, and halves go to the even neighbour";
}

TEST(NoSupplyShip, PaysForNothing) {
    BattleClock clock;
    SupplyShipBattleState none(clock);
    none.AddResource(100);
    none.AddResourceByRate(50, 1);
    none.Update();
    EXPECT_EQ(none.CurrentResources(), 0);
    // Even a price of 0 is refused, since there is no ship to pay.
    EXPECT_FALSE(none.CanAfford(0) || none.TrySpend(0) || none.TryUpgrade());
}

}  // namespace
}  // namespace pelagor
