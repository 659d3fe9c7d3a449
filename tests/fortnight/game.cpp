/*
 * Keeps the book of one player's visits while the local servers' clock jumps from one to the next.
 * A visit starts with come, which sets the clock, signs in and loads the data. Nothing may be
 * pressed before it, since count writes into the last entry of days. After that settle checks and
 * books each answer, and pass moves the clock, the time left and the time played together.
 */
#include "tests/fortnight/game.h"

#include "base/main_thread.h"
#include "data/common_goods.h"

namespace pelagor {

static constexpr double aDay = 86400;

// The fortnight begins on a Monday.
Game::Game(std::string player, std::uint64_t seed) : player(std::move(player)), luck_(1000 * seed) {
    auto now = game.line.world.clock.now();
    // At least a week after today's midnight, so the clock never goes back: on a Wednesday, 3, (8
    // - 3) % 7 + 7 makes 12 days.
    begin_ = DateTime::of(now.ticks() - now.ticks() % DateTime::ticksPerDay) + aDay * ((8 - now.weekday()) % 7 + 7);
    game.judged().Renewed = {};  // nobody has been here yet
    game.judged().Days = 0;
    for (auto& [code, name] : resources) owned_[code] = 0;
}

void Game::come(int day, double hour, double minutes) {
    chance() = Random(luck_++);  // the same for somebody who did other things yesterday
    auto& world = game.line.world;
    world.clock.later += begin_ + (aDay * day + 3600 * hour) - world.clock.now();
    game.line.signIn();
    pass(0);
    PGGlobal.PlayerLevel = game.judged().Info.lv;

    bool isLoaded = false;
    Data().OnEntityDataLoadComplete = always([&] { isLoaded = true; });
    Data().LoadEntity();
    for (int i = 0; i < 100 && !isLoaded; ++i) runPosted(0);
    Data().OnEntityDataLoadComplete.clear();
    EXPECT_TRUE(isLoaded) << when();

    left_ = minutes * 60;
    // Visits have to come in the order of their days, or this cuts off later ones; two on one day
    // share an entry.
    days.resize(std::size_t(day) + 1);
    count();
}

std::string Game::when() const { return "day " + std::to_string(days.size()) + ", " + player; }

// The answer may arrive only in runPosted, so result is a reference. It starts at 0, so silence
// fails just as a refusal does.
void Game::settle(int& result) {
    runPosted(0);
    EXPECT_EQ(result, -1) << when() << ": " << codeName(ErrorMsgCode(result));
    count();
}

void Game::pass(double seconds) {
    auto& clock = game.line.world.clock;
    clock.later += seconds;
    left_ -= seconds;
    played_ += seconds;
    PGGlobal.SetServerTime(clock.now().ticks());
}

void Game::count() {
    for (auto& [code, before] : owned_) {
        // Books the net change: from 500 to 450 is 50 spent, whatever came and went in between.
        int now = Data_CommonGoods::GetPlayerCount(code), more = now - std::exchange(before, now);
        (more > 0 ? days.back().gained : days.back().spent)[code] += std::abs(more);
    }
}

int Game::gained(int resource, int lastDays) const {
    int all = 0;
    for (auto day = days.rbegin(); day != days.rend() && lastDays-- > 0; ++day)
        if (auto today = day->gained.find(resource); today != day->gained.end()) all += today->second;
    return all;
}

// Besides the battle itself this takes 54 seconds: 20 + 25, and 3 for each of three presses.
bool Game::fight(const DMServerHandler::StageEntryRef& entry, const Fighter& fighter) {
    constexpr double wayThere = 20, gifts = 25;
    press(DMServerHandler::ValidateStageEntryFight, *entry);
    press(DMServerHandler::StartFight, entry, 100);
    pass(wayThere);
    auto outcome = pelagor::fight(*entry->Stage, fighter, chance().below(0, INT_MAX), true, true);
    pass(outcome.seconds);
    press(DMServerHandler::EndFight, entry, DMServerHandler::FoughtStage{outcome.isWon, int(outcome.seconds)});
    pass(gifts);
    return outcome.isWon;
}

}  // namespace pelagor
