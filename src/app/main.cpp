// The program. Without words it opens the game; otherwise:
//
//     --scene NAME                        opens that scene first
//     --picture NAME FILE.png [HEIGHT]    draws a screen or a scene of content/ into a file, without a window
//     --icons                             lists the icons that content/sprites.json may use
//     --drive FILE                        plays by a script, see engine/driver.h; with --headless without a window
#include "engine/controls.h"
#include "engine/driver.h"
#include "engine/font.h"
#include "engine/picture.h"
#include "engine/stage.h"
#include "engine/window.h"
#include "ui/components.h"

#include <cstdlib>
#include <iostream>

using namespace pelagor;

int main(int argc, char** argv) {
    std::vector<std::string> words(argv + 1, argv + argc);
    auto after = [&](std::string_view option, long n = 1) -> std::string {  // the n-th word behind it, if there is one
        auto at = std::ranges::find(words, option);
        return words.end() - at > n ? at[n] : "";
    };
    bool headless = std::ranges::find(words, "--headless") != words.end();

    Stage theStage{CONTENT};
    registerControls();
    registerScreenParts();
    if (std::ranges::find(words, "--icons") != words.end()) {
        for (auto& [name, letter] : fonts().icons()) std::cout << name << '\n';
        return 0;
    }
    if (auto file = after("--picture", 2); !file.empty()) {
        float height = std::strtof(after("--picture", 3).c_str(), nullptr);
        if (height >= 90) stage().input.screen = {std::round(height * 16 / 9), height};
        if (!open(after("--picture"))) return 1;
        stage().step(0.1f);
        return savePicture(file) ? 0 : 1;
    }

    auto window = headless ? nullptr : Window::open("Pelagor");
    if (!window && !headless) {
        std::cerr << "There is no display here. To see the game all the same:  ./play --picture Home home.png\n";
        return 1;
    }
    auto scene = after("--scene"), script = after("--drive");
    open(scene.empty() ? "Home" : scene);
    if (!script.empty()) return drive(script, window.get()) ? 0 : 1;
    while (window && window->frame()) {}
}
