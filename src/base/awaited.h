// Held by whatever waits for others: a server's answer, or a thread that reads tables. These take real time, so scripts
// that run the game faster than that slow down while there are any.
#pragma once
#include <atomic>

namespace pelagor {

class Awaited {
public:
    Awaited() { ++all_; }
    Awaited(const Awaited&) : Awaited() {}
    Awaited& operator=(const Awaited&) = default;
    ~Awaited() { --all_; }
    static bool anybody() { return all_ > 0; }

private:
    static inline std::atomic<int> all_ = 0;
};

}  // namespace pelagor
