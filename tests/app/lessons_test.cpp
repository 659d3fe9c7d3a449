// New players do what they are told, or anything else. Nobody is ever stuck.
#include "base/json.h"
#include "base/text.h"
#include "battle_scene/controls/battle_handler.h"
#include "battle_scene/controls/role_cards.h"
#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/trade/buildings.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_stuff.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "engine/driver/picture.h"
#include "engine/pictures/camera.h"
#include "engine/screens/finding.h"
#include "presentation/lessons/guide_mask.h"
#include "presentation/lessons/scene_managers.h"
#include "presentation/lessons/teaching_system.h"
#include "tests/app/played_game.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"
#include "tests/app/won_stages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/escape_handler.h"
#include "ui/scene/scene_state_controller.h"

#include <filesystem>

namespace pelagor {

// A new or an advanced player goes through the real scenes while lessons appear. A test signs in,
// waits with until for a lesson, and then follows it with obey, skips it, or disturbs it. obey
// reads from the screen where the finger points and does just that, so a lesson that points
// wrongly gets nowhere. Which lessons can come depends on what the player has and on the settings
// that say which are over. Time passes through step, which moves the scene controller and the
// stage together.
struct Lessons : ShownScene {
    Lessons() {
        FillSceneSlots();
        // This hook connects the screens with the lessons. It is shared, so the destructor takes
        // it away again for tests that follow.
        IMonoUIHandler::Rigest = &TeachingSystem::Rigest;
        stage().findAnywhere("System")->add<Mono_SceneStateController>();
        step(0.1f);
    }
    ~Lessons() override {
        Mono_SceneStateController::Instance->StateRelease();
        IMonoUIHandler::Rigest = nullptr;
    }

    void signIn() {
        Data().LoadEntity();
        wait(1);
        enter(ENUM_UIScene::Home);
    }
    // Goes through the scene controller as the game does, and returns when loading is over or
    // after 60 s.
    void enter(ENUM_UIScene scene) {
        Mono_SceneStateController::Instance->SetState(MakeScene(scene));
        until([] { return !Mono_SceneStateController::Instance->IsLoading; });
    }
    void sail(int line, int number) {
        auto chosen = Data().GetWorldMapStage(1, line, number);
        BattleStageLauncher::PrepairLaunchGeneralStage(chosen, ENUM_UIScene::WorldMap, {});
        EXPECT_TRUE(until([] { return isAt("Battle"); }, 5));
    }
    void step(float seconds) {
        Mono_SceneStateController::Instance->StateUpdate();
        theStage.step(seconds);
    }
    void wait(float seconds) { for (; seconds > 0; seconds -= 1 / 30.0f) step(1 / 30.0f); }
    // Asks before each step and once more at the end, so what holds already costs no time. Without
    // success, 5 s are about 150 steps of a thirtieth each.
    bool until(const std::function<bool()>& holds, float seconds = 60) {
        for (; seconds > 0 && !holds(); seconds -= 1 / 30.0f) step(1 / 30.0f);
        return holds();
    }
    static bool isAt(std::string_view scene) { return stage().activeScene()->name == scene; }

    // The world's clock moves on by an hour and the game's server time is taken from it. If only
    // one of them moved, the game and the servers would disagree on what can be harvested.
    void letTimePass() {  // so that rice has grown
        player.line.world.clock.later += 3600;
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
    }

    static bool isShown() { return shows("monoUI_Teaching_Focus(copy)"); }
    static std::string words() {
        auto panel = stage().findAnywhere("uiToolbar_Teaching_Description(copy)");
        return panel ? *findUi<Text>(panel, "txt_Description")->text : "";
    }
    static bool isOver(const char* lesson) { return PGPlayerPrefs_WithPlayer::Instance().GetBool(lesson, false); }
    // Lists the end keys of the lessons whose conditions hold, in the order of the table and with
    // a space after each, as in "build idea ". Tests compare the whole text, so the order matters
    // too.
    static std::string holding(std::string_view scene = {}) {  // there, or anywhere
        std::string found;
        for (auto& lesson : TeachingSystem::Instance().Datas()) {
            bool isAsked = scene.empty() || lesson.UIScene == scene;
            if (isAsked && lesson.Holds()) found += lesson.SaveEndKey + ' ';
        }
        return found;
    }

