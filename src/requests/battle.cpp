/*
 * Takes a fight through its requests: entry, start, changes of speed and end. The stage entry is
 * the state they share: a start writes the key from its answer into Validation, and the later
 * requests send that key back, so the start has to be answered first. EndFight applies gains only
 * after a victory, through applyVictory and applyProgress.
 */
#include "requests/battle.h"

#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_goods.h"
#include "data/player_illustrations.h"
#include "data/player_roles.h"
#include "data/player_stuff.h"
#include "data/player_world_map.h"

namespace pelagor::DMServerHandler {

int ValidateStageEntryFight(const StageEntry& entry, Callback<> done) {
    int stage = entry.Stage->ID;
    auto question = ask::EnterStage(stage);
    // -1 means that the stage isn't part of a step mine game; otherwise the question also names
    // the game and the place in it.
    if (entry.StepMineGame != -1) question = ask::EnterStepMineStage(stage, entry.StepMineGame, entry.StepMinePlace);
    return RequestForLatest(question, done, [](Done) {});
}

int StartFight(StageEntryRef entry, int power, Callback<> done) {
    return RequestOnce(ask::StartFight(entry->Stage->ID, power), done, [entry](const StartedFight& fight) {
        entry->Validation = fight.Key;
        Data().UpdatePropertyQuantities(fight.Left);
        Data().PlayerActivities.SetEntryCount(entry->ActivityCode, fight.EntryCount);
    });
}

int StartFightStepMineMonsterStage(StageEntryRef entry, int power, Callback<> done) {
    auto question = ask::StartStepMineFight(entry->StepMineGame, entry->StepMinePlace, power);
    // Only the key is kept here; unlike StartFight, this changes no quantities and no entry count.
    return RequestForLatest(question, done, [entry](const std::string& key) { entry->Validation = key; });
}

int ChangeFightSpeed(const StageEntry& entry, float speed, Callback<int> done) {
    // The speed is held between 0 and 3 before it is sent: 4.5 goes out as 3, and -1 as 0.
    auto question = ask::ChangeFightSpeed(entry.Validation, std::clamp(speed, 0.0f, 3.0f));
    return RequestForLatest(question, done, [](int seconds) { return seconds; });
}

// Marks what has opened, and gives the new areas of the world map, but not those of an activity.
static auto applyProgress(const EndedFight& fight, const StageEntry& entry) -> decltype(FightGains::Areas) {
    constexpr bool areSeen = false;
    // An activity code of -1 stands for the world map itself.
    bool isOnMap = entry.ActivityCode == -1;
    if (isOnMap) {
        auto& map = Data().PlayerWorldMap;
        auto opened = map.ApplyMapAreas(fight.Areas, areSeen);
        map.ApplyStages(fight.Stages);
        map.RefreshAreaStarRewards(entry.Stage->NodeIndex);
        return opened;
    }

    // If the activity isn't found, its areas and stages are passed over and the rest of the
    // victory still counts.
    if (auto activity = Data().PlayerActivities.GetActivity(entry.ActivityCode)) {
        activity->ApplyMapAreas(fight.Areas, areSeen);
        activity->ApplyStages(fight.Stages);
    }
    return {};
}

static FightGains applyVictory(const EndedFight& fight, const StageEntry& entry) {
    Data().UpdateEntities(fight.Entities);
    Data().PlayerTemporaryBag.UpdateTempGoods(fight.TemporaryBag);
    if (fight.Player) Data().PlayerStuff.ApplyPlayerPoint(*fight.Player);
    Data().PlayerSoldiers.ApplySoldierPoints(fight.Soldiers);

    // The stars are raised before applyProgress, so its refresh of the area's star rewards comes
    // after the new count is in place.
    entry.Stage->RaiseStarCount(fight.Stars);
    auto openedAreas = applyProgress(fight, entry);
    if (fight.LineReward) Data().PlayerWorldMap.ApplyLineReward(*fight.LineReward);

    Data().PlayerIllus.AddChapters(fight.Chapters);
    if (fight.Quantities) Data().UpdatePropertyQuantities(*fight.Quantities);
    return {fight.Stars, fight.Things, fight.Player, fight.Soldiers, openedAreas};
}

int EndFight(StageEntryRef entry, const FoughtStage& fought, Callback<FightGains> done) {
    auto question = ask::EndFight(entry->Validation, fought.Victory, fought.GameTime, fought.DeathsCount,
                                  fought.DispatchedCount);
    return RequestOnce(question, done, [entry, isVictory = fought.Victory](const EndedFight& fight) {
        // Set after a defeat as well; -1 says that the answer had no value.
        entry->StepMineHP = fight.StepMineHP.value_or(-1);
        entry->LastLayerEnd = fight.LastLayerEnd == true;
        // A defeat gives empty gains, and nothing else from the answer reaches the player's data.
        return isVictory ? applyVictory(fight, *entry) : FightGains();
    });
}

}  // namespace pelagor::DMServerHandler
