// Films that are watched for a reward.
#pragma once
#include "requests/request.h"

#include <string>

namespace pelagor::DMServerHandler {

// `done` hears the key to the reward. `stepmineGameID` is 0 for films that don't help in the attic.
int InitPlayAds(int code, int stepmineGameID, Callback<std::string> done);
int FinishPlayAds(const std::string& key, int stepmineGameID, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
