// Backpack and mail, as a player uses them. Whatever happens there, the game and its servers count the same.
#include "base/log.h"
#include "config/all_tables.h"
#include "config/trade/buildings.h"
#include "config/trade/lucky_bags.h"
#include "data/player_goods.h"
#include "data/player_mails.h"
#include "requests/goods.h"
#include "requests/mail.h"
#include "requests/trade.h"
#include "screens/mail/mail_cell.h"
#include "servers/letters.h"
#include "tests/app/shopper.h"
#include "ui/items/goods_cells.h"

using namespace pelagor;

namespace {

// A Shopper whose letters are written straight into the servers' side, behind the game's back, and
// opened by the title that the list shows.
struct Letters : Shopper {
    // The game isn't told of the new letter. It comes into sight once the mail scene is entered,
    // so a test writes first and opens afterwards, or leaves the scene and enters it again.
    void write(std::vector<PropertyTypeQtyVo> things) {
        ToolMailInfoVo letter{{.Subjet = "Prizes", .Sender_Name = "The harbour office"}, std::move(things)};
        writeLetter(judged(), std::move(letter), player.line.world.clock.now());
    }
    // Takes the first cell whose title matches exactly. If there is none, the failure is noted but
    // the test goes on, so the checks after it may fail as well.
    void touchLetter(std::string_view title) {
        for (auto& cell : allBelow<UI_Mail_Cell>(stage().findAnywhere("Canvas")))
            if (*findUi<Text>(cell->RootUI(), "txt_MailTitle")->text == title) {
                tap(*cell->RootUI());
                return play(0.5f);
            }
        ADD_FAILURE() << title << " is not in the list";
    }
};

}  // namespace

TEST_F(Shopper, OfAWishingBagOneThingIsChosen) {
    give(wishingBag, 3);
    open(ENUM_UIScene::Backpack);
    touchCell(wishingBag);
    // Looks the cells up anew on each call, so no cell is held while taps may change the page.
    auto wish = [](std::size_t index) {
        return allBelow<UI_Backpack_LuckyBagItem>(stage().findAnywhere("Canvas"))[index];
    };
    auto isReady = [] { return *stage().findAnywhere("btn_Employ")->get<Button>()->interactable; };

    EXPECT_FALSE(isReady());
    // The same thing is tapped twice: the first tap chooses it and the button wakes, the second
    // takes the choice back and the button sleeps again.
    for (bool chosen : {true, false}) {
        tap(*findChild(wish(0)->RootUI(), "img_Quality"));
        EXPECT_EQ(isReady(), chosen);
    }
    // Two things are tapped one after the other, yet a single bag is spent for them: of three bags
    // two are left below.
    for (int index : {0, 1}) tap(*findChild(wish(std::size_t(index))->RootUI(), "img_Quality"));
    lookAt("backpack-wishing-bag");

    // Equal counts would also be found if nothing had happened on either side, so the state before
    // is kept to show that something did.
    auto before = counted();
    touch("btn_Employ");
    play(0.5f);
    EXPECT_EQ(has(wishingBag), 2);
    EXPECT_EQ(counted(), owned());
    EXPECT_NE(counted(), before);
}

TEST_F(Shopper, WhatFindsNoRoomWaitsUntilThereIsSome) {
    give(gems, 100);
    give(sailorsBag, 1);
    // The order matters: the gems and the bag are already in when the backpack is declared full,
    // so the three keys that follow have to wait in the temporary bag.
    judged().BackpackCells = int(judged().Backpack.size());
    give(key, 3);
    open(ENUM_UIScene::Backpack);
    touch("toggle_Temporarily");
    lookAt("backpack-waiting");
    touch("btn_AllReceive");
    EXPECT_TRUE(sees("There is no room left"));
    EXPECT_EQ(has(key), 0);

    touch("Btn_PackageAdd");
    // The new cells hold two of the three keys. One is chosen and received by itself, the next
    // comes with "receive all", and the third keeps waiting, so the count goes from 0 to 1 to 2.
    for (int i = 0; i < 2; ++i) touchIn("uiToolbar_SellQuantity(copy)", "btn_Add");
    touchIn("uiToolbar_SellQuantity(copy)", "btn_Confirm");
    play(0.5f);
    EXPECT_EQ(counted(), owned());
    touch("btn_Receive");
    touchCell(key);
    lookAt("backpack-choosing");
    touch("btn_ConfirmReceive");
    play(1);
    EXPECT_EQ(has(key), 1);
    touch("btn_AllReceive");  // one of two finds room
    play(1);
    EXPECT_EQ(has(key), 2);
    EXPECT_EQ(counted(), owned());
    touchCell(key);
    EXPECT_TRUE(sees("6 d"));
    touch("btn_Close");
    touch("toggle_All");
    touchCell(bun);
    savePicture("pictures/backpack-item.png");  // it lies over the page on purpose
}

