/*
 * Runs scene changes with toy states that note each call they get, and compares the order in which
 * the old scene ends or hides and the new one begins and shows. A change starts with SetState and
 * goes on over the following steps, under a loading form that stays until the state reports a
 * progress of 1. Other tests cover scenes that are missing, never ready or locked, and the back
 * key at home. The last ones join a manager to its screen, where the manager has to listen before
 * the screen gets its data.
 */
#include "config/ui_limits.h"
#include "screens.h"

#include "core/global_state.h"
#include "engine/objects/container_file.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/scene/screen_handler.h"

using namespace pelagor;

namespace {

// Writes its scene's name and the call into the fixture's string, as in "Home.begin ". The string
// is only pointed to, so it must outlive the state.
struct ToyState : ISceneState {
    std::string* told;
    // Runs inside StateBegin, so that a test can act in the middle of a change.
    std::function<void()> begin;
    // 1 means ready at once; anything less keeps the loading form up.
    float progress = 1;

    ToyState(std::string name, std::string& told) : told(&told) { SceneName = std::move(name); }
    void say(const char* what) { *told += SceneName + what + " "; }
    float LoadingProgress() override { return progress; }
    void StateBegin() override {
        say(".begin");
        if (begin) begin();
    }
    void StateEnd() override { say(".end"); }
    void Show() override { say(".show"); }
    void Hide() override { say(".hide"); }
};

struct Scenes : Screens {
    // Sits on the same object as the escape handler, which survives scene changes; otherwise it
    // would go with the first scene it leaves.
    Ref<Mono_SceneStateController> controller = escape->object()->add<Mono_SceneStateController>();

    Scenes() {
        std::vector<std::pair<std::string, std::string>> scenes;
        // The smallest scenes that load: scenes/Home.json holds one empty object called Home. A
        // name not in this list serves as a missing scene.
        for (std::string name : {"Home", "MailUI", "ActivityUI", "Battle", "Rebattle"})
            scenes.emplace_back("scenes/" + name + ".json", "{\"" + name + "\": {}}");
        stage().assets.add(Container::open("toys", packFiles(scenes)));
        stage().step(0.02f);
        enter(state("Home"));
        EXPECT_EQ(heard(), "Home.begin Home.show ");
    }
    // MakeState belongs to no object, so a function set by one test would still be there in the
    // next.
    ~Scenes() override { UISystem_Scene::MakeState = nullptr; }

    std::shared_ptr<ToyState> state(const char* name) { return std::make_shared<ToyState>(name, told); }
    void enter(std::shared_ptr<ToyState> next) { controller->SetState(next), play(0.5f); }
    void enterActivity() {
        auto activity = state("ActivityUI");
        // Going to one of these scenes hides the activity and keeps it loaded; going anywhere else
        // ends it.
        activity->CollaboratedScenes = {"Battle", "Rebattle"};
        enter(activity);
        EXPECT_EQ(heard(), "Home.end ActivityUI.begin ActivityUI.show ");
    }
    static std::string scene() { return stage().activeScene()->name; }
    static Ref<Object> form() { return stage().findAnywhere("uiForm_SceneChange(copy)"); }
};

}  // namespace

TEST_F(Scenes, NobodyWaitsForAnAnswerToTheSceneBefore) {
    MonoUI_ConnectHold::Instance()->ShowConnect();
    enter(state("MailUI"));
    EXPECT_FALSE(stage().findAnywhere("monoUI_ConnectHold(copy)"));
}

TEST_F(Scenes, TheLoadingPictureStaysUntilTheScreenIsReady) {
    auto mail = state("MailUI");
    // The scene is loaded and shown at half progress, yet the form must stay and the back key must
    // do nothing.
    mail->progress = 0.5f;
    enter(mail);
    ASSERT_TRUE(form());
    EXPECT_EQ(scene(), "MailUI");
    EXPECT_FALSE(escape->CanEscape());
    auto hits = castAll(stage().input.screen / 2);
    EXPECT_TRUE(!hits.empty() && hits[0].object->name() == "img_BG");  // nothing behind it can be pressed
    controller->SetState(state("Home"));  // dropped: a change runs
    play(3);
    EXPECT_TRUE(form());
    mail->progress = 1;
    play(0.2f);
    EXPECT_FALSE(form());
    EXPECT_TRUE(escape->CanEscape());
    EXPECT_FALSE(controller->IsLoading);
    EXPECT_FALSE(stage().scene("Home"));
    // Home does not begin again: the change asked for in between was dropped and not put off until
    // later.
    EXPECT_EQ(heard(), "Home.end MailUI.begin MailUI.show ");
    enter(state("MailUI"));  // nothing to change
    EXPECT_EQ(heard(), "");
}

