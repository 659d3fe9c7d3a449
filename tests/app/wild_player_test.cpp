// Somebody presses whatever there is, on a line that fails now and then, while days jump and levels come. Wherever that
// leads, there is a way back to the island, nothing stays open there, and game and servers count the same.
//
// The long form goes through everything as often as one likes, and finds out whether it has seen all windows. SEED=12
// begins there:
//
//     SEEDS=100 build/checked/test_app --gtest_filter='*Wild*'
#include "account/purchases/purchases.h"
#include "app/battle_manager.h"
#include "app/own_films.h"
#include "app/play_till.h"
#include "base/log.h"
#include "config/trade/ads.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/player_activities.h"
#include "data/player_goods.h"
#include "data/player_stuff.h"
#include "engine/screens/finding.h"
#include "platform/application.h"
#include "platform/device.h"
#include "presentation/lessons/teaching_system.h"
#include "servers/letters.h"
#include "servers/things.h"
#include "tests/app/full_book.h"
#include "tests/app/played_game.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"
#include "tests/app/wild_hands.h"
#include "ui/dialogs/dialog_window.h"
#include "ui/dialogs/normal_dialog.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/escape_handler.h"
#include "ui/items/ads_handler.h"
#include "ui/items/rewards.h"
#include "ui/root_canvas.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/story/story.h"

#include <filesystem>

