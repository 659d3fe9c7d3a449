/*
 * Keeps two queues that runPosted() works through once a frame: posted works first, then the
 * appointments that are due. The mutex is there for post(), which other threads call; after(),
 * cancel() and pending() go without it and belong to the main thread.
 */
#include "base/main_thread.h"

#include "base/log.h"

#include <algorithm>
#include <mutex>
#include <vector>

namespace pelagor {

namespace {

struct Due { unsigned long long id; double time; Delegate<void()> then; };

std::mutex& lock() {
    static auto& mutex = *new std::mutex;  // workers may still post while the statics go
    return mutex;
}
std::vector<std::function<void()>>& posted() {
    static auto& works = *new std::vector<std::function<void()>>;
    return works;
}
std::vector<Due>& appointments() {
    static auto& all = *new std::vector<Due>;
    return all;
}
double now = 0;

auto find(unsigned long long id) { return std::ranges::find(appointments(), id, &Due::id); }

}  // namespace

void post(std::function<void()> work) {
    std::lock_guard guard(lock());
    posted().push_back(std::move(work));
}

Appointment after(double milliseconds, Delegate<void()> then) {
    // The first id is 1, so a default Appointment with its 0 is never pending.
    static unsigned long long last = 0;
    appointments().push_back({++last, now + milliseconds / 1000, std::move(then)});
    return Appointment(last);
}

void Appointment::cancel() {
    auto at = find(id_);
    if (at != appointments().end()) appointments().erase(at);
}
bool Appointment::pending() const { return find(id_) != appointments().end(); }

void pollUntil(double milliseconds, Delegate<bool()> condition, Delegate<void()> then) {
    if (!condition) return;  // its target has ended
    if (condition()) return then();
    after(milliseconds, always([=] { pollUntil(milliseconds, condition, then); }));
}

void runPosted(double seconds) {
    now += seconds;
    std::vector<std::function<void()>> works;
    {
        std::lock_guard guard(lock());
        // Taken out under the lock and run without it, so a work may call post() itself; what it
        // posts waits for the next frame.
        works.swap(posted());
    }
    for (auto& work : works) guarded("posted work", work);

    // Stable, so that calls due at the same time run in the order in which they were planned.
    std::ranges::stable_sort(appointments(), {}, &Due::time);
    std::vector<unsigned long long> due;  // by id: one of them may call off another
    for (auto& appointment : appointments())
        if (appointment.time <= now) due.push_back(appointment.id);

    for (auto id : due) {
        auto at = find(id);
        if (at == appointments().end()) continue;
        // Moved out and erased before the call, which may plan or cancel others and so shift the
        // vector under `at`.
        auto then = std::move(at->then);
        appointments().erase(at);
        guarded("appointment", [&] { then(); });
    }
}

void forgetPosted() {
    std::lock_guard guard(lock());
    posted().clear();
    appointments().clear();
}

}  // namespace pelagor
