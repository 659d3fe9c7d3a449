// From the start of the game to the island, on the game's own servers; and what stands in the way.
#include "account/bundles/bundle_manager.h"
#include "account/settings/audio_volume.h"
#include "app/sign_in_manager.h"
#include "base/json.h"
#include "base/log.h"
#include "base/main_thread.h"
#include "config/reading/table_files.h"
#include "config/trade/ads.h"
#include "core/audio_manager.h"
#include "data/player_ads.h"
#include "net/game_servers.h"
#include "servers/player.h"
#include "tests/account/account_fixture.h"
#include "tests/app/played_game.h"
#include "tests/app/shown_scene.h"
#include "tests/requests/scripted_sender.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/ads_handler.h"
#include "ui/items/rewards.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"

#include <filesystem>

using namespace pelagor;

namespace {

// Music is known by the beginning of its name, so any of several pieces for a scene will do. No
// clip at all counts as not yet.
struct WayIn : PlayedGame {
    bool plays(const std::string& music) {
        return until([&] {
            auto clip = AudioManager::Instance()->CurrentMusicClip();
            return clip && clip->name.starts_with(music);
        });
    }
};

}  // namespace

// The second start must get to the title without the guest button, as the same player and with the
// volume that was set in the first.
TEST_F(WayIn, ANewPlayerAndAnOldOne) {
    play();
    signInAsGuest();
    // Copied, because the second start fills PGGlobal again.
    int player = PGGlobal.PlayerID;
    EXPECT_TRUE(plays("music_title"));
    AudioManager::Instance()->SetBGMVolume(0.4f);

    play();
    ASSERT_TRUE(until("btn_Start"));
    EXPECT_EQ(PGGlobal.PlayerID, player);
    EXPECT_FLOAT_EQ(AudioManager::Instance()->MusicVolume(), 0.4f);
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    skipOpening();
    EXPECT_TRUE(until("ui_Home_MenuItem_Mail"));
    EXPECT_TRUE(plays("music_home")) << "one of its two";
}

// First the files are thrown away and downloaded once more, then the player signs out. After that
// the guest button is back and no client id is remembered on the device.
TEST_F(WayIn, TheTitleOffersFreshFilesAndAnotherSignIn) {
    play();
    signInAsGuest();
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_CleanBundle");
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("ui_DialogWindow_Button_0");  // yes, download them
    ASSERT_TRUE(until("btn_Start"));
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Logout");
    EXPECT_TRUE(until("btn_Guest"));
    EXPECT_EQ(SignIn_ClientDataFile().ClientID, "");
}

TEST_F(WayIn, AuthorsPlayWithoutBundles) {
    // Has to be set before the game starts. It is static, so it is put back for the tests that
    // follow.
    BundleManager::UseAssetDatabase = true;
    play();
    pressOnce("btn_Guest");  // nothing to download
    pressOnce("ui_DialogWindow_Button_Confirm");
    ASSERT_TRUE(until("btn_Start"));
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    EXPECT_TRUE(until("obj_Press"));
    BundleManager::UseAssetDatabase = false;
}

// With ./test --checked this is also the memory check of a long evening.
TEST_F(WayIn, TenChangesOfSceneLeaveNothingBehind) {
    play();
    signInAsGuest();
    std::size_t before = 0;
    for (int visit = 0; visit < 5; ++visit) {
        enterIsland();
        auto objects = stage().allKnown().size();
        // Zero means not measured yet. The first visit sets the mark, and the four after it may
        // not exceed it by 20 objects or more.
        if (!before) before = objects;
        EXPECT_LT(objects, before + 20);  // a notice or a sound may still be there; a scene has a hundred
        // Left open on purpose when the session ends, so that the check at the title has something
        // to find.
        UIWin_ReceiveReward::Instance()->ShowReceiveReward({{"03-01-0001", 1}, {"03-01-0002", 1}});
        UISystem_Scene::ReturnToSignIn();
        ASSERT_TRUE(until("btn_Start"));
        EXPECT_FALSE(stage().findAnywhere("uiMenu_ReceiveReward_Role(copy)"))
            << "it may be another player who signs in";
    }

    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    // The moment between two states: the stage already names the island as its scene while the
    // controller is still loading. A return asked for just then must wait and not be lost.
    auto isOnTheWay = [] {
        return stage().activeScene()->name == "Home" && Mono_SceneStateController::Instance->IsLoading;
    };
    ASSERT_TRUE(until(isOnTheWay));
    UISystem_Scene::ReturnToSignIn();
    EXPECT_TRUE(until("btn_Start")) << "as soon as the island is there";
}

