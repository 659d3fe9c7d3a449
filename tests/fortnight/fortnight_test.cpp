// Whether the first fortnight is worth playing: three players live through it, by the tables as they are. Whoever
// changes one is told here on which day who is bored, poor or behind the others.
//
//     SEEDS=10 build/release/test_fortnight     # ten lives for each
//     DIARY=1 build/release/test_fortnight      # a line about each day
//
// The diary tells the player's level / stages won / mean level of the buildings / ideas, what was gained and spent, and
// what has opened.
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/trade/property_tables.h"
#include "config/world/illustrations.h"
#include "data/growth.h"
#include "data/player_buildings.h"
#include "tests/fortnight/captain.h"
#include "tests/fortnight/own.h"

#include <cstdlib>

namespace pelagor {
namespace {

struct Habit {
    std::string name;
    int everyDays;
    std::vector<double> hours;
    double minutes;
    const Fighter& fighter;
    Films films = Films::None;
};
// A thinks, and could win the last stage too early; the others could win it too late.
const Habit A{"A", 1, {7.6, 12.8, 19.9}, 10, thinks};
const Habit B{"B", 1, {19.6}, 30, pressesWhatShines};
const Habit C{"C", 2, {18.7}, 120, letsItRun};
const Habit AWithFilms{"A with films", A.everyDays, A.hours, A.minutes, A.fighter, Films::All};
constexpr int fortnight = 14;

int numberFrom(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : otherwise;
}

struct Life {
    int lastStageWon = INT_MAX;    // on this day
    double buildings = 0;          // at the end
    std::vector<int> levels;       // of everything, in the evening of each day
    std::set<std::string> missed;  // what there is, and this player hasn't got
};

void printDay(Captain& captain, int day) {
    auto& today = captain.game.days.back();
    std::printf("%s %2d  %2d / %2d / %4.1f / %2d ", captain.game.player.c_str(), day, PGGlobal.PlayerLevel,
                captain.stagesWon(), captain.buildings(), captain.ideas());
    for (auto& [code, name] : resources) std::printf("  %s %d/%d", name, today.gained[code], today.spent[code]);
    std::printf(" %s\n", std::exchange(captain.opened, "").c_str());
}

void nothingPilesUp(const Captain& captain) {
    for (auto& [code, name] : resources) {
        int days = code == gems ? 7 : 4;
        int has = owned(code), gained = captain.game.gained(code, days);
        EXPECT_LE(has, gained) << captain.game.when() << ": " << name << " pile up; so many came in the last " << days
                               << " days";
    }
}

// The things whose lack keeps all buildings from growing. None when one of them can grow.
std::set<int> reasonsWhyNothingGrows() {
    std::optional<std::set<int>> reasons;
    for (auto& building : Data().PlayerBuildings.GetAll()) {
        auto need = NextNeedOf(*building);
        if (!need || building->CooldownEndTime() > 0) continue;
        auto missing = MissingForUpgrade(*need, PlayerMeans());
        if (missing.PlayerLevel || missing.BuildingLevel) continue;

        std::set<int> lacking;
        for (auto& thing : missing.Things)
            if (!reasons || reasons->contains(thing.Code)) lacking.insert(thing.Code);
        reasons = lacking;
    }
    return reasons.value_or(std::set<int>());
}

void nothingStarves(const Captain& captain, double buildingsBefore, std::map<int, int>& daysInARow) {
    auto reasons = captain.buildings() > buildingsBefore ? std::set<int>() : reasonsWhyNothingGrows();
    for (auto& [code, name] : resources) {
        int& days = daysInARow[code];
        days = reasons.contains(code) ? days + 1 : 0;
        EXPECT_LT(days, 3) << captain.game.when() << ": no building has grown for three days, for want of " << name;
    }
}

std::set<std::string> allThatCanBeFound() {
    std::set<std::string> all{"floor 1", "floor 2", "floor 3"};
    auto& tables = Data().Tables;

    for (auto& hero : tables.BasicSoldiers.GetFirstPhaseRoles()) {
        all.insert("hero " + hero->Name());
        all.insert("star of " + hero->Name());
    }
    for (auto& tower : tables.BasicBattletowers.GetAllRoles())
        if (!IsSpecialRangeCode(tower->Code())) all.insert("tower " + tower->Name());
    for (auto& idea : tables.BasicTechs.GetAllTechs()) all.insert("idea " + idea->Name());
    for (auto& chapter : tables.BasicIlluChapters.GetChapterList()) {
        for (auto& [cell, picture] : chapter->Illus) all.insert("picture " + picture->Name());
        for (auto& [cell, group] : chapter->Asms) all.insert("group " + std::to_string(group->Code()));
    }
    return all;
}

Life live(const Habit& habit, int seed) {
    Captain captain(habit.name, std::uint64_t(seed), habit.fighter, habit.films);
    Life life;
    std::map<int, int> starving;
    for (int day = 0; day < fortnight; ++day) {
        if (day % habit.everyDays == 0) {
            double buildings = captain.buildings();
            for (double hour : habit.hours) {
                int before = captain.steps + captain.victories;
                captain.visit(day, hour, habit.minutes);
                if (habit.films == Films::All) continue;
                EXPECT_GT(captain.steps + captain.victories, before)
                    << captain.game.when() << ": a visit on which nothing came about";
                nothingPilesUp(captain);
            }
            nothingStarves(captain, buildings, starving);
            if (numberFrom("DIARY", 0)) printDay(captain, day + 1);
        }

        if (!captain.stagesLeft()) life.lastStageWon = std::min(life.lastStageWon, day + 1);
        life.levels.push_back(captain.allLevels());
    }

    life.buildings = captain.buildings();
    std::ranges::set_difference(allThatCanBeFound(), captain.found, std::inserter(life.missed, life.missed.end()));
    return life;
}

TEST(Fortnight, IsWorthPlaying) {
    for (int seed = 1; seed <= numberFrom("SEEDS", 1); ++seed) {
        SCOPED_TRACE("life " + std::to_string(seed));
        auto a = live(A, seed), b = live(B, seed), c = live(C, seed), withFilms = live(AWithFilms, seed);
        for (auto* life : {&a, &b, &c}) EXPECT_LE(life->lastStageWon, 11) << "somebody never gets to the last stage";
        EXPECT_GE(a.lastStageWon, 8) << "A has seen the whole map too soon";
        EXPECT_GE(b.buildings, a.buildings - 3) << "B's island stays behind A's";
        EXPECT_GE(c.buildings, a.buildings - 8) << "C's island stays behind A's";
        EXPECT_LE(withFilms.levels[10], a.levels[13]) << "A with films is more than three days ahead of A without";
        for (auto& thing : a.missed)
            EXPECT_FALSE(b.missed.contains(thing) && c.missed.contains(thing)) << "nobody got: " << thing;
    }
}

}  // namespace
}  // namespace pelagor
