// Servers, and whoever else owes the game an answer, work in real time. As long as one of these lives somebody is awaited,
// and whoever plays the game faster slows down.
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
