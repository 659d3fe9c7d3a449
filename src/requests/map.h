// What waits on the world map for those who have come far enough.
#pragma once
#include "requests/request.h"

namespace pelagor::DMServerHandler {

int DoReceiveLineReward(int areaNo, int lineNo, Callback<GainedThings> done);
int DoReceiveAreaStarReward(int areaNo, int starQty, Callback<GainedThings> done);  // the one that needs so many stars

}  // namespace pelagor::DMServerHandler