// Two nights pass, one at the title before signing out and in again, the other just before the
// island is entered. Neither may shut the player out.
TEST_F(WayIn, ANewDayComesAlsoToThoseWhoWaitAtTheTitle) {
    // Reads the day of the last renewal from the servers' own file, not from what the game
    // believes.
    auto lastVisit = [this] {
        auto players = folder + "/servers/players";
        auto file = std::filesystem::directory_iterator(players)->path().string();
        return fromJson<Player>(readFile(file).value_or("")).Renewed;
    };
    // 86400 seconds are one day. Only the time that the game holds for the servers is moved.
    auto nightPasses = [] { PGGlobal.SetServerTime((PGGlobal.CurrentServerTime() + 86400).ticks()); };

    play();
    signInAsGuest();
    pressOnce("ui_DialogWindow_Button_Confirm");
    nightPasses();
    pressOnce("btn_Logout");
    pressOnce("btn_Guest");
    pressOnce("ui_DialogWindow_Button_Confirm");
    ASSERT_TRUE(until("btn_Start")) << "they can still sign out, and in again";

    // Read after the second sign-in, which may have renewed things itself, so that only the entry
    // to the island counts.
    auto before = lastVisit();
    nightPasses();
    enterIsland();
    EXPECT_GT(lastVisit(), before) << "nothing of theirs was renewed";
    EXPECT_FALSE(UI_DMServerHandler::CheckReSignIn());
}

// The session ends while the film is still open. The title must come without a complaint about the
// film, and time must run at its usual pace.
TEST_F(WayIn, AFilmEndsWithTheSession) {
    play();
    signInAsGuest();
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    skipOpening();
    ASSERT_TRUE(until("ui_Home_MenuItem_Mail"));

    PGAdsHandler::Instance()->OfferAds(int(ENUM_AdsTypeCode::MetalRecycling), 0, {});
    pressOnce("ui_DialogWindow_Button_Confirm");
    ASSERT_TRUE(until("uiWin_Film(copy)"));

    UISystem_Scene::ReturnToSignIn();
    ASSERT_TRUE(until("btn_Start"));
    EXPECT_FALSE(ShownScene::sees("broke off"));
    EXPECT_EQ(stage().timeScale, 1);
}

TEST_F(WayIn, AFullDiskIsNoSecret) {
    play();
    // A plain file under the name of the folder makes it impossible to write anything below it,
    // which looks to the game like a disk that takes no more.
    writeFile(folder + "/SignIn", "in the way of the folder");
    pressOnce("ui_DialogWindow_Button_0");
    pressOnce("btn_Guest");
    pressOnce("ui_DialogWindow_Button_Confirm");
    ASSERT_TRUE(until("ui_DialogWindow_Button_Cancel"));
    // With the file gone, the folder can be made, and the confirm button has to write the client
    // id after all.
    std::filesystem::remove(folder + "/SignIn");
    pressOnce("ui_DialogWindow_Button_Confirm");  // there is room again
    EXPECT_TRUE(readFile(folder + "/SignIn/ClientID.dat"));
}

// The volume set before the sign-in belongs to nobody who plays afterwards: a new guest starts
// with the full 1, not with 0.2.
TEST_F(WayIn, NobodyHearsTheGameAsLoudAsSomebodyElse) {
    play();
    AudioVolumeControll::SetAudio(ENUM_AudioType::BGM, true, 0.2f);
    signInAsGuest();
    EXPECT_EQ(AudioVolumeControll::GetAudio(ENUM_AudioType::BGM).Volume, 1);
}

// ---- what the servers may say ----

namespace {

// The sign-in without a played game or servers: questions pile up in server.asked, and the test
// answers them by hand, one after the other.
struct Answers : AccountTest {
    ScriptedSender server;
    LogCapture log;  // the tables are missing

    Answers() {
        GameMessageStatics::LoadResource = [](auto&) { return std::nullopt; };
        GameServers.AddServers(0, {{.ID = 1, .Server_name = "Dawn"}, {.ID = 2, .Server_name = "Dusk"}});
        // The device remembers client id "abc" and server 2, so the sign-in begins with a login
        // and not with the list of servers.
        SignIn_ClientDataFile().UpdateData("abc", 2);
    }
    // The servers are global and are emptied here, or the next test would find Dawn and Dusk.
    ~Answers() override {  // tables may still load
        PGDataCenter::Release();
        GameServers = {};
    }
};

}  // namespace

