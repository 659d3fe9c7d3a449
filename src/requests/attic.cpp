#include "requests/attic.h"

#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

int StartNewStepMineGame(int activityCode, const std::string& areaCode, Callback<StartedStepMine> done) {
    return request(ask::startStepMine(areaCode), done, [=](const StartedStepMine& game) {
        data().UpdatePropertyQuantities(game.Left);
        data().PlayerActivities.SetEntryCount(activityCode, game.EntryCount);
        return game;
    });
}

int GetStepMineGameAreaID(int activityCode, Callback<std::string> done) {
    return request(ask::stepMineArea(activityCode), done, [](const std::string& area) { return area; });
}

int ProcessStepMineCellOpen(int gameID, int coordinate, Callback<OpenedStepMineCell> done) {
    return request(ask::openCell(gameID, coordinate), done, [](const OpenedStepMineCell& opened) {
        data().UpdateEntities(opened.Entities);
        data().PlayerTemporaryBag.UpdateTempGoods(opened.TemporaryBag);
        return opened;
    });
}

int ProcessStepMineDownStair(int gameID, int coordinate, Callback<StepMineStair> done) {
    return request(ask::goDown(gameID, coordinate), done, [](const StepMineStair& stair) { return stair; });
}

int ExitStepMineGame(int gameID, Callback<> done) {
    return request(ask::exitStepMine(gameID), done, [](Done) {});
}

int RevivalStepMineGame(int gameID, Callback<> done) {
    return request(ask::reviveStepMine(gameID), done, [](Done) {});
}

int ReceiveStepMinePointReward(int activityCode, int point, Callback<GainedThings> done) {
    return request(ask::takePointReward(std::to_string(activityCode), point), done, [=](const Gains& gains) {
        data().UpdateEntities(gains.Entities);
        data().PlayerActivities.SetRewardPointStatus(activityCode, point, int(ENUM_WorldMap_RewardStatus::Obtained));
        data().PlayerTemporaryBag.UpdateTempGoods(gains.TemporaryBag);
        return gains.Things;
    });
}

}  // namespace pelagor::DMServerHandler
