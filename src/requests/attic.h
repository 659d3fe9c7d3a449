// A go through the attic: plank by plank, floor by floor. Its fights are in battle.h, its second chance is a film.
#pragma once
#include "requests/request.h"

#include <string>

namespace pelagor::DMServerHandler {

struct StartedStepMine {
    int GameID = -1, EntryCount = -1, HP = -1;
    PlayerStepMineStairLayoutVo Layout;
    GainedThings Finds;  // of a go that has waited
};
int StartNewStepMineGame(int activityCode, const std::string& areaCode, Callback<StartedStepMine> done);
int GetStepMineGameAreaID(int activityCode, Callback<std::string> done);  // where a go waits: "0" for none

struct OpenedStepMineCell {
    int HP = 0;
    std::string Found;  // its code
    GainedThings Gains;
    bool LastLayerEnd = false;
};
int ProcessStepMineCellOpen(int gameID, int coordinate, Callback<OpenedStepMineCell> done);

struct StepMineStair {
    int HP = -1;
    PlayerStepMineStairLayoutVo Layout;
};
int ProcessStepMineDownStair(int gameID, int coordinate, Callback<StepMineStair> done);

int ExitStepMineGame(int gameID, Callback<> done);
int RevivalStepMineGame(int gameID, Callback<> done);
int ReceiveStepMinePointReward(int activityCode, int point, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
