// Backpack and mail, as a player uses them. Whatever happens there, the game and its servers count the same.
#include "data/common_goods.h"
#include "data/player_goods.h"
#include "data/player_mails.h"
#include "data/player_stuff.h"
#include "requests/goods.h"
#include "requests/mail.h"
#include "screens/backpack/backpack_cell.h"
#include "screens/mail/mail_cell.h"
#include "servers/letters.h"
#include "servers/things.h"
#include "tests/app/shown_scene.h"
#include "ui/items/goods_cells.h"

#include <map>

using namespace pelagor;

namespace {

constexpr int gems = 14010005, shells = 14010007, story = 15010000, bun = 15010001, timer = 15010012, sailorsBag = 15020012,
              wishingBag = 15020013, match = 15050045, bill = 15050047, key = 15070072;

struct Things_ : ShownScene {
    Player& judged() { return player.judged(); }
    void give(int code, int amount) { gain(judged(), player.line.world, {{code, amount}}); }
    void open(ENUM_UIScene scene) {
        PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
        player.load();
        enter(makeScene(scene));
        play(1);
    }
    void touchIn(std::string_view window, std::string_view name) {
        auto control = findChild(stage().findAnywhere(window), name);
        ASSERT_TRUE(control) << window << ' ' << name;
        tap(*control);
        play(0.4f);
    }

    using Amounts = std::map<int, int>;
    static int has(int code) { return Data_CommonGoods::GetPlayerCount(code); }
    static Amounts counted() {  // by the game
        Amounts amounts;
        for (auto& stuff : data().PlayerStuff.GetAll()) amounts[stuff->Code()] += stuff->Amount();
        for (auto& goods : data().PlayerBackpack.GetAll()) amounts[goods->Code()] += goods->Amount();
        for (auto& goods : data().PlayerTemporaryBag.GetAll()) amounts[-goods->Code()] += goods->Amount();
        return amounts;
    }
    Amounts owned() {  // as the servers know it
        Amounts amounts;
        auto add = [&](auto& things, int sign) {
            for (auto& thing : things) amounts[sign * kindCode(thing)] += numberOf(thing, GoodsAttr::Amount);
        };
        add(judged().Stuff, 1);
        add(judged().Backpack, 1);
        add(judged().TemporaryBag, -1);
        return amounts;
    }
};

struct Backpack : Things_ {
    template <class Act> void atCell(int code, Act act) {
        auto icon = codeText(code) + "@icon";
        for (auto& cell : allBelow<UI_Cell_BackpackItem>(stage().findAnywhere("Canvas")))
            if (findUi<Image>(cell->RootUI(), "img_Icon")->sprite == icon) return act(middleOf(*cell->RootUI()));
        ADD_FAILURE() << icon << " is not to be seen";
    }
    void touchCell(int code, float held = 0) {
        atCell(code, [&](Vec2 place) {
            touch(Touch::Began, place);
            play(held);
            touch(Touch::Ended, place);
            play(0.4f);
        });
    }
};

struct Letters : Things_ {
    void write(std::vector<PropertyTypeQtyVo> things) {
        ToolMailInfoVo letter{{.Subjet = "Prizes", .Sender_Name = "The harbour office"}, std::move(things)};
        writeLetter(judged(), std::move(letter), player.line.world.clock.now());
    }
    void touchLetter(std::string_view title) {
        for (auto& cell : allBelow<UI_Mail_Cell>(stage().findAnywhere("Canvas")))
            if (*findUi<Text>(cell->RootUI(), "txt_MailTitle")->text == title) {
                tap(*cell->RootUI());
                return play(0.5f);
            }
        ADD_FAILURE() << title << " is not in the list";
    }
};

// Answers get lost on the way, or the questions do.
struct BadLine : RequestSender {
    DirectLine& line;
    bool arrives = false;
    explicit BadLine(DirectLine& line) : line(line) {}
    int send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        if (arrives) line.ask(operation, args);
        post([handler] { handler(Reply(std::shared_ptr<const Payload>())); });
        return 1;
    }
};

}  // namespace

