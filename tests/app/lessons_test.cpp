// New players do what they are told, or anything else. Nobody is ever stuck.
#include "core/settings.h"
#include "engine/driver/picture.h"
#include "presentation/lessons/teaching_system.h"
#include "tests/app/shown_scene.h"
#include "ui/dialogs/dialog_window.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

struct Lessons : ShownScene {
    Lessons() {
        fillSceneSlots();
        IMonoUIHandler::Rigest = &TeachingSystem::Rigest;
        stage().findAnywhere("System")->add<Mono_SceneStateController>();
        step(0.1f);
        data().LoadEntity();
        wait(1);
        Mono_SceneStateController::Instance->SetState(makeScene(ENUM_UIScene::Home));
    }
    ~Lessons() override {
        Mono_SceneStateController::Instance->StateRelease();
        IMonoUIHandler::Rigest = nullptr;
    }

    void step(float seconds) {
        Mono_SceneStateController::Instance->StateUpdate();
        theStage.step(seconds);
    }
    void wait(float seconds) { for (; seconds > 0; seconds -= 1 / 30.0f) step(1 / 30.0f); }
    bool until(const std::function<bool()>& holds, float seconds = 60) {
        for (; seconds > 0 && !holds(); seconds -= 1 / 30.0f) step(1 / 30.0f);
        return holds();
    }
    static bool shows(std::string_view name) {
        auto thing = stage().findAnywhere(name);
        return thing && thing->active();
    }
    static bool isAt(std::string_view scene) { return stage().activeScene()->name == scene; }

    // ---- the glove ----

    static bool isShown() { return shows("monoUI_Teaching_Focus(copy)"); }
    static std::string words() {
        auto panel = stage().findAnywhere("uiToolbar_Teaching_Description(copy)");
        return panel ? *findUi<Text>(panel, "txt_Description")->text : "";
    }
    static Vec2 fingertip() { return toWorld(*stage().findAnywhere("Effect_Click"), {15, 110, 0}).xy(); }
    void tapAt(Vec2 pixel) {
        for (auto phase : {Touch::Began, Touch::Ended}) {
            theStage.input.touch(1, phase, pixel);
            step(1 / 30.0f);
        }
    }
    // Waits for it, keeps a picture, and does what it shows.
    void follow(const char* begins) {
        ASSERT_TRUE(until(isShown)) << begins;
        wait(0.5f);
        EXPECT_TRUE(words().starts_with(begins)) << words();
        tapAt(shows("Effect_Click") ? fingertip() : theStage.input.screen / 2);
        wait(0.1f);
    }
};

TEST_F(Lessons, TheWayToTheFirstFight) {
    follow("Something whistles");
    follow("It's only kettles");
    follow("Setting out");
    EXPECT_TRUE(until([] { return isAt("Battle"); }));
    EXPECT_TRUE(PGPlayerPrefs_WithPlayer::Instance().GetBool("sail", false));
}

}  // namespace pelagor
