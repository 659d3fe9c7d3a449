// What fights, films and new weeks have to do with the attic. All else there is asked for by its own operations.
#pragma once
#include "servers/call.h"

namespace pelagor {

struct Visit;

// A film gives new strength, but only to players who have none left. All others are refused.
void mustLackStrength(const Player& player, int game);
void giveStrength(Player& player, Rules& rules);

void mustAwaitFight(Call& call, int game, int plank);  // refused when that monster has had its fight
void forgetFight(Player& player, int plank);           // as if it had never begun
EndedFight endAtticFight(Player& player, Rules& rules, bool isVictory, int seconds);

void sendForgottenPrizes(Visit& visit);  // for the week that has ended; the points begin anew

}  // namespace pelagor
