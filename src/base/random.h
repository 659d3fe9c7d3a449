// Chance, seedable so that tests repeat it.
#pragma once
#include <cstdint>
#include <iterator>
#include <random>
#include <string>
#include <utility>

namespace pelagor {

class Random {
public:
    explicit Random(std::uint64_t seed = std::random_device()()) : engine_(seed) {}

    int below(int from, int to) {  // to is left out
        return to <= from ? from : from + int(engine_() % std::uint64_t(std::int64_t(to) - from));
    }
    float between(float from, float to) {  // both ends count
        return from + (to - from) * float(engine_() >> 40) / float((1 << 24) - 1);
    }
    bool flip() { return engine_() >> 63; }
    template <class List> void Shuffle(List& list) {  // all orders are equally likely
        for (int i = int(std::size(list)); i > 1; --i) {
            auto last = std::size_t(i) - 1, other = std::size_t(below(0, i));
            std::swap(list[last], list[other]);
        }
    }
    std::string RandomString(int length);  // letters and digits; for names, not for secrets
    Random fork() { return Random(engine_()); }  // another one, whose draws don't change this one's

private:
    std::mt19937_64 engine_;
};

Random& chance();  // the game's own, one a thread

}  // namespace pelagor
