// Splits a piece of work among the processor's cores, and returns when all of it is done.
#pragma once
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace pelagor {

void inParallel(int parts, const auto& work) {
    std::atomic<int> next = 0;
    auto help = [&] {
        for (int part = next++; part < parts; part = next++) work(part);
    };
    std::vector<std::jthread> helpers;
    int cores = std::clamp(int(std::thread::hardware_concurrency()), 1, 4);
    while (int(helpers.size()) < cores - 1) helpers.emplace_back(help);
    help();
}

}  // namespace pelagor
