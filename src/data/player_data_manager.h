// What the managers of the player's things have in common: each asks the server for its part of them.
#pragma once
#include "data/round.h"

#include <memory>

namespace pelagor {

class PlayerDataManagerBase : public Living {
public:
    void Load(Round::Ended done);  // everything anew
    bool IsLoaded() const { return loaded_; }
    void Forget();  // another player comes

protected:
    virtual void Request() = 0;
    virtual void Clear() = 0;  // nothing of the player's may stay

    // The handler for a request of the open round. `take` says whether the answer was good; if it throws, it wasn't.
    ReplyHandler Answer(Delegate<bool(const Reply&)> take);
    // Opens a round for what is asked between two loads. False when one is open already: `done` then hears of its end.
    bool BeginMore(Round::Ended done);

private:
    std::unique_ptr<Round> round_;
    bool loaded_ = false;
};

}  // namespace pelagor
