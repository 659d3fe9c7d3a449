/*
 * Runs a routine as a stack of coroutine handles, the outermost at the front and the one to resume
 * at the back. The stage calls advance() once due() agrees; that runs until wait() has set a new
 * condition, or until end() frees the frames and passes the outcome to the routines in waiting_.
 */
#include "engine/objects/routine.h"

#include "base/log.h"
#include "engine/objects/object.h"
#include "engine/objects/stage.h"

namespace pelagor {

Running::Running(Routine routine, Component& owner) : owner_(&owner), stack_{std::exchange(routine.handle_, {})} {}

// Destroying the front frame is enough, as each awaiting frame owns the one it awaits.
Running::~Running() { if (!stack_.empty()) stack_.front().destroy(); }

// A routine that stops itself is still executing, so its frame can't be freed here; advance() ends
// it once control is back.
void Running::stop() {
    stopped_ = true;
    if (!inside_) end(false);
}

void Running::end(bool finished) {
    if (std::exchange(over_, true)) return;
    endLife();
    // Both lists are emptied first, so that whatever the destroyed frames call finds nothing left
    // to end twice.
    auto waiting = std::exchange(waiting_, {});
    auto frames = std::exchange(stack_, {});
    if (!frames.empty()) frames.front().destroy();

    for (auto& other : waiting) {
        if (other && finished) other->advance();
        else if (other) other->stop();
    }
}

bool Running::runToNextWait() {
    for (;;) {
        // A depth that grows from 1 to 2 means an inner routine was pushed. When that one is done,
        // the pop lets the outer one go on in the same call.
        auto depth = stack_.size();
        auto top = stack_.back();
        top.promise().running = this;
        top.resume();

        if (stack_.size() > depth) continue;  // it awaits another routine, which starts at once
        if (!top.done()) return false;        // it waits for time to pass
        if (depth == 1) return true;
        stack_.pop_back();                    // the awaiting one owns and frees it
    }
}

void Running::advance() {
    bool finished = false;
    inside_ = true;
    try {
        finished = runToNextWait();
    } catch (...) {
        logCaught((owner_->object()->name() + ": routine").c_str());
        stopped_ = true;
    }
    inside_ = false;
    if (finished || stopped_) end(finished);
}

void Running::wait(Wait wait) {
    wait_ = wait;
    begun_ = stage().turn();
    double now = wait.kind == Wait::RealTime ? stage().realTime() : stage().gameTime();
    until_ = wait.seconds + now;
}

bool Running::due(Wait::Kind phase) const {
    if (over_ || inside_ || begun_ == stage().turn()) return false;  // no wait ends in the turn that began it
    if (phase == Wait::EndOfFrame) return wait_.kind == phase;

    switch (wait_.kind) {
        case Wait::Frame: return true;
        case Wait::GameTime: return stage().gameTime() >= until_;
        case Wait::RealTime: return stage().realTime() >= until_;
        default: return false;
    }
}

}  // namespace pelagor
