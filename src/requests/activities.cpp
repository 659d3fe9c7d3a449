#include "requests/activities.h"

namespace pelagor::DMServerHandler {

int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done) {
    return Request(ask::SurvivalRanks(std::to_string(activityCode)), done, [](const SurvivalRanks& ranks) { return ranks; });
}

}  // namespace pelagor::DMServerHandler
