// What a figure costs the first time that it is seen in a size; after that it is a picture like others.
#include "engine/objects/stage.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/scene_painter.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

static void DrawFigure(benchmark::State& state, const char* sprite, int width, int height) {
    Stage theStage{CONTENT};
    registerScene();
    auto& figure = *sprites().find(sprite).figure;
    figure.draw(width, height, 20);  // its meshes are made the first time only
    for (auto _ : state) benchmark::DoNotOptimize(figure.draw(width, height, 20));
}
BENCHMARK_CAPTURE(DrawFigure, thing, "15-01-0002@icon", 132, 132)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFigure, card, "12-01-0001@bust", 190, 252)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFigure, speaker, "12-01-0002@talk", 640, 760)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFigure, scene, "Loading_Harbour", 1920, 1080)->Unit(benchmark::kMillisecond);