TEST_F(Backpack, ABagIsOpenedAndWhatItBroughtIsSold) {
    for (int code : {sailorsBag, wishingBag, bill, timer, key}) give(code, 2);
    open(ENUM_UIScene::Backpack);
    lookAt("backpack");
    int bags = has(sailorsBag), buns = has(bun), before = has(shells);

    touchCell(sailorsBag);
    lookAt("backpack-bag");
    touch("btn_Employ");
    play(2);
    touch("uiMenu_ReceiveReward_Role(copy)");  // the match has called somebody
    play(1);
    EXPECT_EQ(std::tuple(has(sailorsBag), has(bun), has(shells), has(match)), std::tuple(bags - 1, buns + 3, before + 300, 0));
    EXPECT_EQ(counted(), owned());

    touch("btn_Sell");
    touchCell(bun);
    touch("btn_ComputerCall");
    lookAt("backpack-how-many");
    touch("btn_All");
    for (int i = 0; i < 2; ++i) touchIn("uiToolbar_SellQuantity(copy)", "btn_Confirm");  // the first press only puts the keys away
    touchCell(story, 0.5f);  // a long press means all of them
    touchCell(wishingBag);   // nobody buys that
    lookAt("backpack-selling");
    int stories = has(story);
    touch("btn_ConfirmSell");
    lookAt("backpack-sell-total");
    touchIn("uiToolbar_SalesInformation(copy)", "btn_Sell");
    play(0.5f);
    EXPECT_EQ(std::tuple(has(bun), has(story), has(shells)), std::tuple(0, 0, before + 300 + (buns + 3) * 10 + stories * 5));
    EXPECT_EQ(counted(), owned());
    touch("btn_ConfirmSell");
    EXPECT_TRUE(sees("Nothing is marked"));
}

TEST_F(Backpack, OfAWishingBagOneThingIsChosen) {
    give(wishingBag, 3);
    open(ENUM_UIScene::Backpack);
    touchCell(wishingBag);
    auto wish = [](std::size_t index) { return allBelow<UI_Backpack_LuckyBagItem>(stage().findAnywhere("Canvas"))[index]; };
    auto isReady = [] { return *stage().findAnywhere("btn_Employ")->get<Button>()->interactable; };
    EXPECT_FALSE(isReady());
    for (bool chosen : {true, false}) {
        tap(*findChild(wish(0)->RootUI(), "img_Quality"));
        EXPECT_EQ(isReady(), chosen);
    }
    for (int index : {0, 1}) tap(*findChild(wish(std::size_t(index))->RootUI(), "img_Quality"));
    lookAt("backpack-wishing-bag");
    auto before = counted();
    touch("btn_Employ");
    play(0.5f);
    EXPECT_EQ(has(wishingBag), 2);
    EXPECT_EQ(counted(), owned());
    EXPECT_NE(counted(), before);
}

TEST_F(Backpack, WhatFindsNoRoomWaitsUntilThereIsSome) {
    give(gems, 100);
    give(sailorsBag, 1);
    judged().BackpackCells = int(judged().Backpack.size());
    give(key, 3);
    open(ENUM_UIScene::Backpack);
    touch("toggle_Temporarily");
    lookAt("backpack-waiting");
    touch("btn_AllReceive");
    EXPECT_TRUE(sees("There is no room left"));
    EXPECT_EQ(has(key), 0);

    touch("Btn_PackageAdd");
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
    auto letters = data().PlayerMails.GetMailList().size();
    touchLetter("About the cat");
    EXPECT_FALSE(stage().findAnywhere("btn_Delete")->active());
    touchLetter("Welcome aboard");
    touch("btn_Delete");
    play(0.5f);
    EXPECT_EQ(data().PlayerMails.GetMailList().size(), letters - 1);
    EXPECT_FALSE(data().HasNewPlayerMail());
    EXPECT_EQ(judged().Mails.size(), letters - 1);
    EXPECT_FALSE(*stage().findAnywhere("btn_ReciveAll")->get<Button>()->interactable);
}

TEST_F(Letters, AllAreEmptiedAsFarAsThereIsRoom) {
    LogCapture log;  // it has no place for the texts of letters
    judged().ToolMails.clear();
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
        EXPECT_EQ(std::tuple(has(gems), judged().ToolMails.size()), std::tuple(before + 15, 2u));
        EXPECT_EQ(counted(), owned());
    }
    EXPECT_TRUE(sees("There is no room for that"));
}

TEST_F(Things_, ALostAnswerCostsNothing) {
    give(gems, 100);
    give(sailorsBag, 5);
    BadLine bad(player.line);
    RequestSender::Instance = &player.line;
    LogCapture log;
    auto stackOf = [](int code) { return data().PlayerBackpack.GetGoodsByCode(code)[0]->ID; };
    const std::function<void()> requests[] = {
        [&] { DMServerHandler::SellGoods({{stackOf(bun), 1}}, {}); },
        [&] { DMServerHandler::UseGeneralGoods(stackOf(sailorsBag), 1, 0, {}); },
        [&] { DMServerHandler::BuyBackbagCell(2, {}); },
        [&] { DMServerHandler::ReceiveThingsFromMail({2}, {}); },
    };
    for (auto& request : requests)
        for (bool arrives : {false, true}) {
            player.load();
            auto before = owned();
            auto shown = counted();
            RequestSender::Instance = &bad;
            bad.arrives = arrives;
            request();
            theStage.step(0.1f);
            EXPECT_EQ(counted(), shown);             // nothing is shown that nobody has said
            EXPECT_EQ(owned() != before, arrives);
            RequestSender::Instance = &player.line;
            player.load();                           // the way back leads over the sign-in
            EXPECT_EQ(counted(), owned());
        }
}
