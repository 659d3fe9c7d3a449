// A whole round through store, backpack, exchange and mail. After each step, game and servers agree on all that is
// owned.
#include "account/purchases/purchases.h"
#include "app/play_till.h"
#include "base/files.h"
#include "base/log.h"
#include "config/all_tables.h"
#include "core/codes.h"
#include "data/player_mails.h"
#include "net/protocol_texts.h"
#include "screens/trade/store_handler.h"
#include "servers/letters.h"
#include "tests/app/shopper.h"
#include "ui/items/lucky_bag_description.h"
#include "ui/player/common_top.h"
#include "ui/scene/scene_state_controller.h"

using namespace pelagor;

namespace {

// A shopper who goes from scene to scene.
struct Stroller : Shopper {
    struct Way : ISceneState {
        void StateUpdate() override { Mono_SceneStateController::Instance->StateUpdate(); }
        void StateEnd() override { Mono_SceneStateController::Instance->StateRelease(); }
    };
    PlayTill till{player.line.folder + "/till"};
    CorvantaIAP_Mobile shop;  // that of the game belongs to whoever came first

    void setOut() {
        FillSceneSlots();
        stage().findAnywhere("System")->add<Mono_SceneStateController>();
        state = std::make_shared<Way>();
        play(0.1f);
        load();
        PGGlobal.PlayerAccountBindList = {int(GameAccountType::google)};  // guests can't pay
        shop.Initialize(Data().GetBasicDataCommodityListWithCurrencyStuffCode(int(ENUM_UIResourcesType::Cash)), {});
        go(ENUM_UIScene::Home);
    }
    static PaidProduct paidEarlier() {
        return {"gl09_05_0031", "1", "gl09_05_0031" + std::string(ReceiptSeparator) + "1"};
    }
    void go(ENUM_UIScene place) {
        UISystem_Scene::ChangeScene(place);
        play(2);
    }
    void choose(std::string_view offer) {
        OpenScreen<MonoUI_StoreHandler>()->OnPurchase = bind(&shop, &CorvantaIAP_Mobile::PurchaseItem);
        touchText(offer);
    }
    void payFor(std::string_view offer) {
        choose(offer);
        touch("btn_Pay");
        play(1);
    }
};

}  // namespace

TEST_F(Stroller, ShopsFromRunningLowToTheLastLetter) {
    LogCapture log;  // letters find no place for their texts
    judged().Info.lv = 8;
    judged().BackpackCells = int(judged().Backpack.size()) + 4;
    addStuff(judged(), pluck, -50);
    give(metal, 35);
    give(gems, 100);
    auto now = player.line.world.clock.now();
    writeLetter(judged(), {{.Subjet = "Prizes"}, {{"14-01-0005", 10}, {"15-07-0072", 1}}}, now);
    setOut();

    touch("btn_AddAction");
    EXPECT_TRUE(sees("Running low?"));
    touch("ui_DialogWindow_Button_Confirm");
    play(2);
    lookAt("store", "img_MenuBg");
    touchText("Warm bun");
    touch("btn_Buy");
    play(1);
    owns({{gems, -10}, {bun, 1}});

    touchText("Warm bun");
    auto& price = player.line.world.rules->BasicCommodities.GetCommodity(9020011)->Attrs;
    price.Set(CommodityAttr::Price, 11);  // while a finger is over the button
    touch("btn_Buy");
    play(1);
    owns({{gems, -11}, {bun, 1}});
    price.Set(CommodityAttr::Price, 10);

    touchText("Bags");
    touchText("Jumble bag");
    lookAt("store-goods", "img_MenuBg");
    touch("btn_ComputerCall");
    touch("btn_3");
    for (int i = 0; i < 2; ++i) touch("btn_Buy");  // the first press only puts the keys away
    play(1);
    owns({{shells, -360}, {jumbleBag, 3}});
    for (int i = 0; i < 2; ++i) {  // there is only one
        touchText("Sailor's bag");
        if (i == 0) touch("btn_Buy");
        play(1);
    }
    owns({{gems, -30}, {sailorsBag, 1}});

    touchText("Gems");
    payFor("A handful of gems");
    owns({{gems, 2 * 60}});  // the first time

    go(ENUM_UIScene::Backpack);
    lookAt("backpack");
    touchCell(sailorsBag);
    lookAt("backpack-bag");
    touch("btn_Employ");
    play(2);
    touch("uiMenu_ReceiveReward_Role(copy)");  // the match in it has called somebody
    play(1);
    owns({{sailorsBag, -1}, {story, 10}, {bun, 3}, {shells, 300}});

    touch("btn_Sell");
    touchCell(bun);
    touch("btn_ComputerCall");
    lookAt("backpack-how-many");
    touch("btn_All");
    // The first press only puts the keys away.
    for (int i = 0; i < 2; ++i) touchIn("uiToolbar_SellQuantity(copy)", "btn_Confirm");
    touchCell(story, 0.5f);  // a long press means all of them
    lookAt("backpack-selling");
    touch("btn_ConfirmSell");
    lookAt("backpack-sell-total");
    int buns = has(bun), stories = has(story);
    touchIn("uiToolbar_SalesInformation(copy)", "btn_Sell");
    play(1);
    owns({{bun, -buns}, {story, -stories}, {shells, buns * 10 + stories * 5}});
    touch("btn_ConfirmSell");
    EXPECT_TRUE(sees("Nothing is marked"));
    stage().input.back();  // ends the sale, not the visit
    play(0.5f);

    touch("Btn_PackageAdd");
    for (int i = 0; i < 2; ++i) touchIn("uiToolbar_SellQuantity(copy)", "btn_Add");
    touchIn("uiToolbar_SellQuantity(copy)", "btn_Confirm");
    play(1);
    owns({{gems, -2 * 10}});

    go(ENUM_UIScene::Exchange);
    lookAt("exchange", "img_MenuBg");
    for (int i = 0; i < 4; ++i) touchText("Brass rivet", "btn_Add");  // there is enough for three
    touchText("Brass rivet", "btn_Exchange");
    owns({{metal, -30}, {rivet, 3 * 8}});
    touchText("Brass rivet", "btn_Exchange");  // now there is too little
    owns({});

    go(ENUM_UIScene::Mail);
    lookAt("mail-list");
    touch("btn_ReciveAll");
    play(1);
    owns({{gems, 10}, {key, 1}, {bun, 3}, {story, 10}, {15040036, 5}});
    EXPECT_FALSE(*stage().findAnywhere("btn_ReciveAll")->get<Button>()->interactable);
}