TEST_F(Scenes, ACollaboratingSceneHidesAndComesBackWithoutABegin) {
    enterActivity();
    enter(state("Battle"));
    EXPECT_EQ(heard(), "ActivityUI.hide Battle.begin Battle.show ");
    controller->SetState(state("ActivityUI"));
    // Heard without a single step in between: a hidden scene is shown again within SetState
    // itself, and only then does the battle end.
    EXPECT_EQ(heard(), "ActivityUI.show Battle.end ");
    enter(state("Battle"));  // at once, while the old battle still unloads
    EXPECT_EQ(heard(), "ActivityUI.hide Battle.begin Battle.show ");
    EXPECT_EQ(scene(), "Battle");
}

TEST_F(Scenes, NoHiddenSceneOutlivesTheSignOut) {
    enterActivity();
    enter(state("Battle"));
    heard();
    auto signIn = state("MailUI");
    signIn->EndsHiddenScenes = true;
    enter(signIn);
    // The flag ends the hidden activity as well, and before the scene that is on the screen.
    EXPECT_EQ(heard(), "ActivityUI.end Battle.end MailUI.begin MailUI.show ");
    EXPECT_FALSE(stage().scene("ActivityUI"));
}

TEST_F(Scenes, ABeginMayAskForTheNextChange) {
    enterActivity();
    enter(state("Battle"));
    heard();
    auto again = state("Rebattle");
    again->ProgressBarVisable = false;
    // This request comes from within StateBegin and is carried out, so Rebattle ends without ever
    // having been shown. The activity stays hidden throughout, since both battles are among its
    // collaborated scenes.
    again->begin = [this] { controller->SetState(state("Battle")); };
    enter(again);
    EXPECT_EQ(heard(), "Battle.end Rebattle.begin Rebattle.end Battle.begin Battle.show ");
    EXPECT_EQ(scene(), "Battle");
    EXPECT_FALSE(controller->IsLoading);
}

TEST_F(Scenes, AMissingSceneLeavesAWayOn) {
    LogCapture log;
    enter(state("Nowhere"));
    EXPECT_TRUE(log.has("Nowhere"));
    EXPECT_FALSE(form());
    heard();
    // Button 0 tries the same scene again, button 1 quits the game.
    press("ui_DialogWindow_Button_0");  // once more, and again in vain
    play(0.5f);
    EXPECT_EQ(heard(), "");
    EXPECT_TRUE(stage().findAnywhere("ui_DialogWindow_Button_0"));
    // After a failed change the controller must still take a new one, without the dialog.
    enter(state("Home"));
    EXPECT_EQ(heard(), "Home.begin Home.show ");
    press("ui_DialogWindow_Button_1");
    EXPECT_TRUE(stage().quits());
}

TEST_F(Scenes, AScreenThatIsNeverReadyLeavesAWayOn) {
    LogCapture log;
    auto mail = state("MailUI");
    mail->progress = 0;
    enter(mail);
    // Longer than the controller waits for a screen that does not get ready. It then ends the
    // state and offers the dialog.
    play(32);
    EXPECT_TRUE(log.has("MailUI"));
    EXPECT_FALSE(form());
    EXPECT_EQ(heard(), "Home.end MailUI.begin MailUI.show MailUI.end ");
    EXPECT_FALSE(controller->ActiveState());  // so the screen gets no updates
    mail->progress = 1;
    // The same state object is begun again, which is why its new progress counts.
    press("ui_DialogWindow_Button_0");
    play(0.5f);
    EXPECT_EQ(heard(), "MailUI.begin MailUI.show ");
    EXPECT_EQ(scene(), "MailUI");
}

TEST_F(Scenes, LockedScreensSayFromWhichLevelOnTheyOpen) {
    // Makes no state at all, so ChangeScene only keeps its record of the current and the last
    // scene and nothing is loaded.
    UISystem_Scene::MakeState = [](ENUM_UIScene, const std::vector<int>&) { return std::shared_ptr<ISceneState>(); };
    load(Data().Tables.BasicUILimits, R"({ "UIs": [{ "id": 32, "player_lv": 5, "open": 1 }] })");
    // The limit is 5: level 4 is refused with a notice and the record stays at Home, while level 5
    // itself is enough.
    PGGlobal.PlayerLevel = 4;
    UISystem_Scene::ChangeScene(ENUM_UIScene::Exchange);
    EXPECT_EQ(UISystem_Scene::CorrectScene, ENUM_UIScene::Home);
    play(0.1f);
    EXPECT_EQ(getBelow<Text>(stage().findAnywhere("monoUI_Dialog_Center(copy)"))->text, "Opens at level 5");
    PGGlobal.PlayerLevel = 5;
    UISystem_Scene::ChangeScene(ENUM_UIScene::Exchange);
    EXPECT_EQ(UISystem_Scene::CorrectScene, ENUM_UIScene::Exchange);
    UISystem_Scene::ChangeScene(ENUM_UIScene::Home);
    EXPECT_EQ(UISystem_Scene::LastScene, ENUM_UIScene::Exchange);
}