    // ---- who does what he is told ----

    std::string told;
    // The offset leads from the origin of the picture to the tip of the finger. The picture is
    // animated, so the result changes from step to step.
    static Vec2 fingertip() { return toWorld(*stage().findAnywhere("Effect_Click"), {15, 110, 0}).xy(); }
    void put(Touch::Phase phase, Vec2 pixel) {
        theStage.input.touch(1, phase, pixel);
        step(1 / 30.0f);
    }
    void tapAt(Vec2 pixel) {
        put(Touch::Began, pixel);
        put(Touch::Ended, pixel);
    }
    // The way is cut into ten moves with a step for each, so the game sees a finger travelling and
    // not one that jumps.
    void pull(Vec2 from, Vec2 to) {
        put(Touch::Began, from);
        for (int i = 1; i <= 10; ++i) put(Touch::Moved, blend(from, to, float(i) / 10));
        put(Touch::Ended, to);
    }
    // Two boxes overlap if their centres are closer than half their added sizes, in both
    // directions. With widths of 100 and 60, that means less than 80 apart sideways. What isn't
    // there overlaps nothing.
    static bool overlap(const char* one, const char* other) {
        auto a = elementCalled(one), b = elementCalled(other);
        if (!a || !b) return false;
        Vec2 apart = a->bounds().center() - b->bounds().center(), room = (a->bounds().size + b->bounds().size) / 2;
        return std::abs(apart.x) < room.x && std::abs(apart.y) < room.y;
    }
    static void seeThatWordsCoverNothing() {
        for (auto said : {"uiToolbar_Teaching_Description/img_Panel", "uiToolbar_Teaching_Description/img_Face"}) {
            EXPECT_FALSE(overlap(said, "btn_Skip")) << words();
            // During a pull, when img_Place is shown, the finger travels and may cross the words.
            // A finger that taps must stay clear of them.
            EXPECT_FALSE(!shows("img_Place") && overlap(said, "Effect_Click")) << words();
        }
    }
    // Follows one page of a lesson. Without a finger on the screen it taps the middle to go on and
    // takes a gift if one appears. Otherwise it watches the finger and repeats its tap or pull.
    // The first word of each page goes into told, which is how tests check the order of the pages.
    void obey() {
        wait(0.5f);
        seeThatWordsCoverNothing();
        auto word = split(words(), " ")[0] + ' ';
        if (!told.ends_with(word)) told += word;  // what didn't work at once is shown again

        std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
        auto width = std::to_string(int(theStage.input.screen.x));
        // Each word in told ends with a space, so the spaces number the pages. Together with the
        // screen's width this gives each picture its own name, such as one ending in 1280_3.png.
        auto lesson = std::to_string(std::ranges::count(told, ' '));
        savePicture("pictures/" + test.substr(0, test.find('/')) + width + "_" + lesson + ".png");

        if (!shows("Effect_Click")) {
            tapAt(theStage.input.screen / 2);
            if (auto gift = elementCalled("uiMenu_WorldMap_RewardView/btn_Receive")) press(gift->object);
            return;
        }

        tapAt(elementCalled("uiToolbar_Teaching_Description")->bounds().center());  // which changes nothing
        // The finger may still be on its way, so its place is taken as the start only once it lies
        // within the spot left open.
        until([] { return MonoUI_Teaching_Focus::Instance()->FocusPixels().has(fingertip()); });
        Vec2 from = fingertip(), to = from;
        for (float time = 0; time < 2.5f; time += 1 / 30.0f) {  // it taps there, or pulls something away
            step(1 / 30.0f);
            // The point farthest from the start is kept, as the finger returns and begins again.
            // Its place at the end of the 2.5 s would be a matter of chance.
            if (length(fingertip() - from) > length(to - from)) to = fingertip();
        }
        // Whether it is a pull depends on img_Place and not on how far the finger moved. It is
        // asked before touching anything, because the touch may end the page.
        bool pulls = shows("img_Place");
        pulls ? pull(from, to) : tapAt(from);
    }
    // By himself he fights on, takes what he has won, and leaves where nobody tells him anything.
    void goOn() {
        for (auto& card : stage().allOfKind<UI_RoleCard_Battle>()) press(findChild(card->object(), "img_ChaterBg"));
        if (shows("ui_BattletowerSkill")) {
            auto cannon = getBelow<Button>(stage().findAnywhere("ui_BattletowerSkill"));
            return press(cannon->object());
        }
        // The first of these that is shown gets the press, and then the turn is over, since it may
        // lead to another scene.
        for (auto way : {"btn_ConfirmationReward", "btn_Next", "btn_Return"})
            if (shows(way)) return press(stage().findAnywhere(way));
        isAt("TroopConfigUI") ? theStage.input.back() : tapAt(theStage.input.screen * Vec2{0.5f, 0.55f});
    }
};

// The parameter is the size of the screen in pixels. It has to be set before signing in, so that
// the screens are laid out for it.
struct LessonsAt : Lessons, testing::WithParamInterface<Vec2> {};

TEST_P(LessonsAt, WhoDoesWhatHeIsToldWinsGrowsAndHarvests) {
    std::filesystem::create_directory("pictures");
    theStage.input.screen = GetParam();
    letTimePass();
    signIn();

    // Ends when the last lesson is over, or after 900 s of the stage's time. Whoever gets stuck
    // thus fails at the comparison below and doesn't run forever.
    while (!isOver("rice") && stage().realTime() < 900) {
        bool isFighting = !stage().allOfKind<UI_RoleCard_Battle>().empty();
        // In a fight the wait is short so that cards keep being played. Elsewhere a lesson gets 5
        // s to appear before the player acts by himself.
        if (until(isShown, isFighting ? 0.3f : 5)) obey();
        else goOn();
    }

    // These are the first words of the pages in the order they were shown. Whoever rewords the
    // beginning of a page, or moves a lesson, must change them here.
    EXPECT_EQ(told, "Something It's Setting The Press Now While That Her Tom And He's Pull Campfire Go Somebody "
                    "Pull The ");
    wait(3);
    EXPECT_GT(Data().PlayerSoldiers.GetByCode(3010003)->RecordCurrentLevel(), PGGlobal.PlayerLevel);
    EXPECT_FALSE(DataUI_Teaching::IsWaiting(3010003));
}

TEST_F(Lessons, HoldNothingThatIsPassedOver) {
    // What loading has to say about the table becomes a failure of the test. The hook is emptied
    // afterwards, because this function belongs to the test.
    tellAuthor = [](const std::string& what) { ADD_FAILURE() << "Lessons: " << what; };
    auto source = GameMessageStatics::CreateConfigPackSource();
    EXPECT_TRUE(ScriptTable_Teaching().LoadNow(*source, ScriptTable_Teaching::FileName)) << "the log says why";
    tellAuthor = {};
}

TEST_F(Lessons, AllCanBegin) {
    for (auto& lesson : TeachingSystem::Instance().Datas()) {
        auto* operations = TeachingSystem::OperationsOf(lesson.UIScene);
        ASSERT_TRUE(operations) << "Lessons: no lesson can lead on the screen " << lesson.UIScene;
        for (auto& step : lesson.Steps) {
            // A step without Call whose target has no space names a thing on the screen. Otherwise
            // the first word is an operation, as SetAllCollider_Off is in "SetAllCollider_Off 15",
            // and the scene has to know it.
            auto thing = step.Point + step.Show;
            bool isNamed = step.Call.empty() && thing.find(' ') == thing.npos;  // or found by an operation
            auto operation = split(step.Call + thing, " ")[0];
            bool isKnown = isNamed || std::ranges::count(*operations, operation, &NamedOperation::name);
            EXPECT_TRUE(isKnown) << "Lessons: the screen " << lesson.UIScene << " has no operation " << operation;
        }
    }
}

// Whatever is skipped, everything can be pressed again at once, the back key works, and fights begin and go on.
TEST_F(Lessons, CanBeSkippedAtAnyTime) {
    auto skip = [&](const char* lesson) {
        // A failed ASSERT leaves only this lambda, and the test goes on with its next line.
        ASSERT_TRUE(until(isShown, 10)) << lesson;
        wait(0.3f);
        EXPECT_FALSE(MonoUI_System_EscapeHandler::Instance->CanEscape());
        press(stage().findAnywhere("btn_Skip"));
        wait(0.3f);
        // The button that asks and the one that confirms are both called btn_Skip, so the second
        // is looked for inside the question.
        press(findChild(stage().findAnywhere("uiMenu_DialogWindow_TeachingSkip(copy)"), "btn_Skip"));
        wait(0.1f);

        EXPECT_TRUE(isOver(lesson)) << lesson;
        EXPECT_FALSE(isShown()) << lesson;
        EXPECT_FALSE(shows("ui_Teaching_Skip(copy)") || shows("uiToolbar_Teaching_Description(copy)")) << lesson;
        // A lesson can stop the time in a fight. If skipping it didn't start the time again, the
        // fight would stand still for good.
        EXPECT_EQ(theStage.timeScale, 1) << lesson;
        EXPECT_TRUE(until([] { return MonoUI_System_EscapeHandler::Instance->CanEscape(); }, 10)) << lesson;
    };
    auto fights = [] {
        auto battle = OpenScreen<MonoUI_BattleHandler>();
        return battle && battle->IsFighting();
    };

    signIn();
    skip("sail");
    // Forgets that the lesson is over, so that it can be skipped a second time on the world map,
    // to which it also leads.
    TeachingSystem::Instance().ClearAllKey();
    enter(ENUM_UIScene::WorldMap);
    skip("sail");
    sail(1, 1);
    skip("kettles");  // which holds the fight back
    EXPECT_TRUE(until(fights, 10));
    enter(ENUM_UIScene::WorldMap);
    win(1, {{3}});
    sail(1, 2);
    skip("balloon");  // in the middle of the fight
    EXPECT_TRUE(fights());
}

// Starts a lesson with a single operation by hand, whatever its conditions or the settings say.
// The screen of that manager must be open already.
template <class Manager> static void teach(const char* operation) {
    auto lessons = stage().create("Lessons")->add<Manager>();
    lessons->Screen = OpenScreen<typename Manager::Handler>();
    lessons->Rigest({.UIScene = std::string(Manager::Scene), .Steps = {{.Call = operation}}});
}

TEST_F(Lessons, WhatTheyHaveLockedIsFreeAfterThem) {
    signIn();
    ASSERT_TRUE(until(isShown));
    // The manager is removed in the middle of its lesson, so that the one made next has the screen
    // to itself.
    stage().destroy(stage().allOfKind<TeachingManager_Home>().front()->object());
    teach<TeachingManager_Home>("SetAllCollider_Off 15");
    EXPECT_TRUE(until(isShown)) << "the next lesson, which points at another building";

    TeachingSystem::Instance().SkipAll();
    enter(ENUM_UIScene::TroopConfig);
    wait(2);
    // This operation forbids leaving. The taps after it must lead home all the same, since its
    // lesson has ended.
    teach<TeachingManager_Troop>("SetReturn false");
    for (auto button : {"btn_Push", "btn_Back"}) {
        tapAt(elementCalled(button)->bounds().center());
        wait(1);
    }
    EXPECT_TRUE(until([] { return isAt("Home"); }, 5));
}

TEST_F(Lessons, ALessonThatIsInterruptedStepsAsideAndComesAgain) {
    auto isFree = [] { return !isShown() && MonoUI_System_EscapeHandler::Instance->CanEscape(); };
    signIn();
    ASSERT_TRUE(until(isShown));
    auto notice = UIWin_DialogSystem::Tell(Message::NoConnection);
    wait(0.3f);
    EXPECT_FALSE(isShown()) << "it would cover the notice";
    notice->DestroyMe();
    EXPECT_TRUE(until(isShown, 2));

    enter(ENUM_UIScene::Mail);
    EXPECT_TRUE(isFree());
    enter(ENUM_UIScene::Home);
    EXPECT_TRUE(until(isShown, 5));

    // The lesson has lost what it points at. It must give up without counting as learnt, and leave
    // the rest of the screen usable.
    stage().destroy(stage().findAnywhere("Ship"));
    wait(4);
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(isOver("sail"));
    press(stage().findAnywhere("ui_Home_MenuItem_Mail"));
    EXPECT_TRUE(until([] { return isAt("MailUI"); }, 5));
}

TEST_F(Lessons, WhoWantsToLookHimselfIsLeftAlone) {
    signIn();
    ASSERT_TRUE(until(isShown));
    auto lessons = stage().allOfKind<TeachingManager_Home>().front();
    lessons->AskTeaching();
    // The lesson is ended before the question is answered. After that answer there must be no
    // lesson for the store either.
    lessons->Relesase();  // no other lesson waits for the answer
    press(stage().findAnywhere("ui_DialogWindow_Button_0"));
    EXPECT_FALSE(TeachingSystem::Instance().SelectData("Store"));
}

TEST_F(Lessons, OneThingAloneCanBePressed) {
    TeachingSystem::Instance().SkipAll();
    signIn();
    wait(3);
    EXPECT_FALSE(isShown());
    auto lighthouse = thingCalled("Center");
    MonoUI_GuideMask::Play(lighthouse, 2, {});
    Vec2 hole = MonoUI_Teaching_Focus::Instance()->FocusPixels().size, seen = pixelsOf(*lighthouse)->size;
    // With a factor of 2 the spot left open is 2.2 times as wide and 3 times as high as the thing.
    // For 100 by 50 pixels that makes 220 by 150.
    EXPECT_NEAR(hole.x / seen.x, 2.2f, 0.01f);
    EXPECT_NEAR(hole.y / seen.y, 3, 0.01f);

    auto mail = stage().findAnywhere("ui_Home_MenuItem_Mail");
    auto settings = stage().findAnywhere("ui_Home_MenuItem_Setting");
    int presses = 0;
    MonoUI_GuideMask::Play(mail, 1, always([&] { ++presses; }));
    // A tap beside the open spot must neither reach the button there nor count as the awaited
    // press.
    tapAt(elementOf(*settings)->bounds().center());
    EXPECT_FALSE(shows("uiForm_Setting(copy)") || presses);
    tapAt(elementOf(*mail)->bounds().center());
    EXPECT_TRUE(until([] { return isAt("MailUI"); }, 5));
    EXPECT_EQ(presses, 1);
    EXPECT_FALSE(isShown());
}

// There were no lessons yet when he began.
TEST_P(LessonsAt, AnOldPlayerGetsEachOfTheOthersOnce) {
    theStage.input.screen = GetParam();
    using enum ENUM_UIScene;
    // Both sides get level 9, so that what the lessons offer isn't refused by the servers.
    player.judged().Info.lv = PGGlobal.PlayerLevel = 9;
    win(1, {{3, 3, 3, 3}, {3}});
    letTimePass();
    signIn();
    // The second round visits the same scenes and must add nothing. A lesson that came again would
    // put its words into told once more.
    for (int round = 0; round < 2; ++round)
        for (auto scene : {Home, Building_Center, WorldMap, Store, Collections, Home}) {
            enter(scene);
            while (until(isShown, 5)) obey();
        }
    EXPECT_EQ(told, "The You Nothing Gems Ideas! In Whatever This Stand Kettle Take Whoever If Ten Stories, I Study ");
}

TEST_F(Lessons, NobodyIsAskedToFillAFullTeam) {
    FightCardAssemblly team{.Id = 1, .Order = 1};
    std::vector<EntityVo> heroes{{.ID = 200, .TypeCode = "03-01-0003"}};
    for (int place = 0; place < Data().Tables.BasicGlobalParams.GetTeamCellCount(); ++place) {
        // At place 0 the hero hasn't been put into Data() yet. From then on he waits as long as a
        // cell is free, and the others fill one cell in each round.
        EXPECT_TRUE(place == 0 || DataUI_Teaching::IsWaiting(3010003)) << place;
        heroes.push_back({.ID = 201 + place, .TypeCode = "03-01-0004"});
        team.Sets.push_back({place, 201 + place, -1});
        Data().PlayerSoldiers.Update(heroes);
        Data().PlayerTeams.UpdateAssembly(0, team);
    }
    EXPECT_FALSE(DataUI_Teaching::IsWaiting(3010003));
}

// Nobody has told him yet, but he has found it himself.
TEST_F(Lessons, AChestThatIsEmptyAlreadyIsShownOnceAtMost) {
    win(1, {{3, 3, 3, 3}});
    signIn();
    auto& settings = PGPlayerPrefs_WithPlayer::Instance();
    // With these two marked as over, the chest is the lesson that is looked at here.
    for (auto lesson : {"tom", "stars"}) settings.SetBool(lesson, true);
    for (int visit = 0; visit < 2; ++visit) {
        enter(ENUM_UIScene::WorldMap);
        while (until(isShown, 5)) obey();
        EXPECT_TRUE(isOver("chest"));
        // On the first visit the chest is emptied. Taking back the mark makes him somebody who did
        // that untaught, and the second visit must mark the lesson as over again, without
        // repeating it endlessly.
        settings.SetBool("chest", false);
        enter(ENUM_UIScene::Home);
    }
}

TEST_F(Lessons, TheCrystalLeavesBothTowersInSight) {
    win(1, {{3, 3}});
    signIn();
    sail(1, 3);
    for (int press = 0; press < 2; ++press) {
        ASSERT_TRUE(until(isShown, 30));
        obey();
    }
    wait(3);
    // Three seconds after the two pages, the camera must have brought this point to within 20
    // pixels of the middle, measured sideways. value() throws if the point has no pixel.
    auto middle = pixelOf(worldPosition(*thingCalled("CameraPointAfterStart")));
    EXPECT_NEAR(middle.value().x, theStage.input.screen.x / 2, 20);
}

TEST_F(Lessons, WhoFightsWhereThereAreTwoPathsIsShownTheOther) {
    win(1, {{3, 3, 3, 3}, {3, 3, 3, 3}});
    signIn();
    PoorLine line(player.line);
    RequestSender::Instance = &line;
    std::string speeds;
    line.hears = [&](OperationCode question, const Values& args) {
        if (question != OperationCode::On_fight_change_speed) return;
        // The third argument is read as a float through its address, so the request has to carry
        // exactly that type.
        speeds += numberText(*static_cast<const float*>(args[2].Data())) + ' ';
    };

    sail(3, 1);
    ASSERT_TRUE(until(isShown, 30));
    EXPECT_EQ(theStage.timeScale, 0);
    obey();
    wait(0.5f);
    EXPECT_TRUE(isOver("paths") && shows("toggle_path_2"));
    EXPECT_EQ(theStage.timeScale, 1);
    // The servers must hear of the stop and of the start again, in this order. Other changes of
    // speed may have come before.
    EXPECT_TRUE(speeds.ends_with("0 1 ")) << speeds;
    // line is local and is gone before the fixture is, so the requests go back to the player's own
    // line.
    RequestSender::Instance = &player.line;
}

TEST_F(Lessons, APressThatCameToNothingIsShownOnceMore) {
    using enum ENUM_UIScene;
    PoorLine line(player.line);
    win(1, {{3}});
    letTimePass();
    signIn();
    RequestSender::Instance = &line;

    // The failure comes first: it must leave both lessons unfinished, so that the second round can
    // show them again and finish them.
    for (auto trouble : {Trouble::NotSent, Trouble::None})
        for (auto [scene, lesson] : {std::pair(Home, "rice"), std::pair(Building_Center, "build")}) {
            SCOPED_TRACE(lesson + std::to_string(int(trouble)));
            enter(scene);
            line.delay = 1000;
            // Set after the scene has been entered, so that the trouble meets the press and not
            // the way there.
            line.trouble = trouble;
            while (until(isShown, 5)) obey();
            wait(3);
            EXPECT_EQ(isOver(lesson), trouble == Trouble::None);
            line.trouble = Trouble::None;
            // A notice left open would keep the next lesson from appearing.
            if (shows("uiMenu_DialogWindow(copy)")) stage().destroy(stage().findAnywhere("uiMenu_DialogWindow(copy)"));
        }
    RequestSender::Instance = &player.line;
}

TEST_F(Lessons, BuildingAndThinkingAreForWhoCanPayAndHasNeverDoneIt) {
    win(1, {{3, 3, 3, 3}, {3}});
    auto holding = [] { return Lessons::holding("Building_Center"); };
    constexpr int rice = 14010002, timber = 14010004;
    EXPECT_EQ(holding(), "build idea ");

    Data().PlayerStuff.SetAmount(timber, 0);
    // Building needs timber and thinking needs rice. Each amount is filled up again before the
    // other is emptied, so the lesson that disappears shows which one was lacking.
    EXPECT_EQ(holding(), "idea ");
    Data().PlayerStuff.SetAmount(timber, 2000);
    Data().PlayerStuff.SetAmount(rice, 0);
    EXPECT_EQ(holding(), "build ");
    Data().PlayerStuff.SetAmount(rice, 2000);
    // A building at level 2, or a technique at level 1, proves that he has done it before. Then he
    // isn't taught, however much he has.
    Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::ControlCenter)->Attrs.Set(BuildingAttr::CurrentLevel, 2);
    EXPECT_EQ(holding(), "idea ");
    Data().PlayerTechs.GetAll().back()->Attrs.Set(TechAttr::CurrentLevel, 1);
    EXPECT_EQ(holding(), "");
}

