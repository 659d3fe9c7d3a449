// The whole game, played by a test.
#pragma once
#include "app/game.h"
#include "base/files.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "engine/screens/controls.h"

#include <gtest/gtest.h>

#include <functional>
#include <optional>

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
    back
    press ui_DialogWindow_Button_Confirm
    until ui_Home_MenuItem_Mail
)";

struct PlayedGame : testing::Test {
    std::string folder;
    std::optional<Game> game;

    PlayedGame();
    ~PlayedGame() override;

    // From the start, with what was saved.
    void play(const std::string& servers = "", bool isHurried = false, bool teaches = false);
    bool until(const std::function<bool()>& holds);
    bool until(std::string_view name);
    void pressOnce(std::string_view name);
    void signInAsGuest();
    void skipOpening();
    void enterIsland();  // from the title; guests are told first what they risk
};

}  // namespace pelagor
