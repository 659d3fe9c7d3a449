// What a player is in the middle of. It counts once: whoever asks again how it ended gets the same answer.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "net/questions.h"

namespace pelagor {

struct EntryCost {
    std::vector<Data_NeedThings> Things;
    int FreeTurnOf = 0;  // an activity
};

struct Fight {
    std::string Key;                     // of who may end it
    int Stage = 0;
    double Begun = 0;                    // by the clock that nobody sets
    std::optional<EntryCost> Cost;       // until somebody shows the key: a begin that was never heard of costs nothing
    std::optional<EndedFight> Answer;    // once it has ended
    int Plank = -1;                      // under which its monster was, in the attic
};

struct Film {
    std::string Key;
    int Code = 0;
    std::optional<SeenFilm> Answer;
};

struct Delivery {  // of what was paid with money
    Gains Gained;
    int Offer = 0;
};

struct AtticStep {
    OperationCode Code{};
    int First = 0, Second = 0;  // what was asked for
    Values Answer;
};

}  // namespace pelagor
