// The way into activities, and how long players stand in the storm.
#pragma once
#include "servers/call.h"

namespace pelagor {

class Data_Activity;
class Data_Activity_Area;
class Data_WorldMap_Stage;
struct Visit;

// What entering through this stage takes: free turns come before tickets. Refused while the activity or the area is
// closed, and when the player has neither turns nor tickets.
EntryCost costToEnter(Call& call, const Data_Activity& activity, const Data_Activity_Area& area,
                      const Data_WorldMap_Stage* entry);
std::vector<PropertyQtyVo> payEntry(Player& player, const EntryCost& cost);
void forgetUnheardOf(Call& call);  // takes back the last fight, and its cost, if the game never heard that it may begin
int& turnsTaken(Player& player, int activity);

void standInStorm(Call& call, int seconds);
SurvivalRanks tellRanks(Call& call, const std::string& activity);
void sendStormPrizes(Visit& visit);  // for weeks that are over

}  // namespace pelagor
