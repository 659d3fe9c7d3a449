#include "requests/battle.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_goods.h"
#include "data/player_illustrations.h"
#include "data/player_roles.h"
#include "data/player_stuff.h"
#include "data/player_world_map.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

static std::shared_ptr<Data_WorldMap_Stage> stageEntered;
static bool isStarting = false, isEnding = false;
constexpr auto stillAwaited = "the last one has no answer yet";

static void entered(const Reply&) {
    if (!stageEntered) return;
    PGGlobal.StageWaveAssemblyName = stageEntered->AssemblyCode;
    PGGlobal.StageWaveAssembly_SceneName = stageEntered->SceneCode;
}

int ValidateStageEntryFight(std::shared_ptr<Data_WorldMap_Stage> stage, Callback<> done) {
    stageEntered = std::move(stage);
    return request(validate_stage_entry_fight, {PGGlobal.PlayerID, stageEntered->ID}, Needs(1), done, entered);
}

int ValidateActivityStageEntryFight(std::shared_ptr<Data_WorldMap_Stage> stage, int game_id, int coordinate, Callback<> done) {
    stageEntered = std::move(stage);
    return request(validate_stage_entry_fight, {PGGlobal.PlayerID, stageEntered->ID, game_id, coordinate}, Needs(1), done, entered);
}

int StartFight(int stageID, int power, int activityCode, Callback<> done) {
    if (std::exchange(isStarting, true)) {
        auto refused = always([done](const Reply& reply) { done(reply.status()); });
        return refuseRequest(Start_Fight, stillAwaited, refused);
    }
    return SendRequest(Start_Fight, {PGGlobal.PlayerID, stageID, power}, always([activityCode, done](const Reply& reply) {
        if (reply.has(2)) {
            PGGlobal.StageEntryValidation = reply.get<std::string>(1);
            data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(3));
            int entries = reply.find<int>(2).value_or(-1);
            auto activity = activityCode == -1 || entries == -1 ? nullptr : data().PlayerActivities.GetActivity(activityCode);
            if (activity) activity->Record_EntryCount = entries;
        }
        isStarting = false;
        done({reply.has(2), reply.status().ResultCode});
    }));
}

int StartFightStepMineMonsterStage(int gameID, int position, int power, Callback<> done) {
    return request(Start_Fight_Step_Mine_Monster_Stage, {PGGlobal.PlayerID, gameID, position, power}, Needs(2), done,
                   [](const Reply& reply) { PGGlobal.StageEntryValidation = reply.get<std::string>(1); });
}

int ChangeFightSpeed(float speed, Callback<int> done) {
    return request(On_fight_change_speed, {PGGlobal.PlayerID, PGGlobal.StageEntryValidation, std::clamp(speed, 0.0f, 3.0f)}, Needs(1), done,
                   [](const Reply& reply) { return reply.get<int>(1); });
}

// What the player has won. Areas of an activity are its own.
static void applyVictory(const Reply& reply, int activityCode, FightGains& gains) {
    gains.Things = reply.get<std::vector<GainPropertyVo>>(1);
    data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
    data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(3));
    gains.Player = reply.find<GainPlayerPointVo>(4);
    if (gains.Player) data().PlayerStuff.ApplyPlayerPoint(*gains.Player);
    gains.Soldiers = reply.get<std::vector<GainSoldierPointVo>>(5);
    data().PlayerSoldiers.ApplySoldierPoints(gains.Soldiers);
    gains.Stars = reply.get<int>(6);
    if (stageEntered) stageEntered->RaiseStarCount(gains.Stars);

    auto areas = reply.get<std::vector<PlayerMapArea>>(7);
    auto stages = reply.get<std::vector<PlayerStageVo>>(8);
    if (activityCode == -1) {
        auto& map = data().PlayerWorldMap;
        gains.Areas = map.ApplyMapAreas(areas, false);
        map.ApplyStages(stages);
        if (stageEntered) map.RefreshAreaStarRewards(stageEntered->NodeIndex);
    } else if (auto activity = data().PlayerActivities.GetActivity(activityCode)) {
        activity->ApplyMapAreas(areas, false);
        activity->ApplyStages(stages);
    }
    if (auto line = reply.find<PlayerLineRewardReceiveVO>(10)) data().PlayerWorldMap.ApplyLineReward(*line);
    data().PlayerIllus.AddChapters(reply.get<std::vector<PlayerAtlasSectionVo>>(11));
    data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(13));
}

int EndFight(const FoughtStage& fight, Callback<FightGains> done) {
    if (std::exchange(isEnding, true)) {
        auto refused = always([done](const Reply& reply) { done(reply.status(), {}); });
        return refuseRequest(End_Fight, stillAwaited, refused);
    }
    Values args{PGGlobal.PlayerID, PGGlobal.StageEntryValidation, fight.Victory, fight.GameTime, fight.DeathsCount, fight.DispatchedCount};
    return SendRequest(End_Fight, args, always([fight, done](const Reply& reply) {
        FightGains gains;
        bool isComplete = reply.has(12);
        if (isComplete) {
            if (fight.Victory) applyVictory(reply, fight.ActivityCode, gains);
            gains.StepMineHP = reply.get<int>(12);
            gains.LastLayerEnd = reply.get<bool>(14);
        }
        if (isComplete) stageEntered = nullptr;  // or else somebody may ask again
        isEnding = false;
        done({isComplete, reply.status().ResultCode}, gains);
    }));
}

}  // namespace pelagor::DMServerHandler
