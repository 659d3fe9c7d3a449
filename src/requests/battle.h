// What surrounds a fight: entering a stage, beginning it, its speed, and what its end gives.
#pragma once
#include "requests/request.h"

#include <memory>

namespace pelagor {

class Data_WorldMap_Area;
class Data_WorldMap_Stage;

namespace DMServerHandler {

// The stage that the player fights on: from the door to the result.
struct StageEntry {
    std::shared_ptr<Data_WorldMap_Stage> Stage;
    int ActivityCategory = -1, ActivityCode = -1;  // none: a stage of the world map
    int StepMineGame = -1, StepMinePlace = -1;     // where in the attic its monster lies
    std::string Validation;                        // the key with which the fight can be ended, once it has begun
    int StepMineHP = -1;                           // after the fight; -1: as before
    bool LastLayerEnd = false;
};
using StageEntryRef = std::shared_ptr<StageEntry>;

int ValidateStageEntryFight(const StageEntry& entry, Callback<> done);

// StartFight() is refused, with -1, while the last one waits for its answer.
int StartFight(StageEntryRef entry, int power, Callback<> done);
int StartFightStepMineMonsterStage(StageEntryRef entry, int power, Callback<> done);

// `done` hears how many seconds the fight has lasted, as the server counts them; 0 when it doesn't say.
int ChangeFightSpeed(const StageEntry& entry, float speed, Callback<int> done);

struct FoughtStage {
    bool Victory = false;
    int GameTime = 0, DeathsCount = 0, DispatchedCount = 0;
};
struct FightGains {
    int Stars = 0;
    GainedThings Things;
    std::optional<GainPlayerPointVo> Player;
    std::vector<GainSoldierPointVo> Soldiers;
    std::vector<std::shared_ptr<Data_WorldMap_Area>> Areas;  // that have opened
};
int EndFight(StageEntryRef entry, const FoughtStage& fight, Callback<FightGains> done);  // refused like StartFight

}  // namespace DMServerHandler
}  // namespace pelagor