TEST_F(Shopper, WhatHasJustWaitedTooLongIsNotTaken) {
    judged().BackpackCells = int(judged().Backpack.size());
    give(key, 1);
    // One cell is freed after the key has been sent to wait. Now only its age can be the reason
    // for a refusal, not a lack of room.
    ++judged().BackpackCells;
    judged().TemporaryBag[0].expire_date = player.line.world.clock.now() + 5;
    open(ENUM_UIScene::Backpack);
    touch("toggle_Temporarily");
    touchCell(key);
    // The view of the key is already open while its time runs out. The game's own clock decides
    // how long to play, and a tenth of a second more puts the press just behind the end.
    play(Data().PlayerTemporaryBag.GetAll()[0]->ExpireLocalTime() - PGTime::RealtimeSinceStartup() + 0.1f);
    touchIn("uiToolbar_ItemView(copy)", "btn_Receive");
    EXPECT_TRUE(sees("Too late"));
    owns({});
}

TEST_F(Shopper, WhatACrowdedBackpackCannotTakeIsToldAllTheSame) {
    give(sailorsBag, 1);
    judged().BackpackCells = int(judged().Backpack.size());
    open(ENUM_UIScene::Backpack);
    touchCell(sailorsBag);
    touch("btn_Employ");
    play(2);
    EXPECT_TRUE(sees("Wick's spare match"));  // it waits, and calls nobody yet
    // These are the changes since the beginning: one bag less and its content more. The match
    // stands under its negated code because it waits outside the full backpack.
    owns({{sailorsBag, -1}, {story, 10}, {bun, 3}, {shells, 300}, {-match, 1}});
}

TEST_F(Shopper, ABagMayHoldAnotherOneOfItsKind) {
    // A reference into the rules of this test's world, so the line below really changes what the
    // bag gives.
    auto& content = player.line.world.rules->BasicLuckyBags.GetLuckyBag(19010002)->GainPropList;
    content.push_back({.Code = sailorsBag, .MinQty = 1, .MaxQty = 1});
    give(sailorsBag, 2);
    open(ENUM_UIScene::Backpack);
    touchCell(sailorsBag);
    touch("btn_Employ");
    play(1);
    // One bag is used and one comes out of it, 2 - 1 + 1 = 2, so the bag doesn't appear among the
    // changes.
    owns({{story, 10}, {bun, 3}, {shells, 300}});
}

TEST_F(Shopper, TimersSayWhatTheyDo) {
    open(ENUM_UIScene::Backpack);
    touchCell(timer);
    touch("btn_Employ");
    play(1);
    EXPECT_TRUE(sees("Nobody is building"));
    touch("ui_DialogWindow_Button_Confirm");
    owns({});

    auto& lighthouse = judged().Buildings[0];
    // Work on the lighthouse is set to end 1000 seconds from now, directly on the servers' side.
    // The same press that was refused above, and cost nothing, now finds something to shorten and
    // costs one timer.
    setDate(lighthouse, BuildingAttr::UpgradeCoolDownTime, player.line.world.clock.now() + 1000);
    touchCell(timer);
    touch("btn_Employ");
    play(1);
    EXPECT_TRUE(sees("takes less time now"));
    owns({{timer, -1}});
}

TEST_F(Letters, AreReadThrownAwayAndEmptied) {
    open(ENUM_UIScene::Mail);
    lookAt("mail-list");
    touchLetter("You forgot this");
    lookAt("mail");

    int buns = has(bun);
    touch("btn_Recive");
    play(1);
    EXPECT_EQ(has(bun), buns + 3);
    EXPECT_EQ(counted(), owned());

    // Counted after the goods have been taken and before anything is thrown away. One letter less
    // is then expected in the game and on the servers alike.
    auto letters = Data().PlayerMails.GetMailList().size();
    touchLetter("About the cat");
    EXPECT_FALSE(stage().findAnywhere("btn_Delete")->active());
    touchLetter("Welcome aboard");
    touch("btn_Delete");
    play(0.5f);
    EXPECT_EQ(Data().PlayerMails.GetMailList().size(), letters - 1);
    EXPECT_FALSE(Data().HasNewPlayerMail());
    EXPECT_EQ(judged().Mails.size(), letters - 1);
    EXPECT_FALSE(*stage().findAnywhere("btn_ReciveAll")->get<Button>()->interactable);
}

TEST_F(Letters, AreLookedForOnceAMinuteHoweverTheClockIsSet) {
    open(ENUM_UIScene::Mail);
    auto letters = Data().PlayerMails.GetMailList().size();
    // First a little more than a minute forward, then an hour back. A check that merely waits for
    // a minute to pass since the last look would stay shut for that whole hour.
    for (int seconds : {61, -3600}) {
        player.line.world.clock.later += seconds;
        // The game's idea of the server time follows the moved clock, so both sides still agree on
        // what time it is.
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        write({{"14-01-0005", 5}});
        state->StateEnd();
        enter(MakeScene(ENUM_UIScene::Mail));
        play(1);
        EXPECT_EQ(Data().PlayerMails.GetMailList().size(), ++letters) << seconds;
    }
}