// Only the old device knows what he has been taught.
TEST_F(Lessons, WhoIsFarAlongIsTaughtNothingOnANewDevice) {
    Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::ControlCenter)->Attrs.Set(BuildingAttr::CurrentLevel, 2);
    Data().PlayerTechs.GetAll().back()->Attrs.Set(TechAttr::CurrentLevel, 1);
    win(1, {{3, 3, 3, 3}, {3, 3, 3, 3}, {3, 3, 3, 3}});
    win(2, {{3, 3, 3}});
    // Three stages won on the second map aren't enough to count as far along. With the fourth, the
    // remaining lessons go together.
    EXPECT_EQ(holding(), "rice stars store book ");
    win(2, {{3, 3, 3, 3}});
    EXPECT_EQ(holding(), "");
}

TEST_F(Lessons, NobodyIsLedToAButtonThatRefuses) {
    constexpr int fieldNotes = 15040036;
    win(1, {{3, 3, 3, 3}});
    signIn();
    // Without these notes the study button would refuse. The page that leads to it, whose first
    // word is "Study" for an old player, must therefore stay away.
    Data().PlayerBackpack.Remove(Data().PlayerBackpack.GetGoodsByCode(fieldNotes)[0]->ID);
    enter(ENUM_UIScene::Collections);
    while (until(isShown, 5)) obey();
    EXPECT_EQ(told, "I ") << "to study takes notes";
}

