/*
 * Asks the servers' operations directly, without a game: a World is filled from a small beginning
 * written by the fixture, and each request and answer passes through its encoded form. The tests
 * then read the answer or the player's record in the World.
 */
#include "base/files.h"
#include "base/json.h"
#include "core/fixed_texts.h"
#include "servers/operations.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <climits>
#include <filesystem>

namespace pelagor {
namespace {

using enum OperationCode;

class OperationsTest : public testing::Test {
protected:
    OperationsTest() {
        // 10800 seconds are three hours, the time the building has been at work when the test
        // begins.
        auto hoursAgo = (DateTime::localNow() + -10800).text(LongDateFormat);
        Player beginning;
        beginning.Buildings.push_back({.ID = 402, .TypeCode = "01-01-0002", .Attrs = {AttrVo{.Code = "01-04-0001", .Value = hoursAgo}}});
        beginning.Stuff.push_back({EntityVo{.ID = 2, .TypeCode = "14-01-0002"}, ""});
        writeFile(folder + "/beginning.json", toJson(beginning));
        // add builds the new player from beginning.json, so the file must be written before.
        player = &world.players.add({GameAccountType::guest, "device"});
    }
    ~OperationsTest() override { std::filesystem::remove_all(folder); }

    std::shared_ptr<const Payload> ask(OperationCode operation, const Values& args) {
        return Payload::decode(encode(answer(world, operation, {Payload::decode(encode(args)), player->ClientID})));
    }

    std::string folder = testing::TempDir() + "pelagor_operations" + std::to_string(::getpid());
    World world{.players{folder, folder + "/beginning.json"}, .rules{PACKS}};
    Player* player;
};

// What isn't taken stays in the store, and the time that has begun counts for the next unit.
TEST_F(OperationsTest, HarvestsTakeWhatTheyAskFor) {
    // Five units bring 300, so one is worth 60. Of the twelve asked for next only 420 / 60 = 7 are
    // left, and then there is nothing.
    auto amounts = [&](int units) { return ask(exec_harvest, {player->Info.ID, 402, units})->get<int>(2).value_or(0); };
    EXPECT_EQ(amounts(5), 300);
    EXPECT_EQ(amounts(12), 420);
    EXPECT_EQ(amounts(1), 0);
}

TEST_F(OperationsTest, NewTeamsAreNumberedByTheServer) {
    for (int order : {1, 2}) {
        // The game sends INT_MAX for a team that has no number yet; the servers put 1 and then 2
        // in its place.
        ask(Set_Team_Roles, {player->Info.ID, std::vector{FightCardAssemblly{.Id = INT_MAX, .Order = order}}});
        EXPECT_EQ(player->Teams.Assembllys.back().Id, order);
    }
}

}  // namespace
}  // namespace pelagor
