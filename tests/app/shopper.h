// Somebody who goes shopping. All that he owns is counted twice, by the game and by its servers:
//
//     touchText("Jumble bag");
//     touch("btn_Buy");
//     owns({{shells, -120}, {jumbleBag, 1}});  // and nothing else has changed
#pragma once
#include "data/common_goods.h"
#include "servers/things.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"

#include <map>

namespace pelagor {

inline constexpr int pluck = 14010001, gems = 14010005, shells = 14010007, metal = 14040031,
                     story = 15010000, bun = 15010001, timer = 15010012,
                     jumbleBag = 15020011, sailorsBag = 15020012, wishingBag = 15020013,
                     rivet = 15040031, match = 15050045, bill = 15050047, key = 15070072;

struct Shopper : ShownScene {
    using Amounts = std::map<int, int>;  // what waits for room has its code below 0
    PoorLine line{player.line};

    Player& judged() { return player.judged(); }
    void give(int code, int amount) { gain(judged(), player.line.world, {{code, amount}}); }
    void load();  // as at the next sign-in
    void open(ENUM_UIScene scene);

    using ShownScene::touch;
    void touchIn(std::string_view window, std::string_view name);
    void touchText(std::string_view words, std::string_view control = "");  // or a control beside it
    void touchCell(int code, float held = 0);                               // of the backpack

    static int has(int code) { return Data_CommonGoods::GetPlayerCount(code); }
    static Amounts counted();  // by the game
    Amounts owned();           // as the servers know it
    void owns(const Amounts& changes);  // since it was asked last

private:
    Amounts before_;
};

}  // namespace pelagor
