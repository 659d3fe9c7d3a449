// Buying on a bad line, and with money.
#include "base/json.h"
#include "presentation/lessons/teaching_system.h"
#include "tests/app/played_game.h"
#include "tests/app/shopper.h"

#include <filesystem>

namespace pelagor {

// The first purchase meets a line in trouble, and the confirm button is touched once the line
// works again. The scene is ended and the player loaded anew before counting, so what is compared
// has outlived the store.
TEST_F(Shopper, NothingIsPaidTwiceOrLostOnABrokenLine) {
    for (bool arrives : {false, true}) {
        open(ENUM_UIScene::Store);
        touchText("Jumble bag");
        line.trouble = arrives ? Trouble::NotAnswered : Trouble::NotSent;
        touch("btn_Buy");
        play(1);
        line.trouble = Trouble::None;
        touch("ui_DialogWindow_Button_Confirm");
        state->StateEnd();
        state = nullptr;
        player.load();
        // The flag counts as 0 or 1: after NotSent there is no bag and no shell is gone, after
        // NotAnswered there is one bag and 120 shells less.
        owns({{jumbleBag, arrives}, {shells, -120 * arrives}});
    }
}

TEST_F(Shopper, WhoRunsLowInTheStoreSeesWhereThereIsMore) {
    judged().Info.lv = 8;
    open(ENUM_UIScene::Store);
    touchText("Jumble bag");
    touchIn("uiMenu_CommonTop_Style2(copy)", "btn_Main");
    // The goods view has to be found and be inactive; it is not taken off the stage.
    EXPECT_FALSE(stage().findAnywhere("uiToolbar_Store_GoodsView")->active());
    touchText("A handful of gems");
    EXPECT_TRUE(sees("Whose island is it?"));
}

TEST_F(Shopper, GretaShowsWhatShellsBuy) {
    // Set before the store opens, so that the lesson can begin with it, and emptied at the end
    // because the hook is static and outlives the test.
    IMonoUIHandler::Rigest = &TeachingSystem::Rigest;
    open(ENUM_UIScene::Store);
    EXPECT_TRUE(sees("Stories, rope and rivets"));
    lookAt("store-lesson");
    IMonoUIHandler::Rigest = nullptr;
}

namespace {

struct Till : PlayedGame {
    // Takes the first file of the folder, which is the right one only while a single player is
    // stored there.
    std::string file() { return std::filesystem::directory_iterator(folder + "/servers/players")->path(); }
    Player stored() { return fromJson<Player>(*readFile(file())); }
    int storedGems() { return amountOf(stored(), gems); }

    void run(const std::string& script) {
        writeFile(folder + "/trade.play", script);
        ASSERT_TRUE(drive(folder + "/trade.play", nullptr));
    }
    // Looks before it presses, so a page that already asks is left alone. After nine presses it
    // gives up without a word, and the script that follows fails.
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
    // The game has to be gone while its player's file is changed; comeBack then starts it on the
    // new contents.
    game.reset();
    auto player = stored();
    player.Info.lv = 8;
    addStuff(player, pluck, -50);
    player.Info.GameAccountType2.push_back(GameAccountType::google);  // guests can't pay
    writeFile(file(), toJson(player));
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
    run("back\n until ui_DialogWindow_Button_Confirm\n press ui_DialogWindow_Button_Confirm\n wait 1");
    askForGems();
    run("press btn_Pay\n wait 3");
    // The payment that was left with the back key gave nothing. The one that went through gave 2 *
    // 60 = 120.
    EXPECT_EQ(Data().PlayerGem(), before + 2 * each) << "twice as many the first time";
    askForGems();
    // No time passes between this press and the end of the game, so the gems have to come with a
    // later start.
    press(stage().findAnywhere("btn_Pay"));
    game.reset();

    // The first start brings the missing 60, which makes 180 in all. The second must not bring
    // them again.
    for (int start = 0; start < 2; ++start) {
        comeBack();
        EXPECT_EQ(Data().PlayerGem(), before + 3 * each);
        EXPECT_EQ(storedGems(), before + 3 * each);
    }
}

}  // namespace pelagor
