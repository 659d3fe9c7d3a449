// Films that are watched for a reward: whatever their network does, they pay once or not at all, and the island is
// there again.
#include "app/own_films.h"
#include "config/trade/ads.h"
#include "core/audio_manager.h"
#include "core/global_state.h"
#include "data/common_goods.h"
#include "data/player_ads.h"
#include "data/player_goods.h"
#include "data/player_info.h"
#include "engine/objects/collider.h"
#include "engine/pictures/camera.h"
#include "screens/home/film_stations.h"
#include "screens/home/output_animation.h"
#include "servers/things.h"
#include "tests/app/full_book.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/ads_handler.h"

namespace pelagor {

namespace {

using enum ENUM_Ads_ShowResult;
constexpr int Metal = 14040031, Rubble = 14040032, Wires = 14040033, Lightning = 15040034, FieldNotes = 15040036;

// Shows nothing: PlayAds() only keeps the two callbacks, and the test calls them when it likes.
// They stay callable after use, so a test can end the same film twice or long after it was given
// up.
struct ToyNetwork : IAdsProvide {
    OnStart start;
    OnShowEnd showEnd;
    bool ready = true;
    bool AdsIsReady() const override { return ready; }
    void PlayAds(int, OnStart started, OnShowEnd ended) override {
        start = std::move(started);
        showEnd = std::move(ended);
    }
};

struct Films : ShownScene {
    ToyNetwork network;

    // The level is set for the game and for the server's player alike. The wires are gained on the
    // server's side first, and the entities that result are handed to Data(), so both start with
    // the same 45.
    Films() {
        PGGlobal.PlayerLevel = player.judged().Info.lv = 10;
        IAdsProvide::all = {{0, &network}};
        Data().UpdateEntities(gain(player.judged(), player.line.world, {{Wires, 45}}).Entities);
        enter(MakeScene(ENUM_UIScene::Home));
        play(1);
    }
    // The static map holds a pointer to `network`, which dies with this fixture.
    ~Films() override { IAdsProvide::all.clear(); }

