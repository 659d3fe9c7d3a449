#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/objects/stage.h"
#include "engine/screens/scene_painter.h"
#include "screens/home/home_handler.h"
#include "screens/team/team_handler.h"
#include "screens/world_map/world_map_handler.h"
#include "ui/components.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

// One frame of the island, with all that moves on it, by the height of the picture.
static void DrawIsland(benchmark::State& state) {
    Stage theStage{CONTENT};
    registerControls();
    registerScene();
    RegisterScreenParts();
    RegisterScreen<MonoUI_HomeHandler>();
    theStage.input.screen = {float(state.range(0)) * 16 / 9, float(state.range(0))};
    open("Home");
    for (auto _ : state) {
        theStage.step(1.0f / 60);
        benchmark::DoNotOptimize(&takePicture());
    }
}
BENCHMARK(DrawIsland)->Arg(540)->Arg(1080)->Unit(benchmark::kMillisecond)->UseRealTime();

// From one scene to the first picture of the next, with everything that was released meanwhile. A picture should take
// 16 ms; with GALLIUM_NOOP=true the card's own part is left out.
static void EnterScene(benchmark::State& state, const char* name) {
    Stage theStage{CONTENT};
    registerControls();
    registerScene();
    RegisterScreenParts();
    RegisterScreen<MonoUI_HomeHandler>();
    RegisterScreen<MonoUI_WorldMapHandler>();
    RegisterScreen<MonoUI_TroopCfgHandler>();

    for (auto _ : state) {
        open(name);
        paintPicture();
        state.PauseTiming();
        open("Rebattle");  // an empty one
        theStage.assets.releaseUnused();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(EnterScene, island, "Home")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(EnterScene, map, "WorldMapUI")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(EnterScene, camp, "TroopConfigUI")->Unit(benchmark::kMillisecond);