namespace pelagor {
namespace {

// The least that the game asks of its platform, with fixed answers. Quitting does nothing here;
// WildPlayer overrides it to learn of it.
struct Machine : Application {
    std::string dataPath() const override { return "content"; }
    std::string persistentDataPath() const override { return "build"; }
    std::string version() const override { return "1"; }
    bool isNetworkReachable() const override { return true; }
    bool openAddress(const std::string&) override { return true; }
    void quit() override {}
};

struct OwnDevice : Device {
    std::string id() const override { return "own"; }
    bool keepId() override { return true; }
    bool copyText(const std::string&) override { return true; }
};

// Moods comes last and is the number of moods, by which the seed is divided.
enum Mood { Wild, Hasty, Deceived, Moods };  // Hasty: faster than the island answers. Deceived: by damaged answers

struct WildLine : PoorLine {
    using PoorLine::PoorLine;
    // Calm means no delay and no trouble. Signing in, entering a place and finding home run on a
    // calm line.
    bool isCalm = true;
    Mood mood = Wild;
    Trouble happensTo(OperationCode) override {
        // The delay is set here, on the way, for the question that is about to be sent: always 300
        // for Hasty, otherwise 1 to 1499 in half of the cases.
        delay = isCalm ? 0 : mood == Hasty ? 300 : luck.flip() ? luck.below(1, 1500) : 0;
        // below gives zero once in 20, and only then does trouble follow.
        if (isCalm || mood == Hasty || luck.below(0, 20)) return Trouble::None;
        // Rests on the order of Trouble: those before Damaged can strike in any mood but Hasty,
        // those from Damaged up to None only when Deceived. None has to stay the last.
        return Trouble(luck.below(0, int(mood == Deceived ? Trouble::None : Trouble::Damaged)));
    }
    int Send(OperationCode question, const Values& args, ReplyHandler handler, int timeout) override {
        return PoorLine::Send(question, args, ServerRefusals::ToldBefore(handler), timeout);
    }
};

// Where he may be, and how he gets there.
struct Place {
    const char* name;
    void (*go)();
    std::vector<const char*> buttons = {};  // that lead on from there
};
// Templates, so that each destination is a plain function without captures, as Place::go wants it.
template <ENUM_UIScene scene> void change() { UISystem_Scene::ChangeScene(scene); }
template <int area, int line, int number> void fight() {
    auto chosen = Data().GetWorldMapStage(area, line, number);
    BattleStageLauncher::PrepairLaunchGeneralStage(chosen, ENUM_UIScene::WorldMap, {});
}
// The activity is used without a question, so its code has to be in the tables.
template <int code, int area> void play() {
    auto activity = Data().PlayerActivities.GetActivity(code);
    BattleStageLauncher::PrepairActivityLaunchStage(*activity, activity->GetStage(area, 1, 1), {});
}
void hearStory() { TellStory(RootCanvas(), "area 2"); }
void watchFilm() { PGAdsHandler::Instance()->OfferAds(int(ENUM_AdsTypeCode::MetalRecycling), 0, {}); }

using enum ENUM_UIScene;
// The position in this list goes into the random numbers of AlwaysFindsHome. A place put in or
// taken out gives other places other evenings for the same seed.
const Place places[] = {
    {"island", change<Home>},
    {"camp", change<TroopConfig>},
    {"map", change<WorldMap>},
    {"shop", change<Store>},
    {"fairground", change<Activity>},
    {"settings", change<Setting>},
    {"letters", change<Mail>},
    {"backpack", change<Backpack>},
    {"book", change<Collections>},
    {"house", change<Building_Center>},
    {"study", change<Building_Research>},
    {"wood", change<Building_Wood>},
    {"farm", change<Building_Food>},
    {"mine", change<Building_Mine>},
    {"exchange", change<Exchange>},
    {"opening", change<OpeningAnimation>},
    {"fight", fight<1, 1, 1>},
    {"fight at night", fight<101, 1, 1>},
    {"job", play<10'010'001, 6>},
    {"storm", play<10'010'003, 1>},
    {"attic", change<Activity>, {"toggle_Tab_0(copy)", "btn_Start"}},
    {"new name", change<Setting>, {"toggle_Account", "btn_ChangePlayerName", "ui_DialogWindow_Button_Confirm"}},
    {"story", hearStory},
    {"film", watchFilm}};

// For the messages of failed checks: the scene and the controls that were on the screen when he
// got stuck.
std::string shown() {
    std::string all = stage().activeScene()->name + ":";
    for (auto& element : elementsOnScreen()) if (element.object->get<Control>()) all += " " + element.object->name();
    return all;
}

// A file among the screens counts as a window when its name begins with one of these. Names in
// neverHere are excused from being seen.
constexpr std::string_view windows[] = {"uiForm_", "uiMenu_", "uiWin_", "uiWindow_", "uiToolbar_", "monoUIForm_"};
constexpr std::string_view neverHere[] = {
    "uiForm_Start", "uiToolbar_SignIn_Message",                                 // on the way in
    "uiToolbar_GiveName",                                                       // of which others are copies
    "uiWindow_DialogWindow_Normal",                                             // for what servers say that has no code
    "uiToolbar_SignIn_GiveName", "uiToolbar_ScrollData", "uiToolbar_WebView"};  // which nobody opens yet

struct Kind {
    const char* name;
    bool isRich, isTaught;
};

// The whole game on servers in the same process, with a line that can fail between them. One
// object plays through all places, and signIn stands for closing the game and opening it again.
struct WildPlayer : ShownScene, testing::WithParamInterface<Kind> {
    struct OwnMachine : Machine {
        void quit() override { signsIn = true; }  // he opens the game again, and hears what has been paid
    } machine;
    OwnDevice device;
    PGDialogBridgeNew dialogs;
    OwnFilms films;
    PlayTill till{player.line.folder + "/till"};
    WildLine line{player.line};
    WildHands hands;
    LogCapture log;
    // Any value of SEEDS asks for the long form, even 1.
    bool isLong = getenv("SEEDS");
    static inline bool signsIn = false;
    // Static, as each test has its own hands. The destructor adds what they saw, and
    // TearDownTestSuite compares it with the files.
    static inline std::set<std::string> seen;  // by all kinds of players

    // Whether there is a window that none of them ever found.
    static void TearDownTestSuite() {
        // The short form is too brief to come upon all windows, so only the long one is held to
        // it.
        if (!getenv("SEEDS")) return;
        for (auto& file : std::filesystem::directory_iterator(CONTENT "/screens")) {
            auto name = file.path().stem().string();
            bool isWindow = std::ranges::any_of(windows, [&](auto kind) { return name.starts_with(kind); });
            bool isExpected = isWindow && !std::ranges::count(neverHere, name);
            EXPECT_TRUE(!isExpected || seen.contains(name)) << name << " was never seen";
        }
    }

