// What players find when they come: what begins anew each day or week, and what they still lack. All of it happens at
// the sign-in; whoever plays past five in the morning is asked to sign in anew. To add something, add a row in day.cpp.
#pragma once
#include "servers/call.h"

namespace pelagor {

struct Visit {
    Player& player;
    World& world;
    DateTime now;
    int days;  // since the last visit, as the game counts them
};

void beginVisit(Call& call);
int weekOf(DateTime time, Rules& rules);  // a number that grows by one on Mondays, at five in the morning

void welcomeWhoWaits(Visit& visit);  // heroes and tricks whom nobody has taken out of the backpack

}  // namespace pelagor
