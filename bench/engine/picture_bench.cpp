/*
 * Measures three separate costs of drawing: painting a screen that doesn't change, making the
 * evening islands at 1920 x 1080, and laying out a text with a colour tag within a width of 600.
 * What is needed only once is done before each loop, so the times are those of repeated work.
 */
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/objects/stage.h"
#include "engine/pictures/landscape.h"
#include "engine/screens/controls.h"
#include "engine/screens/text_layout.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

// A full screen on which nothing happens.
static void DrawScreen(benchmark::State& state) {
    Stage theStage{CONTENT};
    registerControls();
    open("Controls");
    // Gives the opened screen one step before its first picture.
    theStage.step(0.1f);
    takePicture();  // letters and frames are drawn the first time only
    for (auto _ : state) paintPicture();
}
BENCHMARK(DrawScreen)->Unit(benchmark::kMicrosecond);

static void DrawIslands(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(drawIslands(1920, 1080, Daytime::Evening, 1));
}
BENCHMARK(DrawIslands)->Unit(benchmark::kMillisecond);

static void LayOutText(benchmark::State& state) {
    Stage theStage{CONTENT};
    std::string text = "The island grows while you are away, "
                       "and <color=#ffe400>heroes</color> come home with what they found.";
    // The result is used nowhere else, so DoNotOptimize keeps the call from being dropped.
    for (auto _ : state) benchmark::DoNotOptimize(layOut(text, {.size = 32, .width = 600}));
}
BENCHMARK(LayOutText)->Unit(benchmark::kMicrosecond);
