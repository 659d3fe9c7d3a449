// A go through the attic: plank by plank, floor by floor. Its fights are in battle.h, its second chance is a film.
#pragma once
#include "requests/request.h"

#include <string>

namespace pelagor::DMServerHandler {

int StartNewStepMineGame(int activityCode, const std::string& areaCode, Callback<StartedStepMine> done);
int GetStepMineGameAreaID(int activityCode, Callback<std::string> done);  // where a go waits: "0" for none
int ProcessStepMineCellOpen(int gameID, int coordinate, Callback<OpenedStepMineCell> done);
int ProcessStepMineDownStair(int gameID, int coordinate, Callback<StepMineStair> done);

int ExitStepMineGame(int gameID, Callback<> done);
int RevivalStepMineGame(int gameID, Callback<> done);
int ReceiveStepMinePointReward(int activityCode, int point, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
