// How far players have come on the map, and what a victory opens there.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "config/world/activities.h"
#include "servers/call.h"

namespace pelagor {

using StageRef = std::shared_ptr<Data_WorldMap_Stage>;

// Activities have areas of their own, whose stages have the map's codes once more.
struct FoughtPlace {
    StageRef stage;                           // none: there is no such stage
    std::shared_ptr<Data_Activity> activity;  // none: the stage lies on the map
    std::shared_ptr<Data_Activity_Area> area;
};
FoughtPlace placeWithId(Rules& rules, int stage);
ENUM_WorldMap_StageStatus statusOf(const Player& player, const Data_Activity* activity,
                                   const Data_WorldMap_Stage& stage);

std::vector<Data_NeedThings> thingsOf(const std::vector<Data_GainProperty>& gains);

struct Opened {
    std::vector<PlayerMapArea> areas;
    std::vector<PlayerStageVo> stages;
    std::optional<PlayerLineRewardReceiveVO> lineReward;
    std::vector<PlayerAtlasSectionVo> chapters;
};
Opened pass(Player& player, Rules& rules, const FoughtPlace& place, int stars);

// Opens the chapters of the picture book whose stage was won, with all their pictures and groups. Gives those that are
// new or lacked some.
std::vector<PlayerAtlasSectionVo> openChapters(Player& player, Rules& rules);

}  // namespace pelagor
