#include "requests/map.h"

#include "core/fixed_texts.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_world_map.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

int DoReceiveLineReward(int areaNo, int lineNo, Callback<std::vector<GainPropertyVo>> done) {
    auto line = std::to_string(areaNo) + CodeSeparator + std::to_string(lineNo);
    return request(player_receive_line_reward, {PGGlobal.PlayerID, line}, Needs(3), done, [line](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
        data().PlayerWorldMap.SetLineRewardReceived(line);
        return reply.get<std::vector<GainPropertyVo>>(1);
    });
}

int DoReceiveAreaStarReward(int areaNo, int star_qty, Callback<std::vector<GainPropertyVo>> done) {
    auto area = std::to_string(areaNo);
    Values args{PGGlobal.PlayerID, area, star_qty};
    return request(player_receive_area_star_reward, args, Needs(3), done, [area, star_qty](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
        data().PlayerWorldMap.SetStarRewardObtained(area, star_qty);
        return reply.get<std::vector<GainPropertyVo>>(1);
    });
}

}  // namespace pelagor::DMServerHandler
