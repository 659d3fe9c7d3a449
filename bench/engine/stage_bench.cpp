#include "engine/controls.h"
#include "engine/stage.h"
#include "engine/trees.h"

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

// A window with 148 buttons, texts and pictures. With its first frame it is laid out too.
void Open(benchmark::State& state) {
    Stage theStage{CONTENT};
    registerControls();
    Json file{Json::Kind::Tree, "uiMenu_Large", {}, {}};
    for (int i = 0; i < 37; ++i)
        for (auto kind : {"txtTitle_", "btn_", "img_", "txt_"}) file.items.push_back({Json::Kind::Tree, kind + std::to_string(i), {}, {}});
    auto screen = makeTree(file, "bench");
    auto canvas = theStage.create("canvas");
    canvas->add<Canvas>();
    theStage.step(0);
    for (auto _ : state) {
        auto open = theStage.instantiate(screen.get(), canvas);
        if (state.range(0)) theStage.step(1.0f / 60);
        state.PauseTiming();
        theStage.destroy(open);
        theStage.step(0);
        state.ResumeTiming();
    }
}
BENCHMARK(Open)->Unit(benchmark::kMicrosecond)->ArgName("frame")->Arg(0)->Arg(1);

}  // namespace
