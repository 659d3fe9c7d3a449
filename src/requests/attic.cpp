/*
 * Sends the moves of a step mine game to the server and turns the answers into results for the
 * caller. Starting a game, opening a cell and taking a point reward also write to the player's
 * data, and do so before their handlers return the result. Asking for the area, going down,
 * leaving and reviving store nothing here.
 */
#include "requests/attic.h"

#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

int StartNewStepMineGame(int activityCode, const std::string& areaCode, Callback<StartedStepMine> done) {
    return RequestForLatest(ask::StartStepMine(areaCode), done, [=](const StartedStepMine& game) {
        Data().UpdatePropertyQuantities(game.Left);
        // The question names only the area, so activityCode is captured to tell which activity the
        // new entry count belongs to.
        Data().PlayerActivities.SetEntryCount(activityCode, game.EntryCount);
        return game;
    });
}

int GetStepMineGameAreaID(int activityCode, Callback<std::string> done) {
    return RequestForLatest(ask::GetStepMineArea(activityCode), done, [](const std::string& area) { return area; });
}

int ProcessStepMineCellOpen(int gameID, int coordinate, Callback<OpenedStepMineCell> done) {
    return RequestForLatest(ask::OpenCell(gameID, coordinate), done, [](const OpenedStepMineCell& opened) {
        Data().UpdateEntities(opened.Entities);
        Data().PlayerTemporaryBag.UpdateTempGoods(opened.TemporaryBag);
        return opened;
    });
}

int ProcessStepMineDownStair(int gameID, int coordinate, Callback<StepMineStair> done) {
    return RequestForLatest(ask::GoDown(gameID, coordinate), done, [](const StepMineStair& stair) { return stair; });
}

int ExitStepMineGame(int gameID, Callback<> done) {
    return RequestForLatest(ask::ExitStepMine(gameID), done, [](Done) {});
}

int RevivalStepMineGame(int gameID, Callback<> done) {
    return RequestForLatest(ask::ReviveStepMine(gameID), done, [](Done) {});
}

int ReceiveStepMinePointReward(int activityCode, int point, Callback<GainedThings> done) {
    auto question = ask::TakePointReward(std::to_string(activityCode), point);
    return RequestForLatest(question, done, [=](const Gains& gains) {
        Data().UpdateEntities(gains.Entities);
        // The status isn't read from the answer: an answer to this request marks the point that
        // was asked for as obtained.
        Data().PlayerActivities.SetRewardPointStatus(activityCode, point, int(ENUM_WorldMap_RewardStatus::Obtained));
        Data().PlayerTemporaryBag.UpdateTempGoods(gains.TemporaryBag);
        return gains.Things;
    });
}

}  // namespace pelagor::DMServerHandler
