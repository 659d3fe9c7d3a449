// How a battle ends for the player: what it has brought, one thing after the other, and the ways on.
#include "battle_scene/results/victory.h"
#include "core/audio_manager.h"
#include "core/codes.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_teams.h"
#include "engine/objects/object_files.h"
#include "servers/things.h"
#include "tests/app/shown_battle.h"
#include "tests/requests/scripted_sender.h"
#include "ui/dialogs/connect_hold.h"

namespace pelagor {

TEST_F(ShownBattle, WhoLeavesHasPaidForTheFight) {
    // Read from the servers' side, since they are the ones who take the price, whatever the game
    // shows.
    auto pluck = [&] { return amountOf(player.judged(), int(ENUM_UIResourcesType::Action)); };
    int before = pluck();
    enter();
    play(5);
    EXPECT_TRUE(info().Battle->IsFighting());
    // The player leaves without an end. The next thing that the servers hear of him is another entry.
    DMServerHandler::ValidateStageEntryFight(*BattleStageLauncher::Entry(), {});
    EXPECT_LT(pluck(), before);
}

// A battle that is really entered and then ended by hand. The entry needs servers that answer, but
// everything after it goes to a scripted sender, where a test sees each request and decides on the
// answer.
struct BattleEnd : ShownBattle {
    ScriptedSender server;  // for what comes after the fight
    std::string heard;

