// The island as a player has it: what is pressed there, what grows, and what its managers ask the servers.
#include "app/island_managers.h"
#include "config/all_tables.h"
#include "config/scene_music.h"
#include "config/trade/property_tables.h"
#include "config/ui_limits.h"
#include "core/audio_manager.h"
#include "core/settings.h"
#include "data/emergent_messages.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_stuff.h"
#include "engine/driver/driver.h"
#include "engine/objects/collider.h"
#include "engine/pictures/camera.h"
#include "engine/screens/canvases.h"
#include "net/protocol_texts.h"
#include "tests/account/account_fixture.h"
#include "tests/config/attributes.h"
#include "tests/engine/recorder.h"
#include "tests/requests/scripted_sender.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/sounds/scene_sounds.h"

using namespace pelagor;
using enum OperationCode;

namespace {

// The island runs against a scripted server: a touch or a press sends requests, which wait in
// server.asked until the test answers them, oldest first. Scenes that the island wants to open are
// noted in entered and not opened. The tables and the player's goods are small and fixed, so the
// expected numbers can be worked out by hand. A HomeGameManager must be initialised before the
// scene Home is opened and released before the fixture goes, which Home does for its tests.
struct Island : AccountTest {
    ScriptedSender server;
    std::vector<ENUM_UIScene> entered;
    // The replaced MakeState captures nothing, so it reaches the running fixture through this
    // pointer.
    static inline Island* test;

    Island() {
        test = this;
        registerScene();
        RegisterScreen<MonoUI_HomeHandler>();
        PGGlobal.PlayerID = 77;
        PGGlobal.PlayerLevel = 2;
        PGGlobal.PlayerNickname = "Nemo";
        PGGlobal.SetServerTime(DateTime::of({2026, 5, 1, 12, 0, 0})->ticks());

        // The player is at level 2, so 18 is just open, while 16 needs level 3 and 3 needs level
        // 9. For 6 the level would do, but its open is 0.
        load(Data().Tables.BasicUILimits, R"({"UIs": [
            {"id":15,"player_lv":1,"open":1}, {"id":16,"player_lv":3,"open":1}, {"id":6,"player_lv":1,"open":0},
            {"id":18,"player_lv":2,"open":1}, {"id":12,"player_lv":1,"open":1}, {"id":3,"player_lv":9,"open":1}]})");
        auto buildings = tableOf({{{20000, "1010002"}, {20002, "2"}, {20006, "600"}, {20007, "12"}, {30000, "60"}}});
        load(Data().Tables.BasicBuildings, buildings.c_str());
        load(Data().Tables.BasicStuff, tableOf({{{20000, "14010002"}, {20030, "Rice"}}}).c_str());
        // The farm was last harvested at 11:25 and the server time is 12:00. The harvest tests
        // rest on these 35 minutes.
        Data().PlayerBuildings.Update(std::vector{entity(402, {{40001, "2026-05-01 11:25:00"}}, "01-01-0002")});
        Data().PlayerStuff.Update(std::vector{entity(2, {{30000, "100"}}, "14-01-0002")});

        escape->object()->add<Mono_SceneStateController>();
        UISystem_Scene::MakeState = [](ENUM_UIScene scene, const std::vector<int>&) {
            test->entered.push_back(scene);
            // An empty state means that no scene is really entered, so the island stays where the
            // test can go on touching it.
            return std::shared_ptr<ISceneState>();
        };
    }
    // MakeState is shared and its function uses this fixture, so it must not outlive it.
    ~Island() override { UISystem_Scene::MakeState = nullptr; }

    // Aims at the pixel where the collider's centre is drawn, so camera and collider take part as
    // they do for a player. With a slip the finger moves away and comes back to the same pixel.
    // Beginning and end are then the same as for a tap, and only the way between tells them apart.
    // Each phase gets its own step, so that none is swallowed by the next.
    void touch(std::string_view name, Vec2 slip = {}) {  // where the camera shows it
        auto thing = stage().findAnywhere(name);
        Vec2 pixel = mainCamera()->toScreen(toWorld(*thing, thing->get<Collider>()->center)).xy();
        auto& input = stage().input;
        input.touch(1, Touch::Began, pixel);
        stage().step(0.02f);
        if (slip != Vec2()) {
            input.touch(1, Touch::Moved, pixel + slip);
            stage().step(0.02f);
            input.touch(1, Touch::Moved, pixel);
            stage().step(0.02f);
        }
        input.touch(1, Touch::Ended, pixel);
        stage().step(0.02f);
    }
    bool shows(std::string_view name) {
        auto found = stage().findAnywhere(name);
        return found && found->active();
    }
    std::string riceAmount() { return allBelow<Text>(stage().findAnywhere("uiTool_Resources")).back()->text; }
    // Among::All also finds signs that are hidden. Tests need those to see that a closed
    // building's sign is inactive.
    Object* sign(std::string_view building) {
        return findChild(stage().findAnywhere(building), "mono2D_Home_Signage(copy)", Among::All);
    }
};

