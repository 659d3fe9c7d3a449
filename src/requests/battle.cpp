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

int ValidateStageEntryFight(const StageEntry& entry, Callback<> done) {
    Values args{PGGlobal.PlayerID, entry.Stage->ID};
    if (entry.StepMineGame != -1) args.insert(args.end(), {entry.StepMineGame, entry.StepMinePlace});
    return request(validate_stage_entry_fight, args, Needs(1), done, [](const Reply&) {});
}

int StartFight(StageEntryRef entry, int power, Callback<> done) {
    Values args{PGGlobal.PlayerID, entry->Stage->ID, power};
    return requestOnce(Start_Fight, args, Needs(2), done, [entry](const Reply& reply) {
        entry->Validation = reply.get<std::string>(1);
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(3));
        data().PlayerActivities.SetEntryCount(entry->ActivityCode, reply.find<int>(2).value_or(-1));
    });
}

int StartFightStepMineMonsterStage(StageEntryRef entry, int power, Callback<> done) {
    Values args{PGGlobal.PlayerID, entry->StepMineGame, entry->StepMinePlace, power};
    return request(Start_Fight_Step_Mine_Monster_Stage, args, Needs(2), done,
                   [entry](const Reply& reply) { entry->Validation = reply.get<std::string>(1); });
}

int ChangeFightSpeed(const StageEntry& entry, float speed, Callback<int> done) {
    return request(On_fight_change_speed, {PGGlobal.PlayerID, entry.Validation, std::clamp(speed, 0.0f, 3.0f)}, Needs(1), done,
                   [](const Reply& reply) { return reply.get<int>(1); });
}

// What the player has won. Areas of an activity are its own.
static FightGains applyVictory(const Reply& reply, const StageEntry& entry) {
    FightGains gains;
    gains.Things = reply.get<GainedThings>(FightEnd::Things);
    data().UpdateEntities(reply.get<std::vector<EntityVo>>(FightEnd::Entities));
    data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(FightEnd::TemporaryBag));
    gains.Player = reply.find<GainPlayerPointVo>(FightEnd::PlayerPoint);
    if (gains.Player) data().PlayerStuff.ApplyPlayerPoint(*gains.Player);
    gains.Soldiers = reply.get<std::vector<GainSoldierPointVo>>(FightEnd::SoldierPoints);
    data().PlayerSoldiers.ApplySoldierPoints(gains.Soldiers);
    gains.Stars = reply.get<int>(FightEnd::Stars);
    entry.Stage->RaiseStarCount(gains.Stars);

    auto areas = reply.get<std::vector<PlayerMapArea>>(FightEnd::Areas);
    auto stages = reply.get<std::vector<PlayerStageVo>>(FightEnd::Stages);
    if (entry.ActivityCode == -1) {
        auto& map = data().PlayerWorldMap;
        gains.Areas = map.ApplyMapAreas(areas, false);
        map.ApplyStages(stages);
        map.RefreshAreaStarRewards(entry.Stage->NodeIndex);
    } else if (auto activity = data().PlayerActivities.GetActivity(entry.ActivityCode)) {
        activity->ApplyMapAreas(areas, false);
        activity->ApplyStages(stages);
    }
    if (auto line = reply.find<PlayerLineRewardReceiveVO>(FightEnd::LineReward)) data().PlayerWorldMap.ApplyLineReward(*line);
    data().PlayerIllus.AddChapters(reply.get<std::vector<PlayerAtlasSectionVo>>(FightEnd::Chapters));
    data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(FightEnd::Quantities));
    return gains;
}

int EndFight(StageEntryRef entry, const FoughtStage& fight, Callback<FightGains> done) {
    Values args{PGGlobal.PlayerID, entry->Validation, fight.Victory, fight.GameTime, fight.DeathsCount, fight.DispatchedCount};
    return requestOnce(End_Fight, args, Needs(12), done, [entry, isVictory = fight.Victory](const Reply& reply) {
        entry->StepMineHP = reply.find<int>(FightEnd::StepMineHP).value_or(-1);
        entry->LastLayerEnd = reply.get<bool>(FightEnd::LastLayerEnd);
        return isVictory ? applyVictory(reply, *entry) : FightGains();
    });
}

}  // namespace pelagor::DMServerHandler
