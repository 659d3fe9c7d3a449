// The player's name and the accounts that the player is bound to.
#pragma once
#include "requests/request.h"

#include <string>
#include <vector>

namespace pelagor::DMServerHandler {

void SetBoundAccounts(const std::vector<GameAccountType>& types);

int UpdatePlayerName(const std::string& playerName, Callback<> done);
int BindingSocial2Change(GameAccountType newSocialType, const std::string& newSocialId, const std::string& pass,
                         Callback<> done);

}  // namespace pelagor::DMServerHandler
