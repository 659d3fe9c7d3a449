// The whole game, played by a test.
#pragma once
#include "app/game.h"
#include "base/files.h"
#include "tests/account/account_fixture.h"

#include <filesystem>

namespace pelagor {

// The way of a new player, in the language of scripts (engine/driver/driver.h).
constexpr auto toTheIsland = R"(
    until ui_DialogWindow_Button_0
    press ui_DialogWindow_Button_0
    until btn_Guest
    press btn_Guest
    until ui_DialogWindow_Button_Confirm
    press ui_DialogWindow_Button_Confirm
    until "You are a guest"
    press ui_DialogWindow_Button_Confirm
    until btn_Start
    press btn_Start
    until obj_Press
    press obj_Press
    wait 1
    press obj_Press
    wait 1
    press obj_Press
    until ui_Home_MenuItem_Mail
)";

struct PlayedGame : testing::Test {
    std::string folder = "build/test_game_" + std::to_string(::getpid());
    std::optional<Game> game;

    PlayedGame() { std::filesystem::remove_all(folder); }
    ~PlayedGame() override { game.reset(), std::filesystem::remove_all(folder); }

    void play(const std::string& servers = "", bool isHurried = false) {  // from the start, with what was saved
        game.reset();
        game.emplace(GameSettings{.content = CONTENT, .packs = PACKS, .bundles = BUNDLES,
                                  .saves = folder, .servers = servers, .isHurried = isHurried});
        game->begin();
    }
    bool until(const std::function<bool()>& holds) { return playUntil(holds); }
    bool until(std::string_view name) { return until([=] { return bool(stage().findAnywhere(name)); }); }
    void pressOnce(std::string_view name) {
        ASSERT_TRUE(until(name)) << name;
        press(stage().findAnywhere(name));
    }
    void signInAsGuest() {
        pressOnce("ui_DialogWindow_Button_0");        // yes, download the files
        pressOnce("btn_Guest");
        pressOnce("ui_DialogWindow_Button_Confirm");  // yes, as a guest
        ASSERT_TRUE(until("btn_Start"));
    }
};

}  // namespace pelagor
