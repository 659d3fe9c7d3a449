// What a player is in the middle of. It counts once: whoever asks again how it ended gets the same answer.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "net/codes.h"
#include "net/records.h"
#include "net/value.h"

#include <map>

namespace pelagor {

class Asked;

struct EntryCost {
    std::vector<Data_NeedThings> Things;
    int FreeTurnOf = 0;  // an activity
};

struct Fight {
    std::string Key;                     // of who may end it
    int Stage = 0;
    double Begun = 0;                    // by the clock that nobody sets
    std::optional<EntryCost> Cost;       // until somebody shows the key: a begin that was never heard of costs nothing
    Values Answer;                       // once it has ended
    int Plank = -1;                      // under which its monster was, in the attic
};

using EndedFight = std::map<FightEnd::Item, Value>;  // what there is to tell of it

struct Film {
    std::string Key;
    int Code = 0;
    Values Answer;
};

struct Gains {
    GainedThings Things;                        // as the player reads them
    std::vector<EntityVo> Entities;             // what the player has now
    std::vector<TempBagEntityVo> TemporaryBag;  // what found no room
};

struct Delivery {  // of what was paid with money
    Gains Gained;
    int Offer = 0;
};

struct AtticStep {
    Values (*Take)(Asked&) = nullptr;
    int First = 0, Second = 0;  // what was asked for
    Values Answer;
};

}  // namespace pelagor