    // Taps the station's sign as a finger would, so the sign has to be in the camera's view: the
    // result of pixelOf() is used unchecked. The last 0.3 seconds give the station's window time
    // to open.
    void touchStation(std::string_view name) {
        Vec2 pixel = *pixelOf(worldPosition(*findChild(stage().findAnywhere(name), "txt_SignageName")));
        touch(Touch::Began, pixel);
        touch(Touch::Ended, pixel);
        play(0.3f);
    }
    // Goes as far as PlayAds(): afterwards the network holds both callbacks, but the film hasn't
    // started. The test goes on with network.start(true) and then showEnd().
    void begin(std::string_view station) {
        touchStation(station);
        ShownScene::touch("btn_Play");
        play(0.3f);
        ShownScene::touch("ui_DialogWindow_Button_Confirm");
        play(0.1f);
    }
    static int has(int code) { return Data_CommonGoods::GetPlayerCount(code); }
};

}  // namespace

TEST_F(Films, PayOnceOrNotAtAll) {
    struct {
        const char* what;
        void (*happens)(Films&);
        int brings;
        const char* told;
    } const cases[] = {
        {"ends twice", [](Films& test) {
            test.network.showEnd(Finished, "");
            // The second ending finds the film already paid: the case brings 10, not 20.
            test.network.showEnd(Finished, "");
        }, 10, "Scrap"},
        {"breaks, and ends", [](Films& test) {
            test.network.showEnd(Skipped, "");
            // What ended first counts. A film that was skipped can't be turned into a finished one
            // by a later call.
            test.network.showEnd(Finished, "");
        }, 0, "broke off"},
        {"ends too late", [](Films& test) {
            // The posted work runs before the network reports, and by then the film has been given
            // up, so even Finished brings nothing.
            runPosted(200);
            test.network.showEnd(Finished, "");
        }, 0, "broke off"},
        {"can't be loaded", [](Films& test) {
            test.network.showEnd(LoadFaild, "No signal");
        }, 0, "No signal"},
    };
    for (auto& film : cases) {
        // Each case has to start as if nothing had been watched at this station: the game's count
        // and last time are cleared, and the server's clock moves on by 301 seconds. Without this,
        // a film paid in one case would count against the next.
        Data().PlayerAds.GetAds(2)->LastPlayTime.Set({});
        Data().PlayerAds.GetAds(2)->PlayedTimes = 0;
        player.line.world.clock.later += 301;
        // Counted anew for each case, because the first one leaves its 10 pieces behind.
        int before = has(Metal);

        begin("Metal");
        network.start(true);
        // The island stands still while a film runs. Each way a film can end has to set the time
        // going again, or the game would stay frozen; that is checked below.
        EXPECT_EQ(stage().timeScale, 0) << film.what;
        film.happens(*this);
        play(3);

        EXPECT_TRUE(sees(film.told)) << film.what;
        EXPECT_EQ(stage().timeScale, 1) << film.what;
        EXPECT_EQ(has(Metal) - before, film.brings) << film.what;
        // Not every case leaves a dialog open. One that stays would lie over the station that the
        // next case taps.
        if (stage().findAnywhere("ui_DialogWindow_Button_Confirm")) ShownScene::touch("ui_DialogWindow_Button_Confirm");
        play(4);
    }
}

TEST_F(Films, ArePaidWhenTheLineIsBack) {
    PoorLine line(player.line);
    int before = has(Metal);
    begin("Metal");
    network.start(true);

    // The film itself ends well; only the request for its reward gets no answer. So nothing may be
    // paid yet, and the player is told why.
    line.trouble = Trouble::NotAnswered;
    network.showEnd(Finished, "");
    play(1);
    EXPECT_TRUE(sees("hasn't heard of it yet"));
    lookAt("film_unheard");
    EXPECT_EQ(has(Metal), before);

    line.trouble = Trouble::None;
    // The dialog's button sends the request again, now over a working line. The reward must come
    // once, so the count rises by 10 and not by 20.
    ShownScene::touch("ui_DialogWindow_Button_1");
    play(3);
    EXPECT_EQ(has(Metal) - before, 10) << "once, though it was asked for twice";
    // `line` is gone at the end of this test, before the fixture is, so requests go back to the
    // player's own line.
    RequestSender::Instance = &player.line;
}

TEST_F(Films, PayThoseWhoLeftTheIslandMeanwhile) {
    int before = has(Metal);
    begin("Metal");
    network.start(true);
    network.showEnd(Finished, "");
    // Not a single frame passes between the film's end and leaving the island, so the reward
    // arrives when another scene is open and has to be shown there.
    state->StateEnd();
    enter(MakeScene(ENUM_UIScene::TroopConfig));
    play(1);
    EXPECT_EQ(has(Metal), before + 10);
    EXPECT_TRUE(sees("Scrap"));
    // The film was watched at Metal, which is number 2, yet number 3 has counted it: this total is
    // shared between stations.
    EXPECT_EQ(Data().PlayerAds.GetAds(3)->PlayedTimesAll, 1) << "one less, wherever the next one is watched";
}

TEST_F(Films, ThatBeganBeforeTheDaysRenewalArePaidAfterIt) {
    auto& clock = player.line.world.clock;
    // Moves the server's clock and the game's idea of the server's time together. If only one
    // moved, the two would disagree about the day.
    auto letPass = [&](double seconds) {
        clock.later += seconds;
        PGGlobal.SetServerTime(clock.now().ticks());
    };
    auto renewal = DataUI_PlayerInfo::ReSignInTimeSpan() - DateTime();
    // Goes to five seconds before the renewal, whatever the time is now. Were the renewal 18000
    // seconds into the day and the clock at 36000, this would pass 18000 - 36000 - 5 = -18005
    // seconds and end at 17995.
    letPass(renewal - double(clock.now().ticks() % DateTime::ticksPerDay) / DateTime::ticksPerSecond - 5);
    // Signed in before the renewal; otherwise CheckReSignIn() below would have nothing to notice.
    UI_DMServerHandler::SetupSignIn(PGGlobal.CurrentServerTime());

    int before = has(Metal);
    begin("Metal");
    network.start(true);
    // Nine seconds from five before the renewal lead to four after it, while the film is still
    // running.
    letPass(9);
    EXPECT_TRUE(UI_DMServerHandler::CheckReSignIn());
    network.showEnd(Finished, "");
    play(3);
    EXPECT_EQ(has(Metal), before + 10);
    // Ends what SetupSignIn() began, so that it doesn't reach into other tests.
    UI_DMServerHandler::ReleaseSignIn();
}

TEST_F(Films, ThatCouldntBeLoadedLeaveTheirStationsOpen) {
    // The scene is opened again without any knowledge of films, as if loading them had failed. The
    // station answers with a message, and once Load() has run it works without another change of
    // scene.
    Data().PlayerAds.Forget();
    state->StateEnd();
    enter(MakeScene(ENUM_UIScene::Home));
    play(1);
    touchStation("Metal");
    EXPECT_TRUE(sees("No film has come"));
    Data().PlayerAds.Load({});
    play(0.1f);
    touchStation("Metal");
    EXPECT_TRUE(stage().findAnywhere("btn_Play")->active());
}

TEST_F(Films, AreAnnouncedToThoseWhoHaveSeenOne) {
    // Looks among all children, so the mark is found even while it is switched off.
    auto isMarked = [] { return findChild(stage().findAnywhere("Metal"), "spr_IsNew", Among::All)->isOn(); };
    EXPECT_FALSE(isMarked());
    // A film at Wires is enough to mark Metal: the mark depends on having seen one anywhere, not
    // at the station itself.
    begin("Wires");
    network.start(true);
    network.showEnd(Finished, "");
    play(4);
    EXPECT_TRUE(isMarked());
    // Lowered only in the game, after the scene was built, so the station has to ask for the level
    // when it is touched.
    PGGlobal.PlayerLevel = 1;
    touchStation("Metal");
    EXPECT_TRUE(sees("Scrap metal: Opens at level"));
}

TEST_F(Films, AreRefusedForAReason) {
    auto film = Data().PlayerAds.GetAds(2);
    struct {
        void (*happens)(Ads&, ToyNetwork&);
        const char* told;
    } const cases[] = {
        {[](Ads& ads, ToyNetwork&) { ads.PlayedTimes = 2; }, "last film here"},
        {[](Ads& ads, ToyNetwork&) { ads.PlayedTimesAll = 5; }, "Your eyes"},
        {[](Ads& ads, ToyNetwork&) { ads.LastPlayTime.Set(PGGlobal.CurrentServerTime()); }, "wound back"},
        {[](Ads&, ToyNetwork& network) { network.ready = false; }, "No film has come"},
    };

    for (auto& [happens, told] : cases) {
        // Each case spoils the record or the network in its own way. The record is put back from
        // this copy at the end; the network needs no such care, as its case is the last.
        Ads was = *film;
        touchStation("Metal");
        // The obstacle appears only after the window was opened with its button in order. So the
        // check has to be made at the press, not just when the window is drawn.
        happens(*film, network);
        stage().findAnywhere("btn_Play")->get<Button>()->OnClick();  // it was pressed a moment before
        play(0.3f);
        EXPECT_TRUE(sees(told)) << told;
        // Only PlayAds() sets `start`, so an empty one proves that the network was never asked.
        EXPECT_FALSE(network.start);
        *film = was;
        play(4);
    }
}

TEST_F(Films, OfTheGameLastNineSecondsAndLeaveTheIslandAsItWas) {
    OwnFilms own;
    IAdsProvide::all = {{0, &own}};
    auto music = [] { return AudioManager::Instance()->CurrentMusicClip()->name; };
    // First a film is watched to its end at Wires, then one is left at Metal with the back key.
    // Both ways have to clear away the film's window and stage and bring back the island's music.
    for (bool isBrokenOff : {false, true}) {
        int before = has(Wires);
        begin(isBrokenOff ? "Metal" : "Wires");
        play(3);
        EXPECT_EQ(music(), "music_film");
        if (isBrokenOff) stage().input.back();
        play(isBrokenOff ? 3 : 9);
        EXPECT_FALSE(stage().findAnywhere("uiWin_Film(copy)"));
        EXPECT_FALSE(stage().findAnywhere("film_stage(copy)"));
        EXPECT_TRUE(music().starts_with("music_home"));
        EXPECT_EQ(has(Wires) - before, isBrokenOff ? 0 : 10);
    }
    ShownScene::touch("ui_DialogWindow_Button_Confirm");  // it broke off
    play(0.3f);
    touchStation("Metal");
    lookAt("films");
    state->StateEnd();
    enter(MakeScene(ENUM_UIScene::TroopConfig));  // which has no music of its own
    PGAdsHandler::Instance()->OfferAds(3, 0, {});
    play(0.3f);
    ShownScene::touch("ui_DialogWindow_Button_Confirm");
    play(4);
    lookAt("film", "img_MenuBg");
    play(9);
    // The camp starts no music, so the film has to return to what played before it, which is still
    // the island's.
    EXPECT_TRUE(music().starts_with("music_home"));

    PGAdsHandler::Instance()->OfferAds(5, 0, {});
    play(0.3f);
    ShownScene::touch("ui_DialogWindow_Button_Confirm");
    play(1);  // the game may end in the middle of a film
}

TEST_F(Films, ScrapIsSwapped) {
    touchStation("Wires");
    ShownScene::touch("btn_Add");
    ShownScene::touch("btn_Add");  // 45 wires are enough for two
    ShownScene::touch("btn_Exchange");

    // The picture may not exist yet or may exist switched off; neither counts as flying. It is
    // absent after 0.3 seconds and there after 0.9.
    auto flies = [] {
        auto picture = stage().findAnywhere("img_Output(copy)");
        return picture && picture->active();
    };
    play(0.3f);
    EXPECT_FALSE(flies()) << "the station is still at work";
    play(0.6f);
    EXPECT_TRUE(flies());
    play(3);
    // One swap takes 20 wires and gives one piece: two of them leave 45 - 40 = 5 and bring 2.
    EXPECT_EQ(has(Wires), 5);
    EXPECT_EQ(has(Lightning), 2);

    touchStation("Wires");
    // The 5 wires left don't reach the 20 for another swap.
    EXPECT_FALSE(stage().findAnywhere("btn_Exchange")->get<Button>()->interactable);
}

TEST_F(Films, NeedNoAnswerButInTheAttic) {
    for (int atticGame : {0, 1}) {
        // The back key closes an ordinary offer without an answer. For the attic's game the dialog
        // has to stay until it is answered.
        PGAdsHandler::Instance()->OfferAds(2, atticGame, {});
        play(0.3f);
        stage().input.back();
        play(0.3f);
        EXPECT_EQ(shows("uiMenu_DialogWindow(copy)"), atticGame != 0);
    }
}

TEST_F(Films, WhatASwapMakesPossibleIsMarkedAtOnce) {
    auto isMarked = [] { return findChild(stage().findAnywhere("Keepsakes"), "spr_IsNew", Among::All)->isOn(); };
    gain(player.judged(), player.line.world, {{Rubble, 10}});
    fillBook(player);
    player.load();
    // fillBook() gave these notes, and they are taken away only in the game, so that nothing is
    // possible at Keepsakes at first. The swap of rubble below then has to set the mark without
    // the scene being opened again.
    Data().PlayerBackpack.Remove(Data().PlayerBackpack.GetGoodsByCode(FieldNotes)[0]->ID);

    state->StateEnd();
    enter(MakeScene(ENUM_UIScene::Home));
    play(1);
    EXPECT_FALSE(isMarked());

    touchStation("Rubble");
    ShownScene::touch("btn_Add");
    ShownScene::touch("btn_Exchange");
    play(4);
    EXPECT_TRUE(isMarked());
}

TEST_F(Films, RunOneAtATime) {
    int before = has(Metal);
    begin("Metal");
    network.start(true);
    // Comes while the first film runs. Had it been let through, the network's callbacks would
    // belong to it, and the ending below would pay for the wrong film or leave the time standing.
    PGAdsHandler::Instance()->OfferAds(4, 0, {});
    network.showEnd(Finished, "");
    play(3);
    EXPECT_EQ(stage().timeScale, 1);
    EXPECT_EQ(has(Metal), before + 10);
}

TEST_F(Films, GainsThatFollowOthersFlyToTheEnd) {
    auto stations = stage().allOfKind<FilmStations>().front();
    // Whether the first station can be touched; it can't as long as gains are flying.
    auto react = [&] { return stations->Stations().front()->object()->get<Collider>()->isOn(); };
    int landed = 0;
    stage().allOfKind<MonoUI_Home_OutputAnimation>().front()->OnEnd += always([&] { ++landed; });
    // The second flight starts 0.9 seconds after the first, before that one has landed. At 1.8
    // seconds the first is down, but the stations must stay closed for the second.
    for (int i = 0; i < 2; ++i) {
        stations->OnGains({{"14-01-0005", 3}}, 3, {Vec3()}, {});
        play(0.9f);
        EXPECT_EQ(landed, i);
        EXPECT_FALSE(react());
    }

    play(1);
    EXPECT_EQ(landed, 2);
    EXPECT_TRUE(react());
    // With no gains there is no landing that could open the stations again, so they mustn't be
    // closed at all.
    stations->OnGains({}, 3, {Vec3()}, {});
    EXPECT_TRUE(react()) << "nothing flies";
}

TEST(PicturesThatFly, AreSharedOutByAmounts) {
    auto of = [](GainedThings gains, int total) {
        auto codes = PicturesOf(gains, total);
        return std::pair(std::ranges::count(codes, 1), std::ranges::count(codes, 2));
    };
    // Shares are rounded down: 10 * 3 / 4 = 7.5 gives 7 and 10 * 1 / 4 = 2.5 gives 2, so one
    // picture of the ten is left out.
    EXPECT_EQ(of({{"1", 3}, {"2", 1}}, 10), std::pair(7L, 2L));
    // The tiny share would round to nothing, but whatever was gained shows at least one picture.
    // Ten times this amount is also more than 32 bits hold.
    EXPECT_EQ(of({{"1", 2'000'000'000}, {"2", 1}}, 10), std::pair(9L, 1L)) << "something of everything";
    // A total amount of zero gives no pictures and mustn't be divided by.
    EXPECT_EQ(of({{"1", 0}}, 10), std::pair(0L, 0L));
}

}  // namespace pelagor
