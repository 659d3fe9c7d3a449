// One frame of a battle as the player sees it: the fight, its views, and what the processor does for the picture.
// GALLIUM_NOOP=true leaves out the time of an imitated graphics card. What comes and goes in the crowd counts, too.
#include "battle_scene/battle_views.h"
#include "battle_scene/map/map_handler.h"
#include "bench/battle/crowd.h"
#include "core/engine_clock.h"
#include "engine/driver/driver.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/gl.h"
#include "engine/pictures/render_pass.h"
#include "engine/screens/scene_painter.h"
#include "engine/screens/screen_painter.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

enum Parts { Fight, Views, Picture };

static void ShowBattle(benchmark::State& state, Parts last) {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    PGTime::SetTimeBridge(&clock);
    registerControls();
    registerScene();
    RegisterBattleMap();
    theStage.assets.add(std::make_shared<Container>(PACKS));  // with all sounds
    theStage.input.screen = {1280, 720};

    RenderPass::prepare();
    Painter painter(Painter::Shows::Motion);  // as a window has it
    RenderTarget window(1280, 720, 1, false);
    open("Battle");

    BattleSceneViews views(BattleStage::Open("Banks"));
    auto camera = mainCamera()->object();
    camera->rotation = Quat::euler({28, 270, 0});
    camera->position = toWorld(*views.Ground.Map, {0, 1.3f, 0}) - camera->rotation * Vec3(0, 0, 57);
    {
        Crowd crowd(views, "Banks", 150);
        auto frame = [&](Parts last) {
            StepBattle(crowd.battle, 1 / 60.0f);
            if (last >= Views) theStage.step(1 / 60.0f);
            if (last >= Picture) {
                painter.begin(theStage.input.screen);
                paintStage(painter);
                window.begin();
                painter.end();
            }
            crowd.fill();
        };

        for (int i = 0; i < 300; ++i) frame(i < 200 ? Views : Picture);
        for (auto _ : state) frame(last);
        state.counters["live"] = crowd.live();
    }
    PGTime::SetTimeBridge(nullptr);
}
BENCHMARK_CAPTURE(ShowBattle, fight, Fight)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ShowBattle, views, Views)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ShowBattle, picture, Picture)->Unit(benchmark::kMillisecond);
