// A game that somebody plays for days. The local servers judge it, and their clock jumps from visit to visit.
//
//     Game game("B", seed);
//     game.come(2, 19.5, 30);                             // on the third day at half past seven, for half an hour
//     game.press(DMServerHandler::UpgradeSkill, trick.ID);
#pragma once
#include "base/log.h"
#include "base/random.h"
#include "core/codes.h"
#include "requests/battle.h"
#include "tests/battle/fighters.h"
#include "tests/servers/new_player.h"

#include <map>

namespace pelagor {

inline constexpr int pluck = int(ENUM_UIResourcesType::Action), gems = int(ENUM_UIResourcesType::Mall),
                     shells = int(ENUM_UIResourcesType::Currency);
constexpr struct { int code; const char* name; } resources[] = {
    {int(ENUM_UIResourcesType::Food), "rice"},
    {int(ENUM_UIResourcesType::Mine), "skystone"},
    {int(ENUM_UIResourcesType::Wood), "timber"},
    {shells, "shells"},
    {gems, "gems"}};

// What a request tells whoever made it.
template <class Done> struct Heard;
template <class... T> struct Heard<Delegate<void(DMServerResultStatus, const T&...)>> {
    int result = 0;
    std::tuple<T...> told;
    auto done() {
        return always([this](DMServerResultStatus status, const T&... answer) {
            result = status.ResultCode;
            told = {answer...};
        });
    }
};

class Game {
public:
    struct Day {
        std::map<int, int> gained, spent;  // by resource
    };
    const std::string player;
    std::vector<Day> days;

    Game(std::string player, std::uint64_t seed);
    void come(int day, double hour, double minutes);
    bool hasTimeFor(double seconds) const { return left_ >= seconds; }
    double minutesPlayed() const { return played_ / 60; }
    int gained(int resource, int lastDays) const;
    std::string when() const;

    // Asks the servers as the screens do. They never refuse what the game thinks possible.
    template <class... Params, class... Given> auto press(int (*request)(Params...), const Given&... given) {
        constexpr double seconds = 3;  // to find the button, and to see what comes of it
        Heard<std::tuple_element_t<sizeof...(Params) - 1, std::tuple<Params...>>> heard;
        request(given..., heard.done());
        settle(heard.result);
        pass(seconds);
        return heard.told;
    }

    void pass(double seconds);
    bool fight(const DMServerHandler::StageEntryRef& entry, const Fighter& fighter);

    NewPlayer game;

private:
    void settle(int& result);
    void count();

    LogCapture log_;
    std::uint64_t luck_;
    DateTime begin_;
    std::map<int, int> owned_;
    double left_ = 0, played_ = 0;
};

}  // namespace pelagor
