// The attic, as a player who reads the digits goes through it. What he sees there is what the servers know.
#include "config/all_tables.h"
#include "config/attic/reasoning.h"
#include "config/scene_music.h"
#include "core/audio_manager.h"
#include "data/common_goods.h"
#include "data/player_activities.h"
#include "data/player_ads.h"
#include "platform/ads_network.h"
#include "tests/app/voyage.h"
#include "tests/requests/scripted_sender.h"
#include "ui/parts/toggle_strip.h"
#include "ui/sounds/scene_sounds.h"

#include <climits>

namespace pelagor {
namespace {

using enum ENUM_StepMine_ItemType;

// Is ready at once and calls started and ended within the same call, so a test gets its reward
// without waiting for a film.
struct Film : IAdsProvide {
    bool AdsIsReady() const override { return true; }
    void PlayAds(int, OnStart started, OnShowEnd ended) override {
        started(true);
        PlaySceneMusic(6);  // the fairground begins anew after it
        ended(ENUM_Ads_ShowResult::Finished, "");
    }
};

// Begins each test on the open board. Tests change the servers' side through go(), act through
// taps, and let compare() check that the screen agrees.
struct Attic : Voyage {
    static constexpr int code = 10'010'002;
    Film film;

    Attic() {
        IAdsProvide::all = {{0, &film}};
        // Set before load() and before the fairground opens, so that both already meet level 12.
        player.judged().Info.lv = 12;
        player.load();
        enterFairground();
        press("btn_Start");
        EXPECT_TRUE(untilShows("obj_Position_0"));
    }
    // The list holds a plain pointer to film, a member that dies right after this body.
    ~Attic() override { IAdsProvide::all.clear(); }
    // ASSERT_TRUE returns from this function alone, and needs one that returns void; the
    // constructor has to use EXPECT_TRUE.
    void enterFairground() {
        scenes->SetState(MakeScene(ENUM_UIScene::Activity));
        ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
        getBelow<ToggleStrip>(stage().findAnywhere("uiMenu_Activity_Menu"))->Select(1);
        play(1);
    }

    // A reference into the servers' state: what a test writes here counts for the next tap.
    AtticGo& go() { return player.judged().Attic; }
    const Data_Activity_StepMine& mine() {
        return *Data().PlayerActivities.GetActivity(code)->GetDataActivityAreaList()[0]->StepMine;
    }
    AtticRules rules() { return {mine(), Data().Tables}; }
    // Worked out anew at each call, so it has to be asked again after a plank is lifted.
    AtticBoard board() { return rules().BoardOf(go()); }
    // Collects the planks above things of this kind, whether lifted or not. The set is empty if
    // the floor has none.
    Planks all(ENUM_StepMine_ItemType kind) {
        Planks found;
        for (auto& thing : go().Things)
            if (rules().KindOf(thing.Code) == kind) found |= thing.Plank;
        return found;
    }

