// Code that waits for a server's answer, or for a thread that reads tables, holds an Awaited meanwhile. Such waits take
// real time, so scripts that run the game faster slow down while there are any.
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