// The manager is released while the server and the replaced MakeState of Island still exist, since
// a derived part is destroyed before its base.
struct Home : Island {
    HomeGameManager manager;
    Home() {
        manager.Initial();
        open("Home");
        play(0.5f);
        server.asked.clear();  // it has looked for mail
    }
    ~Home() override { manager.Release(); }
};

}  // namespace

TEST_F(Home, BuildingsLeadToTheirScreens) {
    touch("Center");
    touch("Center", {40, 0});  // that turned the island
    touch("Camp");             // closed
    // Three touches make one entry: the second was a drag and the third met a closed building.
    EXPECT_EQ(entered, std::vector{ENUM_UIScene::Building_Center});
    press("ui_Home_MenuItem_Mail");
    EXPECT_EQ(entered.back(), ENUM_UIScene::Mail);

    touch("IdeaShed");
    EXPECT_EQ(notice(), "Opens at level 3");
    EXPECT_EQ(entered.size(), 2u);
    EXPECT_TRUE(sign("Center")->active());
    EXPECT_FALSE(sign("IdeaShed")->active() || sign("Camp")->active());
}

TEST_F(Home, SignsAreEquallyLargeEverywhereAndGiveWayToTheBars) {
    auto name = findUi<Text>(sign("Center"), "txt_SignageName");
    // Puts the sign behind a given pixel at a given distance, lets it adjust, and returns how many
    // pixels one unit of the name's height covers. At distances of 15 and 40 this must be the same
    // number.
    auto stand = [&](Vec2 pixel, float distance) {
        setWorldPosition(*sign("Center"), mainCamera()->toWorld(Vec3(pixel.x, pixel.y, distance)));
        stage().step(0.02f);
        stage().step(0.02f);
        Vec3 low = worldPosition(*name->object()), high = toWorld(*name->object(), {0, 1, 0});
        return mainCamera()->toScreen(high).y - mainCamera()->toScreen(low).y;
    };

    Vec2 screen = stage().input.screen;
    EXPECT_NEAR(stand(screen * 0.5f, 15), stand(screen * 0.5f, 40), 0.1f);
    EXPECT_EQ(name->color->a, 1);
    // In the middle of the top bar the name must be fully transparent, or the two would be drawn
    // over each other.
    stand(elementOf(*stage().findAnywhere("uiMenu_CommonTop_Style1(copy)"))->bounds().center(), 30);
    EXPECT_EQ(name->color->a, 0);
}

TEST_F(Home, ASignLeadsToItsBuildingEvenBehindAnotherOne) {
    // The sign of Center is moved to where Terraces stands. The touch goes to the pixel of its
    // name, which the helper touch can't do because it aims at colliders.
    setWorldPosition(*sign("Center"), worldPosition(*stage().findAnywhere("Terraces")) + Vec3(0, -1, 4));
    stage().step(0.02f);
    Vec2 pixel = mainCamera()->toScreen(worldPosition(*findChild(sign("Center"), "txt_SignageName"))).xy();
    stage().input.touch(1, Touch::Began, pixel);
    stage().step(0.02f);
    stage().input.touch(1, Touch::Ended, pixel);
    stage().step(0.02f);
    EXPECT_EQ(entered, std::vector{ENUM_UIScene::Building_Center});
}

TEST_F(Home, LessonsLetThroughOnlyWhatHasItsTurn) {
    auto& lessons = *manager.Screen();
    // Everything is shut except the scenes listed. The signs disappear even for the building that
    // may still be touched.
    lessons.SetBuildingCollider(false, {ENUM_UIScene::Building_Food});
    EXPECT_FALSE(sign("Center")->active() || sign("Terraces")->active());
    touch("Center");
    touch("Terraces");
    EXPECT_EQ(entered, std::vector{ENUM_UIScene::Building_Food});
    lessons.SetBuildingCollider(true);
    EXPECT_TRUE(sign("Center")->active());
    touch("Center");
    EXPECT_EQ(entered.back(), ENUM_UIScene::Building_Center);
}