    static Ref<Object> place(int plank) { return stage().findInScene("obj_Position_" + std::to_string(plank)); }
    void tapAt(int plank) {
        tap(*place(plank));
        play(0.5f);
    }
    // An effect may still be running half a second after the tap; another 1.5 seconds let it end
    // before the board is compared.
    void lift(int plank) {
        tapAt(plank);
        play(1.5f);
        compare();
    }
    // Asks again after each lift, because a new digit can make further planks sure. Planks in
    // notYet are left alone even when they are sure.
    void liftAllThatIsSureBut(Planks notYet) {
        for (Planks sure; !(sure = SurePlanks(board(), Reasoning::ComparesDigits) - notYet).empty();) {
            go().Strength = 14;  // he has brought sandwiches
            lift(sure.first());
        }
    }
    // Holds the screen against the servers' board: one child to a place, a cover on just those
    // planks that aren't open, and the right digit, strength and floor.
    void compare() {
        auto known = board();
        for (int plank : Planks::all()) {
            ASSERT_EQ(place(plank)->children().size(), 1u) << plank;
            EXPECT_EQ(bool(findChild(place(plank), "ui_StepMine_Cover(copy)")), !known.Open.has(plank)) << plank;
            auto digit = findUi<Text>(place(plank), "txt_Main");
            auto text = known.Digit(plank) ? std::to_string(known.Digit(plank)) : "";
            // Something may stand before the digit. For 0 the wanted text is empty, so nothing is
            // demanded.
            EXPECT_TRUE(!digit || digit->text->ends_with(text)) << plank;
        }
        EXPECT_EQ(read("txt_HP"), "HP " + std::to_string(go().Strength) + " / 14");
        EXPECT_EQ(read("txt_Layer"), std::to_string(go().Stair) + " / 3");
    }
    // The plank must be lifted already, so that this tap offers the fight. Coming back builds the
    // board again, which is why it is compared once more.
    void fightAt(int plank, bool wins) {
        tapAt(plank);
        press("ui_DialogWindow_Button_Confirm");
        ASSERT_TRUE(untilTheyFight());
        fight(wins);
        ASSERT_TRUE(untilShows("btn_Return"));
        if (wins) lookAt("attic_won");
        press("btn_Return");
        ASSERT_TRUE(untilShows("obj_Position_0"));
        play(1);
        compare();
    }
};

TEST_F(Attic, FromTheFirstPlankToThePiano) {
    // Little enough for the first trap to use it up, which brings the offer of a second chance.
    go().Strength = 3;
    lift(board().Traps.first());
    EXPECT_TRUE(sees("Up again?"));
    lookAt("attic_second_chance");
    press("btn_Close");
    tapAt(all(Ladder).first());
    EXPECT_TRUE(sees("Up again?")) << "nothing can be lifted without strength";
    press("btn_Play");
    press("ui_DialogWindow_Button_Confirm");
    auto fill = [](auto bar) { return *stage().findAnywhere(bar)->template get<Image>()->fill; };
    // Read right after confirming, while the bars are still moving.
    EXPECT_LE(fill("img_HpBarMask_An"), fill("img_HpBarMask")) << "nothing is lost while it comes back";
    play(1);
    EXPECT_EQ(go().Strength, 14);
    compare();
    play(3);
    // The film has switched to list 6, so a clip from the attic's own list shows that its music
    // came back.
    auto attics = Data().Tables.BasicSceneMusic.GetPlaylist(97, -1)->Music;
    EXPECT_TRUE(std::ranges::count(attics, AudioManager::Instance()->CurrentMusicClip()->name, &Data_Music::FileName));

    // Floors 1 and 2 end with a ladder. The third is played below, since it ends with
    // RewardItem_3.
    for (int floor = 1; floor < 3; ++floor) {
        if (floor == 2) lift(go().Entrance);
        liftAllThatIsSureBut({});
        tapAt(all(Ladder).first());
        press("ui_DialogWindow_Button_Confirm");
        play(1);
        compare();
    }
    lift(go().Entrance);
    // Lifting RewardItem_3 ends the whole visit, so it waits until the fights are done.
    liftAllThatIsSureBut(all(RewardItem_3));
    // Lowered from 14, so that a win has room to add strength.
    int strength = go().Strength = 5;
    fightAt(all(Monster).first(), true);
    EXPECT_GT(go().Strength, strength);
    // Taken again after the win, because the lost fight must leave just this value.
    strength = go().Strength;
    fightAt(all(Boss).first(), false);
    EXPECT_EQ(go().Strength, strength);
    tapAt(all(Boss).first());
    EXPECT_FALSE(shows("ui_DialogWindow_Button_Confirm")) << "there is one fight to a monster";
    lookAt("attic_3");

    tapAt(all(RewardItem_3).first());
    play(5);
    lookAt("attic_end");
    press("ui_DialogWindow_Button_Confirm");
    play(1);
    EXPECT_FALSE(shows("obj_Position_0"));
    EXPECT_GE(Data_CommonGoods::GetPlayerCount(14'020'012), 40);
    // Counted before the tap, since the test is about the 20 that it adds.
    int buns = Data_CommonGoods::GetPlayerCount(15'010'000);
    tap(*findChild(stage().findAnywhere("ui_Activity_Preview2_Item_0"), "img_Property"));
    play(1);
    EXPECT_EQ(Data_CommonGoods::GetPlayerCount(15'010'000), buns + 20);
}

TEST_F(Attic, EachThingIsSeenAsItIsFound) {
    for (int kind = 1; kind <= 9; ++kind) {
        // Looks at the current board each time, so a plank lifted in an earlier round isn't chosen
        // again.
        auto isHidden = [this](auto& thing) { return !board().Open.has(thing.Plank); };
        int plank = std::ranges::find_if(go().Things, isHidden)->Plank;
        // Puts the wanted kind under any hidden plank: kind 3 gives 10'020'003. This must happen
        // before the tap, as the answer tells what lies there.
        go().ThingUnder(plank)->Code = 10'020'000 + kind;
        go().Strength = 14;
        tapAt(plank);
        EXPECT_TRUE(findChild(place(plank), "obj_Effect")) << kind;
        play(2);
        EXPECT_FALSE(findChild(place(plank), "obj_Effect")) << kind;
    }
}

TEST_F(Attic, AThingOfAnUnknownKindLooksEmpty) {
    constexpr int kettles = 10'020'003;
    // The thing itself stays known and just its icon type becomes 99, so the lift succeeds and the
    // drawing has to cope.
    Data().Tables.BasicStepMines.GetStepMine(kettles)->Attrs.Set(StepMineAttr::IconType, 99);
    int plank = all(RewardItem_1).first();
    go().ThingUnder(plank)->Code = kettles;
    tapAt(plank);
    play(2);
    EXPECT_TRUE(findChild(place(plank), "ui_StepMine_Base(copy)"));
}

TEST_F(Attic, WhereNoFilmIsThereIsStillAWayHome) {
    // With the films forgotten no second chance is offered, although Film would be ready.
    Data().PlayerAds.Forget();
    go().Strength = 3;
    lift(board().Traps.first());
    EXPECT_TRUE(sees("No film has come"));
    EXPECT_FALSE(sees("Up again?"));
    press("ui_DialogWindow_Button_Confirm");
    press("btn_Back");
    press("ui_DialogWindow_Button_0");
    EXPECT_TRUE(untilShows("btn_Start"));
}

TEST_F(Attic, APressForAPlankDoesntLeadHome) {
    go().Strength = 3;
    // Uses a bare tap, because lift() would wait two seconds and miss the moment when the offer
    // appears.
    tap(*place(board().Traps.first()));
    EXPECT_TRUE(until([] { return sees("Up again?"); }));
    // This press comes as the window opens, when a finger may still be meant for a plank, and is
    // ignored. A second later the same button ends the visit.
    press("btn_Exit");
    play(1);
    EXPECT_FALSE(go().IsOver);

    press("btn_Exit");
    EXPECT_TRUE(untilShows("btn_Start"));
    EXPECT_TRUE(go().IsOver);
}

TEST_F(Attic, WhoTakesABreakFindsAllAsItWas) {
    for (int i = 0; i < 3; ++i) lift(SurePlanks(board(), Reasoning::EachDigit).first());
    int id = go().ID;
    press("btn_Back");
    play(0.5f);
    lookAt("attic_leave");
    // Button 1 keeps the visit for later, while button 0 gives it up.
    press("ui_DialogWindow_Button_1");
    EXPECT_FALSE(shows("obj_Position_0"));

    // Going home and loading again makes the board come from the servers; the same ID shows that
    // no new visit was begun.
    sailHome();
    player.load();
    enterFairground();
    press("btn_Playing");
    ASSERT_TRUE(untilShows("obj_Position_0"));
    EXPECT_EQ(go().ID, id);
    compare();

    // The device's back key asks the same question as btn_Back.
    stage().input.back();
    play(0.5f);
    press("ui_DialogWindow_Button_0");
    EXPECT_TRUE(untilShows("btn_Start"));
    EXPECT_TRUE(go().IsOver);
}

TEST_F(Attic, AFightThatCouldNotBeginWaitsForWhoeverTakesABreak) {
    constexpr int kettles = 10'020'003;
    int plank = all(RewardItem_1).first();
    go().ThingUnder(plank)->Code = kettles;
    lift(plank);

    // Just the request that starts a fight goes unanswered; the others still work.
    line.operation = Start_Fight_Step_Mine_Monster_Stage;
    line.trouble = Trouble::NotAnswered;
    tapAt(plank);
    press("ui_DialogWindow_Button_Confirm");
    press("ui_DialogWindow_Button_Confirm");  // nobody has answered
    ASSERT_TRUE(untilShows("obj_Position_0"));

    line.trouble = Trouble::None;
    press("btn_Back");
    press("ui_DialogWindow_Button_1");
    press("btn_Playing");
    ASSERT_TRUE(untilShows("obj_Position_0"));
    play(1);
    // The fight must still be on offer, so the failed attempt may not have used it up.
    fightAt(plank, false);
}

TEST_F(Attic, TwoFingersAtOnceLiftOnePlank) {
    // A fixed seed gives the same planks and pauses in each run.
    Random random(3);
    auto anyPlank = [&] { return middleOf(*place(random.below(0, AtticPlanks))); };
    for (int i = 0; i < 10; ++i) {
        go().Strength = 14;
        Vec2 places[] = {anyPlank(), anyPlank()};
        // Both fingers go down before time passes, and both go up together, so the two taps fall
        // into the same step.
        for (auto phase : {Touch::Began, Touch::Ended}) {
            for (int finger : {1, 2}) theStage.input.touch(finger, phase, places[finger - 1]);
            play(0.03f);
        }
        play(random.between(0, 1));
        // A tap may have opened a question, which would keep the next taps from the board.
        if (shows("ui_DialogWindow_Button_Cancel")) press("ui_DialogWindow_Button_Cancel");
    }

    play(3);
    // After all this an ordinary lift must still work and the screen must agree with the servers.
    lift((Planks::all() - board().Open).first());
}

TEST_F(Attic, NobodyLiftsAPlankOnTheWayOut) {
    press("btn_Back");
    play(0.5f);
    // Measured while the board is still there; the taps below go on after it may have gone.
    Vec2 plank = middleOf(*place((Planks::all() - board().Open).first()));
    // The late answer leaves time for taps while the request to leave is under way.
    line.delay = 300;
    line.hears = [](OperationCode asked, const Values&) { EXPECT_NE(asked, Process_Step_Mine_Cell_Open); };
    press("ui_DialogWindow_Button_0");
    // Fifty steps of 0.02 make one second. In even frames finger 1 goes down and finger 2 up, in
    // odd ones the reverse.
    for (int frame = 0; frame < 50; ++frame) {  // two fingers in turn, so that no frame is missed
        theStage.input.touch(1, frame % 2 ? Touch::Ended : Touch::Began, plank);
        theStage.input.touch(2, frame % 2 ? Touch::Began : Touch::Ended, plank);
        theStage.step(0.02f);
    }
    EXPECT_TRUE(shows("btn_Start"));
}

// Whatever the servers say, there are 45 planks, and the next one can be lifted.
TEST_F(Attic, NoAnswerBlocksTheBoard) {
    press("btn_Back");
    press("ui_DialogWindow_Button_1");
    // Must be in place before btn_Playing asks for the board, since its answers are written by
    // hand.
    ScriptedSender server;
    press("btn_Playing");

    PlayerStepMineStairLayoutVo layout{.Stair = 9};
    // Places run from 0 to 44, so -1, 45 and both INT limits lie outside, and 7 comes twice. Stair
    // 9 is beyond the three floors.
    layout.Cell_Coordinates = {-1, 45, 999, 1045, 7, 7, 1007, 20, 21, 1022, 23, 24, 25, 26, INT_MAX, INT_MIN};
    layout.OpenedCells = {{-1, "10-02-0007"}, {45, ""},         {7, "10-02-0099", 1},
                          {7, "10-02-0007"},  {20, "nonsense"}, {INT_MAX, "10-02-0007"}};
    server.answer({nullptr, 1, 1, layout, std::vector<PropertyQtyVo>(), 999, GainedThings{{"nonsense", -4}}});
    ASSERT_TRUE(untilShows("obj_Position_0"));

    // Builds an answer of full length around the strength and the thing found; what is gained is
    // an unknown thing in a negative amount.
    auto opened = [](int strength, const char* found) {
        GainedThings gains{{"10-99-0001", -1}};
        return Values{nullptr, strength, gains, std::vector<EntityVo>(), found, false, std::vector<TempBagEntityVo>()};
    };
    // The same thing twice, an unreadable code, strength above 14, nothing found, then an answer
    // cut short and an empty one.
    const Values answers[] = {opened(5, "10-02-0099"), opened(5, "10-02-0099"), opened(5, "nonsense"), opened(999, ""),
                              opened(5, "10-02-0006"), {nullptr, 5}, {}};
    for (auto& answer : answers) {
        auto cover = stage().findInScene("ui_StepMine_Cover(copy)");
        ASSERT_TRUE(cover);
        tap(*cover);
        // One tap asks once, and no question is left over from the round before.
        ASSERT_EQ(server.asked.size(), 1u);
        server.answer(answer);
        play(2);
        // Even a bad answer may neither empty a place nor leave two things on it.
        for (int plank : Planks::all()) EXPECT_EQ(place(plank)->children().size(), 1u) << plank;
    }
}

}  // namespace
}  // namespace pelagor
