// Several things that are waited for together. When the last one has ended, the round tells once whether all went well.
//
//     round.emplace(bind(this, &Store::OnLoaded));
//     auto goods = round->Expect(), prices = round->Expect();  // all of them before the first one can end
//
// A new round takes the place of one that is still open: what the old one's parts still report is then ignored.
#pragma once
#include "net/request_sender.h"

namespace pelagor {

class Round : public Living {
public:
    using Ended = Delegate<void(DMServerResultStatus)>;

    explicit Round(Ended whoWaits) { Join(std::move(whoWaits)); }
    void Join(Ended whoElseWaits) { ended_ += std::move(whoElseWaits); }

    Ended Expect() {
        ++expected_;
        return bind(this, &Round::take);
    }
    bool IsOpen() const { return done_ < expected_; }
    void GiveUp() {
        if (!IsOpen()) return;
        done_ = expected_;
        ended_({});
    }
    float Progress() const { return expected_ ? float(done_) / float(expected_) : 0; }

private:
    void take(DMServerResultStatus status) {
        if (!status.Success) status_ = status;
        if (++done_ == expected_) ended_(status_);  // which may begin the next round: this one is gone then
    }

    Event<DMServerResultStatus> ended_;
    DMServerResultStatus status_{true, -1};  // the latest failure, if there is one
    int expected_ = 0, done_ = 0;
};

}  // namespace pelagor
