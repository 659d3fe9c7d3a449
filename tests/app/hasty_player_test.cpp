// Somebody presses whatever there is, faster than his island answers.
#include "account/settings/setting_pages.h"
#include "battle/role.h"
#include "battle_scene/map/map_handler.h"
#include "core/settings.h"
#include "data/player_roles.h"
#include "data/player_teams.h"
#include "engine/pictures/camera.h"
#include "screens/book/picture_group.h"
#include "servers/things.h"
#include "tests/app/full_book.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_battle.h"
#include "tests/app/taught.h"
#include "ui/parts/drag_cell.h"
#include "ui/parts/simple_click.h"

namespace pelagor {

struct HastyPlayer : ShownBattle {
    PoorLine line{player.line};

    HastyPlayer() { FillSceneSlots(); }
    void tapAt(Vec2 pixel) {
        for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, pixel);
    }
    // Seven of the eleven choices are buttons, which are skipped when they aren't there. The
    // others are the back key, a short loss of focus, a tap on nothing and a tap on the newest
    // crystal, a little above its foot.
    void pressAnything(Random& random) {
        static constexpr const char* buttons[] = {"toggle_Description", "btn_TimeStop", "btn_Continue", "btn_Speed",
                                                  "btn_StageDetailInfo", "btn_Close", "btn_Main"};
        int what = random.below(0, 11);
        auto crystals = stage().allOfKind<SimpleClick>();

        if (what < 7) {
            if (auto button = stage().findAnywhere(buttons[what])) tapAt(middleOf(*button));
        } else if (what == 7) {
            stage().input.back();
        } else if (what == 8) {
            theStage.setPaused(true);
            theStage.setPaused(false);
        } else if (what == 9) {
            tapAt({60, 300});  // beside all buttons
        } else if (!crystals.empty()) {
            tapAt(pixelOf(toWorld(*crystals.back()->object(), {0, 1.5f, 0})).value());
        }
    }
};

TEST_F(HastyPlayer, TheFightStandsAsLongAsSomethingSaysWhy) {
    enter();
    play(12);
    line.delay = 300;
    auto& tower = *info().Battle->Camp(0).Roster.Battletower();
    // A fixed seed makes the presses the same in every run, so the number in a failure's message
    // leads back to it.
    Random random(4);
    for (int i = 0; i < 1000; ++i) {
        pressAnything(random);
        tower.Life.CurrentHP = tower.CalcAttrs_FullHP();  // there is no end to it
        play(0.05f * float(random.below(0, 8)));
        // Only every tenth press is judged, after a second in which delayed answers arrive. In
        // between the presses come up to 0.35 seconds apart, often before the last one was
        // answered.
        if (i % 10) continue;

        play(1);  // all is answered
        auto words = stage().findAnywhere("toggle_Description");
        bool isReading = words && words->get<Toggle>()->isSet();
        bool saysWhy = isReading || shows("btn_Continue") || shows("uiMenu_Stage_DetailInfo(copy)");
        // It has to hold both ways: a fight that stands without a reason shown is stuck, and one
        // that goes on behind an open window is unfair.
        ASSERT_EQ(stage().timeScale == 0, saysWhy) << "press " << i;
    }
}

TEST_F(HastyPlayer, APauseInterruptsNoChangeOfSpeed) {
    PGPlayerPrefs::Instance().SetBool(UIToolbar_Setting_Battle::SpeedUpSaveKey(), true);
    enter();
    line.delay = 400;
    while (!info().Battle->IsFighting()) play(0.03f);
    // The pause falls into the moment when the fight has begun but the saved speed is still
    // waiting for its delayed answer. The answer must neither end the pause nor get lost: after
    // Continue the speed is 1.5.
    theStage.setPaused(true);
    theStage.setPaused(false);
    play(1);
    EXPECT_FALSE(shows("txt_Countdown"));
    tapAt(middleOf(*stage().findAnywhere("btn_Continue")));
    play(1);
    EXPECT_EQ(stage().timeScale, 1.5f);

    tapAt(middleOf(*stage().findAnywhere("btn_Speed")));
    // The same the other way round: the change back to 1 is still unanswered when the back key
    // pauses the fight. Speed and icon have to agree afterwards.
    stage().input.back();
    play(1);
    tapAt(middleOf(*stage().findAnywhere("btn_Continue")));
    play(1);
    EXPECT_EQ(stage().timeScale, 1);
    EXPECT_EQ(*stage().findAnywhere("img_SpeedIcon")->get<Image>()->sprite, "04_img_SpeedX1Icon");
}

// In the camp and in the picture book, cards are pulled from anywhere to anywhere, too.
struct HastyHands : HastyPlayer {
    Random random{2};

