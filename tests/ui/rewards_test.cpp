// What servers give: who gets the screen, what is used at once, and of what a line tells.
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "core/global_state.h"
#include "data/player_goods.h"
#include "tests/config/attributes.h"
#include "tests/requests/scripted_sender.h"
#include "tests/ui/screens.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/world/role_model_cell.h"

using namespace pelagor;

namespace {

// The tests hand gains to show() and read the outcome in three places: the name on the open card,
// the callback's note in heard(), and the told lines. A request stays in server.asked until the
// test answers it, so the moment between asking and answering can be looked at.
struct Rewards : Screens {
    ScriptedSender server;
    Ref<UIWin_ReceiveReward> window = UIWin_ReceiveReward::Instance();

    Rewards() {
        OBJ_RoleModelCell::GenerateRole = [](auto&, Object&) -> IRole* { return nullptr; };  // nobody to be seen
        auto& tables = Data().Tables;
        // Gains are named with dashes, the tables use plain numbers without a leading zero:
        // 14-01-0002 is the row 14010002, and 03-01-0001 is 3010001.
        load(tables.BasicStuff, tableOf({{{20000, "14010002"}, {20030, "Rice"}}}));
        load(tables.BasicGoods, tableOf({{{20000, "15100001"}, {20030, "Whistle"},
                                          {20002, "10"}, {20015, "3010002"}}}));
        load(tables.BasicSoldiers, tableOf({{{20001, "3010001"}, {20030, "Wanda"}},
                                            {{20001, "3010002"}, {20030, "Pip"}}}));
        load(tables.BasicSkills, tableOf({{{20000, "5010001"}, {20030, "Soup"},
                                           {20032, "50%||15 s||-||Itself||Heals"}}}));
        // The number 21 of this entity is what the request for using a Whistle has to name.
        Data().PlayerBackpack.Update(std::vector{entity(21, {{30000, "3"}}, "15-10-0001")});
    }
    void show(GainedThings gains) { window->ShowReceiveReward(std::move(gains), tell<>("refreshed;")); }
    // Presses twice, as the first press comes while the card still moves in and must leave it
    // open. The last 0.1 seconds give the next card time to appear.
    void tapCard() {
        play(0.1f);
        pelagor::press(card());  // too early: it has only begun to come
        EXPECT_TRUE(card());
        play(1);
        pelagor::press(card());
        play(0.1f);
    }
    Ref<Object> card() {
        for (auto name : {"uiMenu_ReceiveReward_Role(copy)", "uiMenu_ReceiveReward_Skill(copy)"})
            if (auto found = stage().findAnywhere(name)) return found;
        return {};
    }
    std::string shown() { return card() ? *findUi<Text>(card(), "txt_Name")->text : ""; }
    // Moves time on by a second at each call, so two calls in a row may give different lines.
    std::string lines() {
        play(1);  // one after the other
        std::string all;
        for (auto& text : allBelow<Text>(stage().findAnywhere("monoUI_Dialog_Center(copy)"))) all += *text->text + ";";
        return all;
    }
};

}  // namespace

TEST_F(Rewards, NewOnesHaveTheScreenWhatUnlocksIsUsedAndLinesTellTheRest) {
    // One of the three Whistles is spent on Pip, so their line tells 3 - 1 = 2. The single one
    // further on is told whole, as +1.
    show({{"14-01-0002", 60}, {"03-01-0001", 1}, {"15-10-0001", 3}, {"05-01-0001", 1}, {"14-01-0002", 0},
          {"15-10-0001", 1}});  // nothing is left for it to unlock
    EXPECT_EQ(shown(), "Wanda");
    tapCard();
    EXPECT_EQ(shown(), "Soup");
    EXPECT_TRUE(server.asked.empty());

    tapCard();
    // The request goes out only after the last card has been tapped away; with Soup on the screen
    // nothing had been asked.
    ASSERT_EQ(server.asked.size(), 1u);
    EXPECT_EQ(server.asked[0].args->Get<int>(1), 21);
    EXPECT_EQ(server.asked[0].args->Get<int>(2), 1);
    // The first value is the place of an error and null here, the second holds the gains. Pip gets
    // a card as well, and the callback waits until that one is closed too.
    server.answer({nullptr, GainedThings{{"03-01-0002", 1}}});
    play(0.1f);
    EXPECT_EQ(shown(), "Pip");
    EXPECT_EQ(heard(), "");

    tapCard();
    EXPECT_EQ(heard(), "refreshed;");
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(lines(), "<sprite=@icon> <color=#ffffffff>Rice</color> +60;"
                       "<sprite=@icon> <color=#ffffffff>Whistle</color> +2;");
    EXPECT_NE(lines().find("Whistle</color> +1;"), std::string::npos);
}

TEST_F(Rewards, WhatCantBeUsedStaysAndTheListGoesOn) {
    LogCapture log;
    GainedThings one{{"03-01-0002", 1}}, two{{"03-01-0002", 1}, {"14-01-0002", 5}};
    Values refused{ErrMsgVo{ErrorMsgCode::SYSTEM_ERROR, "no"}};
    // A refusal leaves the Whistle with the player, so it is told as +1. An answer without gains,
    // or with two of them, uses it up and brings neither card nor line.
    const std::pair<Values, bool> answers[] = {{refused, true}, {{nullptr}, false}, {{nullptr, two}, false}};
    for (auto& [answer, stays] : answers) {
        show({{"15-10-0001", 1}});
        server.answer(answer);
        play(0.1f);
        EXPECT_EQ(heard(), "refreshed;");
        EXPECT_EQ(shown(), "");
        EXPECT_EQ(lines(), stays ? "<sprite=@icon> <color=#ffffffff>Whistle</color> +1;" : "");
        // Lets the line of this round fade, or the next round would read it again.
        play(2);
    }
}

TEST_F(Rewards, WhatCantBeAskedForIsToldAllTheSame) {
    UI_DMServerHandler::SetupSignIn(PGGlobal.CurrentServerTime());
    // With the server's clock two days past the sign-in no request is sent, and the list must end
    // without one.
    PGGlobal.SetServerTime(PGGlobal.CurrentServerTime().ticks() + 2 * DateTime::ticksPerDay);
    show({{"15-10-0001", 1}, {"14-01-0002", 60}});
    play(0.1f);
    EXPECT_TRUE(server.asked.empty());
    EXPECT_EQ(heard(), "refreshed;");
    // Rice comes first although the Whistle led the list, because the Whistle's line waits for the
    // attempt to use it.
    EXPECT_EQ(lines(), "<sprite=@icon> <color=#ffffffff>Rice</color> +60;"
                       "<sprite=@icon> <color=#ffffffff>Whistle</color> +1;");
    UI_DMServerHandler::ReleaseSignIn();
}

TEST_F(Rewards, ASecondListWaitsForTheFirst) {
    show({{"03-01-0001", 1}});
    show({{"03-01-0002", 1}});
    EXPECT_EQ(shown(), "Wanda");
    tapCard();
    // Each list has its own callback, and the first one runs although another list is still
    // waiting.
    EXPECT_EQ(heard(), "refreshed;");
    EXPECT_EQ(shown(), "Pip");
    back();  // does the same as a tap
    play(0.1f);
    EXPECT_EQ(heard(), "refreshed;");
    show({});  // nothing to wait for
    EXPECT_EQ(heard(), "refreshed;");
}