TEST_F(Lessons, AFightThatCouldNotBeginIsExplainedOnceMore) {
    PoorLine line(player.line);
    signIn();
    sail(1, 1);
    ASSERT_TRUE(until(isShown, 10));

    RequestSender::Instance = &line;
    // The trouble begins once the lesson is on the screen, so it strikes the request that should
    // start the fight.
    line.trouble = Trouble::NotSent;
    obey();
    EXPECT_TRUE(until([] { return shows("uiMenu_DialogWindow(copy)"); }, 10));
    EXPECT_FALSE(isOver("kettles"));

    line.trouble = Trouble::None;
    enter(ENUM_UIScene::WorldMap);
    sail(1, 1);
    // The notice from the failed start is still open. The lesson must wait until it is confirmed
    // and then begin from scratch.
    EXPECT_FALSE(until(isShown, 3)) << "it would cover the notice";
    press(stage().findAnywhere("ui_DialogWindow_Button_Confirm"));
    ASSERT_TRUE(until(isShown, 10));
    obey();
    EXPECT_TRUE(until([] { return isOver("kettles"); }, 10));
    RequestSender::Instance = &player.line;
}

TEST_F(Lessons, WhoCouldNotSetOutIsLedThereOnceMore) {
    PoorLine line(player.line);
    signIn();
    for (auto trouble : {Trouble::NotSent, Trouble::None}) {
        SCOPED_TRACE(int(trouble));
        enter(ENUM_UIScene::Home);
        enter(ENUM_UIScene::WorldMap);
        line.trouble = trouble;
        // Two pages lead from the map to setting out. Only if the fight can be asked for does the
        // lesson count as over.
        for (int step = 0; step < 2; ++step) {
            ASSERT_TRUE(until(isShown, 10));
            obey();
        }
        wait(5);
        EXPECT_EQ(isOver("sail"), trouble == Trouble::None);
        line.trouble = Trouble::None;
        if (shows("ui_DialogWindow_Button_Confirm")) press(stage().findAnywhere("ui_DialogWindow_Button_Confirm"));
    }
    RequestSender::Instance = &player.line;
}

