// Work for the main thread: what other threads hand over, and what is due after a while of real time.
//
// It runs at one fixed point of the frame, in the order of its arrival. Tests move the time themselves.
#pragma once
#include "base/delegate.h"

#include <functional>

namespace pelagor {

void post(std::function<void()> work);  // from any thread

// A call that after() has planned. It is made also when the Appointment isn't kept; cancel() calls it off.
class Appointment {
public:
    Appointment() = default;
    explicit Appointment(unsigned long long id) : id_(id) {}
    void cancel();
    bool pending() const;

private:
    unsigned long long id_ = 0;
};
Appointment after(double milliseconds, Delegate<void()> then);

// Asks at once, and then at intervals, until the answer is yes. When it is yes at once, `then` runs inside the call.
void pollUntil(double milliseconds, Delegate<bool()> condition, Delegate<void()> then);

void runPosted(double seconds);  // once a frame: so much real time has passed since the last one
void forgetPosted();             // between tests, and when the game ends

}  // namespace pelagor
