/*
 * Collects the rewards of the world map. Both kinds go through takeReward(), which needs the
 * question, the refusal that means "already taken", and a way to mark the reward.
 */
#include "requests/map.h"

#include "core/fixed_texts.h"
#include "data/data_center.h"
#include "data/player_world_map.h"

namespace pelagor::DMServerHandler {

// Another device may have taken the reward: then the refusal says so, and it is marked here, too.
template <class Mark>
static int takeReward(const ReadyQuestion<Received>& question, ErrorMsgCode takenCode, Mark markTaken,
                      Callback<GainedThings> done) {
    // The mark is set before `done` is called, so the screen can redraw at once. The status stays
    // a failure, with no gains to show.
    Callback<GainedThings> heard = always([=](DMServerResultStatus status, const GainedThings& gains) {
        if (status.ResultCode == int(takenCode)) markTaken();
        done(status, gains);
    });

    return RequestForLatest(question, heard, [markTaken](const Received& received) {
        Data().UpdateEntities(received.Entities);
        markTaken();
        return received.Things;
    });
}

int DoReceiveLineReward(int areaNo, int lineNo, Callback<GainedThings> done) {
    auto line = std::to_string(areaNo) + CodeSeparator + std::to_string(lineNo);
    auto markTaken = [line] { Data().PlayerWorldMap.SetLineRewardReceived(line); };
    return takeReward(ask::TakeLineReward(line), ErrorMsgCode::Line_reward_not_found_reward, markTaken, done);
}

int DoReceiveAreaStarReward(int areaNo, int starQty, Callback<GainedThings> done) {
    auto area = std::to_string(areaNo);
    auto markTaken = [area, starQty] { Data().PlayerWorldMap.SetStarRewardObtained(area, starQty); };
    return takeReward(ask::TakeStarReward(area, starQty), ErrorMsgCode::Area_reward_duplicate_receive, markTaken, done);
}

}  // namespace pelagor::DMServerHandler
