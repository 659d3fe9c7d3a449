// What activities ask besides their fights.
#pragma once
#include "requests/request.h"

namespace pelagor::DMServerHandler {

int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done);

}  // namespace pelagor::DMServerHandler
