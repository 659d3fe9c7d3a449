// Films that are watched for a reward.
#pragma once
#include "requests/request.h"

#include <string>

namespace pelagor::DMServerHandler {

// Answers with the key to the reward. The attic's game is 0 for all other films.
int InitPlayAds(int code, int stepmineGameID, Callback<std::string> done);
int FinishPlayAds(const std::string& key, int stepmineGameID, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