    // makeRich comes before signIn, so the first load already brings the riches. The hooks for
    // dialogs, films and lessons are in place by then too.
    WildPlayer() {
        FillSceneSlots();
        PGDialog::SetDialogBridge(&dialogs);
        UISystem_Scene::ReturnToSignIn = [] { signsIn = true; };
        if (GetParam().isTaught) IMonoUIHandler::Rigest = &TeachingSystem::Rigest;
        stage().findAnywhere("System")->add<Mono_SceneStateController>();
        step(0.1f);
        IAdsProvide::all = {{0, &films}};
        if (GetParam().isRich) makeRich();
        PGGlobal.ApplicationPersistentDataPath = player.line.folder;
        signIn();
    }
    ~WildPlayer() override {
        seen.merge(hands.seen);
        Mono_SceneStateController::Instance->StateRelease();
        IMonoUIHandler::Rigest = nullptr;
        // The list points to films, a member of this object, and must be empty before that goes.
        IAdsProvide::all.clear();
        UI_DMServerHandler::ReleaseSignIn();
    }
    // Gives to the servers' own record of the player, not to the game, which learns of it when it
    // signs in.
    void makeRich() {
        auto& known = player.judged();
        auto& world = player.line.world;
        // Sets the level on both sides at once, as the game keeps a copy.
        PGGlobal.PlayerLevel = known.Info.lv = 12;
        for (int code : {14010002, 14010003, 14010004, 14010005, 14010007}) gain(known, world, {{code, 50'000}});
        for (int code : {14040031, 14040033, 15010001, 15010012, 15015011, 15020011, 15020012, 15020013, 15050045})
            gain(known, world, {{code, 40}});
        fillBook(player);
        // Opens the stage that "fight at night" goes to.
        known.Stages.push_back({"101-1", "101-1-1", int(ENUM_WorldMap_StageStatus::Opened)});

        for (int i = 0; i < 8; ++i)
            writeLetter(known, {{.Subjet = "Prizes"}, {{"15-02-0012", 3}, {"14-01-0005", 5}}}, world.clock.now());
        writeLetter(known, {{.Subjet = "Company"}, {{"03-01-0005", 1}, {"05-01-0003", 1}}}, world.clock.now());

        PGGlobal.PlayerAccountBindList = {int(GameAccountType::google)};  // guests can't pay
        auto& shop = CorvantaIAP::Instance();
        shop.SetBridge(std::make_shared<CorvantaIAP_Mobile>());
        shop.Initialize(Data().GetBasicDataCommodityListWithCurrencyStuffCode(int(ENUM_UIResourcesType::Cash)), {});
    }

    // Clears away what the last session left open, then loads everything from the servers. It
    // serves for the first start as well as for a game that was closed or thrown back to the
    // title.
    void signIn() {
        signsIn = false;
        // The line is calm while signing in, and gets back its former state at the end, since this
        // is also called in the middle of a wild visit.
        bool wasCalm = std::exchange(line.isCalm, true);
        for (auto& window : allBelow<IUserInterface_Window>(RootCanvas())) window->DestroyMe();
        // These two sit on the root canvas itself and outlast a change of scene, so they are taken
        // off by hand.
        RootCanvas()->get<UIWin_ReceiveReward>()->remove();
        RootCanvas()->get<PGAdsHandler>()->remove();
        PGTime::ResetNormalTimeScale();

        player.line.signIn();
        // The world's clock may have leapt since the last time. The game has to have its time
        // before SetupSignIn notes the day.
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        UI_DMServerHandler::SetupSignIn(PGGlobal.CurrentServerTime());
        Data().LoadEntity();
        // Time for the answers to arrive, so that the island is built from loaded data.
        wait(2);
        Mono_SceneStateController::Instance->SetState(MakeScene(ENUM_UIScene::Home));
        wait(2);
        line.isCalm = wasCalm;
    }
    // The question whether to leave is known by its text, since other dialogs share the same
    // window. It is closed right after the step in which it came up.
    void step(float seconds) {
        Mono_SceneStateController::Instance->StateUpdate();
        theStage.step(seconds);
        auto question = PGGameMessage::GetMessage(Message::LeaveGame);  // he doesn't want to
        for (auto& window : allBelow<UIMenu_DialogWindow>(RootCanvas()))
            if (*findUi<Text>(window->object(), "txt_Message")->text == question) window->DestroyMe();
    }
    void wait(float seconds) { for (; seconds > 0; seconds -= 0.1f) step(0.1f); }

    // It is not enough that the letter box exists: it must also be in front, so an open window or
    // a cover means not home.
    static bool isHome() {
        auto mail = stage().findAnywhere("ui_Home_MenuItem_Mail");
        return mail && WildHands::isInFront(*mail);
    }
    // Lifts the fingers and lets late answers come in, then takes one way out after another, at
    // most 100, with the back key where no exit shows. Should that close the game, he signs in
    // again.
    bool findsHome() {
        hands.letGo();
        wait(12);  // all is answered
        for (int i = 0; i < 100 && !isHome(); ++i) {
            auto exit = WildHands::wayOut();
            if (exit) tap(*exit);
            else theStage.input.back();
            wait(1);
            if (signsIn) signIn();
        }
        return isHome();
    }

    // Saturday is weekday 6. From a Sunday, 0, it is 13 % 7 = 6 days, from a Friday 8 % 7 = 1, and
    // on a Saturday itself 7 % 7 = 0.
    int daysUntilSaturday() { return (13 - player.line.world.clock.now().weekday()) % 7; }

    // What the world does meanwhile.
    void goOn() {
        auto& world = player.line.world;
        // Of 200 turns, one moves the clock by 1 to 79 hours, one teaches the player, and eight
        // may end a battle; the others do nothing.
        int what = hands.random.below(0, 200);
        if (what == 0) {
            world.clock.later += 3600 * hands.random.below(1, 80);
            // Told to the game as well, or its time would fall behind that of the servers.
            PGGlobal.SetServerTime(world.clock.now().ticks());
        } else if (what == 1) {
            // The servers' record learns first, and the game applies what comes out, so that both
            // hold the same level.
            Data().PlayerStuff.ApplyPlayerPoint(teachPlayer(player.judged(), world.rules, 500));
        } else if (what < 10) {
            auto manager = BattleGameManager::Instance;
            auto battle = manager ? manager->GameInfo().Battle.get() : nullptr;
            constexpr int quickest = 5;  // nobody believes a faster victory
            bool mayEnd = battle && battle->IsFighting() && battle->GameTime() > quickest;
            // An even number fells the tower of camp 0, an odd one that of camp 1, so he loses as
            // often as he wins.
            if (mayEnd) battle->Camp(what % 2).Roster.Battletower()->Life.Kill();
        }
    }
    void enter(const Place& place) {
        place.go();
        wait(1);
        for (auto name : place.buttons) {
            // A button that is missing or covered is passed over, as the place may be entered
            // while something else is open.
            if (auto button = stage().findAnywhere(name); button && WildHands::isInFront(*button)) tap(*button);
            wait(1);
        }
    }
    // Arrives on a calm line and on a Saturday, lets the hands loose on a line that may fail, then
    // calms it and looks for the way home.
    void visit(const Place& place) {
        player.line.world.clock.later += daysUntilSaturday() * 86400.0;
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        enter(place);

        line.isCalm = false;
        for (int i = isLong ? 400 : 40; i > 0; --i) {
            hands.doAnything();
            goOn();
            // In half of the turns no time passes, so several deeds can fall into one frame. Hasty
            // takes shorter steps, so more of them fit in while an answer is on its way.
            if (hands.random.flip()) step(hands.random.between(0.01f, line.mood == Hasty ? 0.1f : 0.5f));
            if (isLong && hands.random.below(0, 50) == 0) paintPicture();
            if (signsIn) signIn();
            // Sends him back now and then, or a visit that soon ends on the island would see
            // little of its place.
            if (isHome() && hands.random.below(0, 10) == 0) enter(place);
        }

        line.isCalm = true;
        // Damaged answers may have left wrong numbers in the game. A new sign-in replaces them
        // with what the servers hold.
        if (line.mood == Deceived) signIn();
        TeachingSystem::Instance().SkipAll();  // or the next lesson may have begun by the time that all is looked at
        // This leaves only visit, so the caller has to ask for a fatal failure itself.
        ASSERT_TRUE(findsHome()) << shown();
        wait(5);
    }
    void expectAllAsItWas() {
        constexpr const char* covers[] = {"obj_Blocker", "uiMenu_DialogWindow(copy)", "monoUI_ConnectHold(copy)",
                                          "uiWin_HoldScreen(copy)", "uiForm_Setting(copy)"};
        for (auto name : covers) EXPECT_FALSE(stage().findAnywhere(name)) << name;
        EXPECT_FALSE(log.has("empty Ref"));
        // Emptied after each place, so that a message is charged to the visit that caused it.
        log.lines.clear();
        EXPECT_EQ(theStage.timeScale, 1);
        EXPECT_TRUE(MonoUI_System_EscapeHandler::Instance->CanEscape());
        if (!GetParam().isRich || line.mood == Deceived) return;

        // What a lost begin took comes back with the next fight.
        constexpr int pluck = int(ENUM_UIResourcesType::Action);
        // Takes over the servers' amount before the books are compared, so that this known
        // difference does not count as a mistake.
        Data().PlayerStuff.SetAmount(pluck, amountOf(player.judged(), pluck));
        compareBook(player.judged());
        EXPECT_EQ(Data().PlayerTemporaryBag.GetAll().size(), player.judged().TemporaryBag.size());
    }
};

// A value that is no number counts as 0, as atoi has it.
int setting(const char* name, int usual) {
    const char* given = getenv(name);
    return given ? atoi(given) : usual;
}

TEST_P(WildPlayer, AlwaysFindsHome) {
    // Without SEEDS there are as many seeds as moods, so each mood has its turn once.
    int first = setting("SEED", 0), seeds = setting("SEEDS", Moods);
    for (int seed = first; seed < first + seeds; ++seed) {
        line.mood = Mood(seed % Moods);
        for (auto& place : places) {
            SCOPED_TRACE(std::string(place.name) + ", seed " + std::to_string(seed));
            // Gives each pair of seed and place a number of its own. With 24 places, the shop at
            // position 3 has 3 under seed 0 and 51 under seed 2.
            auto visits = std::uint64_t(seed) * std::size(places) + std::uint64_t(&place - places);
            // Hands, line and the game's own chance start from the same number, so a single visit
            // can be played again without those before it.
            hands.random = line.luck = chance() = Random(visits);
            PGPlayerPrefs_WithPlayer::Instance().DeleteAll();  // he may have skipped all lessons
            visit(place);
            // He is lost somewhere, and the places after this one would fail only because of it.
            if (HasFatalFailure()) return;
            expectAllAsItWas();
        }
    }
}

constexpr Kind kinds[] = {
    {"New", false, false}, {"Taught", false, true}, {"Rich", true, false}, {"RichAndTaught", true, true}};
// The name becomes part of the test's name, where only letters, digits and underscores are
// allowed, and must differ for each kind.
INSTANTIATE_TEST_SUITE_P(Kinds, WildPlayer, testing::ValuesIn(kinds), [](auto& kind) { return kind.param.name; });

// Starts with an empty folder and no player, so the hands have to get through the sign-in and the
// download themselves.
struct WildNewcomer : PlayedGame {
    WildHands hands;
    std::optional<LogCapture> log;

    void start() {
        // The old capture must end before the game starts, and the new one begin after it, or the
        // game would take the log away from it.
        log.reset();
        play("", true, true);
        log.emplace();  // the game has taken the log for itself
    }
};

// From the first picture on, through the download and the forms of the way in. Whoever closes the game opens it again.
TEST_F(WildNewcomer, AlwaysGetsToTheIsland) {
    int first = setting("SEED", 0), seeds = setting("SEEDS", 1);
    for (int seed = first; seed < first + seeds; ++seed) {
        SCOPED_TRACE(seed);
        hands.random = Random(std::uint64_t(seed));
        // The game is ended before its folder is removed, and the next seed finds a device on
        // which nobody has played.
        game.reset();
        std::filesystem::remove_all(folder);
        start();

        Machine machine;
        for (int i = 0; i < 600; ++i) {
            if (stage().quits()) {
                start();
                // After another start the test's machine has to be put in place again.
                Application::instance = &machine;
            }
            hands.doAnything();
            playOn(hands.random.between(0.01f, 0.3f));
        }

        hands.letGo();
        // One attempt per call, repeated by until: start the game if it was closed, then press the
        // start button at the title, otherwise a way out, otherwise the back key.
        auto isOnTheIsland = [&] {
            if (stage().quits()) start();
            auto sail = stage().activeScene()->name == "SignIn" ? elementCalled("btn_Start") : std::nullopt;
            auto way = sail ? Ref<Object>(sail->object) : WildHands::wayOut();
            if (way) press(way);
            else stage().input.back();
            for (int i = 0; i < 20; ++i) playOn();
            // The last press may have closed the game, and then what is still on the stage does
            // not count as having arrived.
            return !stage().quits() && stage().findAnywhere("ui_Home_MenuItem_Mail");
        };
        EXPECT_TRUE(until(isOnTheIsland)) << shown();
    }
}

}  // namespace
}  // namespace pelagor
