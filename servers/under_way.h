// What a player is in the middle of. It counts once: whoever asks again how it ended gets the same answer.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "net/questions.h"

namespace pelagor {

struct EntryCost {
    std::vector<Data_NeedThings> things;
    int freeTurnOf = 0;  // an activity
};

struct Fight {
    std::string key;                   // with which the fight is ended
    int stage = 0;
    double begun = 0;                  // by the clock that nobody sets
    std::optional<EntryCost> cost;     // until somebody shows the key: a fight that never began costs nothing
    std::optional<EndedFight> answer;  // once it has ended
    int plank = -1;                    // under which its monster was, in the attic

    bool isInAttic() const { return plank != -1; }
};

struct Film {
    std::string key;
    int code = 0;
    std::optional<SeenFilm> answer;
};

struct Delivery {  // of what was paid with money
    Gains gained;
    int offer = 0;
};

struct AtticStep {
    OperationCode operation{};
    int first = 0, second = 0;  // what was asked for
    Values answer;
};

}  // namespace pelagor
