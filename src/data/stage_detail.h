// What is said of a stage beside its own record.
#pragma once
#include "config/world/activities.h"
#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_world_map.h"

namespace pelagor {

struct Data_StageDetailInfo {
    // Stages lie on the world map, or in an area of an activity. Empty for one that nobody knows.
    static std::string GetAreaName(int areaId, bool isActivity, int activityCode) {
        std::shared_ptr<Data_WorldMap_Area> area;
        if (!isActivity) area = data().PlayerWorldMap.GetArea(areaId);
        else if (auto activity = data().PlayerActivities.GetActivity(activityCode)) area = activity->GetArea(areaId);
        return area ? area->Name : "";
    }
};

}  // namespace pelagor
