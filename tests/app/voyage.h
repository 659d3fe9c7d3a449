// A player who goes through the scenes of the game, over a line on which anything can happen.
//
//     TEST_F(Voyage, …) {
//         launch();                     // the first stage, from the island
//         ASSERT_TRUE(untilTheyFight());
//         fight(true);
//         press("btn_Return");
#pragma once
#include "app/battle_manager.h"
#include "screens/home/test_stage.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

using enum OperationCode;

// Lets the fixture's own state drive the scenes: whoever updates state updates the scene
// controller, which is looked up anew each time.
struct Sea : ISceneState {
    void StateUpdate() override { Mono_SceneStateController::Instance->StateUpdate(); }
};

struct Voyage : ShownScene {
    PoorLine line{player.line};
    Ref<Mono_SceneStateController> scenes;
    // Static, because the hook set in the constructor captures nothing; it is reset there since it
    // outlives a single test.
    static inline bool signsIn = false;

    // The order matters: play runs state, which passes the update on to the controller, so both
    // must be there before the first play, and sailHome needs scenes.
    Voyage() {
        FillSceneSlots();
        UISystem_Scene::ReturnToSignIn = [] { signsIn = true; };
        signsIn = false;
        state = std::make_shared<Sea>();
        scenes = stage().findAnywhere("System")->add<Mono_SceneStateController>();
        play(0.1f);
        sailHome();
    }
    ~Voyage() override { scenes->StateRelease(); }

    // The scenes are updated before the stage in each step. Any time above zero gives at least one
    // step.
    void play(float seconds, float step = 1 / 30.0f) {
        for (float time = 0; time < seconds; time += step) {
            state->StateUpdate();
            theStage.step(step);
        }
    }
    // Waits for up to 2000 steps of 0.1, or 200 seconds of the game. The condition is asked once
    // more at the end, so one with side effects, like that of goOn, runs again after it has held.
    template <class Condition> bool until(Condition holds) {
        for (int i = 0; i < 2000 && !holds(); ++i) play(0.1f, 0.1f);
        return holds();
    }
    bool untilShows(std::string_view name) { return until([=] { return shows(name); }); }
    // A failed ASSERT leaves only this function; the test itself goes on.
    void press(std::string_view name) {
        ASSERT_TRUE(untilShows(name)) << name;
        pelagor::press(stage().findAnywhere(name));
        play(0.1f);
    }

    void sailHome() {
        scenes->SetState(MakeScene(ENUM_UIScene::Home));
        ASSERT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
        play(1);
    }
    static Ref<UITool_TestStage> testStage() {
        auto tool = findChild(stage().findAnywhere("IslandCanvas"), "uiTool_TestStage(copy)", Among::All);
        return tool->get<UITool_TestStage>();
    }
    void launch(int number = 1) {
        auto tool = testStage();
        tool->SetStage({1, 1, number});
        tool->Show();
        press("btn_Start");
    }
    // Null without a battle manager and also while the manager has no battle, so callers ask
    // before they use it.
    static IPelagorBattleSystemManager* battle() {
        auto manager = IUIGameManager<BattleGameInfo, MonoUI_BattleHandler>::Instance;
        return manager ? manager->GameInfo().Battle.get() : nullptr;
    }
    bool untilTheyFight() { return until([] { return battle() && battle()->IsFighting(); }); }
    // Needs a battle that is under way. The tower of the losing side is left with one point of
    // life, camp 1 for a victory and camp 0 for a defeat, and the fight itself does the rest.
    void fight(bool wins) {
        battle()->SetBattleAutomatically(wins);
        battle()->Camp(wins ? 1 : 0).Roster.Battletower()->Life.CurrentHP = 1;
        EXPECT_TRUE(until([] { return !battle()->IsFighting(); }));
    }
    // Takes whatever way on the game offers, up to a victory.
    void goOn() {
        // Dialogs come first, and after a press the turn ends with false, so that the next one
        // looks at a stage that has changed.
        EXPECT_TRUE(until([&] {
            for (auto button : {"ui_DialogWindow_Button_1", "ui_DialogWindow_Button_0",
                                "ui_DialogWindow_Button_Confirm"})
                if (shows(button)) {
                    press(button);
                    return false;
                }

            // The flag is cleared as it is read, so one return to the sign-in leads to one new
            // load.
            if (std::exchange(signsIn, false)) {
                Data().LoadEntity();
                play(1);
                sailHome();
            }
            else if (battle() && battle()->IsFighting()) fight(true);
            else if (!battle() && shows("ui_Home_MenuItem_Mail")) launch();
            return shows("monoUIForm_Battle_Victory(copy)");
        }));
    }
    static std::string gems() {
        return findChild(stage().findAnywhere("uiTool_Resources"), "txt_Count")->get<Text>()->text;
    }
};

}  // namespace pelagor
