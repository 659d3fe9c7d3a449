// What a fight's key is good for, and how long a fight can have taken.
#include "tests/servers/asking.h"

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// Begins and ends fights on the map to see when the servers accept a key and the seconds claimed
// with it. begin() gives the key that win() needs.
struct FightsTest : ServersTest {
    static constexpr int stage = 10101;

    std::string begin() {
        EXPECT_EQ(ask(Start_Fight, {stage, 300}), Fine);
        return said<std::string>(1);
    }
    ErrorMsgCode win(const std::string& key, int seconds) { return ask(End_Fight, {key, true, seconds, 0, 0}); }
};

TEST_F(FightsTest, AKeyGoesWithItsCost) {
    auto key = begin();
    int before = has(pluck);
    // Asking to enter again drops the fight that was begun and gives its pluck back, so its key no
    // longer wins anything.
    EXPECT_EQ(ask(validate_stage_entry_fight, {stage}), Fine);
    EXPECT_GT(has(pluck), before);
    EXPECT_EQ(win(key, 100), FIGHT_Not_found_fight_record);
    EXPECT_EQ(win("", 100), FIGHT_Not_found_fight_record);
}

TEST_F(FightsTest, NobodyFightsLongerThanTimePasses) {
    // Elsewhere in these tests a fight of 60 seconds can end at once. Here the claimed time must
    // be measured against the clock.
    line.world.isHurried = false;
    auto key = begin();
    EXPECT_EQ(win(key, 10), FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER);
    // This moves the time shown, not the time passed.
    line.world.clock.zone += 3600;  // setting the clock doesn't help
    EXPECT_EQ(win(key, 10), FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER);
    // After 66.4 seconds a claim of 110 is refused and one of 100 accepted, so some seconds more
    // than have passed are allowed. The refusals before don't use up the key.
    wait(66.4);
    EXPECT_EQ(win(key, 110), FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER);
    EXPECT_EQ(win(key, 100), Fine);
}

}  // namespace
}  // namespace pelagor
