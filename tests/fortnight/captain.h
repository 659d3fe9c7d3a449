// A sensible player: raises what helps, saves for a star, uses what lies about, and opens each door as soon as it can.
//
//     Captain captain("B", seed, letsItRun, Films::None);
//     captain.visit(2, 19.5, 30);  // on the third day at half past seven, for half an hour
#pragma once
#include "config/trade/needs.h"
#include "tests/fortnight/game.h"

#include <functional>
#include <set>

namespace pelagor {

enum class Films { None, All };

class Captain {
public:
    Game game;
    int steps = 0;                // towards something better
    int victories = 0;            // on stages and at jobs; also floors of the attic, and places in the storm
    std::set<std::string> found;  // all that there is only once
    std::string opened;           // the screens that have opened since the diary's last line

    Captain(std::string name, std::uint64_t seed, const Fighter& fighter, Films films)
        : game(std::move(name), seed), fighter_(fighter), films_(films) {}
    void visit(int day, double hour, double minutes);

    int stagesWon() const;
    int stagesLeft() const;
    double buildings() const;  // their mean level
    int ideas() const;
    int allLevels() const;     // and stars

private:
    // captain.cpp
    void settleIn();
    void takeWhatWaits();
    void unpack();
    void remember();

    // growing.cpp
    struct Choice {
        double share;  // of what the player has
        std::function<void()> take;
    };
    void chooseTeam();
    void raiseAll();
    void lookAround();
    void save();
    bool isSpare(const Things& cost) const;
    void offer(bool canBeHad, const Things& cost, std::function<void()> take);
    template <class Thing, class Request> void offerLevel(const Thing& thing, Request request);
    void lookAtIsland();
    void lookAtHeroes();
    void lookAtBook();
    void lookAtStore();
    void lookAtExchange();
    void hurryWork();

    // outings.cpp
    bool fightNext();
    double worthOf(const Data_WorldMap_Stage& stage) const;
    DMServerHandler::StageEntry chooseFight() const;
    void fight(const DMServerHandler::StageEntry& entry);
    bool isHopeful(const Data_WorldMap_Stage& stage) const;
    void eat(int pluckNeeded);
    void standInStorm();
    void searchAttic();

    // trade.cpp
    void watchFilms();
    void swapThings();
    void spendGems();

    // doors.cpp
    void tryDoors();

    const Fighter& fighter_;
    Films films_;
    std::map<std::string, double> beaten_;        // by these waves, with a team that was so strong
    int defeats_ = 0;                             // on this visit
    std::vector<Choice> choices_;                 // what can be made better now
    std::set<int> askedFor_;                      // things that the next levels take
    std::map<int, int> saved_;                    // how much of each thing the player saves up
    std::map<std::string, double> waitingDoors_;  // the minute of play at which each opened
    std::set<std::string> usedDoors_;
};

}  // namespace pelagor
