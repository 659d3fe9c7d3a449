#include "requests/activities.h"

namespace pelagor::DMServerHandler {

int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done) {
    return RequestForLatest(ask::GetSurvivalRanks(std::to_string(activityCode)), done, [](const SurvivalRanks& ranks) { return ranks; });
}

}  // namespace pelagor::DMServerHandler
