// Whatever has levels that are paid for: towers, tricks, buildings and ideas.
#pragma once
#include "servers/call.h"

namespace pelagor {

void setNumbers(Rules& rules, EntityVo& thing);  // a trick's or building's, as the tables have them at its level
std::vector<EntityVo> addIdeas(Player& player, Rules& rules);  // those that the player hasn't got yet, at level 0

}  // namespace pelagor
