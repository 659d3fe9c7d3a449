// The program. For now it shows pictures of single screens:   pelagor --picture NAME FILE.png [HEIGHT]
#include "engine/controls.h"
#include "engine/picture.h"
#include "engine/stage.h"

#include <cstdlib>
#include <iostream>

using namespace pelagor;

int main(int argc, char** argv) {
    std::vector<std::string> words(argv + 1, argv + argc);
    if (words.size() < 3 || words[0] != "--picture") {
        std::cerr << "pelagor --picture NAME FILE.png [HEIGHT]: draws a screen or a scene of content/\n";
        return 2;
    }
    Stage theStage{CONTENT};
    registerControls();
    float height = words.size() > 3 ? std::strtof(words[3].c_str(), nullptr) : 1080;
    stage().input.screen = {std::round(height * 16 / 9), height};
    auto canvas = stage().create("Canvas");
    canvas->add<Canvas>();
    if (!stage().instantiate(words[1], canvas)) {
        stage().destroy(canvas);
        auto loading = stage().load(words[1]);
        stage().step(0.1f);
        if (loading->failed) return 1;
    }
    stage().step(0.1f);
    return savePicture(words[2]) ? 0 : 1;
}
