// What the player does on the island: harvest, build and research.
#pragma once
#include "core/codes.h"
#include "requests/request.h"

#include <memory>

namespace pelagor {

class Data_Building;

namespace DMServerHandler {

struct Harvested {
    ENUM_UIResourcesType Type = ENUM_UIResourcesType::Food;
    int Amount = 0;
};
int DoHarvest(std::shared_ptr<Data_Building> building, int unitCount, Callback<Harvested> done);
int UpgradePlayerBuilding(int ownID, Callback<> done);
int SpeedupBuildingUpgradeFrozon(int buildingID, Callback<> done);
int UpgradePlayerTech(int ownID, Callback<> done);

// Takes note of what an upgrade has cost, and of the technologies that came with it. Battle towers need this, too.
void ApplyUpgrade(const Upgraded& upgraded);

}  // namespace DMServerHandler
}  // namespace pelagor