TEST_F(Letters, CantBeOpenedOnceTheyAreTooOld) {
    write({{"15-01-0001", 2}});
    auto soon = player.line.world.clock.now() + 30;
    // The date is written as text in the format that letters carry, thirty seconds ahead, so the
    // letter grows too old while the list is open and has to change without being entered again.
    for (auto& letter : judged().ToolMails) letter.Expired_Time = soon.text(LongDateFormat);
    open(ENUM_UIScene::Mail);
    EXPECT_FALSE(sees("Too late"));
    play(30);
    EXPECT_TRUE(sees("Too late"));
    touchLetter("Prizes");
    // The old letter can still be read, but the button that takes its things is gone.
    EXPECT_FALSE(stage().findAnywhere("btn_Recive"));
}

TEST_F(Letters, MayBringManyThings) {
    write({{"14-01-0002", 12000}, {"14-01-0003", 1}, {"14-01-0004", 1}, {"14-01-0005", 1},
           {"14-01-0007", 1}, {"15-01-0000", 1}, {"15-01-0001", 1}, {"15-04-0031", 1}});
    open(ENUM_UIScene::Mail);
    touchLetter("Prizes");
    lookAt("mail-many");
    EXPECT_TRUE(sees("12,000"));
}

TEST_F(Letters, AllAreEmptiedAsFarAsThereIsRoom) {
    LogCapture log;  // it has no place for the texts of letters
    judged().ToolMails.clear();
    // Exactly one cell is free. The first letter fills it and brings 10 gems, the second brings 5
    // and needs no cell, the third finds no room.
    judged().BackpackCells = int(judged().Backpack.size()) + 1;
    write({{"15-07-0071", 1}, {"14-01-0005", 10}});
    write({{"14-01-0005", 5}});
    write({{"15-07-0072", 1}});
    write({{"14-01-0005", 1}});  // behind one that has to stay

    open(ENUM_UIScene::Mail);
    int before = has(gems);
    for (int i = 0; i < 2; ++i) {
        touch("btn_ReciveAll");
        play(1);
        // The last letter would fit, but nothing behind the third is taken: 10 + 5 = 15 gems, not
        // 16, and two letters stay. The second press must change nothing.
        EXPECT_EQ(std::tuple(has(gems), judged().ToolMails.size()), std::tuple(before + 15, 2u));
        EXPECT_EQ(counted(), owned());
    }
    EXPECT_TRUE(sees("There is no room for that"));
}

TEST_F(Shopper, ALostAnswerCostsNothing) {
    using namespace DMServerHandler;
    LogCapture log;
    give(gems, 100);
    give(metal, 100);
    give(sailorsBag, 5);
    give(wishingBag, 5);
    judged().BackpackCells = int(judged().Backpack.size());
    give(key, 2);
    // The keys had to find the backpack full so that something waits to be received. The ten cells
    // added afterwards give the requests below the room they need.
    judged().BackpackCells += 10;

    // Asked when a request runs, not when the list is made, because the game has been loaded anew
    // by then.
    auto stackOf = [](int code) { return Data().PlayerBackpack.GetGoodsByCode(code)[0]->ID; };
    const std::function<void()> requests[] = {
        [&] { SellGoods({{stackOf(bun), 1}}, {}); },
        [&] { UseGeneralGoods(stackOf(sailorsBag), 1, 0, {}); },
        [&] { UseExchangeLuckBagGoods(stackOf(wishingBag), 1, "15-05-0047", {}); },
        [&] { BuyBackbagCell(2, {}); },
        [&] { ReceiveTemporaryGoods({Data().PlayerTemporaryBag.GetAll()[0]->ID}, {}); },
        [&] { ReceiveThingsFromMail({2}, {}); },
        [&] { BuyCommodity("09-01-0001", 1, {}); },
        [&] { PlayerDeposit("09-05-0031", {}); },
        [&] { ExchangeGoods("09-11-0101", 1, {}); },
    };

    for (auto& request : requests)
        for (bool arrives : {false, true}) {
            load();
            auto before = owned();
            // Either the request never reaches the servers, or they carry it out and only their
            // answer is lost. The game can't tell these two apart.
            line.trouble = arrives ? Trouble::NotAnswered : Trouble::NotSent;
            request();
            theStage.step(0.1f);
            line.trouble = Trouble::None;
            EXPECT_EQ(counted(), before);  // only what the servers have said is shown
            // A request that arrived has to change what the servers hold. Otherwise the round
            // would prove nothing about a lost answer.
            EXPECT_EQ(owned() != before, arrives);
            load();                        // the way back leads over the sign-in
            EXPECT_EQ(counted(), owned());
        }
}
