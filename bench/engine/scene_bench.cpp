/*
 * Measures frames of a 3D scene with a varying number of figures or signs in it. Crowd opens the
 * scene, sets up the figures and takes one picture, and only then do the loops begin. The
 * benchmarks differ in whether the figures turn, whether the picture is read back, and whether
 * anything is painted at all.
 */
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/scene_painter.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

namespace {

// Figures among solid shapes, in a picture of 1920 x 1080. With GALLIUM_NOOP=true in the environment the card does
// nothing, and what remains is the processor's part.
struct Crowd {
    // Declared first, so that the stage is there before the figures and outlives their references.
    Stage theStage{CONTENT};
    std::vector<Ref<Object>> figures;

    explicit Crowd(std::int64_t count) {
        registerControls();
        registerScene();
        open("Solids");
        for (int i = 0; i < count; ++i) {
            auto number = std::to_string(i % 12 + 1);
            // Twelve figures take turns, their numbers padded to two digits: i = 4 gives
            // 12-01-0005@skin, i = 11 gives 12-01-0012@skin.
            auto figure = stage().instantiate("12-01-00" + std::string(2 - number.size(), '0') + number + "@skin");
            // Ten to a row, 1.5 apart: figure 23 stands at x = -2.5 and z = -1.
            figure->position = {float(i % 10) * 1.5f - 7, 0, float(i / 10) * 1.5f - 4};
            figures.push_back(figure);
        }
        // Whatever is made for the first picture only is paid for here, not in the loops.
        takePicture();
    }
};

void DrawFigures(benchmark::State& state) {
    Crowd crowd(state.range(0));
    for (float turned = 0; auto _ : state) {
        // Turning every figure makes each frame differ from the last. With an Arg of 0 only the
        // solid shapes remain, as a base to compare with.
        for (auto& figure : crowd.figures) figure->rotation = Quat::euler({0, turned, 0});
        turned += 5;
        paintPicture();
    }
}
BENCHMARK(DrawFigures)->Arg(0)->Arg(50)->Arg(150)->Unit(benchmark::kMicrosecond);

// Turns the figures as DrawFigures does, but takes the picture back as well. Waiting for it uses
// no processor time, hence UseRealTime.
void DrawAndReadFigures(benchmark::State& state) {
    Crowd crowd(state.range(0));
    for (float turned = 0; auto _ : state) {
        for (auto& figure : crowd.figures) figure->rotation = Quat::euler({0, turned, 0});
        turned += 5;
        benchmark::DoNotOptimize(&takePicture());
    }
}
BENCHMARK(DrawAndReadFigures)->Arg(50)->Unit(benchmark::kMillisecond)->UseRealTime();

// Nothing moves here, so the distance to DrawFigures with 50 is the price of turning them.
void LookAtStillFigures(benchmark::State& state) {
    Crowd crowd(state.range(0));
    for (auto _ : state) paintPicture();
}
BENCHMARK(LookAtStillFigures)->Arg(50)->Unit(benchmark::kMicrosecond);

// Signs that stand in the scene, such as life bars: where they are on the screen.
void FindSigns(benchmark::State& state) {
    Crowd crowd(0);
    for (int i = 0; i < state.range(0); ++i) {
        auto sign = stage().create("sign");
        sign->add<Canvas>()->mode = Canvas::Mode::World;
        // Twenty to a row at height 2: sign 45 stands at x = -5 and z = 2.
        sign->position = {float(i % 20) - 10, 2, float(i / 20)};
        for (auto name : {"back", "bar"}) sign->addChild(name)->add<Image>();
    }
    for (auto _ : state) benchmark::DoNotOptimize(elementsOnScreen());
}
BENCHMARK(FindSigns)->Arg(100)->Arg(400)->Unit(benchmark::kMicrosecond);

}  // namespace
