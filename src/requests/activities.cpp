#include "requests/activities.h"

#include "core/global_state.h"

namespace pelagor::DMServerHandler {

int GetSurvivalRankList(int activityCode, Callback<SurvivalRanks> done) {
    Values args{PGGlobal.PlayerID, std::to_string(activityCode)};
    return request(OperationCode::Get_Survival_Rank_List, args, Needs(4), done, [](const Reply& reply) {
        return SurvivalRanks{reply.get<std::vector<PlayerSurvivalRankVo>>(1), reply.get<int>(2), reply.get<int>(3)};
    });
}

}  // namespace pelagor::DMServerHandler
