// Somebody with two fingers presses whatever there is, on a line that fails now and then. Wherever that leads, there is a way
// back to the island, and nothing stays open there.
#include "account/purchases/purchases.h"
#include "app/own_films.h"
#include "app/play_till.h"
#include "base/log.h"
#include "base/random.h"
#include "core/codes.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/common_goods.h"
#include "data/player_goods.h"
#include "engine/screens/canvases.h"
#include "servers/letters.h"
#include "servers/things.h"
#include "tests/app/full_book.h"
#include "tests/app/shown_scene.h"
#include "tests/app/taught.h"
#include "ui/dialogs/dialog_window.h"
#include "ui/escape_handler.h"
#include "ui/parts/simple_click.h"
#include "ui/root_canvas.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

struct WildPlayer : ShownScene {
    struct PoorLine : RequestSender {
        DirectLine& good;
        Random luck{0};
        bool isCalm = true;
        explicit PoorLine(DirectLine& good) : good(good) {}
        int send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout) override {
            int what = isCalm ? 100 : luck.below(0, 100), delay = what < 50 ? luck.below(1, 1500) : 0;
            auto late = [=](const Reply& reply) { after(delay, always([=] { handler(reply); })); };
            if (what >= 5) return good.send(operation, args, always(late), timeout);
            late(Reply(ErrMsgVo{what < 3 ? ErrorMsgCode::SYSTEM_ERROR : ErrorMsgCode::Client_Timeout_Not_Sented_To_Server, "trouble"}));
            return 1;
        }
    } line{player.line};
    Random random{0};
    std::map<int, Vec2> fingers;
    static inline bool signsIn = false;

    WildPlayer() {
        fillSceneSlots();
        UISystem_Scene::ReturnToSignIn = [] { signsIn = true; };
        stage().findAnywhere("System")->add<Mono_SceneStateController>();
        step(0.1f);
        signIn();
    }
    ~WildPlayer() override { Mono_SceneStateController::Instance->StateRelease(); }

    void signIn() {
        signsIn = false;
        data().LoadEntity();
        wait(1);
        Mono_SceneStateController::Instance->SetState(makeScene(ENUM_UIScene::Home));
        wait(2);
    }
    void step(float seconds) {
        Mono_SceneStateController::Instance->StateUpdate();
        theStage.step(seconds);
        for (auto& window : allBelow<UIMenu_DialogWindow>(rootCanvas()))  // he doesn't want to leave the game
            if (*findUi<Text>(window->object(), "txt_Message")->text == PGGameMessage::GetMessage(Message::LeaveGame)) window->DestroyMe();
    }
    void wait(float seconds) { for (; seconds > 0; seconds -= 0.1f) step(0.1f); }

    static Vec2 middle(const Object& element) { return elementOf(element)->toPixels(elementOf(element)->rect.center()); }
    static bool isInFront(const Object& element) {
        auto hits = castAll(middle(element));
        const Object* front = hits.empty() ? nullptr : hits[0].object.get();
        while (front && front != &element) front = front->parent();
        return front;
    }
    Vec2 anything() {
        if (auto sail = stage().findAnywhere("btn_Confirm"); sail && random.below(0, 4) == 0) return middle(*sail);
        std::vector<Vec2> all{theStage.input.screen * Vec2{random.between(0, 1), random.between(0, 1)}};
        bool controlsOnly = random.flip();
        for (auto& element : elementsOnScreen()) {
            bool counts = !controlsOnly || element.object->get<Control>();
            if (element.alpha > 0 && element.catchesPointers && counts) all.push_back(middle(*element.object));
        }
        return all[size_t(random.below(0, int(all.size())))];
    }
    void put(int finger, Touch::Phase phase) {
        fingers[finger] = anything();
        theStage.input.touch(finger, phase, fingers[finger]);
    }
    void lift(int finger) {
        theStage.input.touch(finger, Touch::Ended, fingers[finger]);
        fingers.erase(finger);
    }
    void lookAway() {  // at another program
        theStage.setFocus(false);
        theStage.setFocus(true);
        fingers.clear();
    }
    void doAnything() {
        int finger = random.below(1, 3), what = random.below(0, 100);
        auto stageMark = stage().findAnywhere("mono2D_MapStage(copy)");
        if (what < 5) theStage.input.back();
        else if (what < 6) lookAway();
        else if (what < 15 && stageMark) getBelow<SimpleClick>(stageMark.get())->OnClick();
        else if (!fingers.contains(finger)) put(finger, Touch::Began);
        else if (what < 30) put(finger, Touch::Moved);
        else lift(finger);
        if (random.flip()) step(random.between(0.01f, 0.3f));
    }

    static std::string seen() {
        std::string all = stage().activeScene()->name + ":";
        for (auto& element : elementsOnScreen()) if (element.object->get<Control>()) all += " " + element.object->name();
        return all;
    }
    bool isHome() { return stage().findAnywhere("ui_Home_MenuItem_Mail") && isInFront(*stage().findAnywhere("ui_Home_MenuItem_Mail")); }
    bool findsHome() {
        constexpr std::string_view exits[] = {"ui_DialogWindow_Button_Confirm", "ui_DialogWindow_Button_0", "btn_BackToScreen",
                                              "btn_Abstain", "btn_ConfirmationReward", "btn_Return", "btn_Cancel", "btn_Back", "btn_Skip"};
        while (!fingers.empty()) lift(fingers.begin()->first);
        wait(12);  // all is answered
        for (int i = 0; i < 100 && !isHome(); ++i) {
            Ref<Object> exit;
            for (auto& element : elementsOnScreen())
                if (std::ranges::count(exits, element.object->name()) && isInFront(*element.object)) exit = element.object;
            if (exit) tap(*exit);
            else theStage.input.back();
            wait(1);
            if (signsIn) signIn();
        }
        return isHome();
    }
    void goesWild(int seed) {
        random = line.luck = Random(seed);
        line.isCalm = false;
        for (int i = 0; i < 400; ++i) {
            doAnything();
            if (signsIn) signIn();
        }
        line.isCalm = true;
        ASSERT_TRUE(findsHome()) << "seed " << seed << ", " << seen();
        wait(5);
        constexpr const char* covers[] = {"obj_Blocker", "uiMenu_DialogWindow(copy)", "monoUI_ConnectHold(copy)",
                                          "uiWin_HoldScreen(copy)", "uiForm_Setting(copy)"};
        for (auto name : covers)
            EXPECT_FALSE(stage().findAnywhere(name)) << name << ", seed " << seed;
        EXPECT_EQ(theStage.timeScale, 1) << "seed " << seed;
    }
};

