#include "engine/objects/stage.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

namespace {

struct Ticker : Component {
    int ticks = 0;
    void update() override { ++ticks; }
};

// 5,000 objects in groups of a hundred, every fifth with something to do in each frame.
void Step(benchmark::State& state) {
    Stage theStage{CONTENT};
    for (int i = 0; i < 5000; ++i) {
        static Ref<Object> group;
        if (i % 100 == 0) group = theStage.create("group");
        else group->addChild("object");
        if (i % 5 == 0) group->children().empty() ? group->add<Ticker>() : group->children().back()->add<Ticker>();
    }
    for (auto _ : state) theStage.step(1.0f / 60);
    state.counters["updating"] = double(theStage.allOfKind<Ticker>().size());
}
BENCHMARK(Step)->Unit(benchmark::kMicrosecond);

}  // namespace