TEST_F(Home, TheFarmIsHarvested) {
    EXPECT_TRUE(shows("Rice3") && !shows("Rice4"));  // 35 minutes make three units
    // Three units make 180, so one is worth 60.
    EXPECT_EQ(text("txt_FarmcollectCount"), "180");

    touch("spr_FarmCollect");
    ASSERT_EQ(server.asked.size(), 1u);
    EXPECT_EQ(server.asked[0].operation, exec_harvest);
    // The request carries the building's id at 1 and the number of units at 2.
    EXPECT_EQ(server.asked[0].args->Get<int>(1), 402);
    EXPECT_EQ(server.asked[0].args->Get<int>(2), 3);
    touch("spr_FarmCollect");  // once is enough
    EXPECT_EQ(server.asked.size(), 1u);
    // The answer brings the new stock, not the difference: 100 and 180 make 280. Data() has it at
    // once, while the number on the bar waits until the rice has flown there.
    server.answer({nullptr, "2026-05-01 12:00:00", 180, entity(2, {{30000, "280"}}, "14-01-0002")});
    EXPECT_EQ(Data().PlayerFood(), 280);
    play(0.6f);
    EXPECT_FALSE(shows("spr_FarmCollect") || shows("Rice1"));
    EXPECT_NE(riceAmount().find("100"), std::string::npos) << "it still flies";
    play(1.5f);
    EXPECT_TRUE(notice().ends_with("+180"));
    EXPECT_NE(riceAmount().find("280"), std::string::npos);
}

// Built on Island and not on Home, because the recorder and the music table must be there before
// the scene opens. Each sound is preceded by silence, or the one before could be mistaken for it.
TEST_F(Island, ItsMusicAPressAndTheHarvestAreHeard) {
    Recorder recorder;
    load(Data().Tables.BasicSceneMusic,
         R"({"scenes":[{"code":"0","files":[{"file_name":"music_home","max_volume":80}]}]})");
    Surrounding_Audio::FunMainVolume = [] { return 0.0f; };
    HomeGameManager manager;
    manager.Initial();
    open("Home");
    EXPECT_TRUE(recorder.hears()) << "music";

    // Passing false is what turns the music off here, as the silence awaited next shows.
    AudioManager::Instance()->ToggleBGMMute(false);
    auto fallsSilent = [&] {
        // The first two seconds are thrown away so that sounds can end. Only the 0.2 s after them
        // must be completely silent.
        recorder.loudness(2);
        return recorder.loudness(0.2f) == 0;
    };
    EXPECT_TRUE(fallsSilent());
    press("ui_Home_MenuItem_Mail");
    EXPECT_TRUE(recorder.hears()) << "a press";

    // The oldest request is answered first, so the ones from opening the scene and from the press
    // must go, or they would get the harvest's answer.
    server.asked.clear();
    touch("spr_FarmCollect");
    EXPECT_TRUE(fallsSilent());
    server.answer({nullptr, "2026-05-01 12:00:00", 180, entity(2, {{30000, "280"}}, "14-01-0002")});
    EXPECT_TRUE(recorder.hears()) << "the harvest";

    manager.Release();
    Surrounding_Audio::FunMainVolume = nullptr;
}

TEST_F(Home, AFailedHarvestCanBeTriedAgain) {
    LogCapture log;
    // The second round shows that a refusal leaves nothing locked. An answered request leaves
    // asked, so the count is 1 again each time.
    for (int i = 0; i < 2; ++i) {
        touch("spr_FarmCollect");
        ASSERT_EQ(server.asked.size(), 1u);
        server.answer({ErrMsgVo{ErrorMsgCode::HARVEST_ACCU_TIME_INSUFFICIENT, "no"}});
        press("ui_DialogWindow_Button_Confirm");
        play(0.3f);
        EXPECT_TRUE(shows("spr_FarmCollect"));
    }
}

TEST_F(Home, NoticesRunByWhileTheyHold) {
    EXPECT_FALSE(shows("monoUI_Dialog_Marquee(copy)"));
    play(60, 0.5f);
    ASSERT_EQ(server.asked.size(), 1u);
    auto notice = [](int id, const char* text, const char* from, const char* to) {
        return EmergentMsgVo{.ID = id, .Msg = text, .Active_Time = from, .Expired_Time = to};
    };
    // At noon on 1 May the first notice is running and the second ended a month ago, so only the
    // first may appear.
    server.answer({nullptr, std::vector{notice(1, "Storm ahead", "2026-05-01 00:00:00", "2026-05-02 00:00:00"),
                                        notice(2, "Over", "2026-04-01 00:00:00", "2026-04-02 00:00:00")}});
    play(0.1f);
    EXPECT_EQ(text("monoUI_Dialog_Marquee(copy)"), "Storm ahead");
    play(60, 0.5f);
    EXPECT_EQ(server.asked.size(), 1u);  // it goes on asking
}

