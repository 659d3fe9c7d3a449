// One frame of a battle, without a picture.
#include "bench/battle/crowd.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

static void StepBattle(benchmark::State& state) {
    TimedViews views;
    Crowd crowd(views, "Reef", int(state.range(0)));
    // Two seconds of battle pass untimed, so that the measured frames don't start with an
    // untouched crowd.
    for (int i = 0; i < 120; ++i) StepBattle(crowd.battle, 1 / 60.0f);
    for (auto _ : state) {
        StepBattle(crowd.battle, 1 / 60.0f);
        state.PauseTiming();
        crowd.fill();
        // Spawning stays out of the time, yet each measured frame starts with full camps.
        state.ResumeTiming();
    }
    state.counters["live"] = crowd.live();
}
BENCHMARK(StepBattle)->Arg(50)->Arg(400)->Arg(2000)->Unit(benchmark::kMillisecond);
