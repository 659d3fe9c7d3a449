// What is said of a stage beside its own record.
#pragma once
#include "config/world/activities.h"
#include "data/data_center.h"
#include "data/player_activities.h"

namespace pelagor {

struct Data_StageDetailInfo {
    // Stages lie on the world map, or in an area of an activity. Empty for an area that isn't there.
    static std::string GetAreaName(int areaId, bool isActivity, int activityCode) {
        if (!isActivity) return Data().GetWorldMapAreaName(areaId);
        auto activity = Data().PlayerActivities.GetActivity(activityCode);
        auto area = activity ? activity->GetArea(areaId) : nullptr;
        return area ? area->Name : "";
    }
};

}  // namespace pelagor