TEST_F(Scenes, TheBackKeyAtHomeAsksAndQuits) {
    escape->AddReturnHomeAction();  // on the way home there is a notice
    auto notice = UIWin_DialogSystem::Dialog_Window({"", "m"}, tell<>(""), MayLeave, {ENUM_DialogButtonType::OK});
    escape->RemoveReturnHomeAction();
    // Added after the notice, yet the first back closes the notice: the exit action lies below
    // whatever is open.
    escape->AddExitGameAction();
    back();
    EXPECT_FALSE(notice);

    // The second back brings up the question and the third takes it away again, without quitting.
    back();
    EXPECT_TRUE(stage().findAnywhere("uiMenu_DialogWindow(copy)"));
    back();
    EXPECT_FALSE(stage().findAnywhere("uiMenu_DialogWindow(copy)"));

    back();
    press("ui_DialogWindow_Button_1");
    EXPECT_FALSE(stage().quits());
    back();
    press("ui_DialogWindow_Button_0");
    EXPECT_TRUE(stage().quits());
}

// ---- managers and screens find each other ----

namespace {

struct ToyInfo { int gems = 7; };

class ToyHandler : public SceneHandler<ToyHandler, ToyInfo> {
public:
    Event<int> OnBuy;
    std::string told;
    void SetupData(const ToyInfo& info) {
        // Fires while the data is being set up, so a manager that was wired too late would miss
        // the 7 gems.
        OnBuy(info.gems);
        // Marks the screen as ready; until then its progress stays 0.
        InitialEnd();
    }
};

class ToyManager : public IUIGameManager<ToyInfo, ToyHandler> {
public:
    int bought = 0;
    Delegate<void()> then;
    explicit ToyManager(Delegate<void()> then = {}) : then(std::move(then)) {}
    // Tells a test when the manager is really freed.
    ~ToyManager() override { then(); }

private:
    void SetHandlerEvent(ToyHandler& handler) override { handler.OnBuy = bind(this, &ToyManager::Buy); }
    void Buy(int gems) { bought += gems; }
};

}  // namespace

TEST_F(Scenes, AScreenWaitsForItsManagerAndGetsWhatItMayAsk) {
    auto handler = stage().create("Screen")->add<ToyHandler>();
    play(0.5f);
    EXPECT_EQ(handler->LoadingProgress, 0);
    ToyManager manager;
    manager.Initial();
    // Initial alone does not finish the work; the screen gets its data in the next step.
    EXPECT_EQ(manager.LoadingProgress(), 0);
    play(0.05f);
    EXPECT_EQ(manager.bought, 7);  // its events were wired before it got its data
    EXPECT_EQ(manager.LoadingProgress(), 1);
    EXPECT_EQ(escape->Count(), 1u);
    // Takes the entry off the back key and clears the shared Instance, so nothing points at a
    // manager that has gone.
    manager.Release();
    EXPECT_EQ(escape->Count(), 0u);
    EXPECT_FALSE(ToyManager::Instance);
}

TEST_F(Scenes, AManagerOutlivesItsScene) {
    struct Reader : Component {
        std::string* told = nullptr;
        void destroyed() override { *told += "closed "; }
    };
    auto make = [freed = tell<>("freed ")] { return std::make_shared<ToyManager>(freed); };
    controller->SetState(std::make_shared<IUISceneState>("MailUI", make));
    // Steps just until the new scene is active, 20 times at most, because the objects made next
    // must belong to it.
    for (int i = 0; i < 20 && scene() != "MailUI"; ++i) stage().step(0.02f);
    stage().create("Reader")->add<Reader>()->told = &told;
    stage().create("Screen")->add<ToyHandler>();
    play(0.2f);
    heard();
    enter(state("Home"));
    // The scene's objects are destroyed before the manager is freed, so a closing screen can still
    // use it. Home's own notes stand in the string as well, hence the search instead of a
    // comparison.
    EXPECT_TRUE(told.find("closed freed ") != told.npos) << told;
}
