#include "requests/attic.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

int StartNewStepMineGame(int activityCode, const std::string& areaCode, Callback<StartedStepMine> done) {
    return request(Start_New_Step_Mine_Game, {PGGlobal.PlayerID, areaCode}, Needs(6), done, [=](const Reply& reply) {
        auto number = [&](std::size_t item) { return reply.find<int>(item).value_or(-1); };
        StartedStepMine game{number(1), number(2), number(5), reply.get<PlayerStepMineStairLayoutVo>(3), reply.get<GainedThings>(6)};
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(4));
        data().PlayerActivities.SetEntryCount(activityCode, game.EntryCount);
        return game;
    });
}

int GetStepMineGameAreaID(int activityCode, Callback<std::string> done) {
    return request(Get_Step_Mine_Game_Area_ID, {PGGlobal.PlayerID, activityCode}, Needs(2), done,
                   [](const Reply& reply) { return reply.get<std::string>(1); });
}

int ProcessStepMineCellOpen(int gameID, int coordinate, Callback<OpenedStepMineCell> done) {
    return request(Process_Step_Mine_Cell_Open, {PGGlobal.PlayerID, gameID, coordinate}, Needs(7), done, [](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(3));
        data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(6));
        return OpenedStepMineCell{reply.get<int>(1), reply.get<std::string>(4), reply.get<GainedThings>(2), reply.get<bool>(5)};
    });
}

int ProcessStepMineDownStair(int gameID, int coordinate, Callback<StepMineStair> done) {
    return request(Process_Step_Mine_Down_Stair, {PGGlobal.PlayerID, gameID, coordinate}, Needs(3), done, [](const Reply& reply) {
        return StepMineStair{reply.find<int>(1).value_or(-1), reply.get<PlayerStepMineStairLayoutVo>(2)};
    });
}

int ExitStepMineGame(int gameID, Callback<> done) {
    return request(Exit_Step_Mine_Game, {PGGlobal.PlayerID, gameID}, Needs(1), done, [](const Reply&) {});
}

int RevivalStepMineGame(int gameID, Callback<> done) {
    return request(Revival_Step_Mine_Game, {PGGlobal.PlayerID, gameID}, Needs(1), done, [](const Reply&) {});
}

int ReceiveStepMinePointReward(int activityCode, int point, Callback<GainedThings> done) {
    Values args{PGGlobal.PlayerID, std::to_string(activityCode), point};
    return request(Receive_Step_Mine_Point_Reward, args, Needs(4), done, [=](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
        data().PlayerActivities.SetRewardPointStatus(activityCode, point, int(ENUM_WorldMap_RewardStatus::Obtained));
        data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(3));
        return reply.get<GainedThings>(1);
    });
}

}  // namespace pelagor::DMServerHandler
