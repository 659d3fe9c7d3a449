// The fairground, as a player goes there: what is open, the jobs of the day and the long storm. What one sees and what
// the servers allow is the same.
#include "core/settings.h"
#include "data/common_goods.h"
#include "data/player_activities.h"
#include "screens/fairground/difficulty_item.h"
#include "servers/things.h"
#include "tests/app/voyage.h"
#include "ui/parts/toggle_strip.h"

namespace pelagor {
namespace {

// The fairground is tested by moving the clock to a chosen weekday and hour, signing in and
// opening the activity screen. Two clocks take part: the world clock by which the servers judge
// and the server time that the client was told; come() sets both, and tests that let time pass
// must decide which of them to move. From there choose() switches tabs, and the tests press
// buttons, fight and read the screen. The day numbers have to agree with weekday(), since come()
// calculates with them.
enum Day { Wednesday = 3, Saturday = 6 };

struct Fairground : Voyage {
    void come(Day day, double hour = 12, int level = 12) {
        constexpr double days = 86400;
        auto now = player.line.world.clock.now();
        double sinceMidnight = double(now.ticks() % DateTime::ticksPerDay) / DateTime::ticksPerSecond;
        // The remainder gives the days until the wanted weekday: from a Friday, 5, to Saturday it
        // is (6 + 7 - 5) % 7 = 1. On the same day at 20:00, noon would lie 8 hours back, so a
        // whole week is added and the clock goes forward in any case.
        player.line.world.clock.later += (day + 7 - now.weekday()) % 7 * days + hour * 3600 - sinceMidnight + 7 * days;
        player.line.signIn();
        // The level is changed on the servers' side, so it has to be set before load() brings the
        // player to the client.
        player.judged().Info.lv = level;
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        player.load();
        scenes->SetState(MakeScene(ENUM_UIScene::Activity));
        ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
        play(1);
    }
    void choose(int tab) {
        getBelow<ToggleStrip>(stage().findAnywhere("uiMenu_Activity_Menu"))->Select(tab);
        play(1);
    }
};

TEST_F(Fairground, HasATabForEachActivity) {
    come(Saturday);
    lookAt("fair_jobs");
    choose(1);
    lookAt("fair_attic");
    choose(2);
    lookAt("fair_storm");
    press("btn_Start");
    play(1);
    lookAt("fair_ranks");
    press("btn_RankReward");
    play(1);
    lookAt("fair_rank_prizes");
}

// As the bar counts them: "<color=…>2</color>/<color=…>2</color>".
int freeGoes() {
    std::string text = findChild(stage().findAnywhere("uiTool_Resources"), "txt_Count")->get<Text>()->text;
    // One digit is read after the first tag, so this holds for counts up to 9.
    return text[text.find('>') + 1] - '0';
}
bool isLocked(const Ref<Toggle>& toggle) { return toggle->object()->get<ToggleFocusLockMain>()->IsLock(); }

TEST_F(Fairground, AJobIsDoneAndLeadsBackHere) {
    come(Saturday);
    EXPECT_EQ(freeGoes(), 2);
    auto dancing = Data().PlayerActivities.GetActivity(10'010'001)->GetStage(6, 1, 1);
    auto easy = Data().GetWorldMapStage(1, 1, 1);
    // The job keeps its place in the activity but borrows assembly and scene from the first stage
    // of the map, so a new player can win it.
    dancing->AssemblyCode = easy->AssemblyCode;
    dancing->SceneCode = easy->SceneCode;

    press("btn_Start");
    play(1);
    lookAt("fair_difficulty");
    press("btn_Confirm");
    ASSERT_TRUE(untilTheyFight());
    play(6, 0.1f);  // nobody believes a faster victory
    fight(true);

    press("btn_ConfirmationReward");
    auto tapOn = [this] {  // somebody new may be among the finds
        for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, {200, 300});
        return shows("btn_Return");
    };
    // How many finds are shown first is not fixed, so it taps at each look until the button is
    // there.
    ASSERT_TRUE(until(tapOn));
    EXPECT_FALSE(shows("btn_Next")) << "that would be the world map's";
    EXPECT_FALSE(shows("btn_ReStart"));