static int firstSeed() {  // to try others
    const char* given = getenv("SEED");
    return given ? atoi(given) : 0;
}

TEST_F(WildPlayer, AlwaysFindsHome) {
    LogCapture log;
    for (int seed = firstSeed(), end = seed + 6; seed < end; ++seed) goesWild(seed);
}

struct WildPupil : Taught, WildPlayer {};

// Lessons don't change that. At the end he presses "Skip", and all is as it was.
TEST_F(WildPupil, IsNeverStuckInALesson) {
    LogCapture log;
    for (int seed = firstSeed(), end = seed + 6; seed < end; ++seed) {
        PGPlayerPrefs_WithPlayer::Instance().DeleteAll();  // he may have skipped them all
        goesWild(seed);
        EXPECT_TRUE(MonoUI_System_EscapeHandler::Instance->CanEscape()) << "seed " << seed;
    }
}

// With a full purse he trades, opens bags and letters, studies pictures, builds, watches films and goes to the fair. Game and servers
// count the same afterwards.
struct RichPlayer : WildPlayer {
    OwnFilms films;
    PlayTill till{player.line.folder + "/till"};

    RichPlayer() {
        auto& known = player.judged();
        auto& world = player.line.world;
        PGGlobal.PlayerLevel = known.Info.lv = 10;
        for (int code : {14010002, 14010003, 14010004, 14010005, 14010007}) gain(known, world, {{code, 50'000}});
        for (int code : {14040031, 14040033, 15010001, 15010012, 15020011, 15020012, 15020013, 15050045}) gain(known, world, {{code, 40}});
        fillBook(player);
        for (int i = 0; i < 8; ++i)
            writeLetter(known, {{.Subjet = "Prizes"}, {{"15-02-0012", 3}, {"14-01-0005", 5}}}, world.clock.now());

        IAdsProvide::All = {{0, &films}};
        PGGlobal.PlayerAccountBindList = {int(GameAccountType::google)};  // guests can't pay
        auto& shop = CorvantaIAP::Instance();
        shop.SetBridge(std::make_shared<CorvantaIAP_Mobile>());
        shop.Initialize(data().GetBasicDataCommodityListWithCurrencyStuffCode(int(ENUM_UIResourcesType::Cash)), {});
        signIn();
    }
    ~RichPlayer() override { IAdsProvide::All.clear(); }

    void goSomewhere() {
        using enum ENUM_UIScene;
        constexpr ENUM_UIScene places[] = {Store, Exchange, Activity, Mail, Backpack, Collections,
                                            Building_Center, Building_Food, Building_Research};
        UISystem_Scene::ChangeScene(places[random.below(0, int(std::size(places)))]);
        step(0.3f);
    }
    void compare() {
        compareBook(player.judged());
        EXPECT_EQ(data().PlayerTemporaryBag.GetAll().size(), player.judged().TemporaryBag.size());
    }
};

TEST_F(RichPlayer, OwnsWhatTheServersSay) {
    LogCapture log;
    const char* first = getenv("SEED");
    for (int seed = first ? atoi(first) : 0, end = seed + 3; seed < end; ++seed) {
        SCOPED_TRACE(seed);
        random = line.luck = Random(seed);
        line.isCalm = false;
        for (int i = 0; i < 600; ++i) {
            if (isHome() && random.below(0, 3) == 0) goSomewhere();
            doAnything();
            if (signsIn) signIn();
        }
        line.isCalm = true;
        ASSERT_TRUE(findsHome()) << seen();
        wait(5);
        compare();
        EXPECT_EQ(theStage.timeScale, 1);
    }
}

}  // namespace pelagor
