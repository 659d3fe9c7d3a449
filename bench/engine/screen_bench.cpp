// A screen of 150 objects: how long it takes to open it, to change a text on it, and to find what a finger touches.
#include "base/json.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

namespace {

struct Screen {
    Stage theStage{CONTENT};
    // The stage must exist before this runs, so theStage has to stay above it.
    Ref<Object> canvas = stage().create("Canvas");
    std::unique_ptr<Object> pattern;

    Screen() {
        registerControls();
        canvas->add<Canvas>();
        std::string json = R"({ "uiForm_Roles": { "txt_Title": "Roles", "btn_Return": {})";
        // Each role is 7 objects, itself and six children. 21 of them make 147, and the form, its
        // title and its button bring that to 150.
        for (int i = 0; i < 21; ++i)
            json += ", \"ui_Role" + std::to_string(i) + R"(": {
                "lay": "column", "btn_Main": {}, "img_Icon": {}, "txt_Name": {}, "txt_Level": "LV 12",
                "img_Focus": { "off": true }, "img_New": {} })";
        // The added braces close the form and the object around it; front() is then the form
        // itself.
        pattern = makeTree(Json::parse(json + " } }").items.front(), "bench");
    }
    // Layout is part of opening, so it is in the time of OpenScreen.
    Ref<Object> open() {
        auto made = stage().instantiate(pattern.get(), canvas);
        layOutScreens();
        return made;
    }
};

void OpenScreen(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        auto made = screen.open();
        // Clearing away isn't timed, but it has to happen: otherwise the canvas would gain 150
        // objects with every round.
        state.PauseTiming();
        stage().destroy(made);
        stage().step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenScreen)->Unit(benchmark::kMicrosecond);

void ChangeText(benchmark::State& state) {
    Screen screen;
    auto text = findUi<Text>(screen.open(), "txt_Level");
    for (int i = 0; auto _ : state) {
        // Alternates between two texts, and the first differs from the LV 12 of the pattern, so
        // each round brings a real change.
        text->text = ++i % 2 ? "LV 13" : "LV 14";
        layOutScreens();
    }
}
BENCHMARK(ChangeText)->Unit(benchmark::kMicrosecond);

void FindHits(benchmark::State& state) {
    Screen screen;
    screen.open();
    for (auto _ : state) benchmark::DoNotOptimize(castAll({900, 500}));
}
BENCHMARK(FindHits)->Unit(benchmark::kMicrosecond);

}  // namespace
