// What activities ask besides their fights.
#pragma once
#include "requests/request.h"

namespace pelagor::DMServerHandler {

struct SurvivalRanks {
    std::vector<PlayerSurvivalRankVo> List;
    int PlayerRank = 0;          // -1: none so far
    int PlayerSurvivalTime = 0;  // seconds
};
int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done);

}  // namespace pelagor::DMServerHandler
