// Every way into a battle and out of it, as a player goes it from the island and back, also over a line that fails.
#include "core/codes.h"
#include "core/settings.h"
#include "data/player_goods.h"
#include "servers/things.h"
#include "tests/app/voyage.h"

#include <gmock/gmock.h>

namespace pelagor {

// The tests drive battles by pressing named buttons and waiting until a screen or state shows up,
// then compare what the client holds with what was expected or what the servers hold. Trouble is
// set on the shared line: operation picks the server question, trouble the kind of failure, and
// times how many questions it strikes. It has to be set before the step that asks the question.
// Since times counts down, tests also read it to learn how often something was asked. Several
// battles can share one voyage, so costs and rewards add up across them.
TEST_F(Voyage, FromTheIslandIntoABattleAndBackWithMore) {
    EXPECT_THAT(gems(), testing::HasSubstr(">100<"));
    launch();
    ASSERT_TRUE(untilTheyFight());
    fight(true);
    press("btn_ConfirmationReward");
    press("btn_Return");
    ASSERT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
    play(3);
    lookAt("home_after_victory");
    EXPECT_THAT(gems(), testing::HasSubstr(">110<"));

    launch(2);
    ASSERT_TRUE(untilTheyFight());
    fight(false);
    ASSERT_TRUE(untilShows("btn_ReChallenge"));
    play(2);
    line.operation = validate_stage_entry_fight;
    line.trouble = Trouble::Late;
    line.times = 5;
    touch("btn_ReChallenge");
    touch("btn_ReChallenge");
    // Each question that meets the trouble takes one from times. If both touches had asked for an
    // entry, 3 would be left of the 5.
    EXPECT_EQ(line.times, 4);  // once is enough
    ASSERT_TRUE(untilTheyFight());
    // Three entries at 5 each: the first launch, the second and the rechallenge leave 105 of 120.
    EXPECT_EQ(Data().PlayerAction(), 120 - 3 * 5);

    stage().setPaused(true);  // a call comes, and then it is time to go
    play(60, 1);
    stage().setPaused(false);
    press("btn_BackToScreen");
    ASSERT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
    launch();
    EXPECT_TRUE(untilTheyFight());
}

TEST_F(Voyage, TheGameIsPutAwayAtAnyMoment) {
    auto putAway = [] { stage().setPaused(true), stage().setPaused(false); };
    launch();
    // The comma puts the game away at each look and then gives the state of the battle, so the
    // pause strikes again and again while the battle is still being prepared.
    ASSERT_TRUE(until([&] { return putAway(), battle() && battle()->IsFighting(); }));
    press("btn_Continue");
    press("btn_StageDetailInfo");
    play(0.1f);
    putAway();
    play(0.1f);
    // The details hold the fight by themselves. Coming back must not lay the pause window over
    // them, since its button would set time going again.
    EXPECT_FALSE(shows("btn_Continue")) << "the fight would go on behind the details";
    EXPECT_EQ(stage().timeScale, 0);
}

TEST_F(Voyage, AnEndThatComesDuringAPauseStopsNoResult) {
    launch();
    ASSERT_TRUE(untilTheyFight());
    press("btn_TimeStop");
    // The end arrives while time stands still, so the pause has to be lifted from outside, without
    // btn_Continue, for the result to appear.
    battle()->InformServerGameOver();
    play(10, 0.1f);
    EXPECT_FALSE(shows("btn_Continue"));
    EXPECT_EQ(stage().timeScale, 1);
}

TEST_F(Voyage, TheFightStopsAndGoesOnWhateverTheLineDoes) {
    PGPlayerPrefs::Instance().SetBool("BattleSetting_SpeedUp", true);
    float speed = 1;  // as the servers know it
    line.hears = [&](OperationCode question, const Values& args) {
        // The third argument of this question is read as a raw float, so a change of its place or
        // type has to be followed here.
        if (question == On_fight_change_speed) speed = *static_cast<const float*>(args[2].Data());
    };

    for (auto trouble : {Trouble::NotHeard, Trouble::NotAnswered, Trouble::Late, Trouble::Refused}) {
        SCOPED_TRACE(int(trouble));
        line.operation = On_fight_change_speed;
        line.trouble = trouble;
        line.times = 2;
        // The last round can leave a 0 here, and then the check for 0 below would pass though
        // nothing was told.
        speed = 1;
        launch();
        ASSERT_TRUE(untilTheyFight());
        EXPECT_FALSE(shows("txt_Countdown"));
        // The speed-up setting makes a running fight go at 1.5, while the servers are troubled or
        // not.
        EXPECT_EQ(stage().timeScale, 1.5f);

        press("btn_TimeStop");
        EXPECT_TRUE(shows("btn_Continue"));
        float time = battle()->GameTime();
        // Twenty seconds leave room to tell the speed again after the two troubled questions,
        // while the battle's own time must not move.
        play(20, 0.1f);
        EXPECT_EQ(battle()->GameTime(), time);
        EXPECT_EQ(speed, 0) << "told as soon as it could hear";
        press("btn_Continue");
        EXPECT_EQ(stage().timeScale, 1.5f);

        press("btn_TimeStop");
        press("btn_BackToScreen");
        ASSERT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
        play(1);
    }
}

TEST_F(Voyage, NobodyTellsTheSpeedOfAFightThatIsOver) {
    PGPlayerPrefs::Instance().SetBool("BattleSetting_SpeedUp", true);
    line.operation = On_fight_change_speed;
    line.trouble = Trouble::NotHeard;
    line.times = 100;
    launch();
    ASSERT_TRUE(untilTheyFight());
    play(1);
    // Here times is a mere counter: 100 is more than the trouble can use up, so each attempt that
    // is not heard shows as one less. It has to fall during the fight and stand still after it.
    int left = line.times;
    EXPECT_LT(left, 100);
    battle()->InformServerGameOver();
    play(10, 0.1f);
    EXPECT_EQ(line.times, left);
}

TEST_F(Voyage, AFightThatTheServersHaveForgottenEndsAtOnce) {
    launch();
    ASSERT_TRUE(untilTheyFight());
    player.judged().LastFight = {};  // the same player has begun another one elsewhere
    // The client learns of the loss when it next asks something about the fight, and a change of
    // speed is such a question.
    press("btn_Speed");
    play(1);
    EXPECT_TRUE(sees("Nobody remembers"));
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
}

TEST_F(Voyage, ABeginThatIsStillAwaitedHoldsNobodyInTheNextBattle) {
    LogCapture log;
    line.operation = Start_Fight;
    line.trouble = Trouble::Late;
    line.times = 1;
    launch();
    // At 0 the question is out and its answer delayed, which is the moment to leave. Leaving
    // earlier would not leave an answer behind for the next battle.
    ASSERT_TRUE(until([&] { return line.times == 0; }));
    EXPECT_TRUE(shows("monoUI_ConnectHold(copy)")) << "nothing says why nobody fights";
    BattleStageLauncher::Leave();
    ASSERT_TRUE(untilShows("ui_Home_MenuItem_Mail"));
    launch();
    goOn();
}

TEST_F(Voyage, AStageIsTestedByItsNumbers) {
    auto tool = testStage();
    tool->Show();
    auto area = stage().findAnywhere("txtin_Area")->get<InputField>();
    EXPECT_EQ(*area->text, "99");
    // Nothing, something that is not a number, and a number without an area: none of them may get
    // as far as asking the servers, which the hold window would show.
    for (auto numbers : {"", "1a", "7"}) {  // there is no area 7
        area->text = numbers;
        press("btn_Start");
        EXPECT_FALSE(shows("monoUI_ConnectHold(copy)")) << numbers;
    }
    press("btn_StartSpecified");
    EXPECT_TRUE(untilTheyFight());
    EXPECT_EQ(battle()->Camp(0).Deck.FightCards().size(), 4u);  // a prepared team
}

TEST_F(Voyage, TroubleCostsNothingAndCountsNothingTwice) {
    using enum Trouble;
    PGPlayerPrefs::Instance().SetBool("BattleSetting_SpeedUp", true);
    // times is how many questions are struck, paid how many entries are charged at 5 each. A
    // refused end has paid 2, so 10 are gone after it, while an entry refused twice is still paid
    // once.
    struct { const char* name; OperationCode operation; Trouble trouble; int times, paid; } cases[] = {
        {"entry not heard", validate_stage_entry_fight, NotHeard, 1, 1},
        {"entry not answered", validate_stage_entry_fight, NotAnswered, 1, 1},
        {"entry refused", validate_stage_entry_fight, Refused, 2, 1},
        {"entry late", validate_stage_entry_fight, Late, 1, 1},
        {"begin not heard", Start_Fight, NotHeard, 1, 1},
        {"begin not answered", Start_Fight, NotAnswered, 2, 1},
        {"begin refused", Start_Fight, Refused, 1, 1},
        {"begin late", Start_Fight, Late, 1, 1},
        {"speed not heard", On_fight_change_speed, NotHeard, 1, 1},
        {"speed not answered", On_fight_change_speed, NotAnswered, 1, 1},
        {"speed refused", On_fight_change_speed, Refused, 1, 1},
        {"speed late", On_fight_change_speed, Late, 1, 1},
        {"end not heard", End_Fight, NotHeard, 2, 1},
        {"end not answered", End_Fight, NotAnswered, 2, 1},
        {"end refused", End_Fight, Refused, 1, 2},
        {"end late", End_Fight, Late, 1, 1}};

    for (auto& [name, operation, trouble, times, paid] : cases) {
        SCOPED_TRACE(name);
        LogCapture log;
        // The cases follow each other in one voyage, so the cost is measured from where the last
        // one stopped.
        int pluck = Data().PlayerAction();
        line.operation = operation;
        line.trouble = trouble;
        line.times = times;
        launch();
        goOn();

        // Anything left would mean that the trouble did not strike as often as planned, and the
        // case would prove nothing.
        EXPECT_EQ(line.times, 0);
        EXPECT_EQ(Data().PlayerAction(), pluck - 5 * paid);
        // The gems stay at 110 through all cases. An end that is sent again and counted twice
        // would show here.
        EXPECT_EQ(Data().PlayerGem(), 110);  // they came with the first victory
        for (auto& thing : player.judged().Stuff)
            EXPECT_EQ(Data().GetPlayerStuffByCode(kindCode(thing))->Amount(), numberOf(thing, 30000)) << thing.TypeCode;

        // The next case launches from the island, so this one has to find its way back there.
        press("btn_ConfirmationReward");
        press("btn_Return");
    }
}

// Somebody presses whatever there is, puts the game away, and has a bad line.
TEST_F(Voyage, ThereIsAlwaysAWayOn) {
    LogCapture log;
    PGPlayerPrefs::Instance().SetBool("BattleSetting_SpeedUp", true);
    Random random(4);
    static constexpr OperationCode operations[] = {
        validate_stage_entry_fight, Start_Fight, On_fight_change_speed, End_Fight};
    auto dialog = [] { return shows("uiMenu_DialogWindow(copy)"); };
    auto isOnItsWay = [&] {
        // A hold window is no way on by itself, whatever lies behind it, so it has to go away
        // while until() waits.
        if (shows("monoUI_ConnectHold(copy)")) return false;
        bool isFighting = battle() && battle()->IsFighting() && !shows("txt_Countdown");
        bool isOver = shows("monoUIForm_Battle_Victory(copy)") || shows("monoUIForm_Battle_Lose(copy)");
        bool isHome = !battle() && shows("ui_Home_MenuItem_Mail");
        return isFighting || isOver || isHome || dialog();
    };

    for (int i = 1; i <= 1500; ++i) {
        // The flag is cleared as it is read, so one new sign-in reloads the player's goods once
        // and then sails home.
        if (std::exchange(signsIn, false)) {
            Data().LoadEntity();
            play(1);
            sailHome();
        }
        if (!battle() && !dialog() && shows("ui_Home_MenuItem_Mail")) {
            // Five is the price of one entry, so the walk does not run dry however many battles it
            // begins.
            gain(player.judged(), player.line.world, {{int(ENUM_UIResourcesType::Action), 5}});
            launch();
        }

        if (random.below(0, 12) == 0) {
            line.operation = operations[random.below(0, 4)];
            // The upper bound is left out of the draw, so Damaged itself does not come up.
            line.trouble = Trouble(random.below(0, int(Trouble::Damaged)));
            line.times = 1;
        }
        // A tower with one point left falls soon, which brings victories and defeats into a walk
        // of short steps.
        if (battle() && battle()->IsFighting() && random.below(0, 20) == 0)
            battle()->Camp(random.below(0, 2)).Roster.Battletower()->Life.CurrentHP = 1;

        std::vector<Vec2> controls;
        for (auto& element : elementsOnScreen())
            if (element.object->get<Control>()) controls.push_back(middleOf(*element.object));
        int what = random.below(0, 20);
        if (what == 0) {
            stage().setPaused(true);
            stage().setPaused(false);
        } else if (what == 1 && battle()) {
            // Outside a battle a 1 falls through to the next branch and presses a control instead.
            stage().input.back();
        } else if (!controls.empty()) {
            Vec2 pixel = controls[std::size_t(random.below(0, int(controls.size())))];
            for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, pixel);
        }

        // From 0 to 0.5 seconds pass. With 0 the next press comes before anything could react to
        // this one.
        play(0.1f * float(random.below(0, 6)));
        // A short wait at a hold is fine in between. At each fiftieth step the game must reach a
        // fight, a result, the island or a dialog.
        if (i % 50 == 0) {
            ASSERT_TRUE(until(isOnItsWay)) << "after " << i;
        }
    }
}

}  // namespace pelagor