    HastyHands() { PGGlobal.PlayerLevel = player.judged().Info.lv = 10; }
    // The list mustn't be empty. std::next() lets it take lists without an index as well.
    template <class List> auto& oneOf(const List& list) {
        int place = random.below(0, int(std::size(list)));
        return *std::next(std::begin(list), place);
    }
    // Also confirms whatever dialog is open, so that one question can't block all the presses
    // after it.
    void press(const char* name) {
        for (auto each : {name, "ui_DialogWindow_Button_Confirm"})
            if (auto button = stage().findAnywhere(each)) tapAt(middleOf(*button));
    }
    // Both places are measured before the first touch, as the card moves with the finger. A short
    // move comes before the long one, so the pull has a beginning and doesn't jump straight to its
    // target.
    template <class Place> void pull() {
        auto cards = stage().allOfKind<IDragCell>();
        auto places = stage().allOfKind<Place>();
        if (cards.empty() || places.empty()) return;
        Vec2 from = middleOf(*oneOf(cards)->object()), to = middleOf(*oneOf(places)->object());
        touch(Touch::Began, from);
        touch(Touch::Moved, from + Vec2{0, -20});
        touch(Touch::Moved, to);
        touch(Touch::Ended, to);
    }
    // About half of the thousand steps are presses and half are pulls, with less time between them
    // than the line needs to answer. Once all is answered, no screen that says "wait" may be left.
    template <class Place> void hurryThrough(ENUM_UIScene scene, const std::vector<const char*>& buttons) {
        line.delay = 300;
        ShownScene::enter(MakeScene(scene));
        for (int i = 0; i < 1000; ++i) {
            random.flip() ? press(oneOf(buttons)) : pull<Place>();
            play(0.05f * float(random.below(0, 8)));
        }
        play(5);  // all is answered
        EXPECT_FALSE(shows("uiWin_HoldScreen(copy)"));
        EXPECT_FALSE(shows("monoUI_ConnectHold(copy)"));
    }
};

struct TeamHands : HastyHands {
    void formTeams();
};

// Gives enough to pay for upgrades, on the server's side and in the game, then hurries through the
// camp. Afterwards things, the heroes' levels and the teams' cells are compared with the server's
// record.
void TeamHands::formTeams() {
    auto& known = player.judged();
    Things presents{{ExpItemCode, 300}, {15050041, 150}, {15040032, 300}, {14010007, 50000},
                    {14010003, 50000}, {3010003, 1}, {3010004, 1}};
    Data().UpdateEntities(gain(known, player.line.world, presents).Entities);
    hurryThrough<IDragCell>(ENUM_UIScene::TroopConfig, {
        "btn_UpgradeLevel", "btn_UpgradeStar", "btn_Upgrade", "btn_UpgradeLevel_Tower", "btn_UpgradeSoulStone",
        "btn_Close", "btn_Fight",
        "toggle_Role", "toggle_Skill", "toggle_Tower", "toggle_Talent", "toggle_Ability",
        "toggle_Team_1", "toggle_Team_2"});

    compareThings(known);
    for (auto& hero : known.Soldiers) {
        auto own = Data().PlayerSoldiers.GetRole(hero.ID);
        // A hero whom the game doesn't know counts as level 0, so he fails the comparison unless
        // the server has 0 too.
        EXPECT_EQ(own ? own->RecordCurrentLevel() : 0, numberOf(hero, 40000)) << hero.TypeCode;
    }
    // Teams are numbered from 1 on the server, but GetAssembly() counts from 0. Cards are matched
    // by their cell, not by their place in the list.
    for (auto& team : known.Teams.Assembllys)
        for (auto& card : Data().PlayerTeams.GetAssembly(team.Order - 1)->GetFightCardList())
            EXPECT_EQ(card.AppliedRoleID(), team.Sets.at(size_t(card.CellIndex)).RoleID) << team.Order;
}

TEST_F(TeamHands, HaveTeamsThatTheServersKnow) { formTeams(); }

// Taught comes first among the bases, so it is set up before the player and his line are.
struct TaughtHands : Taught, TeamHands {};
TEST_F(TaughtHands, HaveTeamsThatTheServersKnow) { formTeams(); }

TEST_F(HastyHands, HaveABookThatTheServersKnow) {
    fillBook(player);
    player.load();
    // Cards are pulled only onto the cells of picture groups here, while the buttons upgrade,
    // remove and change chapters in between.
    hurryThrough<UI_Cell_Picture_Combination>(ENUM_UIScene::Collections, {
        "btn_Upgrade", "btn_ReviewDetail", "btn_Close", "btn_Remove", "btn_Cancel",
        "ui_Cell_Picture_Combination(copy)", "toggle_Chapter", "toggle_Chapter(copy)"});
    compareBook(player.judged());
}

}  // namespace pelagor