    press("btn_Return");
    ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
    play(1);
    // The victory used one of the two goes.
    EXPECT_EQ(freeGoes(), 1);
    press("btn_Start");
    play(0.5f);
    auto winds = allBelow<Toggle>(stage().findAnywhere("obj_Difficult"));
    ASSERT_EQ(winds.size(), 4u);
    EXPECT_FALSE(isLocked(winds[1])) << "a fresh wind comes after a light breeze";
    EXPECT_TRUE(isLocked(winds[2]));

    auto item = winds[0]->object()->add<MonoUI_Activity_DifficultDropdownItem>();
    auto gale = std::make_shared<DataUI_Activity_DifficultDropdownItem>(0, "Gale");
    // The entry has number 0 but carries the stage of the third difficulty. The lock must follow
    // the stage, not the place in the list.
    gale->StageData = Data().PlayerActivities.GetActivity(10'010'001)->GetStage(6, 1, 3);
    item->SetData({}, gale);
    EXPECT_TRUE(isLocked(winds[0])) << "it may also stand in a drop-down list";
}

TEST_F(Fairground, OnlyAnOpenDifficultyIsTakenOver) {
    come(Saturday);
    press("btn_Start");
    // The remembered choice is the third wind, which a new player has not opened. The window is
    // closed and opened again because it has to take the choice up anew.
    PGPlayerPrefs_WithPlayer::Instance().SetInt("Activity_Difficult_6", 2);
    press("btn_FrameClose");
    press("btn_Start");
    play(0.5f);
    auto winds = allBelow<Toggle>(stage().findAnywhere("obj_Difficult"));
    EXPECT_TRUE(winds[0]->isSet());
    EXPECT_FALSE(winds[2]->isSet());
}

TEST_F(Fairground, WhoeverStoodInTheStormIsCheered) {
    come(Saturday);
    choose(2);
    press("btn_Start");
    press("btn_Challenge");
    ASSERT_TRUE(untilTheyFight());
    play(30, 0.1f);

    line.operation = Get_Survival_Rank_List;
    line.trouble = Trouble::Late;
    // Two questions for the ranks will be late: the first when the fight ends, the second on the
    // way back to the ranks.
    line.times = 2;
    auto isWaiting = [] { return shows("monoUI_ConnectHold(copy)"); };
    fight(false);
    ASSERT_TRUE(until([&] { return line.times == 1; }));
    // There are no ranks to show yet, so the player has to wait for these.
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(untilShows("monoUIForm_Battle_Storm(copy)"));
    EXPECT_FALSE(isWaiting());
    play(3);
    lookAt("fair_storm_over");

    press("btn_Return");
    ASSERT_TRUE(untilShows("uiMenu_Activity_Rank(copy)"));
    // The second question is out by now, and its answer may arrive behind the open list.
    ASSERT_TRUE(until([&] { return line.times == 0; }));
    EXPECT_FALSE(isWaiting()) << "the old ranks will do for a while";
    play(10);
    EXPECT_EQ(read("txt_PlayerRank"), "13");
    press("btn_Challenge");
    EXPECT_TRUE(sees("One more takes")) << "a ticket, now";
}

TEST_F(Fairground, DoorsOpenAndCloseWhileOneLooksAtThem) {
    // Half an hour before midnight, an hour more or less decides whether it is still Saturday.
    come(Saturday, 23.5);
    auto start = stage().findAnywhere("btn_Start")->get<Button>();
    // In TZ the sign is turned round: -1 means one hour ahead of UTC. Local time would be 00:30 on
    // Sunday, and a door that went by it would be shut.
    setenv("TZ", "Summer-1", true);
    tzset();
    play(2);
    EXPECT_TRUE(start->interactable) << "the servers don't care for the summer time here";
    // The zone belongs to the whole process, so it is put back before other tests run.
    unsetenv("TZ");
    tzset();

    press("btn_Start");
    // Now it is 00:30 on Sunday for the servers, and the next line tells the client the same. The
    // window opened before midnight is still there, and its button must refuse too.
    player.line.world.clock.later += 3600;
    PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
    play(2);
    EXPECT_FALSE(start->interactable);
    press("btn_Confirm");
    EXPECT_TRUE(sees("Closed right now"));
    EXPECT_FALSE(battle());
}

// What happens in the attic has tests of its own.
TEST_F(Fairground, AGoThroughTheAtticWaitsThere) {
    come(Saturday);
    choose(1);
    press("btn_Start");
    ASSERT_TRUE(untilShows("uiMenu_StepMine(copy)"));
    play(1);
    lookAt("fair_attic_open");
    EXPECT_FALSE(shows("btn_Menu")) << "the quick menu would lead out of the middle of it";

    press("btn_Back");
    press("ui_DialogWindow_Button_1");
    ASSERT_TRUE(untilShows("btn_Playing"));
    play(1);
    lookAt("fair_attic_waits");
    EXPECT_FALSE(shows("btn_Start"));
    // The go was spent on entering, so coming back through btn_Playing must not ask for another.
    EXPECT_EQ(freeGoes(), 0);

    press("btn_Playing");
    EXPECT_TRUE(untilShows("uiMenu_StepMine(copy)"));
}

TEST_F(Fairground, AWaitingGoIsFoundThoughTheFirstQuestionFailed) {
    come(Saturday);
    choose(1);
    press("btn_Start");
    ASSERT_TRUE(untilShows("uiMenu_StepMine(copy)"));
    sailHome();

    // The activity screen asks this as it comes up, so the trouble has to be in place before the
    // change of scene.
    line.operation = Get_Step_Mine_Game_Area_ID;
    line.trouble = Trouble::Refused;
    line.times = 1;
    scenes->SetState(MakeScene(ENUM_UIScene::Activity));
    ASSERT_TRUE(untilShows("uiForm_Activity(copy)"));
    choose(1);
    press("ui_DialogWindow_Button_Confirm");
    press("btn_Start");
    EXPECT_TRUE(untilShows("uiMenu_StepMine(copy)")) << "it costs no ticket";
}

TEST_F(Fairground, WhatIsClosedSaysWhy) {
    // Level 7 is one short of what the second tab asks for.
    come(Wednesday, 12, 7);
    auto tabs = allBelow<Toggle>(stage().findAnywhere("obj_Tabs"));
    ASSERT_EQ(tabs.size(), 3u);
    // A real tap, because choose() selects the tab directly and would not show what a finger
    // meets. The first tab's page has to stay.
    tap(*tabs[1]->object());
    play(0.5f);
    EXPECT_TRUE(sees("Opens at level 8"));
    EXPECT_TRUE(shows("uiMenu_Activity_Preview1(copy)"));

    press("btn_Start");
    press("btn_Monster");
    play(1);
    lookAt("fair_who_is_there");
    EXPECT_EQ(read("txt_AreaName"), "Winding the clocks") << "the first island of the map has the same number";
}

TEST_F(Fairground, TheStormRestsDuringTheWeek) {
    come(Wednesday);
    choose(2);
    press("btn_Start");
    press("btn_Challenge");
    play(0.5f);
    EXPECT_TRUE(sees("The storm is resting"));
    EXPECT_FALSE(battle());

    auto challenge = stage().findAnywhere("btn_Challenge")->get<Image>();
    EXPECT_EQ(*challenge->sprite, "button");
    // Three days after Wednesday is Saturday. Moving the client's time is enough here, as only the
    // look of the button is checked and the servers are not asked.
    PGGlobal.SetServerTime((player.line.world.clock.now() + 3 * 86400).ticks());
    play(1.5f);
    EXPECT_EQ(*challenge->sprite, "main") << "it rises while one waits for it";
}

TEST_F(Fairground, WhatWasFoundInTheAtticBringsGifts) {
    constexpr int finds = 14'020'012, stories = 15'010'000;
    come(Saturday);
    // The finds are given on the servers' side, and the returned entities are passed on to the
    // client, which would otherwise know nothing of them.
    Data().UpdateEntities(gain(player.judged(), player.line.world, {{finds, 50}}).Entities);
    choose(1);
    // The count before is kept, so the test depends on the 20 that are added and not on what a new
    // player owns.
    int before = Data_CommonGoods::GetPlayerCount(stories);

    auto gift = findChild(stage().findAnywhere("ui_Activity_Preview2_Item_0"), "img_Property");
    tap(*gift);
    play(2);
    EXPECT_EQ(Data_CommonGoods::GetPlayerCount(stories), before + 20);
    EXPECT_TRUE(findChild(stage().findAnywhere("ui_Activity_Preview2_Item_0"), "img_ReceiveIcon"));
    lookAt("fair_gift");
    tap(*gift);
    play(2);
    EXPECT_EQ(Data_CommonGoods::GetPlayerCount(stories), before + 20) << "it is given once";
}

}  // namespace
}  // namespace pelagor
