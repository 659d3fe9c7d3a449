// The moment in which a fight is decided, as the player sees it.
#include "battle_scene/map/last_blow.h"

#include "battle/behaviour/controller.h"
#include "battle_scene/controls/battle_handler.h"
#include "battle_scene/map/camera.h"
#include "core/engine_clock.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/screens/scene_painter.h"
#include "tests/engine/finger.h"
#include "tests/servers/new_player.h"
#include "ui/components.h"
#include "ui/escape_handler.h"

namespace pelagor {
namespace {

// A whole battle with its controls, judged by nobody.
struct DecidedBattle : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::unique_ptr<BattleGameInfo> info;
    Ref<MonoUI_BattleHandler> handler;

    DecidedBattle() {
        registerControls();
        registerScene();
        registerScreenParts();
        registerScreen<MonoUI_BattleHandler>();
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        // Entering and leaving both open another scene. This object is marked to survive that, so
        // its escape handler is there in each battle.
        auto lasting = theStage.create("System");
        lasting->add<MonoUI_System_EscapeHandler>();
        theStage.survive(lasting.get());
    }
    ~DecidedBattle() override {
        leave();
        PGTime::SetTimeBridge(nullptr);
    }

    // The handler was set up with the info, so it is released and its scene replaced before the
    // info is freed. The destructor calls this again after a test has already left, which is why
    // the handler is checked first.
    void leave() {
        if (handler) handler->Release();
        open("Rebattle");
        info.reset();
    }
    void enter(int area, int line, int number) {
        BattleStageLauncher::Entry = std::make_shared<BattleEntry>(BattleEntry{{data().GetWorldMapStage(area, line, number)}});
        ASSERT_TRUE(open("Battle"));
        info = std::make_unique<BattleGameInfo>();
        ASSERT_TRUE(info->Open(nullptr));
        handler = getBelow<MonoUI_BattleHandler>(stage().findRoot("Canvas"));
        // Stands in for the server: the fight begins at once, and the handler is told that it
        // succeeded.
        handler->OnBeginFight += always([this](const Callback<>& done) {
            info->Battle->BeginFight(1, 0, always([=](bool) { done({true, DMServerResultStatus::Succeeded}); }));
        });
        handler->OnSpeeding += always([](float speed) { PGTime::SetTimeScale(speed); });
        handler->SetupData(*info);
        info->Battle->SetBattleAutomatically(true);
    }
    void play(float seconds) {
        for (float time = 0; time < seconds - 0.01f; time += 1 / 30.0f) {
            // The battle takes its step from the game's clock while the scene always advances by
            // 1/30 s. The loop counts the scene's time.
            stepBattle(*info->Battle, PGTime::SystemDeltaTime());
            theStage.step(1 / 30.0f);
        }
    }
    IRole& towerOf(int camp) { return *info->Battle->Camp(camp).Roster.Battletower(); }
};

// To be looked at: pictures/last_blow_*.png
TEST_F(DecidedBattle, TowersFallInTheirOwnWay) {
    // The last number is the camp whose tower falls. In the last fight it is the player's own.
    struct { const char* name; int area, line, number, loser; } fights[] = {
        {"heap", 1, 1, 1, 1}, {"drawers", 2, 1, 1, 1}, {"range", 1, 3, 1, 1}, {"lighthouse", 1, 1, 2, 0}};
    for (auto& [name, area, line, number, loser] : fights) {
        enter(area, line, number);
        play(26);
        constexpr int width = 640, height = 360;
        Pixels all(width * 3, height * 2);
        auto& tower = towerOf(loser);
        // Takes exactly the life that is left, so the tower falls through an ordinary loss of
        // life.
        tower.ChangeHP(-tower.CurrentHP);
        float now = 0;
        int i = 0;
        // Seconds since the blow. Each round plays only the difference to the time before.
        for (float time : {0.03f, 0.4f, 0.8f, 1.2f, 1.6f, 2.2f}) {
            play(time - now);
            now = time;
            // The screen is small only while the picture is taken. The battle itself is played at
            // the usual size.
            theStage.input.screen = {width, height};
            auto& picture = takePicture();
            // Three pictures to a row: the fifth, i = 4, lands in column 1 of row 1, at 640 and
            // 360.
            for (int y = 0; y < height; ++y)
                std::copy_n(&picture.data[std::size_t(y * width)], width, &all.at(i % 3 * width, i / 3 * height + y));
            theStage.input.screen = {1280, 720};
            ++i;
        }
        all.save("pictures/last_blow_" + std::string(name) + ".png");
        leave();
    }
}

}  // namespace
}  // namespace pelagor
