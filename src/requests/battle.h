// What surrounds a fight: entering a stage, beginning it, its speed, and what its end gives.
#pragma once
#include "requests/request.h"

#include <memory>

namespace pelagor {

class Data_WorldMap_Area;
class Data_WorldMap_Stage;

namespace DMServerHandler {

// The stage is remembered until its fight has ended. In a mine of steps it stands at a place of a game.
int ValidateStageEntryFight(std::shared_ptr<Data_WorldMap_Stage> stage, Callback<> done);
int ValidateActivityStageEntryFight(std::shared_ptr<Data_WorldMap_Stage> stage, int game_id, int coordinate, Callback<> done);

// Refused, with -1, while the last one still waits for its answer.
int StartFight(int stageID, int power, int activityCode, Callback<> done);
int StartFightStepMineMonsterStage(int gameID, int position, int power, Callback<> done);

int ChangeFightSpeed(float speed, Callback<int> done);  // hears the fight's seconds as the server counts them; 0: it doesn't say

struct FoughtStage {
    bool Victory = false;
    int GameTime = 0, DeathsCount = 0, DispatchedCount = 0, ActivityCode = -1;
};
struct FightGains {
    int Stars = 0;
    std::vector<GainPropertyVo> Things;
    std::optional<GainPlayerPointVo> Player;
    std::vector<GainSoldierPointVo> Soldiers;
    std::vector<std::shared_ptr<Data_WorldMap_Area>> Areas;  // that have opened
    int StepMineHP = 0;
    bool LastLayerEnd = false;
};
int EndFight(const FoughtStage& fight, Callback<FightGains> done);  // -1 as above

}  // namespace DMServerHandler
}  // namespace pelagor
