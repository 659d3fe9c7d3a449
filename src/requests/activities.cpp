/*
 * Asks the server for an activity's survival ranks and hands them on unchanged, storing nothing
 * here.
 */
#include "requests/activities.h"

namespace pelagor::DMServerHandler {

int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done) {
    auto question = ask::GetSurvivalRanks(std::to_string(activityCode));
    return RequestForLatest(question, done, [](const SurvivalRanks& ranks) { return ranks; });
}

}  // namespace pelagor::DMServerHandler
