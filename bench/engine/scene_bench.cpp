#include "engine/objects/driver.h"
#include "engine/objects/stage.h"
#include "engine/pictures/picture.h"
#include "engine/pictures/renderers.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

// The scene of solid shapes, with its shadows, as it is drawn for each frame.
static void DrawScene(benchmark::State& state) {
    Stage stage(CONTENT);
    registerControls();
    registerScene();
    stage.input.screen = {float(state.range(0)) * 16 / 9, float(state.range(0))};
    open("Solids");
    takePicture();
    for (auto _ : state) benchmark::DoNotOptimize(takePicture().data.data());
}
BENCHMARK(DrawScene)->Arg(540)->Arg(1080)->Unit(benchmark::kMillisecond);
