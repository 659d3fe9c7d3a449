// New players do what they are told, or anything else. Nobody is ever stuck.
#include "battle_scene/controls/role_cards.h"
#include "core/settings.h"
#include "data/player_roles.h"
#include "engine/driver/picture.h"
#include "presentation/lessons/focus.h"
#include "presentation/lessons/teaching_system.h"
#include "tests/app/shown_scene.h"
#include "ui/dialogs/dialog_window.h"
#include "ui/scene/scene_state_controller.h"

#include <filesystem>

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

    static bool isShown() { return shows("monoUI_Teaching_Focus(copy)"); }
    static std::string words() {
        auto panel = stage().findAnywhere("uiToolbar_Teaching_Description(copy)");
        return panel ? *findUi<Text>(panel, "txt_Description")->text : "";
    }
    static bool isOver(const char* lesson) { return PGPlayerPrefs_WithPlayer::Instance().GetBool(lesson, false); }

    // ---- who does what he is told ----

    std::string told;
    static Vec2 fingertip() { return toWorld(*stage().findAnywhere("Effect_Click"), {15, 110, 0}).xy(); }
    void put(Touch::Phase phase, Vec2 pixel) {
        theStage.input.touch(1, phase, pixel);
        step(1 / 30.0f);
    }
    void tapAt(Vec2 pixel) {
        put(Touch::Began, pixel);
        put(Touch::Ended, pixel);
    }
    void pull(Vec2 from, Vec2 to) {
        put(Touch::Began, from);
        for (int i = 1; i <= 10; ++i) put(Touch::Moved, blend(from, to, float(i) / 10));
        put(Touch::Ended, to);
    }
    void obey() {
        wait(0.5f);
        told += words().substr(0, 12) + '\n';
        savePicture("pictures/lesson_" + std::to_string(int(theStage.input.screen.x)) + "_" + std::to_string(std::ranges::count(told, '\n')) + ".png");
        if (!shows("Effect_Click")) return tapAt(theStage.input.screen / 2);
        auto isInHole = [] { return MonoUI_Teaching_Focus::Instance()->FocusPixels().has(fingertip()); };
        until(isInHole);
        Vec2 from = fingertip();
        if (until([&] { return !isInHole(); }, 2)) wait(0.8f);  // it pulls, and rests at the end
        isInHole() ? tapAt(from) : pull(from, fingertip());
    }
    // By himself he fights on, takes what he has won, and leaves where nobody tells him anything.
    void goOn() {
        for (auto& card : stage().allOfKind<UI_RoleCard_Battle>()) press(findChild(card->object(), "img_ChaterBg"));
        if (shows("ui_BattletowerSkill")) return press(getBelow<Button>(stage().findAnywhere("ui_BattletowerSkill"))->object());
        for (auto way : {"btn_ConfirmationReward", "btn_Next", "btn_Return"})
            if (shows(way)) return press(stage().findAnywhere(way));
        isAt("TroopConfigUI") ? theStage.input.back() : tapAt(theStage.input.screen * Vec2{0.5f, 0.55f});
    }
};

struct LessonsAt : Lessons, testing::WithParamInterface<Vec2> {};

TEST_P(LessonsAt, WhoDoesWhatHeIsToldWinsGrowsAndHarvests) {
    std::filesystem::create_directory("pictures");
    theStage.input.screen = GetParam();
    player.line.world.clock.later = 3600;  // rice has grown
    PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
    while (!isOver("rice") && stage().realTime() < 900) {
        bool isFighting = !stage().allOfKind<UI_RoleCard_Battle>().empty();
        if (until(isShown, isFighting ? 0.3f : 5)) obey();
        else goOn();
    }
    EXPECT_EQ(told, "Something wh\nIt's only ke\nSetting out \nTheir heap h\nPress a face\nNow the big \nWhile we lac\nThat crystal\nHer lamp! Wh\n"
                    "Tom Anchor w\nAnd home. Th\nHe's in the \nPull me down\nCampfire sto\nGo on. I'll \nSomebody has\nPull it down\nThe rice is \n");
    wait(3);
    EXPECT_GT(data().PlayerSoldiers.GetByCode(3010003)->RecordCurrentLevel(), PGGlobal.PlayerLevel);
    EXPECT_FALSE(DataUI_Teaching::IsWaiting(3010003));
}
INSTANTIATE_TEST_SUITE_P(Shapes, LessonsAt, testing::Values(Vec2{1280, 720}, Vec2{1024, 768}, Vec2{1560, 720}));

}  // namespace pelagor
