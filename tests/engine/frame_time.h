// How long frames take, whatever else the machine does meanwhile.
//
//     longest = std::max(longest, timeOf([&] { stage().step(0.03f); }));
//     …
//     EXPECT_LT(longest, smoothFrame);
#pragma once
#include <ctime>
#include <limits>

namespace pelagor {

// The seconds that this thread itself works. Other threads, which unpack sounds or save a picture of an earlier test,
// don't count.
double timeOf(const auto& frame) {
    auto worked = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    double begin = worked();
    frame();
    return worked() - begin;
}

#ifdef __SANITIZE_ADDRESS__
constexpr double smoothFrame = std::numeric_limits<double>::infinity();  // checks of memory take their time
#else
constexpr double smoothFrame = 1 / 30.0;  // a busy machine works only half as fast as one that is alone with its game
#endif

}  // namespace pelagor
