/*
 * Runs the requests of a manager in rounds that end once for all who wait. Load opens a round and
 * calls Request, whose handlers come from Answer and report back to that round. A round must
 * therefore be open before Answer is called. Only rounds opened by Load set loaded_; those of
 * BeginMore leave it alone.
 */
#include "data/player_data_manager.h"

#include "base/log.h"

namespace pelagor {

void PlayerDataManagerBase::Load(Round::Ended done) {
    auto before = std::move(round_);
    round_ = std::make_unique<Round>(bind(this, [this](DMServerResultStatus status) { loaded_ = status.Success; }));
    round_->Join(std::move(done));

    loaded_ = false;
    Request();
    if (before) before->GiveUp();  // last: a listener may ask again, and then joins the new round
}

void PlayerDataManagerBase::Forget() {
    round_.reset();
    loaded_ = false;
    Clear();
}

bool PlayerDataManagerBase::BeginMore(Round::Ended done) {
    if (round_ && round_->IsOpen()) {
        round_->Join(std::move(done));
        return false;
    }

    round_ = std::make_unique<Round>(std::move(done));
    return true;
}

ReplyHandler PlayerDataManagerBase::Answer(Delegate<bool(const Reply&)> take) {
    auto ended = round_->Expect();
    // Shared, so that copies of the handler also count as one.
    auto isOpen = std::make_shared<bool>(true);

    return bind(&*round_, [take, ended, isOpen](const Reply& reply) {
        if (!std::exchange(*isOpen, false)) return;  // once is enough

        // Stays false if take throws, and the round still hears of the end.
        bool good = false;
        guarded("player's data", [&] { good = take(reply); });
        // Reported only after take has returned, so take may itself call Answer for a further
        // request while this one still counts as open.
        ended({good, reply.Status().ResultCode});
    });
}

}  // namespace pelagor
