// The whole game as one thing: the stage with everything that may stand on it, the machine below it, and, unless it
// plays elsewhere, its servers.
//
//     Game game({.Content = "content", .Packs = "build/release/packs", .Bundles = "build/release/bundles"});
//     game.Begin();
//     while (window->frame()) {}
#pragma once
#include "engine/objects/stage.h"

#include <memory>
#include <string>

namespace pelagor {

struct GameSettings {
    std::string Content, Packs, Bundles;
    std::string Saves;    // the player's files; empty for the user's own place
    std::string Servers;  // a file with what a client must know to play there; empty to play on this machine
    bool IsHurried = false;  // nobody watches, so waits take no time
    bool Teaches = true;     // new players are shown round
};

class Game {
public:
    explicit Game(GameSettings settings);
    ~Game();
    void Begin();  // the first scene; everything else follows from it

private:
    struct Machine;
    void playHere(const std::string& saves);
    bool serve();

    GameSettings settings_;
    std::unique_ptr<Machine> machine_;
    Stage stage_;
};

void RegisterComponents();  // all that assets may name

}  // namespace pelagor