TEST_F(Stroller, APressOnTheWayHomeChangesNothingThere) {
    judged().Info.lv = 8;
    addStuff(judged(), pluck, -50);
    setOut();
    go(ENUM_UIScene::Backpack);
    for (auto place : {ENUM_UIScene::Home, ENUM_UIScene::Store}) UISystem_Scene::ChangeScene(place);
    play(2);
    touch("btn_AddAction");
    EXPECT_TRUE(sees("Running low?"));
}

TEST_F(Stroller, ABagThatIsLookedAtOnTheWayOutStaysBehind) {
    setOut();
    go(ENUM_UIScene::WorldMap);
    UISystem_Scene::ChangeScene(ENUM_UIScene::Home);
    UIWin_Description_LuckyBag::ShowLuckyBagDescription({.LuckyBagData = std::make_shared<DataUI_LuckyBag>()});
    EXPECT_TRUE(stage().findAnywhere("uiToolbar_Description_LuckyBag(copy)"));
    play(2);
    EXPECT_FALSE(stage().findAnywhere("uiToolbar_Description_LuckyBag(copy)"));
}

// Whatever the servers do: what is paid comes once, and nobody who has paid hears that nothing came of it.
TEST_F(Stroller, WhatIsPaidComesOnce) {
    judged().Info.lv = 8;
    setOut();
    int bonus = 60;  // the first time

    for (auto loss : {Trouble::NotSent, Trouble::NotAnswered, Trouble::Refused}) {
        go(ENUM_UIScene::Store);
        touchText("Gems");
        line.trouble = loss;
        payFor("A handful of gems");
        line.trouble = Trouble::None;
        EXPECT_TRUE(sees("Paid, but not here yet"));
        touch("ui_DialogWindow_Button_1");  // connect again
        play(1);
        EXPECT_FALSE(stage().findAnywhere("uiMenu_DialogWindow(copy)"));
        owns({{gems, 60 + std::exchange(bonus, 0)}});
        EXPECT_EQ(readFile(player.line.folder + "/till"), "");
    }
}

TEST_F(Stroller, WhatWasPaidEarlierIsSeenOnTheIsland) {
    setOut();
    till.onProcessPurchase(paidEarlier());
    play(1);
    owns({{gems, 120}});
    auto icon = stage().allOfKind<UIMenu_CommonTop>()[0]->GetCounter(ENUM_UIResourcesType::Mall);
    EXPECT_EQ(*findUi<Text>(icon->parent(), "txt_Count")->text, "<color=#ffffffff>220</color>");
}

// Servers that can make nothing of a receipt keep nobody from playing, and nobody pays a second time for it.
TEST_F(Stroller, WhatWasPaidEarlierCanWait) {
    judged().Info.lv = 8;
    setOut();

    line.trouble = Trouble::Refused;
    line.operation = OperationCode::Validate_iap_receipt;
    till.onProcessPurchase(paidEarlier());
    play(1);
    touch("btn_Close");

    go(ENUM_UIScene::Store);
    touchText("Gems");
    choose("A handful of gems");
    EXPECT_FALSE(stage().findAnywhere("btn_Pay"));
    EXPECT_TRUE(sees("Paid, but not here yet"));
    touch("btn_Close");
    owns({});

    line.trouble = Trouble::None;
    choose("A handful of gems");
    owns({{gems, 120}});
    payFor("A handful of gems");
    owns({{gems, 60}});
}

// The change of scene hides that the servers are still being asked.
TEST_F(Stroller, WhatIsOnItsWayIsNotPaidAgain) {
    judged().Info.lv = 8;
    setOut();
    line.trouble = Trouble::Late;
    line.operation = OperationCode::Validate_iap_receipt;
    line.times = 1;
    till.onProcessPurchase(paidEarlier());
    go(ENUM_UIScene::Store);
    touchText("Gems");
    choose("A handful of gems");
    EXPECT_FALSE(stage().findAnywhere("btn_Pay"));
    play(9);
    owns({{gems, 120}});
}

TEST_F(Stroller, AReceiptThatTheServersRefuseIsForgotten) {
    auto receipts = player.line.folder + "/till";
    writeFile(receipts, "gl09_05_0031\n");
    setOut();
    EXPECT_FALSE(stage().findAnywhere("uiMenu_DialogWindow(copy)"));
    EXPECT_EQ(readFile(receipts), "");
}
