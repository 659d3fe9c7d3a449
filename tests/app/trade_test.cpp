// Exchange, store and till, as a player uses them. After each deal, game and servers agree on what is owned.
#include "base/json.h"
#include "config/all_tables.h"
#include "data/common_goods.h"
#include "engine/screens/controls.h"
#include "servers/things.h"
#include "tests/app/played_game.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

namespace {

constexpr int metal = 14040031, rivet = 15040031, jumbleBag = 15020011, pluck = 14010001, gems = 14010005,
              shells = 14010007;

struct Trade : ShownScene {
    Trade() {
        PGGlobal.PlayerLevel = 8;
        gain(player.judged(), player.line.world, {{metal, 35}, {gems, 500}, {shells, 5000}});
        reload();
    }
    void reload() {  // as at the next sign-in
        PGDataCenter::Release();
        player.load();
    }
    int owned(int code) {
        int amount = amountOf(player.judged(), code);
        EXPECT_EQ(Data_CommonGoods::GetPlayerCount(code), amount) << code;
        return amount;
    }
    // The offer of that name, or a control in it.
    void touchOffer(std::string_view name, std::string_view control = "") {
        for (auto& text : allBelow<Text>(stage().findAnywhere("Canvas"))) {
            if (*text->text != name || !text->object()->active()) continue;
            auto offer = text->object()->parent();
            tap(control.empty() ? *offer : *findChild(offer, control));
            play(1);
            return;
        }
        ADD_FAILURE() << name << " is not offered";
    }
    using ShownScene::touch;
};

// The answer to every request gets lost, and maybe the request, too.
struct BrokenLine : RequestSender {
    DirectLine& servers;
    bool arrives;
    BrokenLine(DirectLine& servers, bool arrives) : servers(servers), arrives(arrives) {}
    ~BrokenLine() override { Instance = &servers; }
    int send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        using enum ErrorMsgCode;
        if (arrives) servers.ask(operation, args);
        ErrMsgVo lost{arrives ? Client_Timeout_Sented_To_Server : Client_Timeout_Not_Sented_To_Server, ""};
        post([=] { handler(Reply(lost)); });
        return 1;
    }
};

}  // namespace

TEST_F(Trade, ScrapIsSwapped) {
    int before = owned(rivet);
    enter(makeScene(ENUM_UIScene::Exchange));
    play(1);
    lookAt("exchange", "img_MenuBg");
    for (int i = 0; i < 4; ++i) touchOffer("Brass rivet", "btn_Add");  // there is enough for three
    touchOffer("Brass rivet", "btn_Exchange");
    EXPECT_EQ(owned(metal), 5);
    EXPECT_EQ(owned(rivet), before + 3 * 8);
    touchOffer("Brass rivet", "btn_Exchange");  // now there is too little
    EXPECT_EQ(owned(metal), 5);
}

TEST_F(Trade, TheStoreSellsForShellsAndGems) {
    int before = owned(jumbleBag);
    enter(makeScene(ENUM_UIScene::Store));
    play(1);
    lookAt("store", "img_MenuBg");
    touchOffer("Jumble bag");
    lookAt("store-goods", "img_MenuBg");
    touch("btn_Add");
    touch("btn_Buy");
    play(3);
    EXPECT_EQ(owned(shells), 5000 + 500 - 2 * 120);
    EXPECT_EQ(owned(jumbleBag), before + 2);

    int gemsBefore = owned(gems);
    for (int i = 0; i < 2; ++i) {  // there is only one
        touchOffer("Sailor's bag");
        if (i == 0) touch("btn_Buy");
        play(3);
    }
    EXPECT_EQ(owned(gems), gemsBefore - 30);
}

TEST_F(Trade, NothingIsPaidTwiceOrLostOnABrokenLine) {
    for (bool arrives : {false, true}) {
        int bags = owned(jumbleBag), money = owned(shells);
        enter(makeScene(ENUM_UIScene::Store));
        play(1);
        touchOffer("Jumble bag");
        {
            BrokenLine line(player.line, arrives);
            touch("btn_Buy");
            play(1);
        }
        touch("ui_DialogWindow_Button_Confirm");
        state->StateEnd();
        state = nullptr;
        reload();
        EXPECT_EQ(owned(jumbleBag), bags + arrives);
        EXPECT_EQ(owned(shells), money - 120 * arrives);
    }
}

namespace {

struct Till : PlayedGame {
    std::string file = folder + "/servers/players/1001.json";
    Player stored() { return fromJson<Player>(*readFile(file)); }
    int storedGems() { return amountOf(stored(), gems); }

    void run(const std::string& script) {
        writeFile(folder + "/trade.play", script);
        ASSERT_TRUE(drive(folder + "/trade.play", nullptr));
    }
    void askForGems() {  // until the till has heard: on a slow machine the page may still be coming in
        auto asks = [] {
            auto pay = stage().findAnywhere("btn_Pay");
            return pay && pay->active();
        };
        for (int presses = 0; presses < 9 && !asks(); ++presses) run("press \"A handful of gems\"\n wait 2");
    }
    void comeBack() {
        play("", true);
        run("until btn_Start\n press btn_Start\n until ui_Home_MenuItem_Mail\n wait 2");
    }
};

}  // namespace

TEST_F(Till, WhatIsPaidComesOnceEvenIfTheGameEndsFirst) {
    play("", true);
    run(toTheIsland);
    game.reset();
    auto player = stored();
    player.Info.lv = 8;
    count(player, pluck, -50);
    player.Info.GameAccountType2.push_back(GameAccountType::google);  // guests can't pay
    writeFile(file, toJson(player));
    int before = storedGems(), each = 60;

    comeBack();
    run(R"(
        press btn_AddAction
        until "Running low?"
        press ui_DialogWindow_Button_Confirm
        until "Warm bun"
        wait 1
        press "Gems"
        until "A handful of gems"
        wait 1
    )");
    askForGems();
    run("press btn_Cancel\n until ui_DialogWindow_Button_Confirm\n press ui_DialogWindow_Button_Confirm\n wait 1");
    askForGems();
    run("press btn_Pay\n wait 3");
    EXPECT_EQ(data().PlayerGem(), before + 2 * each) << "twice as many the first time";
    askForGems();
    press(stage().findAnywhere("btn_Pay"));
    game.reset();

    for (int start = 0; start < 2; ++start) {
        comeBack();
        EXPECT_EQ(data().PlayerGem(), before + 3 * each);
        EXPECT_EQ(storedGems(), before + 3 * each);
    }
}

}  // namespace pelagor