// In the cases, the text is what the dialog must say, and an empty one marks the refusal. Only
// then is the remembered server given up, which shows as -1; after mere trouble it is still 2.
TEST_F(Answers, OnlyARefusalIsForgotten) {
    constexpr std::pair<ErrorMsgCode, std::string_view> cases[] = {
        {ErrorMsgCode::Client_Timeout_Sented_To_Server, "No connection"},
        {ErrorMsgCode::SERVER_WAIT_OPEN, "Nothing written down"},
        {ErrorMsgCode::REG_ACCT_INVALID_SOCIAL_ACCOUNT_TYPE, ""}};
    for (auto [code, trouble] : cases) {
        SignInGameManager manager;
        manager.Initial();
        pelagor::open("SignIn");
        play(0.1f);
        ASSERT_EQ(server.asked.front().operation, OperationCode::login_with_client_id);
        EXPECT_EQ(server.asked.front().args->Get<std::string>(0), "abc");
        server.answer({ErrMsgVo{code, "no"}});
        EXPECT_TRUE(stage().findAnywhere("uiMenu_SignIn"));
        EXPECT_EQ(SignIn_ClientDataFile().GameServerID, trouble.empty() ? -1 : 2);

        // The second button stands for another try. It must be there after trouble and be missing
        // after a refusal, where trying again would change nothing.
        bool mayTryAgain = bool(stage().findAnywhere("ui_DialogWindow_Button_1"));
        EXPECT_EQ(mayTryAgain, !trouble.empty());
        if (!trouble.empty()) {
            EXPECT_EQ(text("uiMenu_DialogWindow(copy)"), trouble);
            press("ui_DialogWindow_Button_0");
        }
        // Each case has a manager of its own, which is released before the next one is made.
        manager.Release();
    }
}

TEST_F(Answers, NobodyIsAskedForFilmsAtTheSignIn) {
    Data().PlayerAds.Load({});
    server.answer({});  // neither of its questions: it would ask again in a minute
    server.answer({});
    SignInGameManager manager;
    manager.Initial();
    pelagor::open("SignIn");
    play(0.1f);
    server.asked.clear();
    // Just over a minute, so a question that is repeated after 60 seconds would have been asked by
    // now.
    runPosted(61);
    EXPECT_TRUE(server.asked.empty());
    manager.Release();
}

TEST_F(Answers, AListOfServersThatDidNotComeIsFetchedAgain) {
    // Takes back what the constructor prepared: without servers and without a remembered player,
    // the list has to be fetched.
    GameServers = {};
    SignIn_ClientDataFile().Delete();
    SignInGameManager manager;
    manager.Initial();
    pelagor::open("SignIn");
    play(0.1f);
    server.answer({ErrMsgVo{ErrorMsgCode::Client_Timeout_Sented_To_Server, "no"}});
    press("ui_DialogWindow_Button_0");
    ASSERT_EQ(server.asked.front().operation, OperationCode::Get_game_server_list);
    // The empty first value stands where the error was in the answer before; the list follows it.
    server.answer({nullptr, std::vector<GameServerVo>{{.ID = 2, .Server_name = "Dusk"}}});
    EXPECT_TRUE(stage().findAnywhere("ui_SignIn_Server(copy)"));
    manager.Release();
}

// A failed load must lead back to a title that can be used, and more than once, hence the two
// rounds. While the island loads, the hold screen is up and signing out is not offered.
TEST_F(Answers, AnIslandThatDoesNotLoadIsAskedForAgain) {
    SignInGameManager manager;
    manager.Initial();
    pelagor::open("SignIn");
    play(0.1f);
    stage().findAnywhere("Canvas")->get<MonoUI_SignInHandler>()->ShowSignInEnd();
    press("ui_DialogWindow_Button_Confirm");

    for (int i = 0; i < 2; ++i) {
        press("btn_Start");
        EXPECT_TRUE(stage().findAnywhere("uiWin_HoldScreen(copy)"));
        EXPECT_FALSE(stage().findAnywhere("btn_Logout"));
        Data().OnEntityDataLoadError();
        EXPECT_FALSE(stage().findAnywhere("uiWin_HoldScreen(copy)"));
        press("ui_DialogWindow_Button_1");
    }

    // The basic data fails and the player's own data arrives afterwards. The late success must not
    // take away the dialog about the failure.
    Data().OnBasicDataLoadError();
    Data().OnEntityDataLoadComplete();
    EXPECT_TRUE(stage().findAnywhere("ui_DialogWindow_Button_1"));  // the player's things alone make no game
    Data().OnBasicDataLoadError();
    // The rounds before stayed at the title. This way out changes the scene, so a controller is
    // added and given a moment before the press.
    escape->object()->add<Mono_SceneStateController>();
    play(0.1f);
    press("ui_DialogWindow_Button_1");
    play(1);
    EXPECT_EQ(stage().activeScene()->name, "BundleDownload");  // their files come anew
}
