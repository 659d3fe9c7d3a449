// What the pages of the buildings show, worked out anew from the player's data each time that they are drawn.
#pragma once
#include "data/growth.h"
#include "screens/buildings/building_info.h"

#include <string>
#include <vector>

namespace pelagor {

// One of the things that the next level takes: an amount, or the level of the player or of a building.
struct DataUI_Building_Requirement {
    std::string Icon, Name, Description;
    int RequireValue = 0, CurrentValue = 0;
    bool IsLevel = false;

    bool IsRequireEnough() const { return CurrentValue >= RequireValue; }
    std::string GetShowString() const;  // "860 / 720", in colours
};

struct DataUI_BuildingInfo {
    std::shared_ptr<Data_Building> Building;  // the player's; none: there is nothing to show
    std::string Introduction, UpgradeEffect;
    std::vector<DataUI_Building_Requirement> UpgradeRequirements;
    float UpgradeNeedTime = 0;                // seconds

    float CoolTime() const;                   // seconds that the work on it still takes
    bool IsMaxLevel() const;
};
DataUI_BuildingInfo BuildInfoData(const BuildingGameInfo& info, ENUM_BuildingCodeType type);

struct DataUI_Building_Technology {
    std::shared_ptr<Data_Tech> Tech;          // the player's, or else as the tables have it
    bool IsLock = false;
    std::string UnlockCondition, CurrentEffect, NextEffect;
    std::vector<DataUI_Building_Requirement> UpgradeRequirements;

    std::string Icon() const;
    bool IsMaxLevel() const;
    std::string LevelsText() const;           // the present one and the last: "3/10", in colours
};
// All ideas of one kind, those that open first in front.
std::vector<DataUI_Building_Technology> BuildResearchData(const BuildingGameInfo& info,
                                                          ENUM_TechnologyResearchType group);

}  // namespace pelagor
