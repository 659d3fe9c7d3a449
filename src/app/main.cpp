// The program. Without arguments it opens the game. Otherwise:
//
//     --servers KEYS.json                 plays on the servers that this file describes, not on local ones
//     --saves FOLDER                      keeps the player's files there
//     --drive FILE                        plays by a script, see engine/driver/driver.h
//     --headless                          opens no window, and doesn't wait where nobody watches
//     --folders                           plays without bundles, straight from the folders that they are made of
//     --messages                          shows the latest lines of the log on the screen
//     --stage                             an empty stage in place of the game, for scripts that open screens themselves
//     --picture NAME FILE.png [HEIGHT]    draws a screen or a scene of content/ into a file, without a window
//     --icons                             lists the icons that content/sprites.json may use
#include "account/bundles/bundle_manager.h"
#include "app/game.h"
#include "base/json.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/driver/window.h"
#include "engine/pictures/font.h"
#include "engine/sound/speakers.h"
#include "ui/root_canvas.h"

#include <SDL_messagebox.h>
#include <malloc.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <iostream>

using namespace pelagor;

static std::vector<std::string> arguments;

static bool said(std::string_view option) { return std::ranges::find(arguments, option) != arguments.end(); }

static std::string argumentAfter(std::string_view option, long n = 1) {  // the n-th argument after it, if there is one
    auto at = std::ranges::find(arguments, option);
    return arguments.end() - at > n ? at[n] : "";
}

// Refuses what isn't an option: passed over, a misspelt one would open another island than the player's.
static void judgeArguments() {
    struct Option { std::string_view name; long least = 0, most = least; };  // how many words follow it
    constexpr Option options[] = {{"--servers", 1}, {"--saves", 1}, {"--drive", 1}, {"--headless"}, {"--folders"},
                                  {"--messages"}, {"--stage"}, {"--picture", 2, 3}, {"--icons"}};
    constexpr auto help = ". See  ./play --help";

    for (auto at = arguments.begin(); at != arguments.end();) {
        auto option = std::ranges::find(options, *at, &Option::name);
        if (option == std::end(options)) throw DataError("There is no option " + *at + help);

        auto endsIt = [](auto& word) { return word.empty() || word.starts_with("--"); };
        long words = std::find_if(++at, arguments.end(), endsIt) - at;
        if (words < option->least) throw DataError("More belongs to " + std::string(option->name) + help);
        at += std::min(words, option->most);
    }
}

static int listIcons() {
    for (auto& [name, letter] : fonts().icons()) std::cout << name << '\n';
    return 0;
}

static int drawPicture() {
    float height = std::strtof(argumentAfter("--picture", 3).c_str(), nullptr);
    if (height >= 90) stage().input.screen = {std::round(height * 16 / 9), height};
    if (!open(argumentAfter("--picture"))) return 1;

    for (int frame = 0; frame < 60; ++frame) playOn();  // screens take a moment to come in
    return savePicture(argumentAfter("--picture", 2)) ? 0 : 1;
}

// Once told to end, the program has five seconds left: a driver may draw for ever on a display that has gone. All is
// saved by then.
static void (*endWindow)(int);
static void endSoon(int signal) {
    constexpr int seconds = 5;
    alarm(seconds);
    endWindow(signal);
}

// Runs the game until the player closes the window, or the script ends.
static int play(Game* game) {
    bool headless = said("--headless");
    auto window = headless ? nullptr : Window::open("Pelagor", "logo lighthouse");
    if (!window && !headless) {
        std::cerr << "There is no display here. To see the game all the same:  ./play --picture Home home.png\n";
        return 1;
    }
    if (window) {
        endWindow = std::signal(SIGTERM, endSoon);
        openSpeakers();
    }

    BundleManager::UseAssetDatabase = said("--folders");
    if (game) game->Begin();
    BundleManager::ShowDebugGUI = said("--messages");
    if (said("--messages")) stage().instantiate("ui_DebugMessage", RootCanvas());

    auto script = argumentAfter("--drive");
    if (!script.empty()) return drive(script, window.get()) ? 0 : 1;
    while (window && window->frame()) {}
    return 0;
}

static int run() {
    if (said("--stage") || said("--picture") || said("--icons")) {
        Stage bare(CONTENT);
        bare.assets.add(std::make_shared<Container>(PACKS));
        RegisterComponents();
        if (said("--icons")) return listIcons();
        if (said("--picture")) return drawPicture();
        return play(nullptr);
    }

    Game game({.Content = CONTENT,
               .Packs = PACKS,
               .Bundles = BUNDLES,
               .Saves = argumentAfter("--saves"),
               .Servers = argumentAfter("--servers"),
               .IsHurried = said("--headless")});
    return play(&game);
}

int main(int argc, char** argv) {
    // The memory of large sounds and pictures goes back to the system. By default, glibc would soon keep all of it.
    mallopt(M_MMAP_THRESHOLD, 1'000'000);  // with less, drawing gets slower
    mallopt(M_TRIM_THRESHOLD, 4'000'000);

    arguments.assign(argv + 1, argv + argc);
    try {
        judgeArguments();
        return run();
    } catch (const DataError& problem) {  // no free port, no such settings, half a game
        std::cerr << problem.what() << '\n';
        if (!said("--headless")) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Pelagor", problem.what(), nullptr);
        return 1;
    }
}