TEST_F(Home, TheBackKeyLeavesTheGame) {
    back();
    EXPECT_TRUE(shows("ui_DialogWindow_Button_0"));
}

TEST_F(Island, OnlyWhatIsOpenSaysThatSomethingIsNew) {
    load(Data().Tables.BasicGoods, tableOf({{{20000, "15010001"}}}).c_str());
    Data().PlayerTemporaryBag.UpdateTempGoods(
        {{entity(4, {}, "15010001"), PGGlobal.CurrentServerTime(), std::string(SetMark)}});
    // Makes sure that there is something new in both rounds, so that only the limit decides
    // whether the mark is shown: level 2 is reached, level 3 is not.
    ASSERT_TRUE(Data().CheckTemporaryGoodsHasNew());

    constexpr std::pair<const char*, bool> cases[] = {
        {R"({"UIs":[{"id":13,"player_lv":2,"open":1}]})", true},
        {R"({"UIs":[{"id":13,"player_lv":3,"open":1}]})", false}};
    for (auto [limit, shown] : cases) {
        load(Data().Tables.BasicUILimits, limit);
        HomeGameManager manager;
        manager.Initial();
        open("Home");
        play(0.5f);
        EXPECT_EQ(findChild(stage().findAnywhere("ui_Home_MenuItem_Backpack"), "img_New", Among::All)->isOn(), shown);
        manager.Release();
        // The old scene must be gone before the next round, or the search by name could find its
        // backpack button again.
        stage().unload(stage().activeScene());
        play(0.1f);
    }
}

TEST_F(Island, BuildingsAskForWhatIsDoneInThem) {
    std::string heard;
    Callback<> done = always([&](DMServerResultStatus status) { heard += status.Success ? "ok;" : "failed;"; });

    // qty is the amount that is left, not the price: the food goes from 100 to 30.
    std::vector<PropertyQtyVo> paid{{.ID = 2, .Type_code = "14-01-0002", .qty = 30}};
    auto upgraded = entity(402, {{40000, "2"}}, "01-01-0002");
    DMServerHandler::UpgradePlayerBuilding(402, done);
    server.answer({nullptr, paid, upgraded, nullptr, std::vector<EntityVo>()});
    EXPECT_EQ(Data().PlayerFood(), 30);
    EXPECT_EQ(Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::Farm)->CurrentLevel(), 2);

    DMServerHandler::SpeedupBuildingUpgradeFrozon(402, done);
    EXPECT_EQ(server.asked.front().operation, Speedup_building_upgrade_frozon);
    server.answer({nullptr, entity(2, {{30000, "20"}}, "14-01-0002"), upgraded});
    EXPECT_EQ(Data().PlayerFood(), 20);

    DMServerHandler::UpgradePlayerTech(9, done);
    // An answer with too few values must reach the caller as a failure, so that whoever waits for
    // it isn't left waiting.
    server.answer({nullptr, paid});  // too short
    EXPECT_EQ(heard, "ok;ok;failed;");
}

TEST_F(Island, EachHarvestAnswersWhoeverAskedForIt) {
    auto farmAndMine = tableOf({{{20000, "1010002"}, {20002, "2"}}, {{20000, "1010003"}, {20002, "3"}}});
    load(Data().Tables.BasicBuildings, farmAndMine.c_str());
    Data().PlayerBuildings.Update(std::vector{entity(403, {}, "01-01-0003")});

    std::string heard;
    // name is captured by value because the callbacks run after the loop, when the loop's own
    // variables are gone.
    for (auto [type, name] : {std::pair(ENUM_BuildingCodeType::Farm, "farm"), {ENUM_BuildingCodeType::Mine, "mine"}})
        DoHarvesting(type, 1, always([&, name](DMServerResultStatus, const DMServerHandler::Harvested& harvest) {
            heard += name + std::string(" ") + std::to_string(harvest.Amount) + ";";
        }));
    // Both harvests are under way before the first answer comes. The answers arrive in the order
    // of the requests, and each must go to its own callback, although both ask for the same
    // operation.
    server.answer({nullptr, "", 60, nullptr});
    server.answer({nullptr, "", 30, nullptr});
    EXPECT_EQ(heard, "farm 60;mine 30;");
}
