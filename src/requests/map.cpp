#include "requests/map.h"

#include "core/fixed_texts.h"
#include "data/data_center.h"
#include "data/player_world_map.h"

namespace pelagor::DMServerHandler {

// Another device may have taken it: the refusal says so.
static Callback<GainedThings> learningThatItIsTaken(ErrorMsgCode isTaken, Delegate<void()> remember, Callback<GainedThings> done) {
    return always([=](DMServerResultStatus status, const GainedThings& gains) {
        if (status.ResultCode == int(isTaken)) remember();
        done(status, gains);
    });
}

int DoReceiveLineReward(int areaNo, int lineNo, Callback<GainedThings> done) {
    auto line = std::to_string(areaNo) + CodeSeparator + std::to_string(lineNo);
    auto remember = [line] { Data().PlayerWorldMap.SetLineRewardReceived(line); };
    auto heard = learningThatItIsTaken(ErrorMsgCode::Line_reward_not_found_reward, always(remember), std::move(done));
    return RequestForLatest(ask::TakeLineReward(line), heard, [remember](const Received& received) {
        Data().UpdateEntities(received.Entities);
        remember();
        return received.Things;
    });
}

int DoReceiveAreaStarReward(int areaNo, int starQty, Callback<GainedThings> done) {
    auto area = std::to_string(areaNo);
    auto remember = [area, starQty] { Data().PlayerWorldMap.SetStarRewardObtained(area, starQty); };
    auto heard = learningThatItIsTaken(ErrorMsgCode::Area_reward_duplicate_receive, always(remember), std::move(done));
    return RequestForLatest(ask::TakeStarReward(area, starQty), heard, [remember](const Received& received) {
        Data().UpdateEntities(received.Entities);
        remember();
        return received.Things;
    });
}

}  // namespace pelagor::DMServerHandler
