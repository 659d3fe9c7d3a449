/*
 * Plays a whole Game for a test, with its saves in a folder of its own. play() ends the running
 * game but leaves the saves, so a second call is the next start of the same player. until() lets
 * time pass until something holds, and pressOnce() waits that way before it presses.
 * signInAsGuest(), then enterIsland(), lead from the first window to the island.
 */
#include "tests/app/played_game.h"

#include "ui/scene/scene_state_controller.h"

#include <unistd.h>

#include <filesystem>

namespace pelagor {

PlayedGame::PlayedGame() : folder("build/test_game_" + std::to_string(::getpid())) {
    // Process numbers come back, and a run that broke off may have left its saves behind.
    std::filesystem::remove_all(folder);
}

PlayedGame::~PlayedGame() {
    game.reset();
    std::filesystem::remove_all(folder);
}

void PlayedGame::play(const std::string& servers, bool isHurried, bool teaches) {
    game.reset();
    game.emplace(GameSettings{.Content = CONTENT, .Packs = PACKS, .Bundles = BUNDLES,
                              .Saves = folder, .Servers = servers, .IsHurried = isHurried, .Teaches = teaches});
    game->Begin();
}

bool PlayedGame::until(const std::function<bool()>& holds) { return playUntil(holds); }

bool PlayedGame::until(std::string_view name) {
    return until([=] { return bool(stage().findAnywhere(name)); });
}

void PlayedGame::pressOnce(std::string_view name) {
    // ASSERT leaves only this function. The caller goes on even if the name never came.
    ASSERT_TRUE(until(name)) << name;
    press(stage().findAnywhere(name));
}

void PlayedGame::signInAsGuest() {
    pressOnce("ui_DialogWindow_Button_0");        // yes, download the files
    pressOnce("btn_Guest");
    pressOnce("ui_DialogWindow_Button_Confirm");  // yes, as a guest
    ASSERT_TRUE(until("btn_Start"));
}

void PlayedGame::skipOpening() {
    ASSERT_TRUE(until("obj_Press"));
    stage().input.back();
    pressOnce("ui_DialogWindow_Button_Confirm");
}

void PlayedGame::enterIsland() {
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    // Asked again and again, so the opening's words are pressed whenever they are found. The
    // scene's name alone is not enough, as Home may still be loading.
    auto isThere = [] {
        if (auto words = stage().findAnywhere("obj_Press")) press(words);  // the opening, the first time
        return stage().activeScene()->name == "Home" && !Mono_SceneStateController::Instance->IsLoading;
    };
    ASSERT_TRUE(until(isThere));
}

}  // namespace pelagor