    BattleEnd() {
        // All six places are filled, so the results have a full team to show. The first two
        // soldiers are there already; the loop makes four more, place 2 with number 122 up to
        // place 5 with number 125.
        FightCardAssemblly full{.Id = 1, .Order = 1, .Sets = {{0, 101, -1}, {1, 102, -1}}};
        for (int place = 2; place < 6; ++place) {
            EntityVo hero{.ID = 120 + place, .TypeCode = "03-01-000" + std::to_string(place + 1)};
            Data().PlayerSoldiers.Update(std::vector{hero});
            full.Sets.push_back({place, hero.ID, -1});
        }
        Data().PlayerTeams.UpdateAssembly(0, full);
        RequestSender::Instance = &player.line;
        enter();
        play(5);
        // Swapped only now. During the entry nobody would have answered here.
        RequestSender::Instance = &server;
    }
    Ref<MonoUI_BattleHandler> handler() { return getBelow<MonoUI_BattleHandler>(stage().findRoot("Canvas")); }
    // A missing button ends this method before anything is pressed, but the test itself goes on.
    void press(std::string_view name) {
        ASSERT_TRUE(shows(name)) << name;
        pelagor::press(stage().findAnywhere(name));
    }
    // Both halves of the touch play 0.05 seconds, so a tap lasts 0.1 seconds, as long as a patient
    // step. That makes the numbers of steps comparable.
    void tap() {  // beside all buttons
        for (auto phase : {Touch::Began, Touch::Ended}) {
            stage().input.touch(1, phase, {200, 300});
            play(0.05f);
        }
    }
    // Gives up after 100 steps and notes a failure. The result is the number of steps it took, 0
    // if the thing was in sight from the start.
    template <class Step> int until(std::string_view name, Step step) {
        int steps = 0;
        for (; !shows(name) && steps < 100; ++steps) step();
        EXPECT_TRUE(shows(name)) << name;
        return steps;
    }
    Ref<MonoUIForm_Battle_Victory> win(GainedThings things, int stars = 3, bool gainsExperience = true) {
        info().SetGainParams({.Stars = stars, .Things = std::move(things)});
        // The numbers have to fit together: 20 of 100 and 115 more fill the first level with 80
        // and leave 35 in the second.
        info().Player = {{1, 20, 100}, {2, 35, 200}, gainsExperience ? 115 : 0};
        // The same for the last soldier: 10 of 40 and 60 more, of which 30 fill the level and 30
        // remain.
        info().Soldiers.rbegin()->second = {{1, 10, 40}, {2, 30, 60}, gainsExperience ? 60 : 0};
        handler()->ShowGameVictory();
        return getBelow<MonoUIForm_Battle_Victory>(handler()->object());
    }
};

const GainedThings usual{
    {"14-01-0006", 115}, {"14-01-0007", 31}, {"15-01-0000", 2}, {"15-04-0031", 3}, {"14-01-0005", 10}};

EntityVo oneOf(const std::string& goods) {
    return {.ID = 99, .TypeCode = goods, .Attrs = {{.Code = "15-03-0000", .Value = "1"}}};
}

TEST_F(BattleEnd, AVictoryIsPraisedAndUnpacked) {
    win(usual);
    until("btn_ConfirmationReward", [&] { play(0.1f); });
    play(0.5f);
    lookAt("victory_first");
    press("btn_ConfirmationReward");
    until("btn_Return", [&] { play(0.2f); });
    lookAt("victory");
}

TEST_F(BattleEnd, MusicFollowsTheFanfare) {
    auto music = [] {
        // While no music plays there is no clip, which counts as an empty name. The fanfare at the
        // start of a victory isn't music in this sense.
        auto clip = AudioManager::Instance()->CurrentMusicClip();
        return clip ? clip->name : "";
    };
    win(usual);
    EXPECT_EQ(music(), "");
    play(7);
    EXPECT_EQ(music(), "music_won");
    handler()->ShowGameOver();
    play(8);
    EXPECT_EQ(music(), "music_lost");
}

TEST_F(BattleEnd, WhoeverIsInAHurrySeesTheSameInTheEnd) {
    struct { GainedThings things; int stars; bool gainsExperience; } cases[] = {{usual, 3, true}, {{}, 0, false}};
    for (auto& [things, stars, gainsExperience] : cases) {
        std::string patient;
        // Shows one victory from beginning to end at the given pace and compares its last picture,
        // as text, with that of the first run. It returns the steps from unpacking to the way out.
        auto ends = [&](auto hurry) {
            auto victory = win(things, stars, gainsExperience);
            if (gainsExperience) {  // or else there is nothing to unpack
                until("btn_ConfirmationReward", [&] { hurry(*victory); });
                press("btn_ConfirmationReward");
            }
            int steps = until("btn_Return", [&] { hurry(*victory); });
            play(1);  // what still fades
            auto shown = dump(*victory->object());
            if (patient.empty()) patient = shown;
            EXPECT_EQ(shown, patient);
            // The form must be gone before the next run, or the search by name would find its
            // buttons there at once.
            victory->DestroyMe();
            play(0.1f);
            return steps;
        };

        // The patient run has to come first, since it sets what the hurried ones are measured by.
        int slow = ends([&](auto&) { play(0.1f); });
        EXPECT_LT(ends([&](auto&) { tap(); }), slow);
        auto skip = [&](auto& victory) {
            victory.SkipEnd();
            play(0.1f);
        };
        // A skip may need a second step to take effect, but no more.
        EXPECT_LE(ends(skip), 2);
    }
}

TEST_F(BattleEnd, NewOnesArePresentedAndWhatUnlocksOneIsUsed) {
    // The thing must lie in the backpack before the victory tells of it, because using it takes a
    // stack that the game knows.
    Data().PlayerBackpack.Update(std::vector{oneOf("15-05-0050")});
    win({{"03-01-0011", 1}, {"05-01-0002", 1}, {"15-05-0050", 1}, {"15-01-0000", 2}});
    until("btn_ConfirmationReward", [&] { tap(); });
    press("btn_ConfirmationReward");

    until("uiMenu_ReceiveReward_Role(copy)", [&] { tap(); });
    play(2);  // he has landed and struck once
    lookAt("new_hero");
    press("uiMenu_ReceiveReward_Role(copy)");
    until("uiMenu_ReceiveReward_Skill(copy)", [&] { play(0.1f); });
    play(1);
    lookAt("new_trick");
    press("uiMenu_ReceiveReward_Skill(copy)");

    // The taps stop as soon as the game asks to use the thing. The next check makes sure that it
    // asked once and not with each tap.
    for (int i = 0; i < 20 && server.asked.empty(); ++i) tap();
    ASSERT_EQ(server.asked.size(), 1u);
    // Until the answer comes, the way out stays closed, or the player could leave before he sees
    // whom he has gained.
    EXPECT_FALSE(shows("btn_Return"));
    GainedThings hilda{{"03-01-0010", 1}};
    // The answer brings the hero both as a gain and as a new soldier. She is then presented like
    // the one won in the fight.
    server.answer({nullptr, hilda, nullptr, nullptr, nullptr, EntityVo{.ID = 110, .TypeCode = "03-01-0010"}});
    until("uiMenu_ReceiveReward_Role(copy)", [&] { play(0.1f); });
    play(1);
    press("uiMenu_ReceiveReward_Role(copy)");
    until("btn_Return", [&] { tap(); });
}

TEST_F(BattleEnd, AFailedUseLeavesTheThingInSightAndTheWayOpen) {
    LogCapture log;
    Data().PlayerBackpack.Update(std::vector{oneOf("15-05-0050")});
    win({{"15-05-0050", 1}});
    until("btn_ConfirmationReward", [&] { tap(); });
    press("btn_ConfirmationReward");
    for (int i = 0; i < 40 && server.asked.empty(); ++i) tap();
    ASSERT_EQ(server.asked.size(), 1u);
    // A refusal must not leave the screen waiting: the way out opens and the thing is still shown
    // among the gains.
    server.answer({ErrMsgVo{ErrorMsgCode::SYSTEM_ERROR, "no"}});
    until("btn_Return", [&] { play(0.1f); });
    EXPECT_TRUE(shows("ui_Cell_StageInfo_Item(copy)"));
}

TEST_F(BattleEnd, WhoeverLeavesInTheMiddleLeavesNothingBehind) {
    win({{"03-01-0011", 1}, {"03-01-0010", 1}});
    until("btn_ConfirmationReward", [&] { tap(); });
    press("btn_ConfirmationReward");
    until("uiMenu_ReceiveReward_Role(copy)", [&] { tap(); });
    // He leaves while a hero is being presented and another one is still to come. The second of
    // play afterwards gives anything left over the time to show itself.
    state->StateEnd();
    state = nullptr;
    ASSERT_TRUE(open("Rebattle"));
    for (int i = 0; i < 10; ++i) stage().step(0.1f);
    EXPECT_FALSE(stage().findAnywhere("uiMenu_ReceiveReward_Role(copy)"));
    EXPECT_FALSE(stage().findAnywhere("obj_RoleSnapshot(copy)"));
}

TEST_F(BattleEnd, ItsButtonsLeadOnFromTheFirstMoment) {
    // The function below captures nothing, so the list it fills is static. It outlives the test
    // and is therefore emptied at the start.
    static std::vector<ENUM_UIScene> entered;
    entered.clear();
    UISystem_Scene::MakeState = [](ENUM_UIScene scene, const std::vector<int>&) {
        entered.push_back(scene);
        // No state is handed out, so no other scene takes over and the buttons of this one can be
        // pressed again and again.
        return std::shared_ptr<ISceneState>();
    };
    auto askedToFight = [&] {
        constexpr auto mayHeFight = OperationCode::validate_stage_entry_fight;
        bool asked = !server.asked.empty() && server.asked.back().operation == mayHeFight;
        // Emptied after each look, so an earlier request can't answer for a later press.
        server.asked.clear();
        return asked;
    };

    handler()->ShowGameOver();
    press("btn_ReChallenge");
    EXPECT_TRUE(askedToFight());
    press("btn_Return");
    EXPECT_EQ(entered.size(), 1u);
    MonoUI_ConnectHold::Instance()->HideConnect();  // nobody answers here
    play(3);
    lookAt("defeat");
    stage().input.back();
    play(0.1f);
    EXPECT_EQ(entered.size(), 2u) << "the back key doesn't press it";
    // Both ends have a button called "btn_Return". With the defeat gone, the name can only mean
    // that of the victory.
    stage().destroy(stage().findAnywhere("monoUIForm_Battle_Lose(copy)"));

    win({})->SkipEnd();
    play(0.2f);
    press("btn_ConfirmationReward");
    play(0.2f);
    stage().input.back();
    play(0.1f);
    EXPECT_EQ(entered.size(), 3u) << "the back key doesn't press it";
    press("btn_ReStart");
    EXPECT_TRUE(askedToFight());
    press("btn_Return");
    EXPECT_EQ(entered.size(), 4u);
    // Taken back, or tests that run later in the same process would get no scenes either.
    UISystem_Scene::MakeState = nullptr;
}

}  // namespace pelagor