// The three shapes are 16:9, 4:3 and 13:6. Their widths differ, which keeps their pictures apart,
// as a picture's name holds the width and not the height.
INSTANTIATE_TEST_SUITE_P(Shapes, LessonsAt, testing::Values(Vec2{1280, 720}, Vec2{1024, 768}, Vec2{1560, 720}));

struct WholeGame : PlayedGame {
    // Goes from the start of the game to the first lesson at home. The opening is skipped only for
    // a new player, as a returning one isn't shown it. A failed ASSERT leaves only this method and
    // not the test.
    void toTheLesson(bool isNew) {
        pressOnce("ui_DialogWindow_Button_Confirm");  // as a guest
        pressOnce("btn_Start");
        if (isNew) skipOpening();
        ASSERT_TRUE(until("ui_Home_MenuItem_Mail"));
        ASSERT_TRUE(until([] { return Lessons::isShown(); }));
    }
};

TEST_F(WholeGame, WhoClosesItInALessonFindsItAgain) {
    play("", false, true);
    signInAsGuest();
    toTheLesson(true);
    // This press only opens the question whether to skip. The game is then started anew without an
    // answer, so the lesson isn't over and must appear again.
    press(stage().findAnywhere("btn_Skip"));
    play("", false, true);
    toTheLesson(false);
}

}  // namespace pelagor
